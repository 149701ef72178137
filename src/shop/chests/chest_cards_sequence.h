#pragma once

#include "foundation/game/chest_quality.h"
#include "foundation/game/player_reward.h"
#include "foundation/random.h"

#include <map>

namespace kestrova::shop {

/// The cards that CardsDeck shows when a chest is opened.
struct ChestSequenceData {
    std::vector<PlayerReward> PossibleRewards;  // the cards of the strip, which repeats them endlessly
    std::vector<int> DropRewards;               // what the player gets: indices in PossibleRewards
    // Where the pointer stops on the last card: 0 is the edge to the next card, 1 the edge to the previous one.
    float LastCardPointerValue = 0.5f;
};

/// Chooses the order in which a chest's cards are shown. A card of the highest possible grade comes last. If the chest
/// has none, the pointer may stop just beside such a card.
class ChestCardsSequenceProvider {
public:
    using PossibleRewards = std::function<std::vector<PlayerReward>(ChestQuality)>;
    explicit ChestCardsSequenceProvider(PossibleRewards possible) : possible_(std::move(possible)) {}

    kestrova::Random Random;

    ChestSequenceData GetChestSequenceData(ChestQuality quality, const std::vector<PlayerReward>& drops);

private:
    void PlaceNearRarest(ChestSequenceData& data, const PlayerReward& last, SkillGrade rarest);

    PossibleRewards possible_;
    std::map<ChestQuality, std::vector<PlayerReward>> cache_;  // the shuffled cards for each kind of chest
};

}  // namespace kestrova::shop
