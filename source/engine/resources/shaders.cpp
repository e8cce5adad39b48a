/*
 * Loads the pixel-snap shader once and shares it among text props. Until Init has run, and
 * wherever it returns early or cannot load the file, the pointer is null and ApplyPixelFontShader
 * sets a null shader.
 */
#include "engine/game.h"
#include "engine/log.h"
#include "engine/resources/sheets.h"
#include "platform/files.h"
#include "platform/shader.h"

// Painted digits stand on whole pixels; nothing else needs to.
namespace Resources {
	static ShaderRef pixel_shader;

	static ShaderRef LoadShader(const std::string &name)
	{
		static constexpr std::string_view BETWEEN = "\n// Fragment\n";
		const auto text = Files::Read("shaders/" + name);
		// An unreadable file counts as one without the separator, so a single test catches both.
		const auto middle = text ? text->find(BETWEEN) : std::string::npos;
		if(middle == std::string::npos)
		{
			log("Missing shader:\t" + name);
			return nullptr;
		}
		ShaderRef shader = std::make_shared<Shader>();
		shader->vertex = text->substr(0, middle);
		shader->fragment = text->substr(middle + BETWEEN.size());
		return shader;
	}

	void Init()
	{
		// 1.5 has an exact binary form, so comparing with != works here.
		if(Game::mobile || Game::platformVersion != 1.5)
			return;
		pixel_shader = LoadShader("pixel-snap");
		if(pixel_shader)
			pixel_shader->numbers = {{"xSnap", float(Game::worldWidth)}, {"ySnap", float(Game::worldHeight)}};
	}

	void ApplyPixelFontShader(const PropRef &text) { text->shader = pixel_shader; }
}
