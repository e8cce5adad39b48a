/*
 * Plays out the fight, from the contacts that hurt the saucer to the pieces it leaves. Touch()
 * adds to `in_damage` or passes things on to after_collide(); step() hands the sum to Suffer(),
 * which starts `glass`, `hoe_strike`, `clear` and `apple` as health falls, while growth leads into
 * `stuck` and a caught apple into `convert`. After that only timers and a count of explosions lead
 * on to `garbage`. EnterFight() sets the health, gun and pictures a phase starts with, and
 * StepFight() runs it. Much of the code therefore tests `phase` first, as the same contact counts
 * in one phase and not in another.
 */
#include "engine/audio.h"
#include "engine/camera.h"
#include "engine/campaign.h"
#include "engine/dialog.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/events.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/map/damage.h"
#include "engine/map/paths.h"
#include "engine/resources.h"
#include "engine/steam.h"
#include "engine/util.h"
#include "heart/circle_boss.h"
#include "heart/drones.h"
#include "heart/tillwick.h"
#include "junk/blasts.h"
#include "junk/effects/halo.h"
#include "junk/fruit.h"
#include "junk/machine.h"
#include "junk/plants.h"
#include "junk/projectiles.h"
#include "junk/seed.h"
#include "junk/smoke.h"
#include "junk/symbols.h"
#include "junk/things.h"
#include "platform/chance.h"

// The health that is left when a phase begins.
static constexpr double GLASS = 5000, CLEAR = 2000, APPLE = 500;

// The hull touches something. The saucer pushes against what it can't pass over, and breaks it once it is furious.
void circle_boss::Touch(Fixture &own, Fixture &other, Contact &contact)
{
	circle_boss &self = As<circle_boss>(*own.body->thing);
	Body &body = *other.body;
	// May be null, as for a plain wall. The casts below then give null as well, but a test by tag
	// needs its own look at `thing` before using it.
	Thing *thing = body.thing.get();
	const std::string &tag = body.tag;
	const bool breakable = tag == "wall" || tag == "tree_static" || tag == "door";
	const auto fling = [&] {
		Events::Call(self, *thing, [thing] { thing->fling(); });
		contact.enabled = false;
	};
	if(self.kidnaps)
	{
		// A kidnapper is stopped by nothing: it passes through whatever it touches, flinging trees
		// and battering walls on the way.
		contact.enabled = false;
		if(tag == "tree" && thing)
			fling();
		else if(breakable)
			Map::Batter(body);
		return;
	}
	if(tag == "boundary" || tag == "junk")
		return;
	// The contact stays enabled, so the player still bumps against the hull whether or not his
	// tool does harm.
	if(thing == &Tillwick)
		return self.Struck();
	if(smoke *cloud = dynamic_cast<smoke *>(thing))
	{
		constexpr Game::ByDifficulty BREATHS{25, 12, 8};
		constexpr int FADES = 12;
		contact.enabled = false;
		// A cloud that has counted has at most 12 ticks left, and that marks it. One touched at
		// tick 100 is set to fade at 112; at tick 101 the limit is 113, so it is passed over. At
		// 25 a cloud, the way from 2000 down to 250 takes 70 of them.
		if(self.phase != Phase::clear || cloud->death_timer <= Engine::step + FADES)
			return; // each cloud counts once
		cloud->death_timer = Engine::step + FADES;
		self.in_damage += BREATHS[Engine::difficulty];
		// Captive() reads this and clears it again, which makes Granny stop spitting for a while.
		self.smoked = true;
	}
	else if(machine *struck = dynamic_cast<machine *>(thing))
		struck->explode = true;
	else if(thing && (tag == "growth" || tag == "growth-seed"))
	{
		if(self.phase == Phase::full)
			Events::Call(self, *thing, [&self, thing] { self.after_collide(*thing); });
	}
	else if(fruit *thrown = dynamic_cast<fruit *>(thing))
	{
		// Only an apple still in its first flight counts. `smushed` is set last, after the other
		// tests have passed, and keeps a second contact from feeding her the same apple again.
		if(self.phase == Phase::apple && tag == "apple" && thrown->first_air && !std::exchange(thrown->smushed, true))
			Events::Call(self, *thing, [&self, thing] { self.after_collide(*thing); });
	}
	else if(tag == "tree" && thing)
		fling();
	else if(soul *shard = dynamic_cast<soul *>(thing))
	{
		constexpr double HIT = 100;
		// A shard gives up its energy at the first touch and so hurts once. Once the saucer has
		// become destructive, shards no longer hurt it and keep their energy.
		if(!self.destructive && std::exchange(shard->energy, 0) > 0)
			self.in_damage += HIT;
	}
	else if(tag == "laser" || tag == "hive" || tag == "sheeple" || (thing && thing->category == "symbol"))
		contact.enabled = false;
	else if(breakable && (self.destructive || other.body->Is(LOW)))
	{
		// Something low is battered and passed over in the same contact; anything higher is
		// battered but still pushes back.
		Map::Batter(body);
		contact.enabled = !other.body->Is(LOW);
	}
	else if(other.body->Is(LOW))
		contact.enabled = false;
}

