/*
 * Builds the form on which the player changes difficulty, hints, captions, effects, sound and
 * language. The widgets are copies of values kept elsewhere, mainly in Game, Audio and Effects.
 * DoAction and OnSlide change the value first and then call Change, which writes everything back
 * to the widgets and ends in OnChoose for the explanation. Hide saves the lot, whichever screen
 * comes next.
 */
#include "menus/settings.h"

#include "engine/audio.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/hud.h"
#include "engine/resources.h"
#include "engine/words.h"
#include "junk/effects.h"

settings_screen Settings;

static constexpr Game::ByDifficulty difficulties{"EASY", "NORMAL", "HARD"};
// Levels run from 1, the strongest, to 3, so the empty entry fills index 0.
static const char *const effects[] = {"", "FULL", "MEDIUM", "LIGHT"};

std::string settings_screen::DifficultyString(int difficulty)
{
	return Words::Translate(difficulty ? difficulties[difficulty] : "NONE");
}

// A level keeps the difficulty that it was started with until it starts again.
bool settings_screen::NewDifficulty() { return Engine::Stands() && Game::difficulty != Engine::difficulty; }

void settings_screen::FirstRun()
{
	constexpr double LEFT = -205, RIGHT = -25;
	AddPanel({LEFT, 25}, {172, 262});
	AddPanel({RIGHT, 25}, {172, 262});

	Write("DIFFICULTY", {LEFT, 132});
	AddEntry("difficulty", "", {LEFT, 106});
	AddCheck("hints", "HINTS", {LEFT, 60});
	AddCheck("story", "CAPTIONS", {LEFT, 20});
	Write("EFFECTS", {LEFT, -30});
	AddEntry("effects", "", {LEFT, -56});
	if(Game::android)
		AddCheck("transitions", "MENU SLIDE", {LEFT, -88});

	AddCheck("music", "MUSIC", {RIGHT, 124});
	AddSlider("music-volume", {RIGHT, 79});
	AddCheck("sound", "SOUND", {RIGHT, 42});
	AddSlider("sound-volume", {RIGHT, -3});
	language = Write("LANGUAGE", {RIGHT, -30});
	AddEntry("language", "", {RIGHT, -56});
	AddEntry("back", "BACK", {(LEFT + RIGHT) / 2, -138});

	info = WriteLines("", {190, 0}, 20, {230, 300});
	difficulty_restart = Place(Resources::buttons["retry"], {LEFT + 60, 106}, 12);
	effects_restart = Place(Resources::buttons["retry"], {LEFT + 60, -56}, 12);
	Grid({{"difficulty", "music"}, {"hints"}, {"", "music-volume"}, {"story", "sound"}, {"", "sound-volume"},
		{"effects", "language"}, {Game::android ? "transitions" : ""}, {"back", "back"}});
}

void settings_screen::Enter()
{
	// The flag is read and cleared in one go: the focus lands on the language button once, and the
	// next visit starts at the difficulty again.
	first_button = std::exchange(did_change_language, false) ? "language" : "difficulty";
	OnLanguageChange();
}

void settings_screen::Hide(const std::string &next)
{
	Menus::SaveSettings();
	side = next == "languages" ? Edge::below : Edge::above;
	Form::Hide(next);
}

void settings_screen::Back(int) { Menus::Show("main"); }

void settings_screen::OnLanguageChange()
{
	Form::OnLanguageChange();
	if(Game::language != "English")
		language->words += " / LANGUAGE"; // to be found by whoever picked a wrong one
	language->visible = !Resources::words_as_images;
	if(Game::android)
		SetLabel("transitions",
			Words::HaveTranslation("MENUSLIDE") ? "MENUSLIDE"
				: Game::language == "English"   ? "MENU SLIDE"
												: "ANDROID");
	Change();
}

// Writes to the widgets and reads nothing back from them, so whoever changes a setting has to call
// this afterwards. OnChoose comes last because the explanation depends on the difficulty and the
// effects too.
void settings_screen::Change()
{
	SetLabel("difficulty", difficulties[Game::difficulty]);
	SetLabel("effects", effects[Effects::level]);
	const TextRef name = SetLabel("language", Game::language);
	if(Game::language != "English")
		name->scale = name->scale * .8; // some are long
	SetCheck("hints", Game::hints);
	SetCheck("story", Game::story);
	SetCheck("music", Audio::music_on);
	SetCheck("sound", Audio::sound_on);
	if(Game::android)
		SetCheck("transitions", !no_menu_transitions);
	SetSlider("music-volume", Audio::music_volume);
	SetSlider("sound-volume", Audio::sound_volume);
	difficulty_restart->visible = NewDifficulty();
	effects_restart->visible = Effects::require_restart;
	OnChoose();
}

