#pragma once

#include "engine/map/filters.h"
#include "engine/map/places.h"
#include "engine/thing.h"

#include <string>
#include <vector>

// What all animals can: wander, carry something, eat, follow the player, and go where he sends them.
struct creature : Thing
{
	std::string item; // that it carries, shown by `item_prop`; none: nothing
	bool eating = false;
	bool low = false;              // crawls: who shoots at it aims low
	bool no_smoke_convert = false; // smoke does not win it over
	bool dead = false;             // lies there for a while
	int ponder = 0;                // ticks, of whatever it is doing
	Link<Thing> target;            // it dashes there
	Vec run_n;                     // fleeing, it runs there next
	Vec hive_origin;               // bees circle it

	std::vector<Tile> waypoints; // still to come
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
		double mass = 1; // small animals never block his way; 0: from the shape
		double density = 1, damping = 1;
		Vec centre{};
		double friction = 0;
		double shadow = 0; // its width; 0: none yet
		double feet = 0;   // how high they stand above the middle of its body
	};
	void Make(const std::string &type, int orientation, Vec at, const Build &build);

	// Follows the player, or takes the way that he drew. False: it may do as it likes.
	bool Led(double speed, double path_speed);
	// A push in any direction, at up to `speed`; then it coasts. `bounded`: not out of the jungle. Answers the way.
	Vec Wander(double speed, bool bounded);
	void Face(double way);            // its picture looks left or right
	void Play(const char *animation); // null: its picture stands still
	void Stop();
	bool Fast(double least) const; // along one axis

	bool looks_left = false; // as it is painted
	bool moving = false;     // led, and on its way

private:
	const char *playing = nullptr;
	ActionRef anim;
};
