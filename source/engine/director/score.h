#pragma once

// What the director's rules ask of the score.
namespace Director {
	void TallyScores(); // adds up the level that was just won
	void AchievementsSetup();
	void AchievementsWin();
}
