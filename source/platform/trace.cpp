/*
 * Turns call stacks into readable text for error reports. Every C++ throw passes through the
 * `__cxa_throw` below, which stores the bare addresses in `thrown`; they get names only when
 * OfLastThrow asks for them. Crashes arrive as signals instead: CatchCrashes stores the function
 * to tell and then installs Crashed, which calls it and lets the signal end the program.
 */
#include "platform/trace.h"

#include <csignal>
#include <cstdlib>
#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <typeinfo>
#include <unistd.h>

namespace Trace {
	static constexpr int MOST = 64;
	static void *thrown[MOST];
	static int thrown_count = 0;
	static void (*tell_crash)(const std::string &) = nullptr;

	// Makes "Game::Start()" of "program(_ZN4Game5StartEv+0x1f) [0x4005]".
	static std::string Readable(const std::string &symbol)
	{
		// "program(+0x1f) [0x4005]" has nothing between the bracket and the plus, so it is
		// returned unchanged.
		const auto from = symbol.find('('), to = symbol.find('+', from);
		if(from == symbol.npos || to == symbol.npos || to == from + 1)
			return symbol;
		int failed = 0;
		char *name = abi::__cxa_demangle(symbol.substr(from + 1, to - from - 1).c_str(), nullptr, nullptr, &failed);
		// If demangling fails, `name` is null and the whole symbol is kept.
		const std::string readable = failed ? symbol : name;
		std::free(name);
		return readable;
	}

	static std::string Names(void *const *calls, int count)
	{
		char **symbols = backtrace_symbols(calls, count);
		std::string names;
		for(int i = 0; symbols && i < count; ++i)
			names += (i ? "\n" : "") + Readable(symbols[i]);
		std::free(symbols);
		return names;
	}

	std::string Here()
	{
		void *calls[MOST];
		return Names(calls, backtrace(calls, MOST));
	}

	std::string OfLastThrow() { return Names(thrown, thrown_count); }

	static void Crashed(int signal)
	{
		static constexpr unsigned PATIENCE = 5; // seconds, in case the report itself hangs
		// With the default action back, the signal raised at the end terminates the program
		// instead of coming here again.
		std::signal(signal, SIG_DFL);
		alarm(PATIENCE);
		tell_crash(signal == SIGABRT ? "The program has given up" : "Wrong access to memory");
		std::raise(signal);
	}

	void CatchCrashes(void (*tell)(const std::string &))
	{
		tell_crash = tell;
		for(const int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT})
			std::signal(signal, Crashed);
	}
}

// The compiler calls this for every throw. It remembers the functions, since they are gone when the exception is
// caught.
extern "C" void __cxa_throw(void *exception, std::type_info *type, void (*destroy)(void *))
{
	using Throw = void (*)(void *, std::type_info *, void (*)(void *));
	static const Throw real = Throw(dlsym(RTLD_NEXT, "__cxa_throw"));
	Trace::thrown_count = backtrace(Trace::thrown, Trace::MOST);
	real(exception, type, destroy);
	std::abort();
}
