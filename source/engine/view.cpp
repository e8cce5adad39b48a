/*
 * Turns the window's size into viewports, stacks the layers of world, menus, console and cursor,
 * and draws them. ResizeViewports sets the sizes that the rest relies on, so it has to run before
 * drawing and again when the window or `buffer_render` changes. Shell::Draw fetches the layers for
 * each picture and draws them in order, either straight into the window or by way of a small
 * buffer.
 */
#include "engine/console.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/log.h"
#include "engine/resources.h"
#include "engine/shell.h"
#include "engine/util.h"
#include "menus/menus.h"
#include "platform/render.h"
#include "platform/window.h"

// What the window shows.
namespace Game {
	Viewport viewport, menu_viewport, panel_viewport;
	PropRef mouseProp;
	static std::string mouseMode;
	static Layer mouse_layer(viewport);
	static constexpr Vec SMALL{640, 360}; // what is drawn with `buffer_render`, before it is enlarged

	// The world fills the window. Menus are 640 units wide at least, in a band across a narrow window.
	void ResizeViewports()
	{
		static constexpr double HEIGHT = 360, LEAST_WIDTH = 640;
		// A window without height would otherwise divide by zero in the ratio.
		screenWidth = std::max(1, screenWidth);
		screenHeight = std::max(1, screenHeight);
		screenRatio = double(screenWidth) / screenHeight;
		worldHeight = menuHeight = HEIGHT;
		worldWidth = HEIGHT * screenRatio;
		worldWidth2 = worldWidth / 2;
		worldHeight2 = worldHeight / 2;
		const Vec pixels = buffer_render ? SMALL : Vec(screenWidth, screenHeight);
		viewport = {0, 0, pixels.x, pixels.y, {worldWidth, worldHeight}};

		menu_viewport = viewport;
		menuWidth = std::max(worldWidth, LEAST_WIDTH);
		// A window of 480 x 640 pixels shows 270 units of the world across. Menus need 640, so
		// their band is 640 * 270 / 640 = 270 pixels high and starts at 185; both directions then
		// have .75 pixels to a unit.
		if(menuWidth > worldWidth)
		{
			menu_viewport.height = std::max(1., std::floor(pixels.y * worldWidth / menuWidth));
			menu_viewport.top = std::floor((pixels.y - menu_viewport.height) / 2);
			menu_viewport.units = {menuWidth, menuHeight};
		}
		panel_viewport = viewport;
		panel_viewport.units = Vec(menuWidth, menuWidth / screenRatio);
	}

	std::vector<Layer *> GetRenderTables()
	{
		std::vector<Layer *> layers;
		if(!Menus::HidesWorld())
			Engine::GetRenderTables(layers);
		Menus::GetRenderTables(layers);
		Console::GetRenderTables(layers);
		// Last in the list, so that the cursor is drawn over everything else.
		if(mouseInput && cursorVisible)
			layers.push_back(&mouse_layer);
		return layers;
	}

	void BuildMouseLayer()
	{
		if(mouseProp)
			return;
		mouseProp = std::make_shared<Prop>();
		mouseProp->pivot = {-8, 8}; // the cursor's tip
		mouse_layer.Insert(mouseProp);
		Resources::SpriteTexture(mouseProp, Menus::active ? "tesk-c2.png" : "tesk-c4.png");
	}

	// Needs the prop that BuildMouseLayer makes.
	void PlaceCursor(Vec pixel) { mouseProp->location = mouse_layer.FromWindow(pixel) + Vec{-1, 1}; }

	void SetMouseMode(std::string_view mode)
	{
		// Without a cursor the mode isn't remembered either, so the same call still takes effect
		// once there is one.
		if(!mouseProp || mode == mouseMode)
			return;
		mouseMode = mode;
		if(mode == "menu")
			mouseProp->rotation = 0;
	}

	void FullScreenCheck() { fullscreen ? Window::FullScreen() : Window::LeaveFullScreen(); }

	void FullScreenFlip(bool native)
	{
		static constexpr Vec LARGE{1440, 900};
		const bool played = Engine::Running() && !Menus::active; // the result lies over a running level
		if(played)
			Engine::Pause();
		fullscreen = !fullscreen;
		if(!fullscreen)
			Window::LeaveFullScreen();
		else
			Window::FullScreen(native ? std::nullopt : std::optional(LARGE));
		// Resumes only what was paused above; a level under an open menu is left as it was.
		if(played)
			Engine::Resume();
	}

	void Snapshot()
	{
		Render::GrabNext([](const Image &image) {
			// The free name is sought just before writing, since findUniqueFile reserves nothing.
			const std::string path = util::findUniqueFile(documentDirectory, "VaskKaTillwick-", ".png");
			log((WriteImage(image, path) ? "screenshot saved to " : "screenshot could not be saved to ") + path);
		});
	}
}

namespace Shell {
	// Draws into a small picture, which is then shown at twice its size.
	static void DrawSmall(const std::vector<const Layer *> &layers)
	{
		static Render::Buffer buffer(int(Game::SMALL.x), int(Game::SMALL.y));
		static const Viewport enlarged{0, 0, 2 * Game::SMALL.x, 2 * Game::SMALL.y, Game::SMALL};
		static Layer layer(enlarged);
		buffer.Draw(layers);
		// The picture goes in once. Later calls redraw the buffer behind it and show the same
		// layer again.
		if(layer.Empty())
		{
			PropRef picture = std::make_shared<Prop>();
			picture->deck = buffer.Picture();
			layer.Insert(picture);
		}
		Render::Draw(layer);
	}

	void Draw()
	{
		const std::vector<Layer *> layers = Game::GetRenderTables();
		Render::Begin(Game::screenWidth, Game::screenHeight);
		if(Game::buffer_render)
			DrawSmall({layers.begin(), layers.end()});
		else
			for(const Layer *layer : layers)
				Render::Draw(*layer);
		Render::End();
	}
}
