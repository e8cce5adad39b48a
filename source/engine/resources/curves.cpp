/*
 * Fills two tables and answers lookups in them: frame curves by name, written out in code, and the
 * head and hand points of each sheet, read from a table file. CreateAnimations and AnimationPoints
 * have to run first; until then Animation and Anchor find nothing. The random eases need neither
 * table.
 */
#include "engine/resources/sheets.h"
#include "engine/util.h"
#include "platform/files.h"
#include "platform/table.h"

#include <stdexcept>

// Which frames an animation shows, and where heads and hands are in them.
namespace Resources {
	ByName<Curve> animations;
	ByName<std::vector<AnchorRecord>> animPoints;

	// Frames that follow each other in one rhythm.
	static Curve Beat(double step, std::initializer_list<int> frames)
	{
		Curve curve;
		// The number of keys so far gives the time, so Beat(0.2, {4, 5, 6}) has keys at 0, 0.2 and
		// 0.4.
		for(const int frame : frames)
			curve.keys.push_back({step * double(curve.keys.size()), frame});
		return curve;
	}

	void CreateAnimations()
	{
		animations = {
			{"squirrel-run", Beat(0.05, {11, 12, 13, 14, 15, 16, 17, 18, 11})},
			{"squirrel-eat", Beat(0.2, {4, 5, 6, 7, 8, 9, 10, 4})},
			{"squirrel-scout", Beat(0.6, {1, 2, 3, 2, 1})},
			{"eagle-flying", Beat(0.1, {1, 2, 3, 4, 1})},
			{"butterfly3", {{{0, 1}, {0.1, 3}, {0.3, 2}, {0.4, 1}}}},
			{"butterfly-flap", Beat(0.05, {1, 2, 1})},
			{"butterfly-tovel-flap", Beat(0.03, {2, 3, 4, 5, 2})},
			{"mouse", Beat(0.1, {1, 2, 3, 4, 5, 1})},
			{"bee", Beat(0.02, {1, 2, 3, 4, 5, 1})},
			{"bee8", Beat(0.02, {1, 3, 1, 1})},
			{"bear-walk", {{{0, 26}, {0.2, 25}, {0.4, 24}, {0.8, 23}, {1, 22}, {1.2, 21}, {1.4, 26}}}},
			{"bear-sit", Beat(0.3, {27, 28, 29, 30, 31, 27})},
			{"bear-attack", {{{0, 13}, {0.4, 13}, {0.5, 10}, {0.6, 11}, {0.7, 12}, {0.8, 13}}}},
			{"bear-shake", Beat(0.1, {17, 18, 19, 20, 17, 18, 19, 20, 17, 18, 19, 20, 17})},
			{"bear-rise", Beat(0.085, {1, 2, 3, 4, 5, 6})},
			{"cub-walk", Beat(0.1, {7, 8, 9, 10, 11, 12, 13, 14, 7})},
			{"cub-sit", Beat(0.2, {15, 16, 17, 18, 19, 15})},
			{"cub-eat", Beat(0.2, {1, 2, 3, 4, 5, 6})},
			{"symbol-glow", Beat(0.2, {1, 2, 3, 4, 3, 2, 1})},
			{"symbol-glow-slow", Beat(0.6, {1, 2, 3, 4, 3, 2, 1})},
			{"ladybug-run", Beat(0.1, {1, 2, 3, 4, 1})},
			{"bird-run", Beat(0.1, {1, 2, 3, 4, 1})},
			{"turtle-run", Beat(0.5, {1, 2, 3, 4, 1})},
			{"keycard-glow", Beat(0.5, {5, 6, 7, 8, 5})},
		};
		// The last frame of these two is held for longer.
		animations["bear-shake"].keys.push_back({1.8, 17});
		// Beat left its last key at 5 * 0.085 = 0.425, so this one follows it and the times keep
		// rising.
		animations["bear-rise"].keys.push_back({0.85, 7});
	}

	const Curve *Animation(std::string_view name) { return util::find_in(animations, name); }

	// Ease::flat must stay last: RandomAnimationTypeUnflat stops at index 8 - 2 = 6, one short of
	// it.
	static constexpr Ease KINDS[] = {Ease::ease_in, Ease::ease_out, Ease::linear, Ease::smooth, Ease::soft_ease_in,
		Ease::soft_ease_out, Ease::soft_smooth, Ease::flat};
	Ease RandomAnimationType() { return util::random_set(KINDS); }
	Ease RandomAnimationTypeUnflat() { return KINDS[Chance::Whole(0, int(std::size(KINDS)) - 2)]; }

	void AnimationPoints()
	{
		// Emptied before the file is looked for: without a file Anchor gives null for every sheet.
		animPoints.clear();
		const std::string path = "art/points/anim-points.tbl";
		if(!Files::Exists(path))
			return;
		const TableRead read = LoadTable(path);
		if(!read)
			throw std::runtime_error(read.error);
		const auto point = [](const Table &at) {
			return at.Exists() ? std::optional(Vec(at[1].Number(), at[2].Number())) : std::nullopt;
		};
		// Records carry no frame number. The first of a sheet belongs to frame 1, so their order
		// in the file counts.
		for(const auto &[sheet, records] : read.table.Fields())
			for(const Table &each : records.List())
				if(const auto *name = std::get_if<std::string>(&sheet))
					animPoints[*name].push_back({point(each["head"]), point(each["hand"]), point(each["hand2"])});
	}

	const AnchorRecord *Anchor(std::string_view sheet, int frame)
	{
		// With 5 records, frames 1 to 5 are found, while 0 and 6 give null. The pointer looks into
		// animPoints, so loading the points again makes it invalid.
		const auto found = animPoints.find(sheet);
		if(found == animPoints.end() || frame < 1 || frame > int(found->second.size()))
			return nullptr;
		return &found->second[std::size_t(frame - 1)];
	}
}
