/*
 * Keeps a map from picture file names to the size of a frame and the rectangle it takes about its
 * prop. A table written by hand is unrolled into that map before main runs, with one entry for
 * each name in a row. FindSheet looks pictures up in it, and RegisterSheet adds or replaces
 * entries while the program runs. Both use the full file name as the key, while the table leaves
 * the ending out.
 */
#include "engine/resources/sheets.h"

#include "engine/util.h"

// Which pictures are sheets of many frames, and how large a frame is.
namespace Resources {
	// A frame size, an optional place and the pictures that share both. SHEETS fills the fields by
	// position, so their order here must match the order inside its braces.
	struct Row
	{
		// Width and height of one frame, not of the whole picture. Fractions are allowed:
		// apple-tree-5 has 15.2 by 16.4, a fifth of the 76 by 82 of apple-tree.
		Vec size;
		// Two opposite corners, measured from the prop. For plants-basic-04, -32 to 32 is 64
		// across and -16 to 48 is 64 the other way, so a quarter of the frame lies on one side of
		// the prop and three quarters on the other. The place need not match the size:
		// butterfly-dead has frames of 18 and a place of 8.1, which is 45 percent.
		std::optional<Rect> place; // round the prop; none: in the middle
		// Picture names without .png, parted by single blanks, so a name cannot contain a blank
		// itself.
		const char *names;
	};
	// Empty braces in the second column mean no place, not a rectangle of zeros. Where a list of
	// names runs over several literals, the compiler joins them without a gap, so each literal but
	// the last needs a blank at its end: without it, tillwick-jewelry-glyphs and tillwick-head
	// would become one name and neither picture would be found. One size may stand in more than
	// one row, as 48 by 48 does, when the places differ.
	static const Row SHEETS[] = {
		{{32, 34}, {}, "drone-circle-red"},
		{{36, 42}, {}, "drone-square-blue sheeple-guy-bye sheeple-granny-pencil"},
		{{40, 34}, {}, "drone-triangle-yellow"},
		{{64, 64}, {}, "drones drone-engines2 bear-tiles machine-arm"},
		{{16, 16}, {},
			"drone-parts trash-tile laser laser-blue laser-purple laser-yellow tillwick-jewelry-glyphs "
			"tillwick-head glow-tillwick-head tillwick-face bee bee-hind bee-legs "
			"symbol-circle-red symbol-square-blue symbol-triangle-yellow symbol-triangle-purple "
			"symbol-bars-yellow nectar-spit growth-bud gamepad-buttons briefcase keycards-hud"},
		{{24, 24}, {},
			"seed-apple-tiles seed-orange-tiles seed-orange water-in-can bird-flying bear-cub-tiles mouse "
			"tillwick-legs glow-tillwick-legs package fog"},
		{{24, 28}, {}, "tillwick-body-single glow-tillwick-body-single"},
		{{22, 24}, {}, "tillwick-bling"},
		{{16, 20}, {}, "tillwick-jewelry"},
		{{18, 18}, {}, "apple-decay"},
		{{22, 20}, {}, "orange-decay"},
		{{64, 64}, Rect{-32, -16, 32, 48}, "plants-basic-04 plants-orange-04 weeds-01"},
		{{76, 82}, Rect{-38, -20.5, 38, 61.5}, "apple-tree"},
		{{15.2, 16.4}, Rect{-7.6, -4.1, 7.6, 12.3}, "apple-tree-5"},
		{{86, 84}, Rect{-43, -21, 43, 63}, "orange-tree"},
		{{12, 12}, {}, "leaves water-drizzle-4x12x12 fluff seed-nectar cactus-chunks seed-cactus papers keycards-held"},
		{{22, 26}, {}, "pot-tiles-2 pot-tiles-3"},
		{{26, 26}, {}, "laser-red"},
		{{49, 7}, {}, "status-bars"},
		{{18, 18}, Rect{-9, -9, 9, 9}, "bird-gray"},
		{{36, 20}, {}, "squirrel-deck"},
		{{104, 106}, {}, "bear-sheet"},
		{{38, 28}, {}, "bear-cub-sheet"},
		{{10, 10}, {},
			"butterfly3-blue butterfly3-cyan butterfly3-pink butterfly3-red butterfly3-yellow butterfly3-green "
			"butterfly3-orange"},
		{{18, 18}, Rect{-4.05, -4.05, 4.05, 4.05}, "butterfly-dead"},
		{{32, 32}, {},
			"tillwick-clothes tillwick-arm tillwick-body-glyphs tillwick-body tillwick-hat glow-tillwick-hat "
			"tillwick-ties soul-shards1 nectar-petals dialog-icons clock"},
		{{32, 54}, {}, "tillwick-hoe-body glow-tillwick-hoe-body"},
		{{52, 50}, {}, "tillwick-hoe2 glow-tillwick-hoe2"},
		{{46, 60}, {},
			"tillwick-full-poster tillwick-poster-body tillwick-poster-suit-body "
			"glow-tillwick-poster-body"},
		{{84, 92}, {}, "tillwick-hoestrike"},
		{{56, 64}, {}, "tillwick-shovel glow-tillwick-shovel"},
		{{70, 46}, {}, "tillwick-axe glow-tillwick-axe"},
		{{48, 72}, {}, "tillwick-disintegrate"},
		{{64, 56}, {}, "tillwick-heavy-throw-full tillwick-heavy-throw-arm glow-tillwick-heavy-throw-full"},
		{{48, 48}, {}, "machine-parts2"},
		{{42, 50}, {},
			"tillwick-walk-body tillwick-walk-legs tillwick-walk-arm1 tillwick-suit-walk-body "
			"tillwick-suit-walk-legs tillwick-suit-walk-arm1 glow-tillwick-walk-body glow-tillwick-walk-legs"},
		{{66, 77}, {},
			"tillwick-run-body tillwick-run-legs tillwick-run-arm1 tillwick-suit-run-legs tillwick-suit-run-body "
			"tillwick-suit-run-arm1 glow-tillwick-run-body glow-tillwick-run-legs"},
		{{50, 54}, {}, "tillwick-eat-arm"},
		{{70, 62}, {}, "tillwick-rip"},
		{{24, 48}, {},
			"tillwick-idle-body tillwick-idle-legs tillwick-idle-arm1 tillwick-suit-idle-body "
			"tillwick-suit-idle-legs tillwick-suit-idle-arm1 glow-tillwick-idle-body"},
		{{24, 50}, {}, "glow-tillwick-idle-legs"},
		{{72, 64}, {}, "tillwick-throw-body glow-tillwick-throw-body"},
		{{40, 56}, {}, "tillwick-seed-body glow-tillwick-seed-body"},
		{{36, 56}, {}, "tillwick-water-arm"},
		{{40, 58}, {},
			"tillwick-smoke-body+head glow-tillwick-smoke-body+head tillwick-calm glow-tillwick-calm "
			"tillwick-vomit glow-tillwick-vomit"},
		{{36, 46}, {}, "tillwick-throwfar-body tillwick-throwfar-arm1"},
		{{54, 66}, {}, "tillwick-heavy-pickup-full tillwick-heavy-pickup-arm glow-tillwick-heavy-pickup-full"},
		{{42, 54}, {}, "tillwick-heavy-walk-full tillwick-heavy-walk-arm glow-tillwick-heavy-walk-full"},
		{{40, 50}, {},
			"sheeple-girl-idle sheeple-girl-idle-arm sheeple-guy-toss-package-arm sheeple-girl-toss-package-arm"},
		{{40, 48}, {}, "tillwick-karate tillwick-karate-arm glow-tillwick-karate"},
		{{32, 64}, {}, "tillwick-rise-hands tillwick-comic"},
		{{40, 40}, {}, "tillwick-blow glow-tillwick-blow cactus-explode"},
		{{106, 94}, {}, "tillwick-lift"},
		{{66, 76}, {}, "tillwick-explode"},
		{{54, 56}, {}, "tillwick-soldier"},
		{{24, 20}, {}, "tillwick-limbs"},
		{{56, 50}, {}, "tillwick-wakeup"},
		{{36, 46}, {}, "tillwick-fall"},
		{{50, 60}, {}, "sheeple-girl-walk sheeple-girl-walk-arm"},
		{{48, 56}, {}, "sheeple-girl-eat-arm"},
		{{30, 44}, {}, "sheeple-guy-idle sheeple-guy-idle-arm sheeple-banker-idle"},
		{{34, 46}, {},
			"sheeple-guy-walk sheeple-guy-walk-arm sheeple-guy-suit-walk sheeple-guy-suit-walk-arm "
			"sheeple-granny-help"},
		{{32, 44}, {}, "sheeple-guy-eat sheeple-guy-eat-arm"},
		{{50, 48}, {}, "sheeple-guy-suit-idle sheeple-guy-bluesuit-idle"},
		{{44, 50}, {},
			"sheeple-guy-fridge-eat sheeple-guy-fridge-eat-arm1 sheeple-girl-fridge-eat "
			"sheeple-girl-fridge-eat-arm1 sheeple-arm-toss-food sheeple-arm-toss-package"},
		{{32, 46}, {}, "sheeple-girl-bye"},
		{{32, 24}, {}, "sheeple-faces sheeple-girl-head"},
		{{48, 58}, {}, "sheeple-guy-toilet"},
		{{48, 48}, Rect{-24, -6, 24, 42},
			"sheeple-girl-tiles sheeple-guy-tesk sheeple-girl-tesk sheeple-guy-tesk2 sheeple-girl-tesk2"},
		{{48, 56}, Rect{-24, -6, 24, 50}, "sheeple-girl-eat"},
		{{34, 48}, {}, "sheeple-granny-idle"},
		{{44, 48}, {}, "sheeple-granny-note"},
		{{34, 44}, {}, "sheeple-granny-kitchen"},
		{{28, 42}, {}, "sheeple-granny-walk"},
		{{46, 56}, {}, "circle-granny"},
		{{24, 34}, Rect{-12, -19, 12, 15}, "sheeple-tot-idle"},
		{{82, 82}, {}, "charge-machine-tiles charge-machine-tiles-red"},
		{{66, 68}, {}, "protect-machine"},
		{{46, 68}, {}, "battery-machine"},
		{{16, 12}, {}, "garage-pulse"},
		{{82, 92}, {}, "garage-door"},
		{{34, 56}, {}, "garage-lift"},
		{{4, 12}, {}, "garage-mini-panel"},
		{{8, 8}, {}, "bee8s rain"},
		{{20, 36}, {}, "repeater-programming"},
		{{34, 18}, {}, "bubble-faces"},
		{{64, 32}, {}, "arrows"},
		{{48, 26}, {}, "drone-arrows"},
		{{44, 40}, {}, "hoe-strike"},
		{{48, 48}, Rect{-24, -24, 24, 24}, "glow-eyes"},
		{{26, 18}, {}, "ladybug-tiles"},
		{{32, 20}, {}, "turtle-tiles"},
		{{28, 16}, {}, "girl-white-hair"},
		{{100, 100}, {}, "explo sq-laser-mini"},
		{{120, 120}, {}, "explosion-big circle-boss-main"},
		{{22, 28}, {}, "sparks"},
		{{32, 16}, {}, "soul-shards2"},
		{{34, 16}, {}, "charge-shot"},
		{{36, 44}, {}, "recharge-burst"},
		{{16, 34}, {}, "nectar-stalk"},
		{{20, 22}, {}, "nectar-flower nectar-flower-white"},
		{{42, 42}, {}, "wheat"},
		{{40, 54}, {}, "vines"},
		{{30, 28}, {}, "cactus"},
		{{65, 50}, {}, "stump-front stump-back"},
		{{6, 6}, {}, "stump-spark white-spark"},
		{{44, 42}, {}, "story-granny-cry"},
		{{98, 100}, {}, "dpad-3d dpad-3d-nt spad-3d spad-3d-nt"},
		{{80, 44}, {}, "cloud"},
		{{98, 66}, {}, "circle-red-laser"},
		{{50, 50}, {}, "circle-sheeple-inside"},
		{{64, 36}, {}, "circle-front-piece"},
		{{20, 20}, {}, "glass-pieces"},
		{{50, 40}, {}, "circle-metal-pieces"},
		{{30, 52}, {}, "circle-red-jet"},
		{{120, 28}, {}, "circle-cracks"},
		{{30, 30}, {}, "circle-boss-glyphs square-boss-glyphs"},
		{{116, 120}, {}, "circle-vacuum"},
		{{82, 84}, {}, "square-boss"},
		{{130, 124}, {}, "sq-laser-blast"},
		{{106, 68}, {}, "sq-laser-full"},
		{{88, 60}, {}, "sq-laser-split"},
		{{116, 42}, {}, "sq-laser-dust"},
		{{68, 64}, {}, "machine-parts1"},
		{{70, 64}, {}, "machine-press"},
		{{44, 70}, {}, "machine-spark"},
		{{48, 68}, {}, "machine-pod"},
		{{120, 78}, {}, "turbulence-poof"},
		{{50, 28}, {}, "turbulence-stream"},
		{{70, 70}, {}, "ratings"},
		{{16, 14}, {}, "keyholes"},
		{{18, 16}, {}, "comic-wind"},
		{{42, 162}, {}, "isle-waterfall"},
		{{92, 96}, {}, "beam-big"},
		{{244, 250}, {}, "chalkboard-tillwick"},
		{{36, 38}, {}, "tillwick-whew"},
		{{102, 50}, {}, "turtle-pond"},
		{{58, 38}, {}, "goat-tree"},
		{{40, 38}, {}, "story-portraits"},
	};

