#include "junk/machine.h"

#include "engine/engine.h"
#include "junk/things.h"
#include "platform/chance.h"

struct MachineKind
{
	double raise;      // of its picture, over the tile
	int frames, ticks; // of each frame
};
static const std::map<std::string, MachineKind> machine_kinds{{"machine-arm", {20, 12, 4}},
	{"machine-parts1", {12, 4, 7}}, {"machine-parts2", {12, 5, 5}}, {"machine-press", {12, 5, 5}},
	{"machine-spark", {22, 5, 3}}};

machine::machine(const std::string &name, int facing, Vec at)
{
	Stand("machine", facing, at);
	category = "machine";
	kind = name;
	++priority;
	const MachineKind &look = machine_kinds.at(kind);
	prop = Picture(kind + ".png", {0, look.raise});
	frame_timer = Engine::step + Chance::Whole(1, look.ticks);
}

// Out of view a machine rests, and even its end waits until it is seen.
void machine::step()
{
	const double reach = exploded ? 48 : 32; // a tumbling wreck is wider
	if(!Things::InView(prop->WorldLocation(), {reach, reach}))
		return;
	const MachineKind &look = machine_kinds.at(kind);
	if(Engine::Passed(frame_timer))
		frame_timer = NextFrame(look.frames, look.ticks);
	if(exploded)
		Fly();
	else if(explode)
		FlyUp();
}

bool machine::harm(double amount, const std::string &cause)
{
	constexpr double STRENGTH = 300;
	if(cause == "boss")
		damage += amount;
	explode |= !exploded && damage >= STRENGTH;
	return false;
}