// The player touches the saucer. His tools harm it only from behind, while its dome is of glass.
void circle_boss::Struck()
{
	// The glass lasts from 5000 to 2000, so at 25 a blow it takes 120 blows, or 60 ticks of steady
	// contact.
	constexpr Game::ByDifficulty BLOWS{25, 15, 10}; // twice a tick
	const std::string &arms = Tillwick.arms_state;
	if((arms != "hoe" && arms != "axe" && arms != "shovel") || phase != Phase::glass
		|| Tillwick.body->Centre().y <= body->Centre().y)
		return;
	in_damage += BLOWS[Engine::difficulty];
	Flash();
}

bool circle_boss::harm(double amount, const std::string &)
{
	// Only adds to the sum, whatever the cause. Suffer() weighs it against the phase that holds at
	// the next tick.
	in_damage += amount;
	return false;
}

void circle_boss::Suffer(double amount)
{
	constexpr double CLEARED = 250;
	// Damage in any other phase is dropped, so nothing can hurry the hoe strike or the end.
	if(phase != Phase::full && phase != Phase::stuck && phase != Phase::glass && phase != Phase::clear)
		return;
	health -= phase == Phase::glass && Game::HasArg("injure") ? 3 * amount : amount; // for developers in a hurry
	if(phase == Phase::clear)
	{
		if(health <= CLEARED)
			Enter(Phase::apple);
	}
	else if(phase != Phase::glass)
	{
		// `full` and `stuck` share this limit, so enough damage breaks the hull open even while
		// growth is still being drawn in.
		if(health <= GLASS)
			Enter(Phase::glass);
	}
	else if(health <= CLEAR)
	{
		// Only a player holding the hoe gets the scripted blow, and StepFight() opens the dome
		// when it is done. With any other tool the dome opens at once.
		if(Tillwick.arms_state != "hoe")
			return Enter(Phase::clear);
		Audio::PlaySound("hoe-rise");
		Enter(Phase::hoe_strike);
		for(drone &each : Drones::objects)
			each.power_down();
		Tillwick.x_dir = Tillwick.x < body->Centre().x ? 1 : -1;
		Tillwick.prop->scale.x = Tillwick.x_dir;
		Tillwick.StaticAnimation("hoe-strike");
	}
}