	// Unrolls the rows. A name listed twice takes the values of the later row, since assignment
	// replaces the earlier entry.
	static std::map<std::string, Sheet, std::less<>> Registry()
	{
		std::map<std::string, Sheet, std::less<>> sheets;
		// For example, drone-circle-red becomes drone-circle-red.png with 32 by 34 and
		// Rect::Around of that size, because its row has no place; apple-tree keeps its own
		// rectangle of -38, -20.5, 38, 61.5.
		for(const Row &row : SHEETS)
			for(const std::string &name : util::explode(row.names, " "))
				sheets[name + ".png"] = {row.size, row.place.value_or(Rect::Around(row.size))};
		return sheets;
	}
	// SHEETS must stay above this line, because variables in one source file are initialized in
	// the order they are written. Static initializers in other source files must not call
	// FindSheet or RegisterSheet, since the map may not be built by then.
	static std::map<std::string, Sheet, std::less<>> sheets = Registry();

	// The name must carry its ending, as in fog.png. The pointer leads into the map, and std::map
	// leaves its entries where they are when others are added, so it stays usable after a later
	// RegisterSheet; for the same name it then shows the new values.
	const Sheet *FindSheet(std::string_view name) { return util::find_in(sheets, name); }

	// Adds no .png, unlike Registry, so pass the very name that FindSheet will be asked for. The
	// place comes from Rect::Around, so one off the middle can only come from the table.
	void RegisterSheet(const std::string &name, double width, double height)
	{
		sheets[name] = {{width, height}, Rect::Around({width, height})};
	}
}
