#pragma once

#include "platform/table.h"

#include <string>

namespace Web {
	// Sends the fields as a JSON object and waits for the answer, a few seconds at most. True if the server accepted
	// it. Without an address nothing is sent.
	bool Post(const std::string &address, const Table &fields);
}