void circle_boss::EnterFight()
{
	const bool easy = Engine::difficulty == Game::EASY;
	const auto break_open = [this](double left, int dome_frame) {
		bar.Build("circle-boss-glyphs.png", number);
		// Sets the phase's own starting health, so damage beyond the limit is lost: 5010 less 100
		// would be 4910, but the glass begins at 5000. It also gives a phase that was jumped to
		// the right health.
		health = left;
		dome->frame = dome_frame;
		vacuum->frame = cracks->frame = 0;
		Disarm();
		Camera::Shake(25);
		HUD::Flash(.5);
	};
	dont_auto_aim = phase < Phase::full;
	// What is being told belongs to the phase before. Only a paralysed player hears it out: it loses him the level.
	if(phase >= Phase::glass && phase <= Phase::convert && !Tillwick.paralyzed)
		Director::StopStories();
	switch(phase)
	{
		case Phase::full:
			Audio::PlayMusic(Record.boss_song());
			Arm(3, easy ? 112 : 96, 20, 16);
			break;
		case Phase::stuck:
			// Stuck() neither shoots nor chases. If the growth runs out sooner, move_timer still
			// holds the saucer back in the next phase until the 128 ticks are over.
			shoot_timer = move_timer = Engine::step + 128;
			Disarm();
			vacuum->frame = 1;
			break;
		case Phase::glass:
			Director::AddStory("circle-cracks");
			break_open(GLASS, 5);
			// Follows break_open(), which has put the gun back to idle, so the first charge waits
			// the full 100 ticks.
			Arm(2, easy ? 80 : 64, 30, 100);
			// From here on Fight() calls Tube(), which lets her slide in from the first picture.
			suck_index = 1;
			suck_timer = Engine::step + 32;
			SpewMetal();
			break;
		case Phase::hoe_strike:
			// StepFight() puts the anchor back when the blow has landed.
			Camera::RemoveAnchor(*this);
			Disarm();
			health = CLEAR + 1;
			break;
		case Phase::clear:
			Director::AddStory("circle-opens");
			break_open(CLEAR, 0);
			// The gun stays idle for 512 ticks. In the meantime Granny's symbols are the threat,
			// except on easy, where she throws none.
			Arm(1, easy ? 40 : 32, 50, 512);
			symbol_timer = Engine::step + 80;
			Explosion(false, {});
			// Each of the 24 pictures is used once, so the pieces together make up the whole set.
			for(int i = 1; i <= 24; ++i)
				Debris("glass-pieces.png", i, 8, Vec(Chance::Sign() * Chance::Whole(4, 24), 0));
			break;
		case Phase::apple:
			health = APPLE;
			Effects::GlowEyes(*this, "circle", false);
			// Set directly and not through Arm(), so a burst under way keeps its count and its
			// timer.
			fire_rate = 1;
			fire_reload = easy ? 64 : 32;
			HUD::Flash(.5);
			break;
		case Phase::convert:
			Disarm();
			// Turbulence() leaves the jet alone from this phase on. Otherwise it would light it
			// again, as 0 % 3 + 1 is 1.
			jet->frame = dome->frame = 0;
			timer = Engine::step + 48;
			suck_timer = Engine::step + 8;
			Director::hints = false;
			Director::HideHints();
			Audio::PlayMusic(Record.boss_win_song());
			Effects::HaloNew(rider, rider->WorldLocation());
			break;
		case Phase::ascend: {
			// Granny is free.
			constexpr double SKY = 512, SECONDS = 5;
			timer = Engine::step + 128;
			frame_timer = 0;
			rider->KeepPlace();
			Engine::animations->MoveBy(rider, {0, SKY}, SECONDS, Ease::ease_out);
			if(Engine::difficulty < Game::HARD)
				Drones::DrainAllEnergy();
			Director::AddStatistic("sheeple", "granny");
			Steam::UnlockAchievement("GRANNY");
			break;
		}
		case Phase::garbage:
			Shatter();
			// step() removes the saucer at the next tick. Until then the object must live on, as
			// Explode() and step() still have work to do after this call returns.
			dead = true;
			Director::AddStatistic("boss", "circle");
			Steam::UnlockAchievement("CBOSS1");
			if(!Director::interesting_facts.contains("boss_hit"))
				Director::AchievementPossible("OMNIDODGIENT");
			break;
		default: break;
	}
}

