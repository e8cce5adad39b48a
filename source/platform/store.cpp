/*
 * Stands in for an online store with files in one folder. Achievements, scores and the language
 * are in told.tbl, which is read anew for each question and written back as a whole after each
 * change, so nothing is held in memory. Cloud files lie beside it under their own names, once
 * Files::IsSafeName accepts them.
 */
#include "platform/store.h"

#include "platform/files.h"
#include "platform/table.h"

namespace {
	struct LocalStore : Store
	{
		std::string folder;

		explicit LocalStore(std::string where) : folder(std::move(where)) {}

		std::string Path(const std::string &file) { return folder + "/" + file; }

		// Achievements and scores share one table.
		Table Told() { return LoadTable(Path("told.tbl")).table; }
		void Tell(const Table &told) { Files::Save(Path("told.tbl"), WriteTable(told)); }

		void Start() override { Files::MakeFolder(folder); }
		std::string LanguageCode() override { return Told()["language"].Text("english"); }
		bool CloudEnabled() override { return Files::IsFolder(folder); }
		bool CloudHas(const std::string &file) override { return Files::IsSafeName(file) && Files::Exists(Path(file)); }
		std::optional<std::string> CloudRead(const std::string &file) override
		{
			return CloudHas(file) ? Files::Read(Path(file)) : std::nullopt;
		}
		bool CloudSave(const std::string &file, const std::string &text) override
		{
			return Files::IsSafeName(file) && Files::Save(Path(file), text);
		}
		void Unlock(const std::string &achievement) override
		{
			Table told = Told();
			told["achievements"][achievement] = true;
			Tell(told);
		}
		// Keeps the better score: the highest number of points, or the shortest time.
		void SubmitScore(const std::string &board, int value) override
		{
			Table told = Told();
			Table &best = told["scores"][board];
			// On a board without a score yet this is the new value itself, so it wins either way.
			// With 90 before and 75 now, a "Fastest Time" board takes 75 and any other keeps 90.
			const int before = best.Whole(value);
			best = board.find("Fastest Time") == board.npos ? std::max(value, before) : std::min(value, before);
			Tell(told);
		}
		void Pump() override {}
	};
}

std::unique_ptr<Store> OpenLocalStore(const std::string &folder) { return std::make_unique<LocalStore>(folder); }