// The explanations exist in English only. On touch screens one stays until another button is chosen.
void settings_screen::OnChoose()
{
	static constexpr Game::ByDifficulty about_difficulty{
		"EASY:\nLess challenges,\nforgiving respawns,\ninfinite items\nhints allowed,\none patch per level.",
		"NORMAL:\nNormal challenges,\nrespawns without posters,\nregular items,\nhints allowed,\ntwo patches per "
		"level.",
		"HARD:\nDifficult challenges,\nno respawns,\nregular items,\nstronger enemies,\nhints not allowed,\n"
		"three patches per level."};
	static const char *const about_effects[] = {"FULL:\nAll effects on,\nrecommended for\nmedium-to-highend\nmachines.",
		"MEDIUM:\nMost effects on,\nrecommended for\nmid-to-lowrange\nmachines.",
		"LIGHT:\nRecommended for\nmid-to-lowend\nmobile devices."};
	const std::string note = "\n\nNOTE:\nThe current level\nwill automatically RESTART for\nthis change to ";
	info->visible =
		(lit || Game::mobile) && Game::language == "English" && (chosen == "difficulty" || chosen == "effects");
	info->location.y = chosen == "difficulty" ? 70 : -50; // beside its button
	// Unlike effects, about_effects has no empty first entry, hence level - 1 below: level 3 reads
	// index 2, LIGHT.
	if(chosen == "difficulty")
		info->words = about_difficulty[Game::difficulty] + (NewDifficulty() ? note + "apply!" : "");
	else if(chosen == "effects")
		info->words = about_effects[Effects::level - 1] + (Effects::require_restart ? note + "take effect!" : "");
}

void settings_screen::ChangeDifficulty()
{
	// Goes up to hard and then round to the easiest one allowed, which is medium where easy is
	// switched off.
	const int before = Game::difficulty, easiest = Game::allow_easy ? Game::EASY : Game::MEDIUM;
	Game::ChooseDifficulty(before < Game::DIFFICULTIES ? before + 1 : easiest);
	Engine::OnDifficultyChange();
}

// Each press raises the effects; from full ones it goes back to light.
void settings_screen::ChangeEffects()
{
	// Remembers the effects that the running level began with; 0 means that none are remembered.
	// Starting from 2, a press gives 1 and asks for a restart, the next gives 3 and still asks,
	// and the third is back at 2, where no restart is needed.
	if(Engine::Stands() && !Effects::effects_original)
		Effects::effects_original = Effects::level;
	Effects::level = Effects::level > 1 ? Effects::level - 1 : 3;
	Effects::require_restart = Effects::effects_original && Effects::effects_original != Effects::level;
}

// On hard a press on the hints matches no branch, so they stay as they are and Change merely shows
// them again.
bool settings_screen::DoAction(const std::string &button)
{
	if(button == "back")
		Back(0);
	else if(button == "language")
		Menus::Show("languages");
	else if(button == "difficulty")
		ChangeDifficulty();
	else if(button == "effects")
		ChangeEffects();
	else if(button == "hints" && Game::difficulty < Game::HARD)
	{
		Game::hints = !Game::hints;
		if(Engine::Stands())
			Director::OnHintsChange();
	}
	else if(button == "story")
	{
		Game::story = !Game::story;
		if(Game::story)
			Director::LoadStories(); // switches captions off where there are none
	}
	else if(button == "transitions")
		no_menu_transitions = !no_menu_transitions;
	else if(button == "music")
		Audio::FlipMusic();
	else if(button == "sound")
	{
		// Flipped before the click is played, so that switching the sound on can be heard.
		Audio::FlipSound();
		Audio::PlayMenuSound("button-hover");
	}
	Change();
	if(HUD::touchControls && !button.ends_with("volume"))
		Leave();
	return true;
}

// The volume moves in steps of a twentieth. At 0 the sound is switched off, above on again.
void settings_screen::OnSlide(const std::string &slider, double value)
{
	constexpr double STEPS = 20, ROUNDING = .001;
	const bool music = slider == "music-volume";
	double &volume = music ? Audio::music_volume : Audio::sound_volume;
	// Rounds down to a step: .37 gives 7.4, then 7, then .35. ROUNDING lifts a product that
	// floating point left just below a whole number, so 6.9999 still counts as 7.
	const double wanted = std::floor(value * STEPS + ROUNDING) / STEPS;
	// Dragging within one step ends here, otherwise the test sound would start over with each
	// small movement.
	if(std::abs(wanted - volume) < ROUNDING)
		return;
	volume = wanted;
	// Flips when the switch and the volume disagree, so moving from .5 to .4 with the sound on
	// leaves the switch alone.
	if((music ? Audio::music_on : Audio::sound_on) != (volume > 0))
		music ? Audio::FlipMusic() : Audio::FlipSound();
	if(music)
	{
		Audio::UpdateMusicVolume();
		Audio::PlayMusicSound("music-test");
	}
	else
	{
		Audio::UpdateSoundVolume();
		Audio::PlayMenuSound("sound-test");
	}
	Change();
}
