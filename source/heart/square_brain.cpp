#include "engine/audio.h"
#include "engine/camera.h"
#include "engine/campaign.h"
#include "engine/dialog.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/log.h"
#include "engine/map/areas.h"
#include "engine/resources.h"
#include "heart/square_boss.h"
#include "heart/tillwick.h"
#include "junk/things.h"
#include "menus/menus.h"
#include "platform/table.h"

#include <map>

static constexpr int CUBES = 8;

// Which cube stands where: five columns on the ground and five on top, in the front row and then in the back.
static const std::map<std::string, std::string> formations{
	{"cube",
		"01200"
		"05600"
		"03400"
		"07800"},
	{"wall",
		"13420"
		"57860"
		"00000"
		"00000"},
	{"double",
		"13042"
		"57086"
		"00000"
		"00000"},
	{"wedge",
		"10002"
		"50006"
		"03040"
		"07080"},
	{"net",
		"10002"
		"50006"
		"30004"
		"70008"},
	{"attack",
		"12345"
		"00800"
		"60007"
		"00000"},
	{"fortress",
		"12300"
		"67800"
		"40500"
		"00000"},
	{"fortress2",
		"12300"
		"67800"
		"00000"
		"40500"},
	{"crush",
		"10200"
		"50600"
		"30400"
		"70800"},
	{"crush-wide",
		"10020"
		"50060"
		"30040"
		"70080"},
	{"face-1",
		"03400"
		"57860"
		"10020"
		"00000"},
	{"face-2",
		"53460"
		"07800"
		"10020"
		"00000"},
	{"face-3",
		"53460"
		"70080"
		"10020"
		"00000"},
	{"face-4",
		"53460"
		"07800"
		"01200"
		"00000"},
	{"face-5",
		"03400"
		"07800"
		"51260"
		"00000"},
	{"face-6",
		"03400"
		"07800"
		"01200"
		"50060"},
	{"face-7",
		"03400"
		"07800"
		"01200"
		"05600"},
	{"face-8",
		"34000"
		"78000"
		"00120"
		"00560"},
	{"face-9",
		"00120"
		"00560"
		"34000"
		"78000"},
	{"towers",
		"12340"
		"70080"
		"50060"
		"00000"},
	{"outposts",
		"12340"
		"00000"
		"50060"
		"70080"},
	{"ship",
		"12340"
		"07800"
		"05600"
		"00000"},
	{"barrier",
		"02300"
		"07800"
		"15640"
		"00000"},
};

// The steps from cube to wall; the way back takes them in reverse.
static const std::vector<std::string> unfolding{
	"01200"
	"05600"
	"03400"
	"07800",
	"10020"
	"05600"
	"03400"
	"07800",
	"10020"
	"50060"
	"03400"
	"07800",
	"10020"
	"57860"
	"03400"
	"00000",
	"13420"
	"57860"
	"00000"
	"00000",
};

// The formations of the fight, in their order.
static const std::string turns[]{"wall", "face-1", "face-2", "face-3", "face-4", "face-5", "face-6", "face-7", "face-8",
	"face-9", "cube", "wall", "double", "wedge", "net", "cube"};

// The place of a cube, numbered from 1, in a formation.
static square_boss::Place PlaceOf(int cube, const std::string &formation)
{
	const int slot = int(formation.find(char('0' + cube)));
	return {slot % 5 + 1, slot / 10 + 1, slot / 5 % 2 + 1};
}

square_brain::square_brain(Vec at, int facing) : origin(at + Vec(-64, 32))
{
	type = kind = "square-brain";
	category = "brain";
	orientation = facing;
	never_inactive = true;
	Resources::LoadBossSheet();
	Things::Count(*this, "bosses");
	number = Things::counts["bosses"];
	if(const std::string shape = Game::Arg("boss-shape").value_or(""); formations.contains(shape))
		formation = shape;
}

void square_brain::wipe()
{
	bar.Remove();
	cubes.clear();
}

// The player sets off the trap: the fence of light falls, and a lid on each of the eight captives.
void square_brain::activate_matrix(int activation, int)
{
	if(state != State::sleep || activation != 1)
		return;
	Director::StopStories(); // the boss interrupts whatever is being told
	Audio::PlaySound("crazy-3", nullptr, .5);
	for(const Link<square_boss> &each : cubes)
		if(each)
			each->Enter(square_boss::State::enclose);
	Map::RemoveStructureTiles(Map::gids::laser);
	woken = true;
	const bool teases = Record.square_boss_kidnap();
	if(teases)
		Engine::ClearInput();
	Camera::ZoomTo(teases ? 160 : 200);
}

