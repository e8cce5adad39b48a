/*
 * Defines the lookups and texture calls of Resources in their plainest form: setters leave the
 * prop as it was, lookups give null, false or an empty value, and the shared tables begin without
 * entries. TextureToProp is the exception, since its result can be used as a prop. Callers have to
 * cope with finding nothing.
 */
#include "engine/resources.h"

#include "platform/prop.h"

namespace Resources {
	void SpriteTexture(const PropRef &, std::string_view) {}
	void HUDTexture(const PropRef &prop, std::string_view name) { SpriteTexture(prop, name); }
	void GroundTexture(const PropRef &, std::string_view) {}
	void SceneryTexture(const PropRef &, std::string_view) {}
	void ShadowTexture(const PropRef &, std::string_view, bool) {}
	// No value at all, which a caller can tell from a frame at 0, 0.
	std::optional<Vec> StructureFrameInfo(std::string_view) { return {}; }
	ByName<DeckRef> quadTiles;
	const Names alias;
	const ByName<int> item_indexes;
	const ByName<double> deck_scales;
	const ByName<Vec> deck_offsets;
	ByName<double> cutOffs;
	bool SpritePack::Show(const PropRef &, std::string_view) const { return false; }
	SpritePack ground, structure, third, boss, scenery;
	void LoadBossSheet() {}
	void LoadScenerySheet() {}
	SpritePack LoadSpriteLibs(const std::string &) { return {}; }
	void RegisterSheet(const std::string &, double, double) {}
	ByName<std::vector<AnchorRecord>> animPoints;
	// Null for whatever name and frame is asked, so test the result before reading through it.
	const AnchorRecord *Anchor(std::string_view, int) { return nullptr; }
	ByName<Curve> animations;
	const Curve *Animation(std::string_view) { return nullptr; }
	Ease RandomAnimationType() { return {}; }
	Ease RandomAnimationTypeUnflat() { return {}; }
	ByName<FontRef> fonts;
	void LoadMenuFonts() {}
	void LoadAlternateLanguageFont(std::string_view) {}
	ByName<DeckRef> buttons, backs;
	void ApplyPixelShader(const PropRef &, bool) {}
	void ApplyPixelShader2(const PropRef &, bool) {}
	void ApplyPixelFontShader(Text &) {}
	Vec TrimmedSpriteCenter(std::string_view, const SpritePack &) { return {}; }
	void PositionTrimmedSprite(const PropRef &, std::string_view, const SpritePack &, Vec) {}
	// Hands back the prop it was given and makes a new one only for null, so the result is never
	// null.
	PropRef TextureToProp(const std::string &, Layer *, double, int, int, PropRef prop)
	{
		return prop ? prop : std::make_shared<Prop>();
	}
	DeckRef LoadSingleTexture(const std::string &, std::string_view) { return {}; }
	std::array<int, 4> GetVisibleImageBounds(const Image &) { return {}; }
	Vec GetVisibleImageCenter(const std::array<int, 4> &) { return {}; }
	void MouseCursor(std::string_view, std::string_view) {}
	void MouseCursorRot(double) {}
}
