#include "engine/map/damage.h"

namespace Map {
	const std::vector<Vec> left_thick_wall{{-25, 3.5}, {7, -12.5}, bottom_iso, left_iso};
	const std::vector<Vec> right_thick_wall{{-7, -12.5}, {25, 3.5}, right_iso, bottom_iso};
	const std::vector<Vec> whole_diamond{left_iso, bottom_iso, right_iso, top_iso};

	// The rectangle as it would lie on the ground.
	std::vector<Vec> IsoRect(double width, double height, Vec offset)
	{
		auto corner = [&](double a, double b) { return offset + Vec{a + b, (b - a) / 2}; };
		const double a = width / 2, b = height / 2;
		return {corner(-a, -b), corner(a, -b), corner(a, b), corner(-a, b)};
	}

	void TrackStaticBody(const BodyRef &, Tile) {}
	void RemoveStaticBody(const BodyRef &) {}
	std::vector<BodyRef> StaticBodyList(Tile) { return {}; }
	void DamageWall(const BodyRef &, double, bool) {}
	void DamageDoor(const BodyRef &, double, bool) {}
	void DamageStructureTiles(int, double) {}
	bool CementableStructure(std::optional<int>) { return false; }
	bool DoCementDestroy(std::optional<int>) { return false; }
}
