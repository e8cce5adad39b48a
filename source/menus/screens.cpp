/*
 * Holds the one cutframe and the setter for its scene name.
 */
#include "menus/cutframe.h"

cutframe Cutframe;

void cutframe::SetScene(const std::string &scene) { scene_name = scene; }
