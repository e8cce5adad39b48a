#pragma once

#include "engine/thing.h"
#include "heart/boss_bar.h"

#include <string>
#include <vector>

struct square_brain;

// One of eight cubes that together are a boss. It wakes up, moves as the brain tells it, and shoots while its screen shows
// a mouth. On the ground it crushes what it touches.
struct square_boss : Thing
{
	// Where a cube belongs in a formation: columns 1 to 5, rows 1 and 2, level 1 on the ground and 2 on top.
	struct Place
	{
		int column = 0, row = 0, level = 0; // all 0: in no formation yet
		bool operator==(const Place &) const = default;
		Vec Offset() const { return Vec(40 * (column - row + 1), -20 * (column + row)); }
	};
	enum class State {
		// Waking up.
		hookup,  // a tube connects itself to the captive inside
		drain,   // the tube drains him
		enclose, // a lid comes down on him
		poof,    // the dust that the lid raises
		turn_on, // the screens flicker on
		twitch,  // the screens show static
		awake,   // waits until all cubes are awake

		// Awake.
		still,   // stands in its place
		prepare, // has a new place to go to
		turret,  // stands and shoots
		wait,    // needn't move, and shoots while others do
		shift    // moves to the new place
	};
	enum class Video {
		random,
		none,
		eyes,
		left_eye_left, // left eye of the face, on its left side
		left_eye_right,
		right_eye_left,
		right_eye_right,
		smile,
		smile_left,
		smile_right
	};

	static constexpr double HEALTHY = 1000;
	State state = State::still;
	Video video = Video::random;
	int laugh = 0; // 1 to 9: a step of the laugh, in place of a smile

	square_boss(square_brain &brain, Vec at, Place place, int facing);
	void step() override;
	void wipe() override;
	bool harm(double amount, const std::string &cause) override;

	void Enter(State next);
	void Go(std::vector<Place> places); // one after the other
	bool Ready() const { return state == State::still || state == State::turret; }
	bool Arrived() const { return places.empty(); }

private:
	// A screen and a gun on each of its two sides.
	struct Side
	{
		int way; // -1: the left one
		PropRef screen{}, video{}, blast{};
		int eye_timer = 0, frame = 0, timer = 0, rapid = -1;
		bool firing = false;
	};
	PropRef Part(const char *sheet, int frame, Vec at, int behind); // a picture that moves with the cube
	void WakeUp();
	void Next();
	bool Shift();
	void Show(Side &side);
	void Guns();
	void Fire(Side &side);
	void Stop(Side &side);
	void Shoot(int way);

	struct Piece
	{
		PropRef prop;
		int behind;
	};
	std::vector<Piece> pieces;
	PropRef glass, tube, person, face, dust, lid;
	Side sides[2];

	Link<square_brain> brain;
	Place place;
	std::vector<Place> places;    // to go to
	double raised = 0, speed = 0; // height above the ground; units a second
	int timer = 0, frame = 0, entered = 0;
	bool seen = false; // the player has had it in view
};

// Leads the cubes from one formation to the next, and lets their screens show one face that looks at the player.
struct square_brain : Thing
{
	std::vector<Link<square_boss>> cubes;
	std::string formation = "cube", next; // `next`: being taken up; empty: the cubes stand

	square_brain(Vec at, int facing);
	void step() override;
	void wipe() override;
	void activate_matrix(int activation, int level) override;

	Vec origin; // of the formations
	enum class State { sleep, gather, laugh, engage };
	State state{};

private:
	bool Change(const std::string &to); // to a formation; false: the cubes aren't ready
	void Frame();
	void Face(int laugh);
	void Laugh();
	void Tease();

	BossBar bar;
	bool woken = false;
	int number, facing_side = 1; // `facing_side`: 0 left, 1 ahead, 2 right
	int laugh_frame = 0, timer = 0;
	std::size_t turn = 0;
	std::optional<int> wash_timer, teaser_timer;
};

namespace SquareBrain {
	square_brain &Spawn(Vec at, int orientation); // with its cubes
}
