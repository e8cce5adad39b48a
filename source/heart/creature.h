#pragma once

#include "engine/map/filters.h"
#include "engine/map/places.h"
#include "engine/thing.h"

#include <string>
#include <vector>

// What all animals can do: wander, carry something, eat, follow the player, and go where he sends them.
struct creature : Thing
{
	std::string item; // carried, and shown by `item_prop`; empty: nothing
	bool eating = false;
	bool low = false;              // crawls on the ground, so that shots have to aim low
	bool no_smoke_convert = false; // smoke does not win it over
	bool dead = false;             // its body lies there for a while
	int ponder = 0;                // ticks since it began what it is doing
	Link<Thing> target;            // it runs to this
	Vec run_n;                     // direction in which it flees next
	Vec hive_origin;               // the place that a bee circles

	std::vector<Tile> waypoints; // what is left of the way that the player drew for it
	int travel_timeout = 0;
	int next_jump = 0, next_splash = 0;

	bool harm(double amount, const std::string &cause) override;
	void inactivate() override;
	std::string get_id_name() const override;
	virtual bool convert_item(const Thing &) const { return true; } // does the player's gift win it over?

protected:
	static constexpr Filter GROUND{full_cylinder, filter_mask_crawler};
	static constexpr int WANDER = 48; // ticks between pushes

	void Breathe(const Thing &cloud); // smoke that the player blew wins it over
	static void Touch(Fixture &own, Fixture &other, Contact &contact);

	struct Build
	{
		std::string image;
		double radius = 4, health = 500;
		Filter filter{};
		ContactHandler on_touch = Touch;
		Vec offset{};
		double mass = 1; // small animals never block the player; 0: by shape and density
		double density = 1, damping = 1;
		Vec centre{};
		double friction = 0;
		double shadow = 0; // width of its shadow; 0: none yet
		double feet = 0;   // height of the shadow above the body's middle
	};
	void Make(const std::string &type, int orientation, Vec at, const Build &build);

	// One tick of following the player, or the way that he drew. False: the animal may do as it likes.
	bool Led(double speed, double path_speed);
	// Pushes the animal in a random direction, at up to `speed`; then it coasts. Returns the direction. `bounded`: not
	// out of the jungle.
	Vec Wander(double speed, bool bounded);
	void Face(double way);            // turns the picture to the left (below 0) or right
	void Play(const char *animation); // null: its picture stands still
	void Stop();
	bool Fast(double least) const; // is it faster than that along one axis?

	bool looks_left = false; // the picture is painted looking to the left
	bool moving = false;     // the player leads it, and it is on its way

private:
	const char *playing = nullptr;
	ActionRef anim;
};
