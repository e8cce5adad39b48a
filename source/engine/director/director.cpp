#include "engine/director.h"

#include "engine/campaign.h"
#include "engine/campaign/progress.h"
#include "engine/director/ambient.h"
#include "engine/director/beam.h"
#include "engine/director/hints.h"
#include "engine/director/scenes.h"
#include "engine/director/score.h"
#include "engine/director/story.h"
#include "engine/director/swarm.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/hud.h"
#include "engine/map.h"
#include "engine/util.h"
#include "heart/drones.h"
#include "heart/sheeple.h"
#include "heart/tillwick.h"
#include "junk/harvest.h"
#include "junk/posters.h"
#include "junk/things.h"
#include "menus/menus.h"

namespace Director {
	std::set<std::string> clues, interesting_facts, told_stories;
	std::vector<std::string> stories;
	std::string story_face;
	PropRef hint_prop, subject_prop;

	static std::optional<int> win_stamp; // the tick after which the level is won

	constexpr int END_AFTER_DEATH = 64, END_AFTER_LOSS = 48, ASK_AGAIN = 64; // ticks

	void Init() { LoadStories(); }

	void NewGame()
	{
		irreversible_loss = false;
		background_visible = true;
		no_starting_drones = Record.swarm() || Record.arena();
		win_no_drones = Record.win_no_drones();
		win_stamp = lose_menu_timer = total_score = total_time = {};
		result_due = false;
		StartScenes();
		ResetHints();
		StartStories();
		StartBeam();
		StartSwarm();
		StartAmbience();
		clues.clear();
		interesting_facts.clear();
		scores.clear();
		statistics.clear();
		AchievementsSetup();
	}

	// If the result screen already shows a loss when the level is won after all, it is opened anew.
	static void ShowResult()
	{
		if(result_due && Menus::ShowsLoss())
			Menus::Hide();
		if(Menus::active)
			return;
		Engine::ClearInput();
		Menus::Show("end");
	}

	void Win()
	{
		if(Engine::won)
			return;
		TallyScores();
		Campaign::LevelPassed(*Engine::level);
		Drones::AllDead();
		Things::PassCommandToAll("charger", "disable");
		AllGaragesOff();
		AchievementsWin();
		Engine::won = result_due = true;
		Engine::play = false;
		ShowResult();
	}

	static void Lose(int result_after)
	{
		if(Engine::won)
			return;
		win_stamp = {};
		if(Engine::lost)
			return;
		if(Record.swarm() && Tillwick.alive && !irreversible_loss)
			Engine::retry_clues.insert("overrun");
		--Tillwick.lives;
		Engine::lost = true;
		Engine::play = false;
		Engine::ClearInput();
		if(!Engine::Passed(lose_menu_timer)) // the result of a second death comes at once
			lose_menu_timer = Engine::step + result_after;
	}

	void Lose() { Lose(END_AFTER_LOSS); }

	// Takes what it costs to go on where Tillwick died.
	void DeathPenalty()
	{
		constexpr double HEALTH = 1000;
		const TextList penalty = Record.level_death_penalty();
		if(util::in_table("health", penalty))
			Tillwick.health = HEALTH;
		if(util::in_table("posters", penalty) && Posters::ResetForLevel())
			AddStory("posters-again");
	}

	// Whether the townsfolk of a swarm have got where they must not.
	static bool Overrun()
	{
		const std::string condition = Record.swarm_condition();
		int tots = 0, brainwashed = 0, brainwashed_tots = 0, past_edge = 0;
		for(sheeple &each : Sheeple::objects)
		{
			tots += each.tot;
			brainwashed += each.brainwashed;
			brainwashed_tots += each.tot && each.brainwashed;
			past_edge += each.body->Centre().x < 0;
		}
		if(condition == "tot")
			return brainwashed_tots == tots;
		if(condition == "repeater")
			return brainwashed || (Tillwick.brainwashed && !Things::FindFirst("vendor"));
		return condition == "edge" && past_edge;
	}

	// The first level can't go on without an apple, or soil to grow one.
	static bool NoApples()
	{
		return Record.loss_condition() == "no_apples" && !ApplesExist() && !Harvest::NearestOpenSoilTile({})
			&& !Things::FindFirst("apple-seed");
	}

	// Shows the result until the player has chosen how to go on. Another menu may have been open, or the player may
	// have closed the result.
	static void StepResult()
	{
		if(result_due)
			ShowResult();
		if(!Engine::lost || Engine::won || !Engine::Passed(lose_menu_timer))
			return;
		lose_menu_timer = Engine::step + ASK_AGAIN;
		ShowResult();
	}

	static void CheckLoss()
	{
		if(Engine::won || Record.loss_impossible())
			return;
		if(irreversible_loss)
			Lose();
		else if(!Tillwick.alive)
			Lose(END_AFTER_DEATH);
		else if(Record.swarm() ? Overrun() : NoApples())
		{
			irreversible_loss |= !Record.swarm();
			Lose();
		}
	}

	// Whether all that the level asks for is done. A single map that is only looked at has no goal.
	static bool Solved()
	{
		if(Tillwick.brainwashed || !Tillwick.alive || !Map::single_map.empty() || Campaign::lacking)
			return false;
		if(Record.win_impossible() || (Record.swarm() && !SwarmOver()))
			return false;
		if(win_no_drones && (Drones::AnyAble() || (Record.win_chargers_off() && AnyChargersOn())))
			return false;
		return !Record.win_convert_sheeple() || Sheeple::Converted();
	}

	static void CheckWin()
	{
		constexpr int BREATH = 16;
		if(Engine::won || !Solved())
			return;
		if(!win_stamp)
			win_stamp = Engine::step + BREATH;
		if(Engine::Passed(win_stamp))
			Win();
	}

	void Step()
	{
		StepBackgrounds();
		CheckWin();
		CheckLoss();
		StepResult();
		SceneStep();
		BeamStep();
		AmbienceStep();
		SwarmStep();
		HintStep();
		StoryStep();
	}

	void OnKeyboardEvent(int code, bool pressed)
	{
		const bool arcade = Game::arcade;
		if(!pressed)
			return;
		if(code == 'r')
			StoryForwardPress();
		else if(code == 'l' || (arcade && (code == ' ' || code == '9')))
			SkipScene();
		else if(arcade && code == '8')
			HUD::NextWatchObjectAll();
	}

	void HUDBuild()
	{
		BuildHints(Engine::difficulty);
		ShowSwarm();
	}

	void VisualStep()
	{
		if(hint)
			ShowHint(hint);
	}

	void Wipe() { ResetHints(); }
}