void circle_boss::StepFight()
{
	switch(phase)
	{
		case Phase::full:
		case Phase::glass:
		case Phase::clear:
		case Phase::apple: Fight(); break;
		case Phase::stuck: Stuck(); break;
		case Phase::hoe_strike:
			body->SetVelocity({});
			// Either sign is enough to go on. Until one comes, the saucer is held still for the
			// blow.
			if(!Tillwick.hoe_strike_complete && !Tillwick.scripted_done)
				break;
			Audio::PlaySound("circle-explode");
			Audio::PlaySound("glass-storm");
			Anchor();
			Enter(Phase::clear);
			break;
		default: Wreck();
	}
	// Runs in whatever phase it is, so a flash begun by the last blow on the glass still plays to
	// its end.
	if(flash->frame && Engine::Passed(flash_timer))
	{
		constexpr int FRAMES = 8;
		Audio::PlaySound("destroy-1", prop, .4);
		flash_timer = Engine::step + 1;
		// Grows from a quarter of its size at step 1 to full size at 4 and double at 8, after
		// which picture 0 ends it.
		flash->scale = Vec(1, 1) * (flash->frame / 4.);
		flash->frame = flash->frame < FRAMES ? flash->frame + 1 : 0;
	}
}

// Cracks show how much damage the hull has taken, and later the glass.
void circle_boss::Crack()
{
	const bool hull = phase != Phase::glass;
	// The hull shows its first crack at 9250, where (4250 + 750) / 1000 is 5 and 6 - 5 gives
	// picture 1. Another follows every 1000, up to picture 5 at 5250. The glass goes the same way
	// from 4550, every 600, down to 2150.
	const double left = hull ? (health - GLASS + 750) / 1000 : (health - CLEAR + 450) / 600;
	cracks->frame = std::clamp(6 - int(std::ceil(left)), 0, 5);
	cracks->colour = hull ? Colour{0, 0, 0, 1} : Colour{};
	Tillwick.Mood("scared", 1);
}

void circle_boss::Fight()
{
	if(phase == Phase::full || phase == Phase::glass)
		Crack();
	if(phase != Phase::full)
		Tube();
	// With the player dead the gun stays off for good, but the saucer still moves after him.
	if(!Tillwick.alive)
	{
		shooting = false;
		Disarm();
		Director::hints = false;
		Director::HideHints();
	}
	if(shooting)
		Gun();
	Chase();
	// She has to be down in the tube first, at the picture where Tube() takes possession of her.
	if(phase == Phase::clear && suck_index >= 4)
		Captive();
	if(phase == Phase::apple)
	{
		constexpr int THINKS = 128;
		// Captive() used this timer for her eyes. Here it renews the thought bubble every 128
		// ticks, the same number that the bubble is given.
		if(Engine::Passed(glow_timer))
		{
			glow_timer = Engine::step + THINKS;
			wish = Dialog::New("apple-think", rider, THINKS, {4, 24});
		}
	}
}

void circle_boss::Chase()
{
	constexpr double NEAR = 150, SLOWEST = 15;
	const Vec left = Vec(Tillwick.x, Tillwick.y) - body->Centre();
	prop->scale.x = left.x < 0 ? 1 : -1;
	// The speed is a quarter of the distance, so 100 from 400 away. Within 150 no new speed is
	// set, and the body's damping brings it to rest.
	if(left.Length() > NEAR && Engine::Passed(move_timer))
		body->SetVelocity(util::unit(left) * std::max(SLOWEST, left.Length() / 4));
}

// Granny spits the saucer's symbols at the player until smoke reaches her.
void circle_boss::Captive()
{
	constexpr double FORCE = 150;
	// Every tick with fresh smoke moves glow_timer on, so her eyes stay dark and she spits nothing
	// until 16 ticks have passed without any.
	if(std::exchange(smoked, false))
	{
		glow_timer = Engine::step + 16;
		Effects::GlowEyes(*this, "circle", false);
		if(Engine::Passed(spark_timer))
		{
			Sparks();
			Audio::PlaySound("drone-hit-" + std::to_string(Chance::Whole(1, 5)), prop);
			spark_timer = Engine::step + Chance::Whole(4, 6);
		}
	}
	else if(Engine::Passed(glow_timer))
		Effects::GlowEyes(*this, "circle", true, Engine::difficulty > Game::EASY);
	// All of this must hold: not on easy, no smoke of late, 6 ticks since the last symbol, and
	// room for another circle.
	if(Engine::difficulty == Game::EASY || !Engine::Passed(glow_timer) || !Engine::Passed(symbol_timer)
		|| Things::Full("circle"))
		return;
	symbol_timer = Engine::step + 6;
	const Vec her = rider->WorldLocation() + Vec(0, 6), way = util::unit(Vec(Tillwick.x, Tillwick.y) - her);
	symbol &thrown = Symbols::New("circle", her + way * 5);
	thrown.body->Push(way * FORCE);
	thrown.prop->location = Vec(-8 * prop->scale.x, 16);
	thrown.extra_priority = -64; // drawn as coming out of her, not from beneath the hull
	thrown.extra_priority_timer = Engine::step + 48;
	Audio::PlaySound("mind_control_2", prop, .5);
}

