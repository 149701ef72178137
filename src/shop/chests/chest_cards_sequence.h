#pragma once

#include "foundation/game/chest_quality.h"
#include "foundation/game/player_reward.h"
#include "foundation/random.h"

#include <map>

namespace kestrova::shop {

/// What passes before the player's eyes when a chest is opened.
struct ChestSequenceData {
    std::vector<PlayerReward> PossibleRewards;  // the strip, which has no end
    std::vector<int> DropRewards;               // what he gets, in its order: places in the strip
    // Where on the last card the pointer rests: 0 is the edge to the next card.
    float LastCardPointerValue = 0.5f;
};

/// Decides in which order cards are shown, so that the best comes last, or nearly comes.
class ChestCardsSequenceProvider {
public:
    using PossibleRewards = std::function<std::vector<PlayerReward>(ChestQuality)>;
    explicit ChestCardsSequenceProvider(PossibleRewards possible) : possible_(std::move(possible)) {}

    kestrova::Random Random;

    ChestSequenceData GetChestSequenceData(ChestQuality quality, const std::vector<PlayerReward>& drops);

private:
    void PlaceNearRarest(ChestSequenceData& data, const PlayerReward& last, SkillGrade rarest);

    PossibleRewards possible_;
    std::map<ChestQuality, std::vector<PlayerReward>> cache_;  // each kind keeps its strip
};

}  // namespace kestrova::shop
