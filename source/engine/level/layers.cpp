/*
 * Holds the layers that a level is painted on and decides which of them are shown. ResetLayers
 * brings them back to an empty state without a camera. SeeWorld reads the view of sprite_layer
 * into shared variables, by which the stripes choose what to wake. GetRenderTables appends
 * pointers to the layers, which stay owned here.
 */
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/level/internal.h"
#include "menus/menus.h"

namespace Engine {
	Layer map_layer(Game::viewport), parallax_layer_a(Game::viewport, Order::lower),
		parallax_layer_b(Game::viewport, Order::lower), edge_layer(Game::viewport, Order::lower),
		front_parallax_layer(Game::viewport, Order::lower), sprite_layer(Game::viewport, Order::lower),
		dialog_layer(Game::viewport), status_layer(Game::viewport, Order::later), director_layer(Game::viewport),
		hud_layer(Game::viewport), decal_layer(Game::viewport), text_layer(Game::viewport, Order::later),
		flash_layer(Game::viewport), story_layer(Game::viewport);

	// A new layer has to be entered here too, or ResetLayers leaves its contents and its camera as
	// they were.
	static Layer *const all[] = {&map_layer, &parallax_layer_a, &parallax_layer_b, &edge_layer, &front_parallax_layer,
		&sprite_layer, &dialog_layer, &status_layer, &director_layer, &hud_layer, &decal_layer, &text_layer,
		&flash_layer, &story_layer};

	void ResetLayers()
	{
		for(Layer *each : all)
		{
			each->Clear();
			each->camera = nullptr;
			each->parallax = {1, 1};
			*each->base = {};
		}
	}

	// The camera and the pointer may both have moved.
	void SeeWorld()
	{
		// Needs the camera of sprite_layer to be in place for this tick, since all five values
		// follow from it.
		const Rect view = sprite_layer.View();
		visible_world_left_x = view.left;
		visible_world_right_x = view.right;
		visible_world_top_y = view.top;
		visible_world_bottom_y = view.bottom;
		pointer_in_world = sprite_layer.FromWindow(pointer);
	}

	// The world, and what the level shows over it.
	void GetRenderTables(std::vector<Layer *> &list)
	{
		// The calls below fix the order of the list: map, background, sprites, then what lies over
		// them.
		auto add = [&](bool shown, std::initializer_list<Layer *> layers) {
			if(shown)
				list.insert(list.end(), layers);
		};
		add(Stands(), {&map_layer});
		add(Stands() && Director::background_visible,
			{&parallax_layer_a, &parallax_layer_b, &edge_layer, &front_parallax_layer});
		add(Stands(), {&sprite_layer, &dialog_layer, &status_layer});
		add(Director::scene, {&director_layer});
		if(HUD::Shown() && Stands())
			HUD::GetRenderTables(list);
		add(HUD::flash || HUD::wash, {&flash_layer});
		add(Director::StoryShown() && !Menus::ShowsResult(), {&story_layer});
	}
}
