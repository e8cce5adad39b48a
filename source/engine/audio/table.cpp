/*
 * Turns short lists of names into the maps by which sounds are found. MatchSounds writes keys with
 * their file names into sound_files, second names into aliases, and the sizes of some numbered
 * sets into counts. A request goes through aliases first, for one step only, and then through
 * sound_files: "pickup-1" becomes "sfx81", whose file is "sfx81.wav" when ext is ".wav". The
 * groups are fixed and only say what to load together.
 */
#include "engine/audio.h"

#include "engine/audio/internal.h"

#include <utility>

// The sound table: the names by which the game asks for sounds, and the files that they stand for.
namespace Audio {
	// A song's name, not a key of the sound table: the player adds the folder and ".ogg" itself,
	// whatever ext is. The extern declaration in the header is what lets other sources see this
	// constant.
	const std::string menu_song_name = "trees-lullaby";
	// Both are empty until MatchSounds runs, which Init leaves out when sounds are disabled.
	// OpenSong takes an empty sound_files as a sign that there are to be no songs either, so don't
	// fill it ahead of time.
	std::map<std::string, std::string> sound_files, aliases;
	std::map<std::string, int> counts;

	// The members may be aliases as well as keys, since PreloadSoundGroup resolves each one:
	// "tillwick" lists "jump", which loads the file of "jumpk". A sound may stand in several
	// groups, because one that is loaded already is skipped. Preloading is quiet, so a misspelt
	// member leaves no line in the log.
	const std::map<std::string, std::vector<std::string>> sound_groups{{"granny", {"granny-dishes"}},
		{"sheeple-house",
			{"mind_control_1", "mind_control_2", "sheeple-alert", "sheeple-eat-package", "bleh", "sheeple-eat-plant"}},
		{"drone", {"LaserShoot71", "drone-hit-1", "drone-hit-2", "drone-hit-3", "drone-hit-4", "drone-hit-5"}},
		{"drone-circle", {"circle-chirp-1", "circle-chirp-2", "circle-chirp-3", "circle-alert", "circle-explode"}},
		{"drone-square",
			{"square-chirp-1", "square-chirp-2", "square-chirp-3", "square-alert", "square-explode", "drone-spiral"}},
		{"charger", {"charger-powerdown", "charger-powerup"}}, {"pod", {"destroy-1", "stump-yay"}},
		{"stump", {"stump-yay"}}, {"garage", {"triangle-alert", "rev"}}, {"eagle", {"eagle-drop"}},
		{"squirrel", {"creature-eat"}}, {"cub", {"creature-eat"}}, {"bear", {"creature-eat", "bear-attack"}},
		{"circle-boss",
			{"long-explode", "rumble-2", "crazy-1", "circle-explode", "destroy-1", "boss-shoot-1", "boss-shoot-2",
				"boss-shoot-3", "debris-blow"}},
		{"circle-boss-kidnap", {"long-explode", "rumble-2", "crazy-3", "cactus-blow", "debris-blow"}},
		{"square-boss", {"crazy-3", "evil-laugh-3", "cactus-blow", "boss-shoot-1", "boss-shoot-2", "boss-shoot-3"}},
		{"waterfall", {"waterfall-1", "fall2"}}, {"doors", {"door-open", "door-close"}},
		{"repeater", {"mind_control_1", "mind_control_2"}},
		{"tillwick",
			{"pickup-1", "pickup-2", "pickup-3", "pickup-4", "pickup-5", "pickup-6", "pickup-7", "injure", "jump",
				"tillwick-hit", "tillwick-die", "eat1", "watersplash1", "watersplash2", "watersplash3", "watersplash4",
				"watersplash5", "throw"}},
		{"can", {"watersploosh1", "water-empty"}}, {"comic", {"note"}}, {"growth-seed", {"throw"}},
		{"levels", {"note", "level-select"}}, {"main", {"quit-main", "page-flip", "globe-select", "scribble-3"}},
		{"quadrants", {"worldmap-fwd", "worldmap-back", "warmup-1"}}, {"keycards", {"keycard-no"}},
		{"shack", {"bleda4", "clunk1", "eyap1", "enuk1", "seed2", "seed3", "select4"}}};