// The gun charges, fires a burst, and cools down.
void circle_boss::Gun()
{
	constexpr int CHARGED = 4, FIRES = 9, FIRED = 10, LAST = 12;
	// Read once, before a state sets the timer anew, so one call makes at most one step of the
	// cycle.
	const bool due = Engine::Passed(shoot_timer);
	switch(firing)
	{
		case Firing::idle:
			gun->frame = 0;
			if(due)
				firing = Firing::charging;
			break;
		case Firing::charging:
			if(!due)
				break;
			shoot_timer = Engine::step + 3;
			if(gun->frame == 0)
				Audio::PlaySound("crazy-1", prop, .4, true, true);
			// Four calls bring the gun from picture 0 to 4, and the fifth opens fire. As the timer
			// was set above, the first shot comes after a further wait of 3 ticks.
			if(gun->frame < CHARGED)
			{
				++gun->frame;
				break;
			}
			firing = Firing::firing;
			shots = 0;
			break;
		case Firing::firing:
			if(due)
			{
				shots += phase != Phase::full; // in the first phase the gun never pauses
				shoot_timer = Engine::step + fire_rate;
				Vec aside;
				// A kidnapper aims beside the player, at least 32 off in x and 16 in y.
				if(kidnaps)
					aside = Vec{Chance::Sign() * Chance::Whole(32, 128), Chance::Sign() * Chance::Whole(16, 64)};
				Shoot(Vec(Tillwick.x, Tillwick.y) + aside);
				gun->frame = FIRES;
			}
			else if(gun->frame >= FIRES)
				gun->frame = std::min(gun->frame + 1, LAST);
			// Between shots the pictures run on from 9 to 12, and each new shot goes back to 9.
			// When the burst is spent, cooling starts from 10.
			if(shots < fire_burst)
				break;
			gun->frame = FIRED;
			firing = Firing::cooling;
			shoot_timer = Engine::step + 5;
			break;
		case Firing::cooling:
			if(!due)
				break;
			shoot_timer = Engine::step + 4;
			// Shows 11 and 12; the step to 13 ends the cooling. The gun then goes to charging and
			// not to idle, where it waits out the reload. A kidnapper stops here.
			if(++gun->frame <= LAST)
				break;
			gun->frame = 0;
			firing = Firing::charging;
			shoot_timer = Engine::step + fire_reload;
			shooting = !kidnaps;
			break;
	}
}

void circle_boss::Shoot(Vec target)
{
	constexpr double HEIGHT = 16;
	constexpr Game::ByDifficulty DAMAGE{100, 150, 250};
	const double side = -prop->scale.x; // the side that the saucer faces: -1 is left, as it is painted
	// The gun is painted facing left and mirrored with the hull, so the direction is turned round
	// when it faces left. A target straight to the left gives (-100, 0) * -1 = (100, 0), an angle
	// of 0, which is the gun as painted.
	const Vec muzzle = gun->WorldLocation() - Vec(0, HEIGHT), way = (target - muzzle) * side;
	gun->rotation = std::atan2(way.y, way.x) * 180 / std::numbers::pi;
	// Once the player has been out of sight at a shot, this stays true for the rest of the fight:
	// shots and hull break walls, and shards no longer hurt.
	destructive |= !Map::CanSee(muzzle, target);
	laser *bolt = Projectiles::Spawn({.kind = "circle-boss",
		.origin = body.get(),
		.from = muzzle,
		.target = target,
		.height = HEIGHT,
		.speed = Drones::laser_speed,
		.category = "boss"});
	// There may be no bolt. Sound and shaking come all the same.
	if(bolt)
	{
		bolt->damage = kidnaps ? 0 : DAMAGE[Engine::difficulty];
		bolt->destructive = destructive;
	}
	Audio::PlaySound("boss-shoot-" + std::to_string(Chance::Whole(1, 3)), prop, .4, true, true);
	Camera::ShakeOnScreen(muzzle, {32, 32}, 25);
}

