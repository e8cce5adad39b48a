/*
 * Plays effects and songs by adding them up into the frames that SDL asks for. Load decodes a
 * whole effect into memory, while Stream opens a song that is decoded piece by piece; both enter
 * the sound in `sounds`, and its destructor takes it out. Mix runs on the audio thread and pulls
 * frames with Source::Next, which turns to Refill when they run out. The game's calls change the
 * same sources, so `lock` guards the list and the playing state. Without a device, Step moves the
 * positions on instead.
 */
#include "platform/sound.h"

#include "platform/files.h"

#include <SDL.h>
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <mutex>
#include <utility>

namespace {
	// A fade over the full volume takes 200 frames, about 4.5 ms at 44100 frames a second.
	constexpr float RAMP = 1.f / 200; // share of full volume in a frame: changes of volume must not click
	constexpr std::size_t LONGEST = 60 * 5 * Mixer::RATE; // frames of an effect

	struct StereoFrame
	{
		float left = 0, right = 0;
	};

	std::mutex lock;                                          // the audio device calls Mix on a thread of its own
	std::vector<Sound *> &sounds = *new std::vector<Sound *>; // never destroyed: some sounds outlive main
	SDL_AudioDeviceID device = 0;
	bool wanted = false; // whether the game has opened the mixer
	double master = .5;

	// An open .ogg file.
	struct Vorbis
	{
		OggVorbis_File file;
		bool open = false;

		explicit Vorbis(const std::string &path) { open = ov_fopen(path.c_str(), &file) == 0; }
		~Vorbis()
		{
			if(open)
				ov_clear(&file);
		}
		int Rate() { return int(ov_info(&file, -1)->rate); }
		// For a file that can't be sought in, ov_time_total gives a negative error code. As 0 it
		// remains a valid upper limit for the clamp in Seek.
		double Length() { return std::max(0., ov_time_total(&file, -1)); }

		// Appends the next few frames. False at the end.
		bool Read(std::vector<StereoFrame> &frames)
		{
			float **channels;
			int section;
			long count;
			while((count = ov_read_float(&file, &channels, 2048, &section)) == OV_HOLE)
				;
			if(count <= 0)
				return false;
			const int second = ov_info(&file, section)->channels > 1;
			for(long i = 0; i < count; ++i)
				frames.push_back({channels[0][i], channels[second][i]});
			return true;
		}
	};

	// Puts bytes together, lowest first, as .wav files store them: 0x44 0xAC gives 0xAC44, which
	// is 44100. The caller makes sure that they lie within `data`.
	unsigned Number(std::string_view data, std::size_t at, int bytes)
	{
		unsigned number = 0;
		for(int i = bytes; i--;)
			number = number << 8 | (unsigned char)data[at + i];
		return number;
	}

	// Reads 16-bit samples of one or two channels. Empty if the data is anything else.
	std::vector<StereoFrame> ReadWav(std::string_view data, int &rate)
	{
		std::vector<StereoFrame> frames;
		int channels = 0;
		if(data.size() < 12 || data.substr(0, 4) != "RIFF" || data.substr(8, 4) != "WAVE")
			return frames;
		// Goes from chunk to chunk: four bytes of name, four of size, then the content, filled up
		// to an even length. A size beyond the end of the data is cut to what is there. `fmt `
		// must come before `data`, since it sets channels and rate.
		for(std::size_t at = 12; at + 8 <= data.size();)
		{
			const std::string_view kind = data.substr(at, 4);
			const std::size_t size = std::min<std::size_t>(Number(data, at + 4, 4), data.size() - at - 8);
			at += 8;
			if(kind == "fmt " && size >= 16 && Number(data, at, 2) == 1 && Number(data, at + 14, 2) == 16)
			{
				channels = int(Number(data, at + 2, 2));
				rate = int(Number(data, at + 4, 4));
			}
			else if(kind == "data" && (channels == 1 || channels == 2) && rate > 0)
				for(std::size_t i = 0; i + 2 * channels <= size && frames.size() < LONGEST; i += 2 * channels)
				{
					auto sample = [&](std::size_t where) {
						return float(std::int16_t(Number(data, where, 2))) / 32768;
					};
					frames.push_back({sample(at + i), sample(at + i + 2 * (channels - 1))});
				}
			at += size + size % 2;
		}
		return frames;
	}
}

