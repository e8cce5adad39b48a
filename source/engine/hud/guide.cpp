/*
 * Builds the guide's pictures and labels in one go, then only recolours and moves them at each
 * step. BuildButtonUI clears the old guide, chooses keys or controller, and fills the glyph and
 * word lists in the order of the rows; StepGuide finds its entries by that order. The suit stands
 * to the right of the guide and the item bar makes room for both, so a full build ends by placing
 * the items again.
 */
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/hud/internal.h"
#include "engine/keys.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "engine/words.h"
#include "heart/tillwick.h"

#include <algorithm>

// The guide at the lower left: it shows which key or button does what, as long as the player wants hints. Beside it
// hangs Tillwick's suit.
namespace HUD {
	constexpr int PRESSED = 5; // from a button's frame to that of the same button pressed
	constexpr int KEY = 21, ENTER = 22, SPACE_BAR = 23, MOUSE_BUTTON = 24;
	constexpr double JUMP_STAMINA = 20;

	struct Row
	{
		const char *action, *words;
		Vec pad_place; // as the buttons lie on a controller
		// Holding any one of these shows the glyph pressed. The label does not come from here but
		// from Keys.
		std::vector<int> keys;
	};
	// The order matters: Usable answers by position, the first row also reacts to the mouse, and
	// the first two get a second glyph above the item bar.
	static const std::vector<Row> rows{{"action", "ACTION", {-20, -6}, {13, 'f', 'g', 'h', 't'}},
		{"eat", "EAT", {20, -6}, {'e'}}, {"disguise", "DISGUISE", {0, 14}, {'r'}},
		{"jump", "JUMP", {0, -26}, {' ', 'j'}}};

	struct Glyph
	{
		const Row *row;
		PropRef prop;
		TextRef label;
		int frame;
		// The label's height while held, against 2 at rest, so that it sinks with the button.
		double pressed_height;
	};
	static std::vector<Glyph> glyphs; // of the rows, then the two above the item bar
	static std::vector<PropRef> words;
	static PropRef guide, suit;
	static bool pad = false; // the guide shows a controller
	static double suit_offset = 0;

	// With hints on, 20 + 64 = 84 beside the keys and 20 + 79 = 99 beside the controller.
	static double SuitPlace() { return 20 + (Game::hints ? suit_offset : 0); } // from the left edge

	static void PlaceSuit()
	{
		if(!suit)
			return;
		suit->location = Vec{SuitPlace() - Game::worldWidth2, 20 - Game::worldHeight2};
		if(touchControls)
		{
			// On touch devices this replaces the place at the left: 64 in from the right edge, and
			// mirrored.
			suit->location = {Game::worldWidth2 - 64, 24 - Game::worldHeight2};
			suit->scale = {-1, 1};
		}
	}

	double GuideWidth()
	{
		constexpr double SUIT = 18;
		// A suit that is in no layer takes no room; then the guide counts alone, or nothing does.
		// With suit and keys it is 84 + 18 = 102.
		return suit && suit->layer ? SuitPlace() + SUIT : guide ? suit_offset : 0;
	}

	void PlaceGuide()
	{
		if(guide)
			guide->location = (pad ? Vec{39, 40} : Vec{32, 46}) - Vec{Game::worldWidth2, Game::worldHeight2};
		PlaceSuit();
	}

	// The label goes into the text layer at once, so whoever keeps it must also remove it, as
	// WipeGuide does.
	static TextRef Label(const std::string &said, double size, Rect box, double scale, Vec at, const PropRef &parent)
	{
		const TextRef text = std::make_shared<Text>(said, Resources::fonts["amiga"], size, box);
		text->scale = {scale, scale};
		text->location = at;
		text->parent = parent;
		text->priority = 100;
		Engine::text_layer.Insert(text);
		return text;
	}

	bool ShowsPad() { return (Game::joystick && !Game::cursorVisible) || Game::pad_guide; }

	int WriteKey(Text &label, const std::string &action, int other_button)
	{
		static const std::map<std::string, int> buttons{{"A", 5}, {"B", 4}, {"X", 3}, {"Y", 2}};
		const bool button = ShowsPad();
		const std::string name =
			button ? Keys::get_joystick_remap_label(action).value_or("") : Keys::key_value_for_action(action);
		// These two keys have pictures of their own, so the label stays blank. "E" is written
		// large on the plain key instead.
		const bool plain = !button && (name == "SPACEBAR" || name == "ENTER");
		label.words = plain ? "" : name;
		label.size = name.size() == 1 ? 90 : 60;
		if(button)
			return util::value_or(buttons, name, other_button);
		// ENTER becomes the mouse button while the cursor is visible.
		return !plain ? KEY : name == "SPACEBAR" ? SPACE_BAR : Game::cursorVisible ? MOUSE_BUTTON : ENTER;
	}

	static void AddGlyph(const Row &row, Vec at, const PropRef &parent)
	{
		const PropRef prop = Resources::Picture(
			Engine::decal_layer, "gamepad-buttons.png", {.at = at, .parent = parent, .priority = -100});
		const TextRef text = Label("", 60, {-32, -32, 32, 32}, .15, {0, 2}, prop);
		text->colour = {0, 0, 0, 1};
		text->visible_prop = prop;
		// The first row shows the mouse button even if its key is a letter. The test compares
		// addresses, so `row` must be the element of `rows` itself and not a copy.
		int frame = WriteKey(*text, row.action, 1);
		if(frame == KEY && &row == &rows.front() && Game::cursorVisible)
			frame = MOUSE_BUTTON;
		glyphs.push_back({&row, prop, text, frame, pad ? 0. : -1.});
	}

