/*
 * Shows the error log as a rolling text beside entries that leave, send or empty it. DoAction
 * carries out an entry and then has PopulateInfo read the file again, so the words follow what the
 * action did to the log. FirstRun has to build text and shadow first, since PopulateInfo writes
 * into both.
 */
#include "engine/log.h"
#include "engine/shell.h"
#include "menus/credits.h"
#include "platform/files.h"

error_screen Error;

void error_screen::FirstRun()
{
	constexpr double LEFT = -225, ROW = 40;
	paper = std::make_shared<Prop>();
	for(TextRef *each : {&shadow, &text})
	{
		const bool behind = each == &shadow;
		*each = WriteLines("", behind ? Vec(1, -1) : Vec(), 15, {});
		(*each)->box = {-130, -10000, 270, 0};
		(*each)->up = Align::top;
		(*each)->parent = paper;
		(*each)->priority = behind ? 5 : 10;
	}
	shadow->colour = {0, 0, 0, 1};

	std::vector<std::string> names;
	const auto add = [&](const char *name, const char *key) {
		// The row is counted before the name is added, so "back" stands at -50, the next entry at
		// -90, and on desktop "clear" at -170.
		AddRolling(name, key, {LEFT, -50 - ROW * double(names.size())});
		names.push_back(name);
	};
	add("back", "BACK");
	if(Game::desktop)
	{
		add("bug", "FAKE A BUG");
		add("report", "SUBMIT LOGS");
	}
	add("clear", "CLEAR LOGS");
	List(names);
}

void error_screen::Enter()
{
	rolling_text::Enter();
	sent_logs = false;
	PopulateInfo();
}

void error_screen::PopulateInfo(const std::string &answer)
{
	// A log that can't be read gives the cheerful line, while one that is there but empty adds
	// nothing.
	const auto errors = Files::Read(Game::error_log);
	text->words = answer
		+ "\nERROR LOG:\n\nPlease help us improve this game by\nreporting any errors logged during play.\n"
		  "Thank you so much for supporting our game!\n\n"
		+ errors.value_or("- No errors found! :)");
	shadow->words = text->words;
	// How far the last line hangs below the lower half of the menu, or 0 if it doesn't. With a
	// foot at -500 and a menu 300 high it is 350.
	height = std::max(0., -text->Written().back().foot - Game::menuHeight / 2);
}

// Only what the server took counts as sent. Returns what the player is told.
std::string error_screen::PostErrorLogs()
{
	const auto errors = Files::Read(Game::error_log);
	if(!errors || errors->empty())
		return "There is nothing to send.";
	if(sent_logs)
		return "The log has been sent. Thank you!";
	if(!post_error(*errors))
		return "The log could not be sent.\nIt is the file " + Game::error_log;
	// Set only after a successful post, so a failed one can be tried again; Enter clears it.
	sent_logs = true;
	Files::Append(Game::error_log, "Sent logs!\n\n");
	return "The log has been sent. Thank you!";
}

bool error_screen::DoAction(const std::string &button)
{
	std::string answer;
	if(button == "back")
		Back(0);
	else if(button == "clear")
		Files::Save(Game::error_log, "Cleared logs!\n\n");
	else if(button == "report")
		answer = PostErrorLogs();
	else
	{
		// The failure is raised half a second from now and the log read a second after that, so
		// that the new record can be shown.
		constexpr double FAILS = .5, TOLD = 1.5; // seconds
		Shell::menus->After(FAILS)->OnEnd(*this, [] {
			Game::dont_quit_on_bug = true;
			onGameError("This bug was asked for");
			Game::dont_quit_on_bug = false;
		});
		Shell::menus->After(TOLD)->OnEnd(*this, [this] { PopulateInfo(); });
		return true;
	}
	PopulateInfo(answer);
	if(!answer.empty())
		wanted = 0;
	return true;
}
