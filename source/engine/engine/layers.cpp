/*
 * Holds the engine's drawing layers as globals and empties them together. ResetLayers clears what
 * is in them, but the layers themselves stay, so pointers to them remain valid.
 */
#include "engine/engine.h"
#include "engine/engine/own.h"

namespace Engine {
	Layer map_layer, parallax_layer_a, parallax_layer_b, edge_layer, front_parallax_layer, sprite_layer, dialog_layer,
		status_layer, director_layer, hud_layer, decal_layer, text_layer, flash_layer, story_layer;

	void ResetLayers()
	{
		for(Layer *each : {&map_layer, &parallax_layer_a, &parallax_layer_b, &edge_layer, &front_parallax_layer,
				&sprite_layer, &dialog_layer, &status_layer, &director_layer, &hud_layer, &decal_layer, &text_layer,
				&flash_layer, &story_layer})
			each->Clear();
	}

	void SeeWorld() {}
	void GetRenderTables(std::vector<Layer *> &) {}
}
