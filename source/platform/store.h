#pragma once

#include <memory>
#include <optional>
#include <string>

// The service of the store that sold the game: achievements, scores, copies of saved files.
class Store
{
public:
	virtual ~Store() = default;
	virtual void Start() = 0;
	virtual std::string LanguageCode() = 0; // "english", "schinese" …
	virtual bool CloudEnabled() = 0;        // for the account and for the game
	virtual bool CloudHas(const std::string &file) = 0;
	virtual std::optional<std::string> CloudRead(const std::string &file) = 0;
	virtual bool CloudSave(const std::string &file, const std::string &text) = 0;
	virtual void Unlock(const std::string &achievement) = 0;
	virtual void SubmitScore(const std::string &board, int value) = 0;
	virtual void Pump() = 0; // answers that have come in
};

// None unless the game was sold by one.
inline std::unique_ptr<Store> store;

// A store in a folder of this machine: what it is told stands there in files.
std::unique_ptr<Store> OpenLocalStore(const std::string &folder);
