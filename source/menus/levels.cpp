#include "menus/levels.h"

levels Levels;
const std::set<int> levels::no_shack{1, 2, 11};

levels::Record levels::LevelData(int)
{
	static const Table none;
	return {none, ""};
}

std::string levels::LevelFile(std::optional<int>, const std::string &name) { return "maps/" + name + ".tbl"; }

void levels::Init() {}
void levels::LoadLevelLocks() {}
void levels::SaveLevelLocks() {}
bool levels::IsPassed(int) const { return false; }
int levels::HighestPassedLevel() const { return 1; }
int levels::HighestUnlockedLevel() const { return 1; }
void levels::LevelPassed(int) {}
void levels::CollectComic(int) {}
bool levels::AnyComicsUnlocked() const { return false; }
std::set<std::string> levels::GetItemListForShack(int) const { return {}; }
int levels::QuadrantForLevel(int) const { return 1; }
void levels::SetQuadrant(int) {}
void levels::Select(int) {}
void levels::AutomationEvent(const std::string &, int) {}
