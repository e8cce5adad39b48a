#pragma once

#include "engine/campaign/setting.h"

#include <limits>
#include <optional>
#include <set>
#include <string>

// The levels: their order, and for each a record of its settings. All of it is read from maps/level-data.tbl.
namespace Campaign {
	const Table &LevelData(int level); // empty: there is no such level
	std::string LevelKey(int level);   // the level's name in the files
	int PageOf(int level);             // the page of the comic that can be found there; 0: none
	int LastLevel();                   // of the story; only the bonus level follows
	int BonusLevel();
	std::set<std::string> ItemsBefore(int level); // items found in the levels before it; none for the bonus level

	// The file with the map of a level or, by `name`, of a building. One for the current difficulty comes first.
	std::string LevelFile(std::optional<int> level, const std::string &name = "");

	// Makes this level's record the current one, and logs what can't be read in it.
	void OpenRecord(int level);
	// Logs that something the record asks for is missing. The level goes on, but can't be won: its goal may be missing.
	void Lacks(const std::string &what);
	inline bool lacking = false;
}

// All settings of a record, in the order in which a level comes to life. Record.song() is what the current level says,
// or else the default given here. Cells are (column, row); sizes and places are in cells, times in seconds.
struct record
{
	// The land.

	Setting<bool> procedural{"procedural"}; // the land is generated anew each time; otherwise it is a drawn map
	Setting<std::string> file{"file"};      // the drawn map, if its name isn't that of the level
	Setting<int> tiles_width{"tiles_width"}, tiles_height{"tiles_height"}; // of the land; usually that of its segments
	Setting<Table> segment_grid{"segment_grid"};       // {columns, rows}: the land is made of so many segments
	Setting<Table> segment_size{"segment_size"};       // {width, height} of a segment
	Setting<Table> prefabs{"prefabs"};                 // {map, column, row}: maps that are put onto the finished land
	Setting<int> starting_patch{"starting_patch", 1};  // Tillwick starts on the last mark up to this number
	Setting<int> checkpoint_patch{"checkpoint_patch"}; // the same when he goes on from a checkpoint
	Setting<double> camera_boundary_y{"camera_boundary_y"}; // world units by which the level goes on below the land
	Setting<double> world_boundary_y{"world_boundary_y"};   // the same where the camera doesn't follow
	Setting<double> ground_shading{"ground_shading", 1};    // how light the ground is
	Setting<NumberList> light{"light", {100, 100, 100}};    // red, green and blue of the light on the land, in percent

	Setting<NumberList> default_ground_tile{"default_ground_tile"};   // the ground is made of these tiles at random
	Setting<NumberList> override_ground_tile{"override_ground_tile"}; // the same, laid over the finished segments
	Setting<NumberList> default_path_tile{"default_path_tile"};       // one of these tiles makes all footpaths
	Setting<bool> no_forest_ground_tile{"no_forest_ground_tile"};     // woods and fields keep the ground beneath them
	Setting<bool> no_cement_ground_tile{"no_cement_ground_tile"};     // so does cement

	// What stands on the segments. A pattern has a name for each: that of a builder, a theme or a map, or "none".

	Setting<int> segment_layer_count{"segment_layer_count", 1};      // how many patterns are laid over each other
	Setting<int> segment_pattern_count{"segment_pattern_count"};     // how many there are; one is chosen for all layers
	Setting<Table> segment_patterns_1{"segment_patterns_1"};         // for the first layer: the names, row after row
	Setting<Table> segment_patterns_2{"segment_patterns_2", GRADED}; // for the second
	Setting<std::string> segment_default_pattern{"segment_default_pattern", "none"}; // fills the first layer's "none"
	Setting<NumberList> segment_flip_patterns{"segment_flip_patterns"}; // patterns whose rivers and soil lie mirrored
	Setting<Table> segment_map_edges{"segment_map_edges"}; // {edge, name}: a strip along that edge of the land
	Setting<Table> segment_prefab_offsets{"segment_prefab_offsets"}; // {map, column, row}: where it lies in its segment
	Setting<TextList> segment_forest_theme{"segment_forest_theme"};  // themes, one at random for each wood
	Setting<TextList> segment_flowers_theme{"segment_flowers_theme"}; // the same for fields of flowers
	Setting<TextList> segment_cement_theme{"segment_cement_theme"};   // for cement
	Setting<TextList> segment_maze_theme{"segment_maze_theme"};       // for mazes

