/*
 * Prints lines and deals with errors that reach the top. onGameError builds one report, and
 * prints, posts and saves it before it may end the program, so that a failure to send still leaves
 * the file. Its static variables keep it from running inside itself and from reporting the same
 * message twice in a row.
 */
#include "engine/log.h"

#include "engine/console.h"
#include "engine/game.h"
#include "engine/util.h"
#include "platform/files.h"
#include "platform/web.h"
#include "platform/window.h"

#include <cstdio>

void log(std::string_view text)
{
	// The copy is needed because puts wants a closing zero, which a string_view need not have.
	const std::string line(text);
	std::puts(line.c_str());
	if(Game::console)
		Console::Write(line);
}

// Names the program, the system and the machine.
static std::string ReportHeader()
{
	std::string header = Game::version + "-" + Game::build_stamp + "-" + Game::build_time;
	const std::string system = Machine::SystemVersion();
	for(const std::string &more : {Machine::System() + (system.empty() ? "" : " v" + system), Game::language})
		if(!more.empty())
			header += " - " + more;
	if(!Game::mobile)
		return header;
	header += "\n" + Machine::Maker();
	if(const std::string model = Machine::Model(); !model.empty())
		header += " v" + model;
	if(const auto size = Machine::Resolution())
		header += ", " + util::number_text(size->x) + "x" + util::number_text(size->y);
	// The fraction is dropped: a density of 2.75 is written as @2.
	if(const auto density = Machine::Density())
		header += "@" + std::to_string(int(*density));
	return header;
}

void onGameError(const std::string &message, const std::string &trace)
{
	static std::string last_error;
	static bool busy = false; // an error in this function must not start it again
	if(std::exchange(busy, true))
		return;
	const std::string report = ReportHeader() + "\n" + message + "\n" + trace;
	log("ERROR CRASH\n" + report);
	// Only the message is compared, not the trace, and only with the one before: A, A gives one
	// report, but A, B, A gives three.
	if(message == last_error)
	{
		log("Duplicate error - not reporting...");
		busy = false;
		return;
	}
	if(Game::desktop && !Game::no_remote_debug && !Game::url.empty())
	{
		log("Reporting error:");
		post_error(report);
	}
	const bool saved = Files::Append(Game::error_log, report + "\n\n");
	log((saved ? "Saved error to file: " : "Could not open log file: ") + Game::error_log);
	if((Game::release || Game::apple) && !Game::dont_quit_on_bug)
		Game::Exit(1);
	last_error = message;
	busy = false;
}

bool post_error(const std::string &report)
{
	log("Sending error logs...");
	Table fields;
	fields["error"] = report;
	// Without an address the && stops before any request, and the result is false.
	const bool taken = !Game::url.empty() && Web::Post(Game::url + "/error.php", fields);
	log(taken ? "- Sent error report!" : "- The error report could not be sent");
	return taken;
}