// Keeps all cubes in view, clear of the box in which stories are told: while the player is near them, and always once
// they are awake.
void square_brain::Frame()
{
	constexpr double NEAR = 500, BOX = 130, BOX_OF_TOUCH = 150, THUMBS = 50;
	const bool near = woken || state != State::sleep || Tillwick.y > origin.y - NEAR;
	// The box stands at the lower edge, but at the top where thumbs cover that.
	const double above = HUD::touchControls ? BOX_OF_TOUCH : 0, below = HUD::touchControls ? THUMBS : BOX;
	for(const Link<square_boss> &each : cubes)
		if(each && near) // with the bar above them
			Camera::AddAnchor(*each, each->prop, Vec{0, 14 + (above - below) / 2}, Vec{96, 124 + above + below});
		else if(each)
			Camera::RemoveAnchor(*each);
}

bool square_brain::Change(const std::string &to)
{
	for(const Link<square_boss> &each : cubes)
		if(each && !each->Ready())
			return false;
	std::vector<std::string> steps{formations.at(to)};
	if(formation == "cube" && to == "wall")
		steps = unfolding;
	else if(formation == "wall" && to == "cube")
		steps.assign(unfolding.rbegin(), unfolding.rend());
	for(int i = 0; i < CUBES; ++i)
		if(square_boss *cube = cubes[i].get())
		{
			std::vector<square_boss::Place> places;
			for(const std::string &each : steps)
				places.push_back(PlaceOf(i + 1, each));
			cube->Go(std::move(places));
		}
	log("changing shape: " + formation + " to " + to);
	next = to;
	return true;
}

// Spreads one face over the screens. It looks at the player.
void square_brain::Face(int laugh)
{
	using enum square_boss::Video;
	static constexpr square_boss::Video cube[3][CUBES]{
		{none, none, smile_left, smile_left, none, none, left_eye_left, left_eye_right},
		{none, none, none, smile, none, none, none, eyes},
		{none, smile_right, none, smile_right, none, right_eye_right, none, right_eye_left},
	};
	static constexpr square_boss::Video wall[3][CUBES]{
		{smile_left, none, smile_left, none, left_eye_left, none, left_eye_right, none},
		{none, none, smile_left, smile_left, none, none, left_eye_left, left_eye_right},
		{none, smile_left, none, smile_left, none, left_eye_right, none, left_eye_left},
	};
	for(int i = 0; i < CUBES; ++i)
		if(square_boss *each = cubes[i].get())
		{
			each->video = (formation == "wall" ? wall : cube)[facing_side][i];
			each->laugh = laugh;
		}
}

// The face laughs, and then the fight begins.
void square_brain::Laugh()
{
	static constexpr int laughs[]{8, 7, 6, 2, 2, 2, 8, 7, 6, 2, 2, 2, 8, 7, 6, 5, 4, 3, 2, 1, 1, 1, 1, 1, 1, 1, 1};
	if(Engine::Passed(timer))
	{
		timer = Engine::step + 3;
		++laugh_frame;
	}
	if(laugh_frame <= int(std::size(laughs)))
		return Face(laughs[std::max(laugh_frame - 1, 0)]);
	state = State::engage;
	timer = Engine::step;
	for(const Link<square_boss> &each : cubes)
		if(each)
			each->state = square_boss::State::turret;
	Face(1);
}

// In the level where the boss only shows itself, the view darkens after its laugh, and the story goes on.
void square_brain::Tease()
{
	constexpr int DARKENS = 360, ENDS = 420;
	if(woken && state < State::engage)
		Tillwick.spellbound = state != State::laugh; // the player stands and stares until it laughs
	if(state == State::laugh && !teaser_timer)
	{
		wash_timer = Engine::step + DARKENS;
		teaser_timer = Engine::step + ENDS;
	}
	if(Engine::Passed(wash_timer))
	{
		wash_timer.reset();
		HUD::Wash(0, {0, 0, 0, 1});
		Engine::animations->Tint(HUD::wash, {0, 0, 0, 1}, 1, Ease::linear);
	}
	if(Engine::Passed(teaser_timer))
	{
		teaser_timer.reset();
		Audio::dont_stop_music = true;
		Engine::Pause();
		Audio::dont_stop_music = false;
		Menus::Queue("cutframe");
	}
}

