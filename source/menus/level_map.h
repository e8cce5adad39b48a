#pragma once

#include "engine/game.h"
#include "platform/actions.h"
#include "platform/layer.h"
#include "platform/text.h"

#include <map>
#include <string>
#include <vector>

// The painted map of an island: what stands where.
namespace LevelMap {
	// Somebody who lives at a level.
	struct Figure
	{
		std::string sheet;
		PropRef prop, face; // the faces of townsfolk are pictures of their own
		Vec home, scale;
	};

	// A level on the map, with the signs beside it.
	struct Marker
	{
		int column = 0, row = 0;                                             // counted from the lower left
		double x = 0;                                                        // where the camera goes to show it
		TextRef number;                                                      // all signs hang on it
		PropRef stars[Game::DIFFICULTIES], shines[Game::DIFFICULTIES], lock; // a shine covers its star
		PropRef page, glow;                                                  // of the comic book, where there is one
		std::vector<Figure> figures;
	};
	inline double Sign() { return Game::small ? .4 : .25; }             // how large signs are beside a number
	inline double StarX(int star) { return (80 + 70 * star) * Sign(); } // from the number

	extern std::map<int, Marker> markers; // by level
	extern Viewport pane;                 // the land is larger than what is seen; this slides with the screen
	extern Layer land;
	extern PropRef camera;
	extern double left_end, right_end; // so much of it may be seen
	extern ActionRef moves;            // what goes on there runs under it, and rests while the map isn't seen

	void Build(int quadrant); // in place of the island before
	void ShowProgress(int quadrant);
	void ShowFaces(); // where the heads are by now
	PropRef Put(Layer &layer, Vec at, double priority, double scale = 1);
	int Under(Vec pixel); // the level there; 0: none

	// A level's place shines in this colour, turning white and back. 0: none does.
	void Shine(int level, Colour colour = {});
	void MovePane(Vec by); // from where it rests, in the world's units
	void GetRenderTables(std::vector<Layer *> &list);
}