	// These play the file of their own name.
	static const char *const own_file[] = {"LaserShoot71", "chirps1", "chirps2", "chirps3", "chirps4", "throw",
		"watersplash", "watersploosh", "waterfall-1", "lion", "drone_curious_1", "drone_fail_1", "drone_power_down_1",
		"drone_laser_hit_1", "drone_laser_shot_1", "laser-kesh", "level-win-1", "level-win-2", "level-win-3",
		"circle-explode", "square-explode", "big-explode", "stump-yay", "circle-alert", "square-alert",
		"triangle-alert", "drone-hit-1", "drone-hit-2", "drone-hit-3", "drone-hit-4", "drone-hit-5", "triangle-chirp-1",
		"circle-chirp-1", "circle-chirp-2", "circle-chirp-3", "cactus-blow", "debris-blow", "tillwick-die", "rumble-1",
		"rumble-2", "crazy-1", "crazy-3", "destroy-1", "warmup-1", "worldmap2", "fall2", "bleh", "jumpk", "chase",
		"mind_control_1", "mind_control_2", "worldmap-fwd", "worldmap-back", "globe-select", "level-select",
		"page-flip", "type1", "trouble", "rev", "beam", "shocking", "clock", "eeet", "charger-powerup",
		"charger-powerdown", "granny-dishes", "shack", "poster-tear-1", "poster-tear-2", "note", "quit-main",
		"map-scribble", "evil-laugh-3", "keycard-no", "keycard-yes", "keycard-pickup", "chipmunks", "prize-1",
		"tillwick-confetti", "drill-it", "blash", "weef", "blow-2", "kitty-1", "hoe-rise", "glass-storm", "chalk1",
		"chalk2", "granny-sniff", "bleda4", "clunk1", "eyap1", "drone-rise", "enuk1", "seed2", "seed3", "select4",
		"squishy"};

	// Key first, then the file without its extension. The file is not looked up as a key again:
	// "sheeple-eat-package" plays the file "eat2", while the key "eat2" plays "munch 2". Several
	// keys may share a file, but each then loads it as a sound of its own.
	static const std::pair<const char *, const char *> other_file[] = {{"crunch", "munch 5"}, {"eat1", "munch 1"},
		{"eat2", "munch 2"}, {"sheeple-eat-package", "eat2"}, {"sheeple-eat-plant", "eat1"},
		{"watersplash1", "water in the pot 4"}, {"watersplash2", "water in the pot 5"},
		{"watersplash3", "water in the pot 6"}, {"watersplash4", "water in the pot 7"},
		{"watersplash5", "water in the pot 2b"}, {"watersploosh1", "water in the pot 4"},
		{"watersploosh2", "water in the pot 5"}, {"drone_alert_1", "square-alert"},
		{"drone_chirp_1", "triangle-chirp-1"}, {"triangle-explode", "Randomize11"}, {"drone-spiral", "Randomize6"},
		{"glob", "Randomize64"}, {"triangle-chirp-2", "Randomize12"}, {"triangle-chirp-3", "triangle-chirp-1"},
		{"square-chirp-1", "Other-12"}, {"square-chirp-2", "Other-12"}, {"square-chirp-3", "Other-12"},
		{"long-explode", "Randomize42"}, {"tillwick-hit", "Randomize27"}, {"up-and-away", "up-and-away-2"},
		{"granny-1", "granny-hmm"}, {"granny-2", "granny-cute2"}, {"granny-3", "granny-dodo"},
		{"granny-4", "granny-gosh1"}, {"granny-5", "granny-gosh2"}, {"granny-6", "granny-cute1"},
		{"granny-7", "granny-hum"}, {"kitty-2", "kitty-3"}, {"word-crash", "Randomize113"},
		{"logo-crash", "Randomize73"}, {"robot-chirp-5", "robot chirp 3"}};

	// Keys and files that end in a number from 1 on.
	struct Family
	{
		// The number is appended directly, so a dash or space before it belongs to these strings:
		// "chalk-" and "chalk" make the key "chalk-2" for the file "chalk2".
		const char *key, *file;
		int count;
		const char *talk = nullptr; // its key in `counts`, if the game plays one of its sounds at random
	};
	// Two families may use the same files: "sheeple-1" and "sheeple-guy-1" both play "sheeple talk
	// 1", but only the second family goes on to 7.
	static const Family families[] = {{"boss-shoot-", "boss-shoot-", 4}, {"tree-grow-", "tree growing ", 20},
		{"tillwick-", "tillwick-", 10, "tillwick-talk"}, {"sheeple-", "sheeple talk ", 5, "sheeple-talk"},
		{"sheeple-guy-", "sheeple talk ", 7, "sheeple-guy-talk"}, {"scribble-", "scribble ", 7, "scribble"},
		{"chalk-", "chalk", 2, "chalk"}, {"sfx", "sfx", 109}, {"Randomize", "Randomize", 144}};

