#pragma once

namespace Audio {
	void MatchSounds(); // fills the sound table
}
