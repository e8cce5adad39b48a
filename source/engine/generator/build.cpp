#include "engine/generator.h"

void Generator::Init()
{
}

void Generator::NewGame()
{
}

void Generator::PreMapLoad()
{
}

void Generator::PostSubmapLoad()
{
}

void Generator::AfterWorldBuild()
{
}

void Generator::DynamicWaypoints()
{
}

void Generator::Wipe()
{
}
