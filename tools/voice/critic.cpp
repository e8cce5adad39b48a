// Reads scores and reports what sounds wrong: critic SCORE.song …
//
// A long note that doesn't belong to its chord has to move on by a step, and two parts must not be a half tone apart.

#include "score.h"

#include <algorithm>
#include <cmath>
#include <iostream>
#include <set>

const double LONG = 1.01; // quarter notes; shorter notes can't be judged by ear
const std::set<std::string> DRUMS = {
	"Standard", "Brush", "Room", "Power", "Electronic", "Jazz", "Orchestra Kit", "TR-808"};

struct Place
{
	std::string section;
	int bar = 0;
	const Chord *chord = nullptr;
};

// Finds the section, bar and chord that are playing at a certain time.
Place At(const Score &score, double time)
{
	for(const std::string &name : score.play)
	{
		const Section &section = score.sections.at(name);
		double length = section.bars.size() * score.bar;
		if(time < length - 1e-6)
		{
			size_t bar = size_t((time + 1e-6) / score.bar);
			const std::vector<Chord> &chords = section.bars[bar];
			double share = (time + 1e-6 - bar * score.bar) / score.bar;
			return {name, int(bar) + 1, &chords[size_t(share * chords.size())]};
		}
		time -= length;
	}
	return {};
}

bool Belongs(const Chord &chord, int key)
{
	auto same = [key](int other) { return (key - other) % 12 == 0; };
	return same(chord.bass)
		|| std::any_of(chord.tones.begin(), chord.tones.end(), [&](int tone) { return same(chord.root + tone); });
}

int Judge(const std::string &path)
{
	Score score;
	Read(path, score);
	for(auto &[name, part] : score.parts)
		part.drums = DRUMS.count(part.sound);
	double length;
	std::vector<Note> notes = Arrange(score, length);
	auto name = [&score](const Part *part) {
		for(const auto &[name, each] : score.parts)
			if(&each == part)
				return name;
		return std::string();
	};
	auto spell = [](int key) {
		static const char *names[] = {"C", "C#", "D", "D#", "E", "F", "F#", "G", "G#", "A", "A#", "B"};
		return names[key % 12] + std::to_string(key / 12 - 1);
	};
	int faults = 0;
	auto say = [&](double time, const std::string &what) {
		Place place = At(score, time);
		std::cout << path.substr(path.rfind('/') + 1) << ", " << place.section << " bar " << place.bar << ": " << what
				  << '\n';
		++faults;
	};
	for(size_t i = 0; i < notes.size(); ++i)
	{
		const Note &note = notes[i];
		if(note.part->drums || note.length < LONG)
			continue;
		const Chord &chord = *At(score, note.start).chord;
		if(!Belongs(chord, note.key))
		{
			// Except in the song's motif, which goes up a step and then leaps: one, two, five.
			const Note *before = nullptr, *next = nullptr;
			for(const Note &each : notes)
				if(each.part == note.part && each.start < note.start - 1e-6 && (!before || each.start > before->start))
					before = &each;
				else if(each.part == note.part && each.start > note.start + 1e-6 && (!next || each.start < next->start))
					next = &each;
			int rise = before ? note.key - before->key : 0, leap = next ? next->key - note.key : 99;
			bool motif = (rise == 1 || rise == 2) && leap >= 3 && leap <= 6;
			if((std::abs(leap) > 2 && !motif) || note.length > 2.01)
				say(note.start, name(note.part) + " holds " + spell(note.key) + " against the chord");
		}
		for(size_t j = 0; j < notes.size(); ++j)
		{
			const Note &other = notes[j];
			double together =
				std::min(note.start + note.length, other.start + other.length) - std::max(note.start, other.start);
			int apart = std::abs(note.key - other.key);
			if(other.part->drums || other.length < LONG || together < LONG || (apart != 1 && apart != 13) || (j < i))
				continue;
			const Chord &now = *At(score, std::max(note.start, other.start)).chord;
			if(!Belongs(now, note.key) || !Belongs(now, other.key))
				say(std::max(note.start, other.start),
					name(note.part) + " " + spell(note.key) + " rubs against " + name(other.part) + " "
						+ spell(other.key));
		}
	}
	return faults;
}

int main(int count, char **arguments)
{
	int faults = 0;
	try
	{
		for(int i = 1; i < count; ++i)
			faults += Judge(arguments[i]);
	}
	catch(const std::exception &error)
	{
		std::cerr << error.what() << '\n';
		return 1;
	}
	return faults != 0;
}