	// {kind, count, column and row of the segment, clearance, column and row in the segment, whether the place is
	// closed to others, "clear", "hole" or "sight": what is removed in front of it}
	Setting<Table> segment_things{"segment_things"}; // at every difficulty; without it, the next three do nothing
	Setting<Table> segment_things_easy{"segment_things_easy"}, segment_things_medium{"segment_things_medium"},
		segment_things_hard{"segment_things_hard"};
	Setting<bool> segment_things_later{"segment_things_later"}; // adds the following once water and paths are there
	Setting<Table> segment_things_all_later{"segment_things_all_later"},
		segment_things_easy_later{"segment_things_easy_later"},
		segment_things_medium_later{"segment_things_medium_later"},
		segment_things_hard_later{"segment_things_hard_later"};
	Setting<TextList> segment_no_things_mobile{"segment_no_things_mobile"}; // kinds that are left out on small machines
	Setting<TextList> segment_no_things_mobile_lowfx{"segment_no_things_mobile_lowfx"}; // and there with few effects

	// Water, soil and tubes.

	Setting<Table> path_rivers{"path_rivers", GRADED};       // {columns from, to, rows from, to, …}: through each box
	Setting<Table> segment_rivers{"segment_rivers", GRADED}; // {segment at the top, unused, at the bottom, unused}
	// "deep", "blue" and "patch" flow slowly, "sky" flows fast, "light" is rapids.
	Setting<std::string> river_kind{"river_kind", "deep"};
	Setting<bool> allow_river_cut{"allow_river_cut"}; // a river that finds no way round things removes them
	Setting<Table> soil{"soil"};      // {kind, count, column and row of the segment}; "above-water" lies beside a river
	Setting<bool> raining{"raining"}; // soil never dries
	Setting<bool> desertify{"desertify"};                                     // soil is dry at once
	Setting<bool> procgen_repeater_away_tubes{"procgen_repeater_away_tubes"}; // tubes lead from repeaters off the map
	Setting<bool> procgen_repeater_battery_tubes{"procgen_repeater_battery_tubes"}; // and to chargers and garages
	Setting<bool> no_repeater_to_garage{"no_repeater_to_garage"};                   // not directly to garages

	// Houses. The land is cut into divisions, and each house takes a free one.

	Setting<int> segment_houses{"segment_houses", 0, GRADED};
	Setting<TextList> segment_house_names{"segment_house_names", {}, GRADED}; // each is used before one is repeated
	Setting<Table> segment_house_divisions{"segment_house_divisions"};        // {columns, rows}
	Setting<Table> segment_house_dead_areas{"segment_house_dead_areas"}; // {column, row} of divisions without a house
	Setting<Table> segment_house_offsets{"segment_house_offsets"}; // {house, column, row, cells right, cells down}
	Setting<bool> segment_houses_novendors{"segment_houses_novendors", false, GRADED}; // the houses have no vendors
	Setting<int> base_entrance{"base_entrance"}; // 1: a maze is entered from the left, 2: from below
	Setting<Table> base_entrance_1_offset{"base_entrance_1_offset"}; // {column, row}: where its door stands
	Setting<Table> base_entrance_2_offset{"base_entrance_2_offset"};

	// Tillwick.

	Setting<double> starting_health{"starting_health", 5000};
	Setting<int> starting_stamina{"starting_stamina", 60};
	Setting<int> orientation{"orientation", 1};  // -1: he faces left
	Setting<std::string> equip{"equip"};         // the item that he holds, if he has it
	Setting<Table> items{"items", GRADED};       // {item, amount}: his items if the player couldn't choose them
	Setting<Table> shack_items{"shack_items"};   // added to the player's choice, unless chosen
	Setting<Table> forced_items{"forced_items"}; // added in any case
	Setting<TextList> progression_items{"progression_items"}; // found here; may be chosen in all later levels
	Setting<bool> no_shack{"no_shack"};                   // the player can't choose items until the level has been won
	Setting<int> seeds_allowed{"seeds_allowed", 4, 3, 2}; // kinds that the player may choose
	Setting<int> tools_allowed{"tools_allowed", 4, 3, 2};
	Setting<TextList> auto_seeds{"auto_seeds"}, auto_tools{"auto_tools"}; // chosen from the start
	Setting<bool> shack_allow_none{"shack_allow_none"};                   // the player may choose fewer; never on easy
	Setting<bool> disguises{"disguises"}, no_disguises{"no_disguises"};   // he owns masks and hats; the second one wins
	Setting<bool> clothes{"clothes"}, no_clothes{"no_clothes"};           // the same for clothes
	Setting<bool> start_disguised{"start_disguised"};
	Setting<double> hive_damage{"hive_damage", 250}; // by a bee's sting

	// How the level is won and lost.