void circle_boss::after_collide(Thing &touched)
{
	if(!touched.body)
		return;
	// The phase is tested again here, because an earlier contact may have changed it after Touch()
	// looked.
	if(seed *found = dynamic_cast<seed *>(&touched); found && phase == Phase::full)
		DrawIn(*found);
	else if(dynamic_cast<growth *>(&touched) && phase == Phase::full)
		Enter(Phase::stuck);
	else if(fruit *apple = dynamic_cast<fruit *>(&touched); apple && phase == Phase::apple)
		Eat(*apple);
}

// As long as there is growth anywhere, the saucer tears it off and draws it in, seed by seed.
void circle_boss::Stuck()
{
	Vacuum();
	Crack();
	if(Chance::OneIn(3))
		Tremble(2, 1);
	Camera::Shake(15);
	bool found = false;
	// One seed is taken in each tick, while every growth is told to spurt. The first tick that
	// finds neither ends the phase, however much health is left, and the glass then starts at its
	// own 5000.
	if(seed *next = dynamic_cast<seed *>(Things::FindFirst("growth-seed")))
	{
		found = true;
		DrawIn(*next);
	}
	for(growth &each : Things::All<growth>())
		found = each.spurting = true;
	if(!found)
		Enter(Phase::glass);
}

void circle_boss::DrawIn(seed &next)
{
	constexpr double SECONDS = .5, HURTS = 25;
	// A seed already on its way in is skipped, so it can't hurt twice.
	if(std::exchange(next.vacuumed, true) || !next.prop)
		return;
	// Only a copy of the picture flies. The seed itself is removed at once, so the next search for
	// seeds doesn't find it again.
	PropRef copy = std::make_shared<Prop>();
	copy->deck = next.prop->deck;
	copy->frame = next.prop->frame;
	copy->location = next.prop->WorldLocation();
	copy->rotation = next.prop->rotation;
	copy->priority = prop->priority - 6;
	next.Remove();
	Engine::sprite_layer.Insert(copy);
	drawn.push_back(copy);
	const Vec mouth = prop->WorldLocation() + Vec(-30 * prop->scale.x, -20);
	// The raw pointer serves to find the copy's entry in `drawn`, which holds it until it arrives.
	Engine::animations->Move(copy, mouth, SECONDS, Ease::ease_out)->OnEnd(*this, [this, copy = copy.get()] {
		const auto there =
			std::find_if(drawn.begin(), drawn.end(), [=](const PropRef &each) { return each.get() == copy; });
		Engine::sprite_layer.Remove(*there);
		drawn.erase(there);
		// The phase may have changed during the flight. A seed by itself can't bring the hull down
		// to 5000: 5026 falls to 5001, and at 5025 it no longer hurts.
		if((phase == Phase::full || phase == Phase::stuck) && health > GLASS + HURTS)
			harm(HURTS, "growth");
	});
}

// The apple flies into Granny's mouth, and she comes to herself.
void circle_boss::Eat(fruit &apple)
{
	Engine::RemoveZ(apple);
	// Without a body the apple touches nothing more, and after_collide() would turn it away.
	apple.remove_body();
	apple.swallowed = true;
	apple.decaying = false;
	apple.prop->priority = rider->priority - 64;
	shooting = false;
	Dialog::Remove(wish.get());
	const Vec mouth = rider->WorldLocation() + Vec(-4 * prop->scale.x, 8);
	// The link tells whether the apple still exists when the flight ends. If it has gone, only the
	// splat is left out, and the next phase begins all the same.
	Engine::animations->Move(apple.prop, mouth, .1, Ease::linear)->OnEnd(*this, [this, eaten = Link<fruit>(&apple)] {
		if(eaten)
			eaten->splat();
		Part("apple", 1, {9, -3}, 9)->parent = rider; // a second apple, in her hand
		Enter(Phase::convert);
	});
}

