/*
 * Plays a generated tone and measures what comes out of the mixer, with no sound card involved:
 * the tests pull the samples themselves and so decide how far a sound gets. The first tests use a
 * loaded sound directly. The later ones play the same tone by name through the game's audio layer,
 * from a temporary folder that stands in for the game's own, and then put folder, arguments and
 * audio back, as these are shared by the whole process.
 */
#include "harness.h"

#include "engine/audio.h"
#include "engine/game.h"
#include "heart/tillwick.h"
#include "platform/files.h"
#include "platform/sound.h"

#include <cmath>
#include <filesystem>
#include <numbers>
#include <unistd.h>

// A .wav file with one channel and a tone of 441 Hz.
static std::string Tone(double seconds)
{
	std::string data;
	for(int i = 0; i < int(seconds * Mixer::RATE); ++i)
	{
		// A period of 100 samples makes 441 Hz at 44100 samples a second. The peak is 16000 /
		// 32768, about .49 of full scale.
		const int sample = int(16000 * std::sin(2 * std::numbers::pi * i / 100));
		data += {char(sample & 255), char(sample >> 8)};
	}
	auto number = [](unsigned n, int bytes) {
		std::string text;
		for(; bytes--; n >>= 8)
			text += char(n & 255);
		return text;
	};
	// The first size counts what follows it, 36 bytes of header and the samples. Half a second is
	// 22050 samples or 44100 bytes, so it says 44136.
	return "RIFF" + number(unsigned(36 + data.size()), 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2)
		+ number(Mixer::RATE, 4) + number(2 * Mixer::RATE, 4) + number(2, 2) + number(16, 2) + "data"
		+ number(unsigned(data.size()), 4) + data;
}

struct Sounds : testing::Test
{
	std::string path = (std::filesystem::temp_directory_path() / ("tone" + std::to_string(getpid()) + ".wav")).string();
	SoundRef tone;
	std::vector<float> heard;

	Sounds()
	{
		Files::Save(path, Tone(.5));
		tone = Sound::Load(path);
	}
	~Sounds() { Files::Remove(path); }

	// Mixes the next stretch, which moves the playing sounds on, and returns its highest peak. The
	// two channels alternate in heard, so .1 seconds are 4410 pairs of floats.
	float Loudest(double seconds)
	{
		heard.resize(2 * std::size_t(seconds * Mixer::RATE));
		Mixer::Mix(heard.data(), int(heard.size() / 2));
		float most = 0;
		for(float each : heard)
			most = std::max(most, std::abs(each));
		return most;
	}
};

TEST_F(Sounds, EndsOrLoops)
{
	EXPECT_NEAR(tone->Length(), .5, 1e-3);
	EXPECT_EQ(Loudest(.1), 0);
	tone->Play();
	EXPECT_NEAR(Loudest(.4), 16000 / 32768. / 2, .01) << "at half the volume";
	EXPECT_NEAR(tone->Position(), .4, 1e-3);
	EXPECT_TRUE(tone->Playing());
	Loudest(.2);
	EXPECT_FALSE(tone->Playing());
	tone->SetLoop(true);
	tone->Play();
	// Two rounds of .5 seconds, and .2 of the third.
	Loudest(1.2);
	EXPECT_TRUE(tone->Playing());
	EXPECT_NEAR(tone->Position(), .2, 1e-3);
}

// Pausing, stopping and changing the volume never click.
TEST_F(Sounds, NothingClicks)
{
	tone->SetLoop(true);
	tone->Play();
	float last = 0, step = 0;
	auto listen = [&] {
		// 1459 samples end 59 samples into a period, far from zero, so a sudden cut there would be
		// a jump of about .13.
		Loudest(.0331);
		for(std::size_t i = 0; i < heard.size(); i += 2)
		{
			step = std::max(step, std::abs(heard[i] - last));
			last = heard[i];
		}
	};
	listen();
	tone->Pause();
	listen();
	EXPECT_EQ(last, 0);
	EXPECT_TRUE(tone->Paused());
	tone->Resume();
	listen();
	tone->SetVolume(.1);
	listen();
	tone->Stop();
	listen();
	EXPECT_FALSE(tone->Playing());
	EXPECT_EQ(tone->Position(), 0);
	// At a peak of .244 the tone itself moves by up to .244 * 2 pi / 100 = .015 between samples;
	// the rest is room for fades.
	EXPECT_LT(step, .025);
}

// Without an audio device, sounds take as long as with one.
TEST_F(Sounds, TimePassesInSilence)
{
	tone->Play();
	Mixer::Step(.3);
	EXPECT_NEAR(tone->Position(), .3, 1e-3);
	Mixer::Step(.3);
	EXPECT_FALSE(tone->Playing());
	EXPECT_FALSE(Sound::Load(path + ".no"));
	EXPECT_FALSE(Sound::Stream(path));
}