// The state that Mix, Step and the methods of Sound work on. Nothing in here takes `lock`: the
// callers hold it already, and a std::mutex can't be locked twice by one thread.
struct Sound::Source
{
	std::vector<StereoFrame> frames; // the whole effect, or the part of a song that is being played
	std::unique_ptr<Vorbis> song;
	double rate = Mixer::RATE, length = 0; // seconds

	double at = 0;     // frame in `frames`
	double before = 0; // frames of the song before those
	bool begun = false, paused = false, loop = false;
	float volume = 1, heard = 0; // wanted, and reached so far

	bool Sounding() const { return begun && !paused; }
	double Position() const { return begun ? (before + at) / rate : 0; }

	void Seek(double seconds)
	{
		const double frame = std::clamp(seconds, 0., length) * rate;
		if(!song)
		{
			at = frame;
			return;
		}
		ov_pcm_seek(&song->file, ogg_int64_t(frame));
		before = std::floor(frame);
		at = 0;
		frames.clear();
		song->Read(frames);
	}

	// Goes on after the last frame: reads more, or begins again. False at the end.
	bool Refill()
	{
		if(song)
		{
			// Drops only the frames already passed. At 2047.5 of 2048, 2047 of them go, the last
			// stays to be blended with the next one, and `at` becomes .5.
			const std::size_t done = std::min(std::size_t(at), frames.size());
			frames.erase(frames.begin(), frames.begin() + std::ptrdiff_t(done));
			before += double(done);
			at -= double(done);
			if(song->Read(frames))
				return true;
		}
		if(!loop || (!song && frames.empty()))
			return begun = false;
		const double over = song ? 0 : std::fmod(at, double(frames.size()));
		Seek(0);
		at = over;
		// A looping song that yields no frames has to end here, or Next would go on asking for
		// ever.
		return !frames.empty() || (begun = false);
	}

	// Makes one frame at Mixer::RATE by blending two neighbours, then moves on by rate / RATE:
	// half a frame for a file at 22050. The last frame of an effect blends into its first if it
	// loops, else into silence. A song has to fetch the following frame through Refill first.
	StereoFrame Next()
	{
		while(at + 1 >= double(frames.size()))
			if(at < double(frames.size()) && !song)
				break;
			else if(!Refill())
				return {};
		const std::size_t i(at);
		const StereoFrame a = frames[i], b = i + 1 < frames.size() ? frames[i + 1] : loop ? frames[0] : StereoFrame{};
		const float part = float(at - double(i));
		at += rate / Mixer::RATE;
		return {std::lerp(a.left, b.left, part), std::lerp(a.right, b.right, part)};
	}
};

namespace Mixer {
	static void Fill(void *, Uint8 *out, int bytes)
	{
		Mix(reinterpret_cast<float *>(out), bytes / int(sizeof(StereoFrame)));
	}

	bool Open()
	{
		wanted = true;
		if(device)
			return true;
		SDL_AudioSpec form{};
		form.freq = RATE;
		form.format = AUDIO_F32SYS;
		form.channels = 2;
		form.samples = 1024;
		form.callback = Fill;
		// The last 0 allows no change of the form, so SDL converts for the device and Fill gets
		// stereo floats in any case. A device opens paused and is started below.
		if(SDL_WasInit(SDL_INIT_AUDIO) || SDL_InitSubSystem(SDL_INIT_AUDIO) == 0)
			device = SDL_OpenAudioDevice(nullptr, 0, &form, nullptr, 0);
		if(!device)
			std::printf("No sound: %s\n", SDL_GetError());
		else
			SDL_PauseAudioDevice(device, 0);
		return device;
	}

	void FindDevice()
	{
		// A lost device reports SDL_AUDIO_STOPPED. Close clears `wanted`, but Open sets it again
		// even if it fails, so a later call tries once more.
		if(!wanted || (device && SDL_GetAudioDeviceStatus(device) != SDL_AUDIO_STOPPED))
			return;
		Close();
		Open();
	}

	void Close()
	{
		wanted = false;
		// `lock` must not be held here: SDL waits for the audio thread to finish, which may itself
		// be waiting for the lock in Mix.
		if(device)
			SDL_CloseAudioDevice(std::exchange(device, 0));
	}

	void SetVolume(double volume)
	{
		std::lock_guard hold(lock);
		master = volume;
	}