	Setting<bool> win_convert_sheeple{"win_convert_sheeple"}; // all townsfolk must be freed
	Setting<bool> win_no_drones{"win_no_drones"};             // no drone may be left that can fly
	Setting<bool> win_chargers_off{"win_chargers_off"};       // nor any charger that could make it fly again
	Setting<bool> win_impossible{"win_impossible"};           // the level ends in a way of its own
	Setting<bool> loss_impossible{"loss_impossible"};
	Setting<std::string> loss_condition{"loss_condition"}; // "no_apples": when neither an apple nor soil is left
	Setting<bool> level_reset_on_retry{"level_reset_on_retry", false, GRADED};        // he can't go on where he died
	Setting<TextList> level_death_penalty{"level_death_penalty", {"health"}, GRADED}; // cost of going on; or "posters"
	Setting<bool> checkpoints{"checkpoints"};        // a retry may start from the middle of the level; never on hard
	Setting<int> checkpoint_save{"checkpoint_save"}; // the activation that sets the checkpoint
	Setting<TextList> achievements{"achievements"};  // that can be earned here
	Setting<bool> original_five{"original_five"};    // winning the level is an achievement

	// Waves of townsfolk and drones.

	Setting<bool> swarm{"swarm"};
	// The level is lost when one of a wave gets to the "edge" or to a "repeater", or when every "tot" is brainwashed.
	Setting<std::string> swarm_condition{"swarm_condition", "edge"};
	Setting<Table> swarm_pools{"swarm_pools"};           // {"sheeple" or "drone", kind, symbol on their minds, count}
	Setting<int> swarm_first_pools{"swarm_first_pools"}; // the first wave is one of this many at the front
	Setting<double> swarm_first_time{"swarm_first_time", 10}; // until the first wave
	Setting<double> swarm_waves{"swarm_waves", 4, 8, 12};
	Setting<double> swarm_multiplier{"swarm_multiplier", 1, 2, 3}; // times each pool's count
	Setting<double> swarm_time_apart{"swarm_time_apart", 20, 15, 10};

	// The beam that turns the land to cement.

	Setting<bool> beam_off{"beam_off"};
	Setting<double> beam_timeout{"beam_timeout", 15, 10, 10}; // in minutes
	Setting<Table> beam_start{"beam_start"};                  // {x, y} of a Tile, see places.h

	// Townsfolk and animals.

	Setting<std::string> sheeple_story{"sheeple_story"};           // what they talk about: "brainwashed" or "alert"
	Setting<Table> sheeple_alerts{"sheeple_alerts"};               // [group] = {patrols}: whom these townsfolk alert
	Setting<std::string> dialog_alert{"dialog_alert", "tillwick"}; // the thought of whoever sees Tillwick
	Setting<bool> no_sheeple_spew_attack{"no_sheeple_spew_attack"};
	Setting<bool> alpha_ascend_lowfx{"alpha_ascend_lowfx"}; // the light of an ascent is the same with few effects
	Setting<TextList> drops{"drops"};                       // what eagles bring
	Setting<bool> turtles_dont_move{"turtles_dont_move"};

	// Drones.

	Setting<bool> arena{"arena"};                                // there are none at the start
	Setting<Table> segment_drone_routes{"segment_drone_routes"}; // {sources of points, …}: a patrol for each row
	Setting<int> segment_drone_patrols{"segment_drone_patrols", 1, GRADED}; // drones on each patrol
	Setting<TextList> segment_drone_patrollers{"segment_drone_patrollers"}; // their shapes
	Setting<double> drone_sight_radius_max{"drone_sight_radius_max", 175};  // world units
	Setting<double> drone_sight_radius_min{"drone_sight_radius_min", 60};
	Setting<double> drone_speed_factor{"drone_speed_factor", 1}; // for all speeds below; lower on small machines
	Setting<double> drone_patrol_speed{"drone_patrol_speed", 1}, drone_investigate_speed{"drone_investigate_speed", 1},
		drone_hunt_speed{"drone_hunt_speed", 1};
	Setting<double> drone_laser_speed{"drone_laser_speed", 374};
	Setting<double> drone_alert_radius{"drone_alert_radius", std::numeric_limits<double>::infinity()}; // of its alarms
	Setting<bool> drones_dont_alert_each_other{"drones_dont_alert_each_other"};
	Setting<bool> drones_alert_group_only{"drones_alert_group_only"}; // only drones on the same patrol hear it
	Setting<bool> drones_alert_triangles{"drones_alert_triangles"};   // and all triangles
	Setting<Table> alert_groups{"alert_groups"};                      // [patrol] = {patrols}: who hears its alarms
	Setting<bool> drones_notruview{"drones_notruview"};               // walls in front of drones stay opaque
	Setting<bool> drones_no_light_effects{"drones_no_light_effects"};
	Setting<bool> drone_hide_warnings{"drone_hide_warnings"};
	Setting<bool> improved_drone_scanner{"improved_drone_scanner"}; // the detailed one, whatever the effects

	// Bosses.

	Setting<bool> boss_level{"boss_level"};                  // drones leave Tillwick to the boss
	Setting<bool> square_boss_kidnap{"square_boss_kidnap"};  // it abducts townsfolk, and only teases Tillwick
	Setting<Table> square_boss_offset{"square_boss_offset"}; // {right, up} from its mark, in world units