// The game with just two sounds, which are both that tone.
struct GameSounds : Sounds
{
	const std::filesystem::path home = (StartProgram(), std::filesystem::current_path());
	const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("sounds" + std::to_string(getpid()));
	const decltype(Game::args) args = std::exchange(Game::args, {});

	GameSounds()
	{
		// No driver has this name, so SDL opens no device that would take samples away from the
		// tests.
		setenv("SDL_AUDIODRIVER", "none of them", 1);
		Audio::Init();
		std::filesystem::create_directories(folder / "sound");
		for(const char *file : {"throw.wav", "Randomize120.wav"})
			Files::Save((folder / "sound" / file).string(), Tone(.5));
	}
	~GameSounds()
	{
		std::filesystem::current_path(home);
		std::filesystem::remove_all(folder);
		Audio::StopSounds();
		// Sounds are kept by name, and later tests must not find the tone under these.
		for(const char *key : {"throw", "Randomize120"})
			Audio::WipeSound(key);
		Game::args = args;
		Audio::Init();
	}
};

TEST_F(GameSounds, FadeWithTheDistance)
{
	Play game;
	game.Ticks(1);
	std::filesystem::current_path(folder);
	Audio::WipeSound("throw"); // the level may have looked for it in the game's folder already
	Audio::StopMusic();        // the level plays its own music
	Audio::StopSounds();
	Loudest(.1);
	const Vec here = Tillwick.prop->WorldLocation();
	Engine::visible_world_left_x = here.x - 200;
	Engine::visible_world_right_x = here.x + 200;
	Engine::visible_world_top_y = here.y + 100;
	Engine::visible_world_bottom_y = here.y - 100;
	EXPECT_FALSE(Audio::PlaySoundLoc("throw", here)) << "nothing at a level's start";
	Engine::step = 2;

	const float full = 16000 / 32768. / 2 * Audio::sound_volume;
	const struct
	{
		// The view reaches 200 to each side. Loudness falls evenly to a half at its edge, 1 - 100
		// / 400 = 3/4 midway, and beyond it nothing starts.
		double away;
		float loud;
	} cases[] = {{0, full}, {100, full * 3 / 4}, {200, full / 2}, {201, 0}};
	for(const auto &each : cases)
	{
		EXPECT_EQ(Audio::PlaySoundLoc("throw", here + Vec{each.away, 0}, 1, true), each.loud > 0);
		Loudest(.02); // until the volume has changed
		EXPECT_NEAR(Loudest(.1), each.loud, .01) << each.away;
		Audio::StopSounds();
		Loudest(.05);
	}
}

TEST_F(GameSounds, OverlapOnlyWhereTheyMay)
{
	std::filesystem::current_path(folder);
	EXPECT_TRUE(Audio::PlaySound("door-close"));
	EXPECT_TRUE(Audio::IsPlaying("Randomize120")) << "which it stands for";
	EXPECT_FALSE(Audio::PlaySound("creature-nibble-1")) << "the same one";
	EXPECT_FALSE(Audio::PlaySound("door-close", nullptr, 1, false, true)) << "too soon after the first";
	Loudest(.11);
	// The first is still sounding. Five more may join it, even at the same moment, but not a
	// sixth.
	for(int i = 1; i <= 6; ++i)
		EXPECT_EQ(Audio::PlaySound("door-close", nullptr, 1, false, true), i <= 5);
	EXPECT_TRUE(Audio::PlaySound("door-close", nullptr, 1, true));
	EXPECT_FALSE(Audio::PlaySound("no such sound"));
}

TEST_F(GameSounds, WaitWhileTheLevelIsPaused)
{
	Play game;
	std::filesystem::current_path(folder);
	std::filesystem::create_directory("music");
	for(const std::string song : {"chillup", "hehehe"})
		std::filesystem::copy(TEST_FOLDER "/beep.ogg", "music/" + song + ".ogg");
	Audio::PlayMusic("chillup");
	Audio::PlayMenuMusic("hehehe");
	Engine::Resume(); // from the menus, behind which a lost level has gone on
	EXPECT_TRUE(Audio::IsMusicPlaying());
	Audio::StopMusic();

	Audio::WipeSound("throw");
	Audio::PlaySound("throw");
	Engine::Pause();
	Loudest(.1); // until the sound has faded out
	EXPECT_EQ(Loudest(.1), 0);
	Engine::Resume();
	EXPECT_GT(Loudest(.1), 0);
}