	static void AddWords(int number)
	{
		const Row &row = rows[std::size_t(number) - 1];
		// `number` counts from 1: the first line is at 49 - 20 = 29, one above its glyph at 28,
		// and the fourth at -31.
		const double shift = Resources::language_hud_offset, line = 49 - 20. * number;
		const TextRef text = Label(Words::Translate(row.words), 96, {-200, -32, 200, 32}, .125,
			pad ? row.pad_place + Vec{0, 12} : Vec{20 + shift, line}, guide);
		if(!pad)
			text->across = Align::left;
		Resources::PaintWord(text, row.words, pad ? .2 : .25);
		// Asked only after PaintWord has run. Words with a deck have their own place, and
		// StepGuide leaves their colour alone.
		if(text->deck)
			text->location = pad ? row.pad_place + Vec{0, 15} : Vec{8 + shift, line};
		words.push_back(text);
	}

	// Leaves the suit and its offset as they are. The lists and `guide` are emptied together,
	// since StepGuide takes a guide to mean full lists.
	void WipeGuide()
	{
		for(const Glyph &each : glyphs)
		{
			Engine::decal_layer.Remove(each.prop);
			Engine::text_layer.Remove(each.label);
		}
		for(const PropRef &each : words)
			Engine::text_layer.Remove(each);
		Engine::hud_layer.Remove(guide);
		glyphs.clear();
		words.clear();
		guide = nullptr;
	}

	// One missing translation hides the whole guide, unless the language is English or words are
	// shown as images.
	static bool Readable()
	{
		return Game::language == "English" || Resources::words_as_images
			|| std::ranges::all_of(rows, [](const Row &row) { return Words::HaveTranslation(row.words); });
	}

	void BuildButtonUI()
	{
		WipeGuide();
		// The suit needs its place even when there is no guide.
		if(Engine::state == Engine::State::none || touchControls || !Game::hints || !Readable())
			return PlaceSuit();
		pad = ShowsPad();
		guide = Resources::Picture(Engine::hud_layer, pad ? "hud-guide-gamepad.png" : "hud-guide.png");
		// Has to be set before PlaceGuide, which places the suit by it.
		suit_offset = pad ? 79 : 64;
		PlaceGuide();
		for(int i = 1; i <= int(rows.size()); ++i)
		{
			const Row &row = rows[std::size_t(i) - 1];
			AddGlyph(row, pad ? row.pad_place : Vec{-16, 48 - 20. * i}, guide);
			AddWords(i);
		}
		// These two become the glyphs above the item bar, right behind those of the rows. They
		// have no parent until StepGuide hangs them on a slot.
		AddGlyph(rows[0], {}, nullptr);
		AddGlyph(rows[1], {}, nullptr);
		StepGuide();
		PlaceItems();
	}

	// Hangs a glyph above the slot whose item it uses. `height` keeps two glyphs apart that use the same item.
	static void PlaceOnBar(const Glyph &glyph, const std::string &kind, double height)
	{
		const InventoryItem *item = Tillwick.Item(kind);
		// Without an available item that has a slot, the glyph is hidden.
		const PropRef slot = item && item->available ? ItemSlot(kind) : nullptr;
		glyph.prop->visible = bool(slot);
		glyph.prop->parent = slot;
		glyph.prop->location = {0, height};
	}

	static bool Usable(std::size_t row)
	{
		// In the order of `rows`.
		const bool can[] = {Tillwick.ActiveItem() != nullptr, Tillwick.Item(Tillwick.eat_item_name) != nullptr,
			Tillwick.HasSuit(), Tillwick.stamina >= JUMP_STAMINA};
		return can[row];
	}

	void StepGuide()
	{
		if(!guide)
			return;
		for(const Glyph &each : glyphs)
		{
			const auto down = [](int key) { return util::value_or(Engine::keys, key, false); };
			// The glyph above the bar points to the same row, so a mouse press shows on both.
			const bool held =
				std::ranges::any_of(each.row->keys, down) || (each.row == &rows.front() && Tillwick.mouse_action);
			each.prop->frame = each.frame + (held ? PRESSED : 0);
			each.label->location = {0, held ? each.pressed_height : 2};
		}
		for(std::size_t i = 0; i < rows.size(); ++i)
		{
			const bool can = Usable(i);
			glyphs[i].prop->colour = can ? Colour() : Colour{.4, .4, .4, .4};
			if(!words[i]->deck)
				words[i]->colour = can ? Colour{0, 0, 0, 1} : Colour{0, 0, 0, .5};
		}
		const std::string &active = Tillwick.active_item_name, &eaten = Tillwick.eat_item_name;
		// If he would eat the very item he holds, both glyphs share a slot: this one moves up to
		// 40, 16 above the other.
		PlaceOnBar(glyphs[rows.size()], active, active == eaten ? 40 : 24);
		PlaceOnBar(glyphs[rows.size() + 1], eaten, 24);
	}

	void OnLanguageChange()
	{
		// Everything is built anew, because the language also decides whether the guide appears at
		// all.
		if(Engine::Stands())
			BuildButtonUI();
	}

	// The suit. A press on it disguises Tillwick.

	void BuildSuit()
	{
		// Made even if he has no suit yet, so that ShowSuit can bring it in later at the right
		// place. The item bar must exist by now, as PlaceItems uses it.
		suit = std::make_shared<Prop>();
		suit->tag = "suit";
		ShowSuit();
		PlaceSuit();
	}

	void ShowSuit()
	{
		if(!suit || !Tillwick.HasSuit())
			return;
		Resources::SpriteTexture(suit, touchControls ? "suit-mobile.png" : "hud-suit-full.png");
		Engine::hud_layer.Insert(suit);
		// The suit now counts in GuideWidth, which may leave fewer slots to a row.
		PlaceItems();
	}
}
