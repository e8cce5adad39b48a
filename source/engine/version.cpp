#include "engine/game.h"
#include "engine/util.h"

// The build says which one it is.
namespace Game {
	const std::string version = "v" + util::number_text(version_num), build_stamp = BUILD_STAMP,
					  build_time = BUILD_TIME;
	const std::string mobile_version =
		"V:" + util::number_text(version_num) + " B:" + build_stamp + " E:" + std::to_string(episode);
}