void square_brain::step()
{
	constexpr double AHEAD = 50;
	double x = 0;
	int alive = 0;
	bool arrived = true, awake = true;
	health = 0;
	for(const Link<square_boss> &each : cubes)
		if(each)
		{
			++alive;
			x += each->body->Centre().x;
			health += each->health;
			arrived &= each->Arrived();
			awake &= each->state == square_boss::State::awake;
		}
	if(!alive)
	{
		log("square boss died");
		return Remove();
	}
	const double aside = x / alive - Tillwick.x;
	facing_side = aside > AHEAD ? 0 : aside < -AHEAD ? 2 : 1;
	bar.Update(Dialog::blue_status, health / (CUBES * square_boss::HEALTHY));

	if(!next.empty() && arrived)
	{
		log("- shape change finished " + formation + " => " + next);
		formation = std::exchange(next, "");
		timer = Engine::step;
		Camera::Shake(5);
	}
	if(formation == "cube" || formation == "wall")
		Face(0); // also on the way to the next one
	Frame();

	if(state == State::sleep && awake)
	{
		state = State::gather;
		for(const Link<square_boss> &each : cubes)
			if(each)
				each->state = square_boss::State::still;
		Change("cube");
	}
	else if(state == State::gather && next.empty())
	{
		state = State::laugh;
		Director::StopStories();
		Director::AddStory("sq-intro-4");
		Audio::PlaySound("word-crash");
		Audio::PlaySound("evil-laugh-3");
		bar.Build("square-boss-glyphs.png", number);
		laugh_frame = timer = 0;
	}
	else if(state == State::laugh)
		Laugh();
	else if(state == State::engage && next.empty() && Engine::Passed(timer))
	{
		const std::string &to = turns[turn];
		if(to == formation || Change(to))
			turn = (turn + 1) % std::size(turns);
	}
	if(Record.square_boss_kidnap())
		Tease();
}

// Where on the map the cubes sleep, each with a captive inside, by the number marked there. Empty: there are not
// exactly eight.
static std::map<int, PlacedThing> Sleepers()
{
	std::map<int, PlacedThing> found;
	for(const auto &[cell, placed] : Map::thingsGrid)
	{
		const auto kind = Things::matches.find(placed.tile);
		if(kind == Things::matches.end() || kind->second != "square-cube")
			continue;
		const int marker = Map::markerGrid[cell];
		const int number = marker ? marker - Map::number_markers_start + 1 : int(found.size()) + 1;
		if(!found.emplace(number, placed).second)
		{
			log("duplicate cube marker " + std::to_string(number));
			return {};
		}
	}
	if(found.size() == CUBES && found.begin()->first == 1 && found.rbegin()->first == CUBES)
		return found;
	log("wrong number of square boss sheeple cubes! " + std::to_string(found.size()));
	return {};
}

square_brain &SquareBrain::Spawn(Vec at, int orientation)
{
	const Table &offset = Record.square_boss_offset();
	at = at + (offset.Exists() ? Vec(offset[1].Number(), offset[2].Number()) : Vec(-40, 40));
	square_brain &brain = Things::Make<square_brain>(at, orientation);
	const std::map<int, PlacedThing> sleepers = Sleepers();
	for(int i = 1; i <= CUBES; ++i)
		if(sleepers.empty())
		{
			const square_boss::Place place = PlaceOf(i, formations.at(brain.formation));
			brain.cubes.push_back(&Things::Make<square_boss>(brain, at + place.Offset(), place, orientation));
		}
		else
		{
			const PlacedThing &sleeper = sleepers.at(i);
			const Vec where = Map::GridToIsoStaggerPoint(sleeper.at) + Vec(8 * sleeper.orientation, -16);
			brain.cubes.push_back(&Things::Make<square_boss>(brain, where, square_boss::Place{}, sleeper.orientation));
		}
	brain.state = !sleepers.empty() ? square_brain::State::sleep
		: brain.formation == "cube" ? square_brain::State::laugh
									: square_brain::State::engage;
	return brain;
}
