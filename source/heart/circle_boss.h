#pragma once

#include "engine/dialog.h"
#include "engine/thing.h"
#include "heart/boss_bar.h"

#include <optional>
#include <vector>

struct fruit;
struct seed;

// The great saucer. On the first level it lands, flies to Granny, draws her up and carries her off, which ends the level.
// In the end it comes back with her inside, and growth, tools, smoke and an apple bring it down.
struct circle_boss : Thing
{
	// A kidnap runs from `kidnap` to `escape`, a fight from `full` to `garbage`.
	enum class Phase {
		intro,
		kidnap,
		capture,
		abduct,
		liftoff,
		escape,
		full,       // it attacks, until growth gets into it
		stuck,      // it draws in growth until there is none
		glass,      // tools crack its dome
		hoe_strike, // the player's great blow
		clear,      // smoke clears Granny's head
		apple,      // and she gets one
		convert,
		ascend,
		explode,
		garbage
	};
	Phase phase{};
	static std::optional<Phase> PhaseOf(const char *argument); // the phase that a developer asked for with it
	bool destructive = false;                                  // its shots and its hull break walls

	circle_boss(Vec at, bool kidnap);
	void step() override;
	void wipe() override;
	bool harm(double amount, const std::string &cause) override; // takes effect in the next tick
	void after_collide(Thing &touched);

private:
	static void Touch(Fixture &own, Fixture &other, Contact &contact);
	PropRef Part(const char *sheet, int frame, Vec at, int behind); // a picture that moves with the hull
	void Fortify();
	void Help();
	void Anchor(); // keeps the saucer in view
	void Begin();
	void Enter(Phase next);
	void EnterKidnap();
	void EnterFight();
	// Ticks between shots and between bursts, shots in a burst, and ticks to the first one.
	void Arm(int rate, int reload, int burst, int first);
	void Disarm();

	// Every tick.
	void Open();
	void Arrange();
	void Turbulence();
	void Tube();
	void Vacuum();
	void StepKidnap();
	void StepFight();
	void Crack();
	void Fight();
	void Stuck();
	void Wreck();
	void Convert();
	void Ascend();
	void Explode();
	void Tremble(int aside, int up);

	// Kidnap.
	void Fly();
	void DrawUp();

	// Fight.
	void Suffer(double amount); // the damage of a tick; enough of it begins the next phase
	void Gun();
	void Shoot(Vec target);
	void Chase();
	void Captive();
	void Struck();
	void DrawIn(seed &drawn); // it harms the saucer
	void Eat(fruit &apple);
	void Flash(); // where a tool strikes

	// What flies off.
	Vec Heart() const; // where the saucer bursts
	void Explosion(bool small, Vec aside);
	void Debris(const char *sheet, int frame, double size, Vec aside);
	void SpewMetal();
	void SpewJunk();
	void Sparks();
	void Shatter();

	struct Piece
	{
		PropRef prop;
		int behind; // how much farther back than the hull it is drawn
	};
	std::vector<Piece> pieces;
	std::vector<PropRef> streams; // of air, under it
	std::vector<PropRef> drawn;   // seeds on their way into it
	PropRef dome, granny, tube, jet, vacuum, rider, dust, gusts, cracks, gun, flash;
	BossBar bar;
	ActionRef acting;        // Granny's animation
	Link<DialogBubble> wish; // for an apple

	static constexpr double HEALTHY = 10000;
	bool kidnaps, dead = false;
	int number;   // among the bosses, from 1
	double hover; // height above the body
	double in_damage = 0;
	std::optional<Phase> goal; // for developers: it takes damage by itself until this phase
	Vec jitter;
	int index = 0; // counts Granny's pictures as she is drawn in, and in the end the explosions
	int timer = 0, frame_timer = 0, close_timer = 0, spark_timer = 0, explosion_timer = 0;
	int suck_index = 1, suck_timer = 0, move_timer = 0, symbol_timer = 0, glow_timer = 0;
	bool smoked = false, possessed = false; // smoke has reached Granny; her eyes glow
	int flash_timer = 0;

	enum class Firing { idle, charging, firing, cooling };
	Firing firing{};
	bool shooting = true;
	int shoot_timer = 0, shots = 0, fire_rate = 3, fire_reload = 96, fire_burst = 20;
};
