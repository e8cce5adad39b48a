#pragma once

// What the map plays when a level was won: its stars fall into place, burst, and go on shining. After the first level
// the saucer carries Granny off, over all the land to where it lives.
namespace Celebration {
	void Begin(int level);
	void CarryOff(); // Granny
	void Step();
	void End();
	bool Over(); // nothing more comes that one should wait for
}