	// A key, then the other names that lead to it. As Resolve takes a single step, the first
	// string has to be a key of sound_files and not another alias.
	static const std::pair<const char *, std::vector<const char *>> stand_ins[] = {{"sfx11", {"fart"}},
		{"sfx13", {"bling-pickup"}}, {"sfx23", {"eagle-drop"}}, {"sfx27", {"squirrel-chirp"}},
		{"sfx28",
			{"equip", "drop", "fruit-spawn", "dead", "win", "sheeple-alert", "sheeple-grumble", "bling-open",
				"bling-close", "bling-purchase"}},
		{"sfx37", {"injure"}}, {"sfx39", {"creature-nibble-2", "hoe-hit", "water-empty"}}, {"sfx56", {"laser-hit"}},
		{"sfx64", {"deeo"}}, {"sfx81", {"pickup-1", "check-yes"}}, {"sfx82", {"pickup-2", "check-no"}},
		{"sfx83", {"pickup-3"}}, {"sfx84", {"pickup-4", "play"}},
		{"sfx85", {"pickup-5", "button-leave", "levels", "sound-test"}}, {"sfx86", {"button-hover", "settings"}},
		{"sfx87", {"info"}}, {"sfx88", {"quit"}}, {"sfx90", {"button-press"}}, {"sfx91", {"are-you-sure"}},
		{"sfx92", {"menu-hide"}}, {"sfx94", {"pickup-6"}}, {"sfx96", {"back"}}, {"sfx97", {"music-test"}},
		{"sfx98", {"menu-appear"}}, {"sfx100", {"pickup-7"}}, {"Randomize25", {"eagle-call-1"}},
		{"Randomize28", {"eagle-call-2"}}, {"Randomize46", {"drone-bleep-1"}}, {"Randomize49", {"drone-bleep-2"}},
		{"Randomize57", {"drone-bleep-3"}}, {"Randomize89", {"drone-bleep-4"}}, {"Randomize107", {"repeater-on"}},
		{"Randomize116", {"drone-alert"}}, {"Randomize120", {"creature-nibble-1", "door-close"}},
		{"Randomize144", {"door-open"}}, {"crunch", {"sheeple-eat", "creature-eat"}}, {"jumpk", {"jump"}},
		{"laser-kesh", {"laser-fire"}}, {"lion", {"bear-attack"}}, {"throw", {"hoe-miss"}}};

	// Needs the final ext, because the extension is stored within each file name; Init therefore
	// settles ext before it calls this. Running it again writes the same entries over the old
	// ones. Whether a file exists is only checked when its sound is loaded.
	void MatchSounds()
	{
		for(const char *each : own_file)
			sound_files[each] = each + ext;
		// Assignment overwrites, so a key that stood in more than one list would keep the file
		// from the last of them.
		for(const auto &[key, file] : other_file)
			sound_files[key] = file + ext;
		// Counts from 1 up to and including `count`: "tree-grow-" gives "tree-grow-1" to
		// "tree-grow-20", with the files "tree growing 1" to "tree growing 20".
		for(const Family &family : families)
			for(int i = 1; i <= family.count; ++i)
				sound_files[family.key + std::to_string(i)] = family.file + std::to_string(i) + ext;
		// The number is also the highest suffix, so it can serve as `last` in PlayTalkSound: 7 for
		// "scribble" covers "scribble-1" to "scribble-7".
		for(const Family &family : families)
			if(family.talk)
				counts[family.talk] = family.count;
		// Set by hand, since the files of "granny-1" to "granny-7" have no numbers in common with
		// their keys and so can't form a family. It has to agree with those entries in other_file:
		// a higher count would let a key without an entry be drawn.
		counts["granny-talk"] = 7;
		// Turns the lists round, from one key with many names to one entry for each name: "equip"
		// and "drop" both get "sfx28". A name that stood under two keys would keep the later one.
		for(const auto &[key, names] : stand_ins)
			for(const char *name : names)
				aliases[name] = key;
	}
}