	void Mix(float *out, int frames)
	{
		std::lock_guard hold(lock);
		std::fill(out, out + 2 * frames, 0.f);
		for(Sound *sound : sounds)
		{
			Sound::Source &source = *sound->source;
			for(int i = 0; i < frames; ++i)
			{
				// Not the flag of that name above, but the volume to approach. `heard` follows by
				// at most RAMP, so reaching .5 from 0 takes about 100 frames. The last step is the
				// exact difference, so a fade ends at 0 and the loop can stop.
				const float wanted = source.Sounding() ? source.volume : 0;
				source.heard += std::clamp(wanted - source.heard, -RAMP, RAMP);
				if(!source.Sounding() && source.heard <= 0)
					break;
				const StereoFrame frame = source.Next(); // a stopped sound plays on until it has faded out
				out[2 * i] += frame.left * source.heard * float(master);
				out[2 * i + 1] += frame.right * source.heard * float(master);
			}
		}
		for(int i = 0; i < 2 * frames; ++i)
			out[i] = std::clamp(out[i], -1.f, 1.f);
	}

	void Step(double seconds)
	{
		if(device)
			return;
		std::lock_guard hold(lock);
		for(Sound *sound : sounds)
			if(Sound::Source &source = *sound->source; source.Sounding())
			{
				// A looping effect wraps around: 1.5 + 1 seconds in a length of 2 gives .5. The
				// max avoids dividing by a length of 0.
				const double at = source.Position() + seconds;
				if(at >= source.length && !source.loop)
					source.begun = false;
				else
					source.song ? (void)(source.before += seconds * source.rate)
								: source.Seek(std::fmod(at, std::max(source.length, seconds)));
			}
	}
}

// From now on the audio device plays the sound, on another thread, so it must be complete.
static SoundRef Enlist(SoundRef sound)
{
	std::lock_guard hold(lock);
	sounds.push_back(sound.get());
	return sound;
}

// A missing file is silent. A broken one is reported.
static SoundRef Refuse(const std::string &path)
{
	if(Files::Exists(path))
		std::printf("%s is no sound: its form is unknown\n", path.c_str());
	return nullptr;
}

SoundRef Sound::Load(const std::string &path)
{
	const auto data = Files::Read(path);
	if(!data)
		return nullptr;
	SoundRef sound(new Sound);
	sound->source = std::make_unique<Source>();
	int rate = 0;
	sound->source->frames = ReadWav(*data, rate);
	if(sound->source->frames.empty())
	{
		Vorbis file(path);
		if(!file.open)
			return Refuse(path);
		rate = file.Rate();
		while(sound->source->frames.size() < LONGEST && file.Read(sound->source->frames))
			;
	}
	sound->source->rate = rate;
	sound->source->length = double(sound->source->frames.size()) / rate;
	return Enlist(sound);
}

SoundRef Sound::Stream(const std::string &path)
{
	SoundRef sound(new Sound);
	sound->source = std::make_unique<Source>();
	sound->source->song = std::make_unique<Vorbis>(path);
	if(!sound->source->song->open)
		return Refuse(path);
	sound->source->rate = sound->source->song->Rate();
	sound->source->length = sound->source->song->Length();
	return Enlist(sound);
}

Sound::~Sound()
{
	// Waits until Mix is done with this sound. `source` is destroyed only after this body, when
	// the list no longer leads to it.
	std::lock_guard hold(lock);
	std::erase(sounds, this);
}

void Sound::Play()
{
	std::lock_guard hold(lock);
	source->Seek(0);
	source->begun = true;
	source->paused = false;
}

void Sound::Stop()
{
	std::lock_guard hold(lock);
	source->begun = source->paused = false;
}

void Sound::Pause()
{
	std::lock_guard hold(lock);
	// Only a sound that has begun can be paused, so Resume can't start a stopped one.
	source->paused = source->begun;
}

void Sound::Resume()
{
	std::lock_guard hold(lock);
	source->paused = false;
}

bool Sound::Playing() const
{
	std::lock_guard hold(lock);
	return source->Sounding();
}

bool Sound::Paused() const
{
	std::lock_guard hold(lock);
	return source->paused;
}

void Sound::SetVolume(double volume)
{
	std::lock_guard hold(lock);
	source->volume = float(std::clamp(volume, 0., 1.));
}

void Sound::SetLoop(bool loop)
{
	std::lock_guard hold(lock);
	source->loop = loop;
}

double Sound::Position() const
{
	std::lock_guard hold(lock);
	return source->Position();
}

void Sound::Seek(double seconds)
{
	std::lock_guard hold(lock);
	source->Seek(seconds);
}

// Needs no lock: the length is set before Enlist and doesn't change afterwards.
double Sound::Length() const { return source->length; }
