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
		full,       // growth holds it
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
	static std::optional<Phase> PhaseOf(const char *argument); // that a developer asked for
	bool destructive = false;                                  // its shots and its hull break walls

	circle_boss(Vec at, bool kidnap);
	void step() override;
	void wipe() override;
	bool harm(double amount, const std::string &cause) override; // with the next tick
	void after_collide(Thing &touched);

private:
	static void Touch(Fixture &own, Fixture &other, Contact &contact);
	PropRef Part(const char *sheet, int frame, Vec at, int behind);
	void Fortify();
	void Help();
	void Anchor();
	void Begin();
	void Enter(Phase next);
	void EnterKidnap();
	void EnterFight();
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
	void Suffer(double amount);
	void Gun();
	void Shoot(Vec target);
	void Chase();
	void Captive();
	void Struck();
	void DrawIn(seed &drawn);
	void Eat(fruit &apple);
	void Flash();

	// What flies off.
	Vec Heart() const;
	void Explosion(bool small, Vec aside);
	void Debris(const char *sheet, int frame, double size, Vec aside);
	void SpewMetal();
	void SpewJunk();
	void Sparks();
	void Shatter();

	struct Piece
	{
		PropRef prop;
		int behind; // the hull: how much deeper it lies
	};
	std::vector<Piece> pieces;
	std::vector<PropRef> streams; // of air, under it
	std::vector<PropRef> drawn;   // seeds on their way into it
	PropRef dome, granny, tube, jet, vacuum, rider, dust, gusts, cracks, gun, flash;
	BossBar bar;
	ActionRef acting;        // what she does there
	Link<DialogBubble> wish; // for an apple

	static constexpr double HEALTHY = 10000;
	bool kidnaps, dead = false;
	double hover; // over its body
	double in_damage = 0;
	std::optional<Phase> goal; // for development: it suffers until then
	Vec jitter;
	int timer = 0, index = 0, frame_timer = 0, close_timer = 0, spark_timer = 0;
	int suck_index = 1, suck_timer = 0, move_timer = 0, symbol_timer = 0, glow_timer = 0;
	bool smoked = false, possessed = false; // of Granny: her eyes glow
	int flash_timer = 0;

	enum class Firing { idle, charging, firing, cooling };
	Firing firing{};
	bool shooting = true;
	int shoot_timer = 0, shots = 0, fire_rate = 3, fire_reload = 96, fire_burst = 20;
};
