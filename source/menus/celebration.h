#pragma once

// What the map of levels shows after a win: the stars of the level fall into place, burst, and go on shining. After the
// first level a saucer carries Granny off, over all the land to where it lives.
namespace Celebration {
	void Begin(int level);
	void CarryOff(); // Granny
	void Step();
	void End();
	bool Over(); // nothing more comes that is worth waiting for
}
