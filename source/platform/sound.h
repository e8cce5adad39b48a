#pragma once

#include <memory>
#include <string>
#include <vector>

class Sound;
using SoundRef = std::shared_ptr<Sound>;

// Mixes all that sounds. Without a device the game goes on: everything takes its time and nothing is heard.
namespace Mixer {
	inline constexpr int RATE = 44100;

	bool Open();       // false with one line: no device
	void FindDevice(); // one came or went: plays on where it can, once it was opened
	void Close();
	void SetVolume(double master); // 0.5 at first
	void Step(double seconds);     // lets time pass for the sounds while there is no device

	// Mixes the next frames, left and right in turn; what the device is given.
	void Mix(float *out, int frames);
}

// An effect, loaded whole, or a song, read as it plays.
class Sound
{
public:
	static SoundRef Load(const std::string &path);   // .wav or .ogg; null when it is missing or broken
	static SoundRef Stream(const std::string &path); // .ogg

	void Play(); // from the beginning, also while it plays
	void Stop(); // the next time it begins anew
	void Pause();
	void Resume();
	bool Playing() const; // sounding now: neither stopped nor paused nor at its end
	bool Paused() const;
	void SetVolume(double volume); // up to 1
	void SetLoop(bool loop);
	double Position() const; // seconds
	void Seek(double seconds);
	double Length() const;

	~Sound();

private:
	friend void Mixer::Mix(float *, int);
	friend void Mixer::Step(double);
	struct Source;
	Sound() = default;
	std::unique_ptr<Source> source;
};
