#include "heart/tillwick.h"

#include "engine/audio.h"
#include "engine/camera.h"
#include "engine/campaign.h"
#include "engine/campaign/progress.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/resources.h"
#include "engine/util.h"
#include "heart/sheeple.h"
#include "junk/blasts.h"
#include "junk/comic.h"
#include "menus/menus.h"
#include "platform/chance.h"

// Is the player busy with a scene? He sleeps, reads, strikes the last blow, rises or falls.
bool tillwick::Engrossed() const
{
	const bool rises = lift_state != LiftState::none && lift_state != LiftState::timer;
	return asleep || spellbound || comic_timer || !scripted.empty() || rises || falling;
}

// The first scene: the player lies asleep, the camera is close, and he gets up.
bool tillwick::Wakeup()
{
	wakeup = Game::story || !Engine::retries;
	HUD::visible = !wakeup;
	if(!wakeup)
		return false;
	asleep = Game::first_run;
	wakeup_examine = false;
	Camera::zoom_auto = .2;
	Camera::ZoomTo(50);
	HUD::Flash(10, {}, Ease::ease_in);
	return true;
}

// One tick of the first scene, which is over as soon as the player walks.
void tillwick::WakeupStep()
{
	constexpr int EYE_OPENS = 6, SITS = 15, RISES = 34, STANDS = 46;
	const int frame = walking ? STANDS : legs_prop->frame;
	shadow->scale.x = frame < SITS ? 1.8 : frame < RISES ? 1.4 : 1;
	shadow->location = frame < RISES ? Vec(5, 2) : Vec(0, -1); // under his legs as well
	if(walking)
	{
		wakeup = wakeup_examine = false;
		Camera::zoom_auto = 2;
		HUD::visible = true;
		return;
	}
	if(shown_legs == "wakeup" && legs_anim && !legs_anim->Running())
		wakeup_examine = true;
	arms_state = legs_state = wakeup_examine ? "examine" : "wakeup";
	if(wakeup_examine)
		Director::UnlockStory(); // the player can walk, though his first words go on
	if(wakeup_examine || (frame == EYE_OPENS && Director::AddStory("tillwick-wakes-up")))
		asleep = false;
	else if(frame == STANDS && !Game::story)
	{
		HUD::visible = true;
		Camera::zoom_auto = 2;
		Camera::ZoomTo(100);
	}
}

// One tick of the player's way to Granny. In the kidnap he stands to her left, and a little below.
void tillwick::MoveToGranny(bool kidnap)
{
	constexpr double BESIDE = 38, BELOW = 16, NEAR = 6, SPEED = 24;
	sheeple *granny = Sheeple::Granny();
	if(!granny || !granny->body)
		return;
	const int side = kidnap ? -1 : granny->x_dir();
	x_dir = -side;
	prop->scale = {x_dir, 1};
	const Vec her = granny->body->Centre(), me = body->Centre();
	const Vec way = Vec{her.x + BESIDE * side, kidnap ? her.y - BELOW : me.y} - me;
	if(way.Length() <= NEAR)
		return;
	led = true;
	body->SetVelocity(util::unit(way) * Vec{SPEED, SPEED / 2});
}

// A found page of the comic is the player's from the first touch: he looks at it, then it fills the screen.

void tillwick::PickupComic(Thing &thing)
{
	constexpr int READS = 138;
	if(brainwashed)
		return;
	Audio::PlaySound("note");
	DeEquipItem();
	const ::comic *page = dynamic_cast<::comic *>(&thing);
	comic_page = page ? page->page : 1;
	Campaign::CollectComic(comic_page);
	comic_timer = READS;
	body->SetVelocity({});
	if(Record.comic_pickup_zoom())
		Camera::ZoomTo(60);
	thing.Remove();
	ClearInput();
	HUD::ClearInput();
}

void tillwick::ReadComic()
{
	constexpr int BEAMS = 94, OPENS = 8;
	if(Engine::lost || paralyzed || comic_timer == 1)
		return LookUp();
	--comic_timer;
	arms_state = legs_state = comic_timer > BEAMS ? "comic-gain" : "comic";
	if(comic_timer == OPENS)
	{
		Engine::Pause();
		Menus::ReadComic(comic_page);
	}
	else if(comic_timer == 1)
	{
		Director::AddStory("comic-" + std::to_string(comic_page));
		Mood("surprise", 100);
		Audio::PlayLevelMusic();
		HUD::ClearInput();
	}
}

