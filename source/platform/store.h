#pragma once

#include <memory>
#include <optional>
#include <string>

// What an online store keeps for a player: achievements, scores, and copies of saved files. No real one is built in:
// for that, derive a class from this and put an object of it into `store` before the game starts.
class Store
{
public:
	virtual ~Store() = default;
	virtual void Start() = 0;
	virtual std::string LanguageCode() = 0; // "english", "schinese" …
	virtual bool CloudEnabled() = 0;        // by the player and for this game
	virtual bool CloudHas(const std::string &file) = 0;
	virtual std::optional<std::string> CloudRead(const std::string &file) = 0;
	virtual bool CloudSave(const std::string &file, const std::string &text) = 0;
	virtual void Unlock(const std::string &achievement) = 0;
	virtual void SubmitScore(const std::string &board, int value) = 0;
	virtual void Pump() = 0; // handles the answers that have arrived
};

// Null: there is no store.
inline std::unique_ptr<Store> store;

// Simulates a store: keeps everything in files in a folder of this machine.
std::unique_ptr<Store> OpenLocalStore(const std::string &folder);
