/*
 * Shows a large face that twitches and laughs over a dark layer, with a message below it. FirstRun
 * builds the parts, Enter starts the count of steps and the scene, and Step changes a part once
 * `step` has passed its `due`. The scene's name is the switch: Hide clears it, so the face keeps
 * still while the screen slides away.
 */
#include "menus/cutframe.h"

#include "engine/audio.h"
#include "engine/engine.h"
#include "engine/loading.h"
#include "engine/resources.h"
#include "engine/words.h"
#include "platform/chance.h"

cutframe Cutframe;

static constexpr double LARGE = 2;
static Resources::SpritePack pack;

static std::string Message()
{
	if(Game::language == "English")
		return " 敬请期待 \nVASK KA TILLWICK\nVERSUS DUSKMARROW!";
	std::string all;
	// A key without a translation loses its line; the last line is there in any case.
	for(const char *key : {"T2", "VKT"})
		if(Words::HaveTranslation(key))
			all += Words::Translate(key) + "\n";
	return all + (Words::HaveTranslation("S2") ? Words::Translate("S2") : "VS" + Words::Translate("DUSKMARROW")) + "!";
}

void cutframe::FirstRun()
{
	Engine::LoadResources();
	pack = Resources::LoadSpriteLibs("art/cutframes/cutframes-all");
	layers = {&night, &layer};
	Darken(night);
	const auto add = [this](const char *name, Vec at, double priority, double across = LARGE) {
		const PropRef prop = Place(nullptr, at, priority, {across, LARGE});
		pack.Show(prop, name);
		return Part{prop, at};
	};
	face = add("square-boss-cutframe-1.png", {}, 1);
	eyes[0] = add("eye-right.png", {86, 101}, 2);
	eyes[1] = add("eye-left.png", {-86, 101}, 2);
	mouths[0] = add("square-boss-haha-1.png", {-110, -20}, 2);
	// The same picture, mirrored by a negative width.
	mouths[1] = add("square-boss-haha-1.png", {110, -20}, 2, -LARGE);
	message = WriteLines("", {0, -148}, 22, {600, 80}, Align::centre, "amiga");
	shadow = WriteLines("", {1, -149.5}, 22, {600, 80}, Align::centre, "amiga");
	shadow->colour = {0, 0, 0, 1};
	shadow->priority = message->priority - 1;
	OnLanguageChange();
}

void cutframe::OnLanguageChange()
{
	Form::OnLanguageChange();
	message->words = shadow->words = Message();
}

void cutframe::SetScene(const std::string &scene)
{
	scene_name = scene;
	// Enter sets `step` back to 0, so a `due` left from the last visit would freeze its part for
	// long. With 0 they all change at the next step.
	for(Part *each : {&face, &eyes[0], &eyes[1], &mouths[0], &mouths[1]})
		each->due = 0;
	picture = 1;
}

// The screen rises from below and leaves to the left.
void cutframe::Enter()
{
	side = Edge::below;
	next_slide = 2 * SlideTime();
	step = 0;
	shown_at = Engine::step;
	SetScene("sq-intro");
}

void cutframe::Hide(const std::string &next)
{
	side = Edge::left;
	scene_name.clear();
	Form::Hide(next);
}

void cutframe::Back(int) { Menus::Show("credits"); }

void cutframe::Step()
{
	constexpr int EXPLODES = 20, LAUGHS = 50, FACES = 6;
	++step;
	if(scene_name != "sq-intro")
		return;
	if(step == EXPLODES)
		Audio::PlayMenuSound("long-explode", .5);
	if(step == LAUGHS)
		Audio::PlayMenuSound("evil-laugh-3");
	// `step` must be past `due`, so a wait of 3 brings the change four steps later.
	if(step > face.due)
	{
		picture = picture % FACES + 1;
		pack.Show(face.prop, "square-boss-cutframe-" + std::to_string(picture) + ".png");
		face.due = step + Chance::Whole(3, 12);
	}
	for(Part &eye : eyes)
		if(step > eye.due)
		{
			// Measured from the resting place, so the eye can't wander off.
			const double across = Chance::Whole(-1, 1);
			eye.prop->location = eye.rest + Vec(across, Chance::Whole(-1, 1));
			eye.due = step + Chance::Whole(4, 24);
		}
		else if(Chance::OneIn(5))
			eye.prop->location = eye.rest;
	// The first mouth's `due` serves both, which keeps the two alike.
	if(step > mouths[0].due)
	{
		const int shown = Chance::OneIn(8) ? Chance::Whole(1, 6) : Chance::Whole(1, 2);
		for(const Part &mouth : mouths)
			pack.Show(mouth.prop, "square-boss-haha-" + std::to_string(shown) + ".png");
		mouths[0].due = step + Chance::Whole(4, 12);
	}
}
