/*
 * Flies a sheet of paper by keeping its ground point `at` apart from its height `up`; Show joins
 * the two for the picture but sorts by the ground point. Step goes from lift to fall to settle,
 * while a "blow" command breaks in at any stage and is not left again.
 */
#include "junk/page.h"

#include "engine/engine.h"
#include "engine/map/cells.h"
#include "engine/resources.h"
#include "platform/chance.h"

page::page(Vec from) : at(from + Vec{Chance::Whole(-16, 16), Chance::Whole(-8, 8)})
{
	type = kind = "page";
	top = Chance::Whole(70, 110);
	side = Chance::Sign();
	prop = Resources::Picture(Engine::sprite_layer, "comic-wind.png");
	prop->tag = "page";
	Turn();
	Show(0);
}

void page::Turn()
{
	prop->frame = Chance::Whole(1, 6);
	prop->scale = Vec{Chance::Sign(), Chance::Sign()};
}

void page::Show(double priority)
{
	prop->location = at + Vec(0, up);
	Map::CalculateIsometricPriorityXY(*this, at, priority);
}

void page::pass_command(const std::string &command, Vec from)
{
	if(command != "blow")
		return;
	stage = Stage::blow;
	blow_point = from;
}

void page::step()
{
	switch(stage)
	{
		case Stage::lift: Lift(); break;
		case Stage::fall: Flutter(); break;
		case Stage::settle: break;
		case Stage::blow:
			// Each axis moves away from the blow point: a sheet to its left goes further left.
			at.x += Chance::Whole(1, 6) * (at.x < blow_point.x ? -1 : 1);
			at.y += Chance::Whole(1, 3) * (at.y < blow_point.y ? -1 : 1);
			up += Chance::Whole(0, 3);
			if(Chance::OneIn(3))
				prop->frame = Chance::Whole(1, 6);
			Show(24);
	}
}

void page::Lift()
{
	up += dy;
	if(Chance::OneIn(4))
	{
		at.y += side;
		// The climb slows from 8 a tick to no less than 2.
		dy = std::max(2, dy - 1);
	}
	Show(0);
	if(up < top)
		return;
	stage = Stage::fall;
	bottom = -Chance::Whole(32, 48);
}

void page::Flutter()
{
	if(!Engine::Passed(next_fall))
		return;
	next_fall = Engine::step + Chance::Whole(2, 5);
	// One swing with dy at 2 sinks by 2, 1 and 0, while dx for side 1 grows 2, 4, 6. Then dy is
	// negative and a new swing begins.
	up -= dy--;
	dx = std::clamp(dx + 2 * side, -6, 6);
	at.x += dx;
	if(dy < 0)
	{
		dy = Chance::Whole(4, 12);
		dx = 0;
		side = Chance::Sign();
		Turn();
	}
	if(up < bottom)
	{
		up = bottom;
		stage = Stage::settle;
		prop->frame = Chance::Whole(1, 6);
	}
	Show(24);
}