// The player has read enough, or is disturbed.
void tillwick::LookUp()
{
	if(!std::exchange(comic_timer, 0))
		return;
	if(Record.comic_pickup_zoom())
		Camera::ZoomTo(100);
}

// Scenes that show the player's whole figure, picture by picture.
namespace {
	struct Picture
	{
		int ticks;
		double zoom; // the camera comes as close as this
	};
	// With the last blow of the hoe the player finishes the round boss.
	constexpr Picture hoe_strike[]{{11, 94.5}, {11, 93.5}, {11, 92}, {11, 90}, {11, 87.5}, {11, 84.5}, {11, 81},
		{14, 77}, {24, 72.5}, {20, 67.5}, {18, 62}};
	constexpr int COMES_DOWN = 10, DRIVEN_IN = 11;
}

void tillwick::StaticAnimation(const std::string &name)
{
	scripted = name;
	scripted_done = false;
	StopAllAnims();
	head_prop->visible = arm1_prop->visible = legs_prop->visible = false;
	body_prop->visible = true;
	ClearInput();
	VisualUnequip();
	// What is left of an orange will last twice as long.
	if(orange > 0)
		OrangeLogic(orange);
	GlowOff(); // the glow surrounds parts of the player that are hidden now
	Director::AddStory("hoe-strike");
	camera_transform->location = {};
	body->SetVelocity({});
	scripted_frame = 1;
	scripted_next = Engine::step + hoe_strike[0].ticks;
	scripted_zoom = Camera::zoom;
	scripted_counter = 0;
	Resources::SpriteTexture(body_prop, "tillwick-hoestrike.png");
	body_prop->frame = 1;
	body_prop->location = {0, -12};
}

// True while the scene goes on.
bool tillwick::StaticAnimation_Step()
{
	constexpr int STRUCK = 12, TREMBLES = 5;
	water = false;
	if(Engine::Passed(scripted_next))
	{
		if(++scripted_frame > int(std::size(hoe_strike)))
		{
			StaticAnimation_End();
			return false;
		}
		const Picture &picture = hoe_strike[scripted_frame - 1];
		body_prop->frame = scripted_frame;
		scripted_next = Engine::step + picture.ticks;
		if(picture.zoom < Camera::zoom)
			Camera::ZoomTo(picture.zoom);
		if(scripted_frame >= COMES_DOWN)
			HUD::Flash(.5);
		if(scripted_frame == DRIVEN_IN)
			body_prop->location = {-8, -4};
	}
	body->SetVelocity({});
	camera_transform->location = {0, -16};
	if(scripted_frame > TREMBLES)
		Camera::Shake(scripted_frame - TREMBLES);
	if(scripted_frame == DRIVEN_IN && ++scripted_counter == STRUCK)
		hoe_strike_complete = true;
	return true;
}

void tillwick::StaticAnimation_End()
{
	head_prop->visible = legs_prop->visible = body_prop->visible = true;
	scripted.clear();
	scripted_done = true;
	shown_arms.reset();
	shown_legs.reset();
	VisualEquip(active_item_name);
	Camera::ZoomTo(scripted_zoom);
}

// A boss leaves nothing but cloth and straw of the player.
void tillwick::LimbExplosion()
{
	constexpr int LIFE = 24576;
	struct Piece
	{
		int frame;
		double across, height;
		Vec way{}; // none: by chance
	};
	static constexpr Piece pieces[]{{1, 0, 16, {1, 0}}, {5, -8, 12, {1, -1}}, {6, 8, 12, {1, 1}}, {7, 8, 5, {0, -1}},
		{8, 8, 5, {0, 1}}, {2, 0, 10}, {3, -4, 12}, {4, 4, 12}, {4, 0, 8}, {3, -4, 10}, {2, 4, 10}, {3, 0, 6},
		{2, -4, 8}, {4, 4, 8}, {4, 0, 8}};
	for(const Piece &piece : pieces)
	{
		junk *flying =
			Blasts::NewJunk({x + piece.across * x_dir, y}, x_dir, {.size = 2, .death_timer = LIFE, .no_rotate = true});
		if(!flying)
			continue;
		Resources::SpriteTexture(flying->prop, "tillwick-limbs.png");
		flying->prop->frame = piece.frame;
		const bool chunk = piece.way == Vec();
		if(chunk)
			flying->prop->rotation = 90 * Chance::Whole(0, 3);
		const double speed = Chance::Whole(50, 100);
		flying->body->SetVelocity((chunk ? util::random_normal_45() : piece.way) * speed);
		Engine::AddZ(*flying, piece.height, 2);
		flying->height->velocity = Chance::Real(6, 12);
	}
}
