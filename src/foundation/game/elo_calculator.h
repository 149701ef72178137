#pragma once

/// Elo ratings after a battle between two players. `k` is the largest possible change.
namespace kestrova::EloCalculator {

/// The expected score of the first player, from 0 to 1: 0.5 against an equal player, near 1 against a much weaker one.
double GetExpectedScore(int firstElo, int secondElo);

int GetEloWin(int winnerElo, int opponentElo, int k);
int GetEloLose(int loserElo, int opponentElo, int k);
int GetEloDraw(int firstElo, int secondElo, int k);

}  // namespace kestrova::EloCalculator
