#pragma once

/// How a battle between two players changes their ratings. `k` says by how much at most.
namespace kestrova::EloCalculator {

/// Of the first one: 0.5 between equals, near 1 against somebody much weaker.
double GetExpectedScore(int firstElo, int secondElo);

int GetEloWin(int winnerElo, int opponentElo, int k);
int GetEloLose(int loserElo, int opponentElo, int k);
int GetEloDraw(int firstElo, int secondElo, int k);

}  // namespace kestrova::EloCalculator