void circle_boss::Flash()
{
	// The place follows the player even while a flash is running, but a new flash starts only when
	// the last is over.
	flash->location = prop->FromWorld(Vec(Tillwick.x, Tillwick.y - 8));
	if(!flash->frame)
	{
		flash->frame = 1;
		flash_timer = Engine::step + 1;
	}
}

// The saucer trembles, sparks and bursts, more and more.
void circle_boss::Wreck()
{
	body->SetVelocity({});
	// Sparks stop in `explode`, where the explosions take their place.
	if(phase != Phase::explode && Engine::Passed(spark_timer))
	{
		Sparks();
		spark_timer = Engine::step + Chance::Whole(2, 4);
		if(phase == Phase::ascend)
			Audio::PlaySound("word-crash");
	}
	if(phase == Phase::convert)
		Convert();
	else if(phase == Phase::ascend)
		Ascend();
	else if(phase == Phase::explode)
		Explode();
}

// Granny comes back out of the tube.
void circle_boss::Convert()
{
	if(Engine::Passed(suck_timer))
	{
		suck_timer = Engine::step + 8;
		// Goes back through the pictures that Tube() showed, and stops at 0.
		tube->frame = suck_index = std::max(suck_index - 1, 0);
	}
	Camera::Shake(2);
	if(Chance::OneIn(2))
		Tremble(2, 1);
	if(Engine::Passed(timer))
		Enter(Phase::ascend);
}

// Granny rises to the sky, and the saucer begins to break.
void circle_boss::Ascend()
{
	if(Engine::Passed(explosion_timer))
	{
		explosion_timer = Engine::step + Chance::Whole(12, 32);
		Explosion(true, Vec{Chance::Whole(-60, 60), Chance::Whole(-30, 30)});
		Audio::PlaySound("circle-explode");
	}
	if(Chance::OneIn(6))
		SpewJunk();
	Camera::Shake(4);
	Tremble(4, 2);
	if(Engine::Passed(timer))
		Enter(Phase::explode);
}

void circle_boss::Explode()
{
	constexpr int EXPLOSIONS = 30;
	Tillwick.Mood("happy", 1);
	if(Engine::Passed(explosion_timer))
	{
		explosion_timer = Engine::step + Chance::Whole(3, 8);
		// Enter() has set this to 0, so it counts the big explosions alone.
		++index;
		Explosion(false, Vec{Chance::Whole(-36, 36), Chance::Whole(-16, 16)});
		Audio::PlaySound("circle-explode");
		// Both are drawn beforehand, so that the extra sound plays once even if both come true.
		const bool another = Chance::OneIn(2), flashes = Chance::OneIn(8);
		if(another)
			Explosion(true, Vec{Chance::Whole(-80, 80), Chance::Whole(-40, 40)});
		if(flashes)
			HUD::Flash(.4);
		if(another || flashes)
			Audio::PlaySound("word-crash");
	}
	if(Chance::OneIn(2))
		SpewJunk();
	Camera::Shake(std::max(5, index));
	// At 20 explosions the hull jumps up to 10 aside and 5 up, while the first 13 stay at 6 and 3.
	// The camera shakes at 5 until the count exceeds that, then by the count.
	const int width = std::max(6, index / 2);
	Tremble(width, width / 2);
	// The 31st big explosion is the last.
	if(index > EXPLOSIONS)
	{
		Enter(Phase::garbage);
		HUD::Flash(.7);
	}
}

// Only sets the offset; Arrange() adds it to the hull's place later in the same tick, and the body
// doesn't move.
void circle_boss::Tremble(int aside, int up) { jitter = Vec{Chance::Whole(-aside, aside), Chance::Whole(-up, up)}; }

Vec circle_boss::Heart() const { return body->Centre() + Vec(0, 10); }

