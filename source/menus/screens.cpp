#include "menus/chalkboard.h"
#include "menus/cutframe.h"
#include "menus/quadrants.h"

chalkboard Chalkboard;
cutframe Cutframe;
quadrants Quadrants;

void quadrants::SwitchToDefaultQuadrant() {}
void cutframe::SetScene(const std::string &scene) { scene_name = scene; }
