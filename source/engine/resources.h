#pragma once

#include "platform/actions.h"
#include "platform/atlas.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Font;
class Texture;
struct Deck;
struct Text;
using DeckRef = std::shared_ptr<Deck>;
using FontRef = std::shared_ptr<Font>;
using TextureRef = std::shared_ptr<Texture>;

// Every picture by its name, and the fonts, buttons, curves and anchor points.
namespace Resources {
	// Names are file names; ".png" may be left off, and things and items have short names ("apple"). A sheet keeps the
	// frame that the prop had, a single picture sets its own. An unknown name leaves the prop as it was.
	void SpriteTexture(const PropRef &prop, std::string_view name);
	void ItemTexture(const PropRef &prop, std::string_view item); // of a sheet, the frame that shows it best
	void GroundTexture(const PropRef &prop, std::string_view name);
	void ShadowTexture(const PropRef &prop, std::string_view name); // darkens what is under it

	// How a new picture hangs in the world or on the screen.
	struct Hanging
	{
		Vec at{};
		PropRef parent{}; // on another picture
		BodyRef body{};   // with a body
		int frame = 1;    // of a sheet
		double priority = 0;
		Vec scale{1, 1};
	};
	// Makes a prop with a picture, or with none yet, and puts it into the layer. Without a layer it is not yet to be seen.
	PropRef Picture(Layer &layer, std::string_view name, const Hanging &how = {});
	PropRef Picture(std::string_view name, const Hanging &how = {});

	std::string_view PictureName(std::string_view name); // "apple" to "apple-12x16.png"
	// The size of a picture, or of one frame of a sheet.
	std::optional<Vec> StructureFrameInfo(std::string_view name);

	using Names = std::map<std::string, std::string, std::less<>>;
	template<class T> using ByName = std::map<std::string, T, std::less<>>;
	extern ByName<DeckRef> quadTiles; // all sheets, and "tall-tiles" and "big-tiles"

	// An atlas: its plain pictures are frames of one deck, its sheets stand in `quadTiles`. Empty before it is loaded.
	struct SpritePack
	{
		TextureRef texture;
		DeckRef deck;
		ByName<int> indexes;        // of a plain picture, in the deck
		ByName<AtlasFrame> frames;  // of everything in it
		std::map<int, int> mirrors; // this and the next two: see atlas.h
		std::map<int, std::vector<int>> variants;
		std::vector<int> banks;

		explicit operator bool() const { return bool(deck); }
		bool Show(const PropRef &prop, std::string_view name) const; // false: it has no such picture
	};
	extern SpritePack ground, structure; // a level's map cuts its tiles from them too
	extern SpritePack third, boss, scenery;
	void LoadBossSheet(); // both are loaded when they are first needed
	void LoadScenerySheet();
	SpritePack LoadSpriteLibs(const std::string &path); // of one screen: "art/menu/main-menu"

	// Where heads and hands are in each frame of a body.
	struct AnchorRecord
	{
		std::optional<Vec> head, hand, hand2;
	};
	extern ByName<std::vector<AnchorRecord>> animPoints;
	const AnchorRecord *Anchor(std::string_view sheet, int frame); // null: nothing is known of it

	// Frames over time: "squirrel-run", "symbol-glow" …
	extern ByName<Curve> animations;
	const Curve *Animation(std::string_view name); // null: there is none
	Ease RandomAnimationType();
	Ease RandomAnimationTypeUnflat(); // never one that jumps

	// Fonts: "amiga" for menus and the HUD, "ubuntu" to read, "bitmap" and "bitmap-black" for digits.
	extern ByName<FontRef> fonts;
	void LoadMenuFonts();
	void LoadAlternateLanguageFont(std::string_view file);

	// How the current language wants its words.
	inline double alternate_language_scale = 1, alternate_language_yoff = 0, language_hud_offset = 0;
	inline bool alternate_language_oneline = false, words_as_images = false;

	// Images of the menus, each with its size.
	void Menus();                   // fonts, buttons and backs: what screens need before anything else is loaded
	extern ByName<DeckRef> buttons; // "play", and pressed "play-press" …
	extern ByName<DeckRef> backs;   // "black", "white", "menu-top-brown" …

	void ApplyPixelFontShader(const PropRef &text); // puts digits on whole pixels

	// Puts a trimmed picture where it stood in the whole one.
	Vec TrimmedSpriteCenter(std::string_view name, const SpritePack &pack);
	void PositionTrimmedSprite(const PropRef &prop, std::string_view name, const SpritePack &pack);

	// An image file of its own; missing: a prop without a picture.
	PropRef TextureToProp(const std::string &path, Layer *layer = nullptr, double priority = 0, int columns = 1,
		int rows = 1, PropRef prop = {});

	// In a language that shows its words as pictures, lang/images/LANGUAGE/KEY.png stands for this one, if it is there.
	void PaintWord(const std::shared_ptr<Text> &text, const std::string &key, double scale);

	void MouseCursor(std::string_view name, std::string_view mode = {});
	void MouseCursorRot(double degrees);
}
