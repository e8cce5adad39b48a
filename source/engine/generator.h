#pragma once

struct Cell;

// Lays out a level from its record: woods and meadows, rivers, soil and paths, houses, mazes, and the things that live
// there. It draws only from `Chance`, so the same seed makes the same level.
namespace Generator {
	void NewGame();          // before the map of a level is made
	void PreMapLoad();       // the ground, before any map is copied into the level
	void PostSubmapLoad();   // everything else, before the structures are built
	void DynamicWaypoints(); // the patrols, when things and areas are placed
	void Wipe();

	// What a map that is copied into the level asks for.

	void AddPathConnector(Cell at);                // a footpath leads here
	void AddEntryPoint(Cell at);                   // tubes come in here
	void MarkBuilderGrid(Cell at);                 // taken: nothing else is put there
	void MarkObstacleGrid(Cell at, int value = 0); // closed to rivers, paths and tubes
	void MarkPassthruGrid(Cell at, int value);     // tubes may pass the walls there
}
