#pragma once

#include "platform/table.h"

#include <string>

namespace Web {
	// Sends the fields as a JSON object and waits, a few seconds at most. True: the other side took it.
	// Without an address nothing is sent.
	bool Post(const std::string &address, const Table &fields);
}
