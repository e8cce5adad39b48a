/*
 * Turns names into pictures on props. A name is first exchanged for its item's picture, then
 * sought among the sheets and after that in the atlases, as given and with ".png" added; the
 * ground and shadow lookups skip the exchange. What isn't found is logged and the prop keeps its
 * deck. The rest builds on this: new props, words painted as images, trimmed menu pictures and the
 * mouse cursor.
 */
#include "engine/game.h"
#include "engine/log.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/items.h"
#include "platform/deck.h"
#include "platform/files.h"
#include "platform/layer.h"
#include "platform/text.h"

#include <set>

// Gives props their pictures by name.
namespace Resources {

	// Logs each missing picture only once: some are asked for on every tick.
	static void Miss(const char *complaint, std::string_view name)
	{
		static std::set<std::string> named;
		const std::string line = complaint + std::string(name);
		if(named.insert(line).second)
			log(line);
	}

	std::string_view PictureName(std::string_view name)
	{
		// The result is a view, either of the argument or of the item's own text, so it must not
		// outlive the argument.
		const std::string &picture = ItemQualities(name).picture;
		return picture.empty() ? name : picture;
	}

	static bool ShowDeck(const PropRef &prop, const ByName<DeckRef> &decks, std::string_view name)
	{
		const auto found = decks.find(name);
		if(found == decks.end())
			return false;
		prop->deck = found->second;
		return true;
	}

	void SpriteTexture(const PropRef &prop, std::string_view asked)
	{
		const std::string_view name = PictureName(asked);
		const std::string file = std::string(name) + ".png";
		if(ShowDeck(prop, quadTiles, name) || ShowDeck(prop, quadTiles, file))
			return;
		// The first atlas that has the name wins. The boss and scenery atlases are empty until
		// loaded, and then simply have no match.
		for(const SpritePack *pack : {&structure, &third, &boss, &scenery})
			if(pack->Show(prop, name) || pack->Show(prop, file))
				return;
		Miss("WARNING: Unmatched resource: ", name);
	}

	void ItemTexture(const PropRef &prop, std::string_view item)
	{
		SpriteTexture(prop, item);
		// Set after the texture, because a plain picture from an atlas writes its own frame. A
		// frame of 0 means that the item has no preference.
		if(const int frame = ItemQualities(item).frame)
			prop->frame = frame;
	}

	PropRef Picture(std::string_view name, const Hanging &how)
	{
		const PropRef prop = std::make_shared<Prop>();
		// The frame goes in before the texture. A plain picture then replaces it with its place in
		// the atlas; set afterwards, the default 1 would show the atlas's first picture instead.
		prop->frame = how.frame;
		if(!name.empty())
			SpriteTexture(prop, name);
		prop->location = how.at;
		prop->parent = how.parent;
		prop->place_body = how.body;
		prop->priority = how.priority;
		prop->scale = how.scale;
		return prop;
	}

	PropRef Picture(Layer &layer, std::string_view name, const Hanging &how)
	{
		const PropRef prop = Picture(name, how);
		layer.Insert(prop);
		return prop;
	}

	void GroundTexture(const PropRef &prop, std::string_view name)
	{
		const std::string file = std::string(name) + ".png";
		if(!ShowDeck(prop, quadTiles, name) && !ShowDeck(prop, quadTiles, file) && !ground.Show(prop, name)
			&& !ground.Show(prop, file))
			Miss("WARNING: Unmatched ground resource: ", name);
	}

	void ShadowTexture(const PropRef &prop, std::string_view name)
	{
		// Only the ground atlas is searched and no ".png" is added, so the name must be written as
		// it is there.
		if(!ground.Show(prop, name))
			Miss("WARNING: Unmatched ground resource: ", name);
		prop->blend = Blend::multiply;
		// This overrides the prop's priority; a caller who wants another sets it afterwards.
		prop->priority = 1;
	}

	std::optional<Vec> StructureFrameInfo(std::string_view asked)
	{
		const std::string_view name = PictureName(asked);
		// Sizes are those before trimming. A sheet of 128 by 64 with 4 columns and 2 rows gives 32
		// by 32.
		for(const SpritePack *pack : {&structure, &third, &boss})
			if(const AtlasFrame *frame = util::find_in(pack->frames, name))
				return Vec(double(frame->spriteSourceSize.width) / frame->columns,
					double(frame->spriteSourceSize.height) / frame->rows);
		if(!Game::release)
			Miss("ERROR: Missing structure pack spec frame\t", name);
		return {};
	}

	PropRef TextureToProp(const std::string &path, Layer *layer, double priority, int columns, int rows, PropRef prop)
	{
		if(!prop)
			prop = std::make_shared<Prop>();
		const TextureRef texture = LoadTexture(path);
		if(!texture)
		{
			log("missing LoadImageTexture file:\t" + path);
			// The prop comes back without having been put into the layer, but it is never null.
			return prop;
		}
		const Vec size{double(texture->width) / columns, double(texture->height) / rows};
		prop->deck = CellDeck(texture, {.size = size, .columns = columns, .rows = rows});
		prop->priority = priority;
		if(layer)
			layer->Insert(prop);
		return prop;
	}

	void PaintWord(const TextRef &text, const std::string &key, double scale)
	{
		const std::string picture = "lang/images/" + Game::language + "/" + key + ".png";
		// Taken off first, or the picture of an earlier language would stay when this one has
		// none.
		text->deck = nullptr;
		if(!words_as_images || !Files::Exists(picture))
			return;
		TextureToProp(picture, nullptr, text->priority, 1, 1, text);
		text->scale = {scale, scale};
	}

	// A frame's place counts from the upper left of its source or, for menus, of the screen.
	Vec TrimmedSpriteCenter(std::string_view name, const SpritePack &pack)
	{
		const auto found = pack.frames.find(name);
		if(found == pack.frames.end())
			return {};
		const auto &[x, y, width, height] = found->second.spriteColorRect;
		// Makes up for the shift that the atlas frame already has. For x 10, y 30, width 20,
		// height 40 this gives (15, -65); the frame's own middle lies at (5, 15), so the picture
		// is centred on (20, -50), which is x + 10 and -(y + 20).
		return {(x + width) / 2., -y - height - (y - height) / 2.};
	}

	void PositionTrimmedSprite(const PropRef &prop, std::string_view name, const SpritePack &pack)
	{
		prop->location = TrimmedSpriteCenter(name, pack);
	}

	void MouseCursor(std::string_view name, std::string_view mode)
	{
		// Without a mouse prop the mode isn't changed either.
		if(!Game::mouseProp)
			return;
		SpriteTexture(Game::mouseProp, name);
		if(!mode.empty())
			Game::SetMouseMode(mode);
	}

	void MouseCursorRot(double degrees)
	{
		if(Game::mouseProp)
			Game::mouseProp->rotation = degrees;
	}
}
