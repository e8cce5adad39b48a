/*
 * Fills the tables of fonts, buttons and backs that screens draw from. Menus does all that a menu
 * needs in one call, LoadGameFonts adds the digit fonts, and LoadAlternateLanguageFont swaps the
 * two text fonts for one of the language's own. Where a file is missing, a font falls back on
 * another or on its former entry, and an image on an empty one.
 */
#include "engine/log.h"
#include "engine/resources/sheets.h"
#include "platform/deck.h"
#include "platform/files.h"
#include "platform/font.h"

// Fonts, and the images that menus are made of.
namespace Resources {
	ByName<FontRef> fonts;
	ByName<DeckRef> buttons, backs;

	// A font that can't be loaded leaves the one that was there.
	static void SetFont(const char *name, const FontRef &font)
	{
		if(font)
			fonts[name] = font;
	}

	void LoadMenuFonts()
	{
		SetFont("ubuntu", LoadFont("fonts/Nunito-Bold.otf"));
		SetFont("amiga", LoadFont("fonts/Nunito-ExtraBold.otf"));
		// Each of the two stands in for the other. If neither could be loaded, both entries exist
		// but are null.
		for(const auto &[name, other] : {std::pair("ubuntu", "amiga"), {"amiga", "ubuntu"}})
			if(!fonts[name])
				fonts[name] = fonts[other];
		// Spare fonts have letters that the others lack, and the few Chinese words that every language shows.
		spare_fonts.clear();
		// The list was emptied above because this runs again on a change of language, and the
		// spare fonts would otherwise pile up.
		for(const char *file : {"fonts/NotoSans-Regular.ttf", "fonts/NotoSansSC-some.otf"})
			if(const FontRef font = LoadFont(file))
				spare_fonts.push_back(font);
	}

	void LoadAlternateLanguageFont(std::string_view file)
	{
		// These names ask for the usual fonts, which also undoes an earlier language's font.
		for(const char *none : {"", "default", "DEFAULT", "false", "none"})
			if(file == none)
				return LoadMenuFonts();
		const std::string name(file), typeface = "lang/typeface/" + name;
		// A file found under the bare name wins over one of that name in lang/typeface.
		const std::string path = Files::Exists(name) ? name : typeface;
		const FontRef font = Files::IsSafeName(name) && Files::Exists(path) ? LoadFont(path) : nullptr;
		if(!font)
		{
			log("WARNING! Font file does not exist:\t" + typeface);
			return LoadMenuFonts();
		}
		// One font serves both names, so menus and running text look alike here. The spare fonts
		// stay as they were.
		fonts["ubuntu"] = fonts["amiga"] = font;
	}

	void LoadGameFonts()
	{
		SetFont("04b08", LoadFont("fonts/Silkscreen-Regular.ttf"));
		SetFont("bitmap", LoadBitmapFont("art/fonts/bitmap-font.png", "012345a6789-/i"));
		SetFont("bitmap-simple", LoadBitmapFont("art/fonts/bitmap-font-simple.png", "0123456789-/"));
		SetFont("bitmap-black", LoadBitmapFont("art/fonts/bitmap-font-black.png", "0123456789-/"));
	}

	// A missing image becomes a transparent one, since menus are measured by their pictures.
	static DeckRef MenuImage(const std::string &file)
	{
		const TextureRef texture = LoadTexture("art/menu/" + file + ".png");
		return PictureDeck(texture ? texture : std::make_shared<Texture>(Image(16, 16)));
	}

	static void LoadButtons()
	{
		static constexpr std::pair<const char *, const char *> FILES[] = {{"levels", "levels-button"},
			{"settings", "settings-button"}, {"play", "play-button"}, {"quit", "quit-button"}, {"info", "help-button"},
			{"back", "back-button"}, {"retry", "retry-button"}, {"background", "text-button-back"},
			{"slider", "slider-button-back"}, {"slider-knob", "slider-knob"}, {"retry-square", "retry-square"},
			{"shack-square", "shack-square"}, {"play-square", "play-square"}, {"page", "page"}};
		for(const auto &[name, file] : FILES)
		{
			const std::string shown = file;
			// The ending hangs on the file, but the table's key always ends in "-press":
			// "retry-square-press" shows retry-square-hover.png, and "levels-press" shows
			// levels-button-press.png.
			const char *pressed = shown.ends_with("-square") ? "-hover" : shown == "page" ? "-select" : "-press";
			buttons[name] = MenuImage(shown);
			buttons[std::string(name) + "-press"] = MenuImage(shown + pressed);
		}
		// These get no "-press" entry; "page-missing-select" is reached under its own name.
		for(const char *name :
			{"checkbox-no", "checkbox-yes", "back-corner-button", "page-missing", "page-missing-select", "page-glow"})
			buttons[name] = MenuImage(name);
	}

	static void CreateButtonBackgrounds()
	{
		static constexpr std::pair<const char *, Colour> PLAIN[] = {{"brown", {0.3, 0.4, 0.5, 0.9}},
			{"brown-hover", {0.7, 0.7, 0.7, 0.9}}, {"black", {0, 0, 0, 1}}, {"white", {1, 1, 1, 1}},
			{"white-transparent", {1, 1, 1, 0.25}}, {"black-transparent", {0, 0, 0, 0.25}}};
		// Colours are stored multiplied by their alpha: "brown" goes in as 0.27, 0.36, 0.45 with
		// alpha 0.9.
		for(const auto &[name, c] : PLAIN)
			backs[name] =
				PictureDeck(std::make_shared<Texture>(Image(16, 16, Colour{c.r * c.a, c.g * c.a, c.b * c.a, c.a})));
		for(const char *name : {"menu-top-brown", "menu-middle-brown", "menu-bottom-brown"})
			backs[name] = MenuImage(name);
	}

	void Menus()
	{
		LoadMenuFonts();
		LoadButtons();
		CreateButtonBackgrounds();
	}
}
