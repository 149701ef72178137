#include "foundation/game/elo_calculator.h"

#include "foundation/rounding.h"

#include <cmath>

namespace kestrova::EloCalculator {

double GetExpectedScore(int firstElo, int secondElo) {
    constexpr double tenTimesBetter = 400;
    return 1 / (1 + std::pow(10, (secondElo - firstElo) / tenTimesBetter));
}

static int CalculateElo(int elo, int opponentElo, int k, double score) {
    return RoundToInt(elo + k * (score - GetExpectedScore(elo, opponentElo)));
}
int GetEloWin(int winnerElo, int opponentElo, int k) { return CalculateElo(winnerElo, opponentElo, k, 1); }
int GetEloLose(int loserElo, int opponentElo, int k) { return CalculateElo(loserElo, opponentElo, k, 0); }
int GetEloDraw(int firstElo, int secondElo, int k) { return CalculateElo(firstElo, secondElo, k, 0.5); }

}  // namespace kestrova::EloCalculator
