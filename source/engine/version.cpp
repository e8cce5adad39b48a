/*
 * Puts together the texts that name this build; a version_num of 1.5 reads "v1.5".
 */
#include "engine/game.h"
#include "engine/util.h"

// BUILD_TIME comes from the build.
namespace Game {
	const std::string version = "v" + util::number_text(version_num), build_stamp = "7777", build_time = BUILD_TIME;
	const std::string mobile_version =
		"V:" + util::number_text(version_num) + " B:" + build_stamp + " E:" + std::to_string(episode);
}
