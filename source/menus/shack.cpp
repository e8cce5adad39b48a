#include "menus/shack.h"

shack Shack;
const std::array<shack::Seed, 8> shack::seeds{
	{{"apple-seed", "apple"}, {"orange-seed", "orange"}, {"growth-seed", "growth"}, {"nectar-seed", "nectar"},
		{"cactus-seed", "cactus"}, {"shroom", "shroom"}, {"bark", "bark"}, {"vine-seed", "vine"}}};
const std::array<std::string, 5> shack::tools{"pot", "can", "hoe", "shovel", "axe"};
const std::map<std::string, int> shack::item_levels{
	{"apple-seed", 1}, {"can", 2}, {"axe", 2}, {"orange-seed", 4}, {"hoe", 5}, {"growth-seed", 6}, {"shovel", 7}};

void shack::SetLevel(int which)
{
	level = which;
	seed_selects = {};
	tool_selects = {};
}

std::set<std::string> shack::GetHardcodedItemList(int level) const
{
	constexpr int ALL_TAKEN_AWAY = 10; // from the level after this one on
	std::set<std::string> list;
	for(const auto &[item, introduced] : item_levels)
		if(introduced < level && level <= ALL_TAKEN_AWAY)
			list.insert(item);
	return list;
}