void circle_boss::Explosion(bool small, Vec aside)
{
	Blasts::NewExplosion({.at = Heart() + aside, .image = small ? "explo.png" : "explosion-big.png", .repels = true});
}

void circle_boss::Debris(const char *sheet, int frame, double size, Vec aside)
{
	constexpr int LIFE = 1024;
	junk *piece = Blasts::NewJunk(
		Heart() + aside, Chance::Sign(), {.size = size, .death_timer = LIFE + Chance::Whole(64, 128), .shadow = true});
	// Junk may be refused, and then the piece is just left out.
	if(!piece)
		return;
	Resources::SpriteTexture(piece->prop, sheet);
	piece->prop->frame = frame;
	piece->extra_priority = -16;
	const double speed = Chance::Whole(50, 150);
	// Both parts have the same size, so each piece leaves at 45 degrees, to one side or the other.
	piece->body->SetVelocity({Chance::Sign() * speed, -speed});
	Engine::AddZ(*piece, Chance::Real(12, 24), 1.75);
	piece->height->velocity = Chance::Whole(8, 12);
}

void circle_boss::SpewMetal()
{
	constexpr int PIECES = 5;
	Explosion(false, {});
	for(int i = 0; i < PIECES; ++i)
	{
		const int frame = Chance::Whole(1, 3);
		Debris("circle-metal-pieces.png", frame, 16, Vec(Chance::Sign() * Chance::Whole(16, 24), 0));
	}
}

void circle_boss::SpewJunk()
{
	const Vec way = util::random_normal_45();
	junk *piece = Blasts::NewJunk(Heart() + way * Chance::Whole(4, 16), Chance::Sign(), {.size = 2});
	if(!piece)
		return;
	Resources::SpriteTexture(piece->prop, "drone-parts.png");
	piece->prop->frame = Chance::Whole(1, 12);
	const double speed = Chance::Whole(100, 250);
	// Only a third of the speed goes into y, so the parts spread wide and flat.
	piece->body->SetVelocity({way.x * speed, way.y * speed / 3});
	Engine::AddZ(*piece, Chance::Whole(8, 32), Chance::Real(1.3, 2));
	piece->height->velocity = Chance::Whole(6, 12);
}

void circle_boss::Sparks()
{
	for(int i = 0; i < 2; ++i)
		Blasts::NewSpark(Heart() + Vec{Chance::Whole(-48, 48), Chance::Whole(-20, 20)});
}

// Only dome and tube are left of the saucer, and light comes for the player.
void circle_boss::Shatter()
{
	struct Wreckage
	{
		const char *sheet;
		int frame;
		double size, mass;
		bool lifts;
	};
	constexpr Wreckage left[]{
		{"circle-boss-main.png", 9, 16, 50, true}, {"circle-sheeple-inside.png", 4, 12, 25, false}};
	Tillwick.lifting = true;
	Tillwick.lift_state = TillwickLevel::LiftState::timer;
	Tillwick.lift_timer = Engine::step + 120;
	for(const Wreckage &each : left)
	{
		junk *piece = Blasts::NewJunk(Heart(), 1,
			{.size = each.size,
				.death_timer = 1024 + Chance::Whole(64, 128),
				.shadow = true,
				.no_rotate = true,
				.density = 1,
				.mass = each.mass,
				.damping = 10});
		if(!piece)
			continue;
		Resources::SpriteTexture(piece->prop, each.sheet);
		piece->prop->frame = each.frame;
		piece->lifts = each.lifts;
		piece->sparks = {12, 32};
		piece->puffs = {1, 6};
		Engine::AddZ(*piece, Chance::Real(12, 24), 1.75);
		piece->height->velocity = Chance::Whole(12, 16);
		// The saucer's own anchor goes when wipe() runs, so the piece that `lifts` takes over the
		// camera.
		if(each.lifts)
			Camera::AddAnchor(*piece, piece->prop, Vec{}, Vec{96, 64});
	}
	SpewMetal();
	// Rich effects double the metal, from 5 pieces to 10, with a second explosion.
	if(Effects::Rich())
		SpewMetal();
}