	// Machines and things.

	Setting<bool> chargers_start_full{"chargers_start_full"}, garages_start_full{"garages_start_full"};
	Setting<double> battery_chargeup_factor{"battery_chargeup_factor", 1};
	Setting<double> garage_chargeup_factor{"garage_chargeup_factor", 1};
	Setting<double> charger_recharge_cost{"charger_recharge_cost"};   // energy; usually that of its kind
	Setting<bool> ascent_stops_chargers{"ascent_stops_chargers"};     // for good, once a person is free; not on hard
	Setting<TextList> segment_garage_drones{"segment_garage_drones"}; // shapes; usually those on patrol
	Setting<int> max_drones{"max_drones", 10, GRADED};                // how many a garage keeps in the air
	Setting<int> max_drones_mobile_lowfx{"max_drones_mobile_lowfx"};  // on small machines with few effects
	Setting<int> factory_speed{"factory_speed", 4};                   // ticks from one crate to the next
	Setting<int> factory_restart{"factory_restart", 64};              // ticks until it begins again
	Setting<bool> factory_off{"factory_off"};
	Setting<std::string> stump_kind{"stump_kind"}; // the seed that stumps give; usually their own
	Setting<int> level_comic_page{"level_comic_page", 1};
	// What the map of the valley shows of the level: picture = that of its place; number = {x, y} and people = {x, y}:
	// where they stand; rows = true for a crowd; and each kind of people: {count, "granny", "guy", "girl", "drone",
	// "garage" or "saucer", moved by x, y}, …
	Setting<Table> map_place{"map_place"};
	Setting<double> comic_off_y{"comic_off_y"}; // world units by which the page hangs higher

	// Stories and hints.

	Setting<std::string> story{"story"};                     // told at the start
	Setting<std::string> eat_story{"eat_story"};             // a food: eating it tells its story
	Setting<TextList> pickup_stories{"pickup_stories"};      // told when Tillwick first takes one of these
	Setting<std::string> garage_story{"garage_story"};       // told when he touches a garage
	Setting<Table> activation_stories{"activation_stories"}; // [activation] = story
	Setting<TextList> story_no_input{"story_no_input"};      // stories during which the player can't act, or "all"
	Setting<TextList> story_no_voice{"story_no_voice"};      // stories without a voice, or "all"
	Setting<bool> story_on_bottom{"story_on_bottom"};        // the story box stands at the lower edge
	Setting<bool> story_intro_top{"story_intro_top"};        // except for the first story
	// What the arrow helps with: "granny", "fridge", "houses", "swarm", "switch" or "circle-boss". "houses" is like
	// "fridge", but the arrow leads to posters against the food before the food is thrown out.
	Setting<std::string> hints{"hints"};
	Setting<int> hints_difficulty{"hints_difficulty", 3};   // the hardest difficulty that has hints
	Setting<bool> hints_unrestricted{"hints_unrestricted"}; // the arrow may stand close to the edge of the screen
	Setting<std::string> end_win_state{"end_win_state"};    // his part in the result's picture; usually random

	// Sights and sounds.

	Setting<std::string> song{"song"};
	Setting<TextList> song_list{"song_list"}; // one of these instead, played once
	Setting<std::string> boss_song{"boss_song"}, boss_win_song{"boss_win_song"};
	Setting<TextList> sound_groups{"sound_groups"}; // loaded besides
	Setting<double> zoom{"zoom", 100};              // half the height of the view, in world units
	Setting<double> zoom_to{"zoom_to"};             // the zoom that it then eases to
	Setting<double> phone_zoom{"phone_zoom"};       // replaces `zoom` on a phone
	Setting<double> camera_zoom_max{"camera_zoom_max"};
	Setting<bool> comic_pickup_zoom{"comic_pickup_zoom"}; // the camera comes close while Tillwick reads a page
	Setting<bool> no_tabs{"no_tabs"};                     // there are no tabs to watch townsfolk and drones
	Setting<bool> no_backgrounds{"no_backgrounds"};
	Setting<NumberList> sky{"sky", {33}}, horizon{"horizon", {37}}; // one tile each; 0: none
	Setting<NumberList> mountains{"mountains", {32, 32, 36, 0, 18, 18, 18}},
		hills{"hills", {19, 19, 35, 0, 34, 31, 31}};
	// The sky is as wide as this row. A record without one has no sky.
	Setting<NumberList> edge{"edge", {20, 20, 30, 0, 40, 38, 40}};
	Setting<NumberList> closeClouds{"closeClouds", {21, 22, 23, 24}}, farClouds{"farClouds", {25, 26, 27, 28, 0}};
	Setting<bool> water_animation_off_mobile_lowfx{"water_animation_off_mobile_lowfx"}; // water stands with few effects
};
extern const record Record;
