#pragma once

#include <string>

// Says which functions led to an error, one a line.
namespace Trace {
	std::string Here();
	std::string OfLastThrow(); // where the last exception was thrown

	// Reports an invalid memory access or a failed assertion before it ends the program.
	void CatchCrashes(void (*tell)(const std::string &what));
}
