#pragma once

#include <memory>
#include <string>
#include <vector>

class Sound;
using SoundRef = std::shared_ptr<Sound>;

// Plays all sounds. Without an audio device nothing is heard, but every sound still takes its time.
namespace Mixer {
	inline constexpr int RATE = 44100;

	bool Open();       // false if there is no device; one line then says so
	void FindDevice(); // call it when a device came or went: continues on another one if possible
	void Close();
	void SetVolume(double master); // 0.5 at first
	void Step(double seconds);     // keeps the sounds going while there is no device

	// Fills `out` with the next frames, left and right in turn. The audio device calls this.
	void Mix(float *out, int frames);
}

// A sound effect, loaded as a whole, or a song, read while it plays.
class Sound
{
public:
	static SoundRef Load(const std::string &path);   // .wav or .ogg; null if it is missing or broken
	static SoundRef Stream(const std::string &path); // .ogg

	void Play(); // from the beginning, even if it is playing already
	void Stop(); // the next Play begins anew
	void Pause();
	void Resume();
	bool Playing() const; // neither stopped, nor paused, nor at its end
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
