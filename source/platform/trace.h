#pragma once

#include <string>

// Where an error came from: the functions that had called each other, one a line.
namespace Trace {
	std::string Here();
	std::string OfLastThrow(); // of the exception thrown last

	// A broken memory access or a failed assertion is told as well, before it ends the program.
	void CatchCrashes(void (*tell)(const std::string &what));
}
