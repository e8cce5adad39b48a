#include "land.h"

#include "engine/campaign.h"
#include "engine/game.h"

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <fmt/format.h>
#include <map>
#include <poll.h>
#include <string>
#include <sys/resource.h>
#include <sys/wait.h>
#include <thread>
#include <tuple>
#include <unistd.h>
#include <vector>

// seeds COUNT [LEVEL]: generates the land for COUNT seeds of each level at each difficulty, and reports what is wrong
// with which. Anything that is printed meanwhile also counts as a fault. To see such a land:
//   look level=2 difficulty=3 seed=17 view=map out.png

namespace {
	constexpr rlim_t SECONDS_A_SEED = 10;
	constexpr double MOST_MILLISECONDS = 250;

	struct Job
	{
		int level, difficulty, seed;
	};

	struct Worker
	{
		Job job;
		pid_t process;
		int pipe;
		std::string said;
	};

	// Each seed gets a process of its own, so that a crash or an endless loop costs only that one.
	[[noreturn]] void Work(const Job &job, int pipe)
	{
		dup2(pipe, STDOUT_FILENO);
		dup2(pipe, STDERR_FILENO);
		const rlimit limit{SECONDS_A_SEED, SECONDS_A_SEED};
		setrlimit(RLIMIT_CPU, &limit);
		try
		{
			const std::clock_t start = std::clock();
			Land::Build(job.level, job.difficulty, job.seed);
			const double took = 1000. * double(std::clock() - start) / CLOCKS_PER_SEC;
			if(took > MOST_MILLISECONDS)
				fmt::print("took {:.0f} ms\n", took);
			for(const std::string &each : Land::Faults())
				fmt::print("{}\n", each);
		}
		catch(const std::exception &error)
		{
			fmt::print("{}\n", error.what());
		}
		std::fflush(stdout);
		_exit(0);
	}

	Worker Start(const Job &job)
	{
		int ends[2];
		if(pipe(ends) || std::fflush(stdout))
			throw std::runtime_error("no pipe");
		const pid_t child = fork();
		if(child == 0)
			Work(job, ends[1]);
		close(ends[1]);
		if(child < 0)
			throw std::runtime_error("no process");
		return {job, child, ends[0], ""};
	}

	// Reads what the workers print, and moves those that are done to `ended`.
	void Listen(std::vector<Worker> &workers, std::vector<Worker> &ended)
	{
		std::vector<pollfd> ends;
		for(const Worker &each : workers)
			ends.push_back({each.pipe, POLLIN, 0});
		poll(ends.data(), ends.size(), -1);
		for(size_t i = workers.size(); i-- > 0;)
		{
			if(!ends[i].revents)
				continue;
			char text[4096];
			const ssize_t got = read(workers[i].pipe, text, sizeof text);
			if(got > 0)
			{
				workers[i].said.append(text, size_t(got));
				continue;
			}
			close(workers[i].pipe);
			int status = 0;
			if(waitpid(workers[i].process, &status, 0) > 0 && WIFSIGNALED(status))
				workers[i].said += fmt::format("ended by signal {}\n", WTERMSIG(status));
			ended.push_back(std::move(workers[i]));
			workers.erase(workers.begin() + long(i));
		}
	}
}

int main(int count, char **words)
{
	if(count < 2)
	{
		fmt::print("seeds COUNT [LEVEL]\n");
		return 2;
	}
	const int seeds = std::atoi(words[1]), only = count > 2 ? std::atoi(words[2]) : 0;
	std::filesystem::current_path(std::filesystem::canonical("/proc/self/exe").parent_path() / "game");

	std::vector<Job> jobs;
	for(int level = Campaign::BonusLevel(); level >= 1; --level)
		for(int difficulty = Game::DIFFICULTIES; difficulty >= Game::EASY; --difficulty)
			for(int seed = seeds; seed >= 1 && (!only || only == level); --seed)
				jobs.push_back({level, difficulty, seed});
	const size_t all = jobs.size(), processors = std::max(1u, std::thread::hardware_concurrency());

	std::vector<Worker> workers, ended;
	while(!jobs.empty() || !workers.empty())
	{
		for(; workers.size() < processors && !jobs.empty(); jobs.pop_back())
			workers.push_back(Start(jobs.back()));
		Listen(workers, ended);
	}

	size_t failed = 0;
	std::stable_sort(ended.begin(), ended.end(), [](const Worker &a, const Worker &b) {
		return std::tie(a.job.level, a.job.difficulty, a.job.seed)
			< std::tie(b.job.level, b.job.difficulty, b.job.seed);
	});
	for(const Worker &each : ended)
		if(!each.said.empty())
		{
			++failed;
			fmt::print(
				"level {} difficulty {} seed {}:\n  {}", each.job.level, each.job.difficulty, each.job.seed, each.said);
		}
	fmt::print("{} of {} failed\n", failed, all);
	return failed ? 1 : 0;
}
