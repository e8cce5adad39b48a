#include "engine/game.h"

#include "engine/util.h"

namespace Game {
	const std::string version = "v" + util::number_text(version_num), build_stamp = "7777", build_time = __DATE__;
	const std::string mobile_version =
		"V:" + util::number_text(version_num) + " B:" + build_stamp + " E:" + std::to_string(episode);
	std::string episode_title = "TILLWICK VS. GLIMMERTON";
	std::string url, documentDirectory = "user/", error_log = "user/error.log";
	std::string mode = "campaign";
	PropRef mouseProp;
	std::map<std::string, std::string, std::less<>> args;

	bool HasArg(std::string_view key) { return args.contains(key); }

	std::optional<std::string> Arg(std::string_view key)
	{
		const auto found = args.find(key);
		return found == args.end() ? std::nullopt : std::optional(found->second);
	}

	std::optional<double> ArgNumber(std::string_view key)
	{
		const auto text = Arg(key);
		return text ? util::number_of(*text) : std::nullopt;
	}

	void ParseCommandLineArguments(const std::vector<std::string> &) {}
	void Start(const std::vector<std::string> &) {}
	void Exit() {}
	void ResizeViewports() {}
	std::vector<Layer *> GetRenderTables() { return {}; }
	void BuildMouseLayer() {}
	void SetMouseMode(std::string_view) {}
	void FullScreenFlip(bool) {}
	void FullScreenCheck() {}
	void Snapshot() {}
}
