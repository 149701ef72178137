#pragma once

#include "foundation/event.h"
#include "foundation/game/player_reward.h"

namespace kestrova::model {

/// The gold multiplier that the player has bought: he earns more gold with it. Only needed to show future rewards,
/// because balances from the server already include it.
class RevenueMultiplier {
public:
    Event<> Updated;  // raised after the purchase of a higher multiplier

    double GoldMultiplierValue() const { return value_; }
    bool IsMultiply() const;                     // whether the player has a multiplier
    std::string FormatedGoldMultiplier() const;  // "x1.5"; empty if the player has no multiplier

    void SetData(double multiplier);
    void UpdateData(double multiplier);

    int MultiplyGold(int gold) const;
    int DemultiplyGold(int gold) const;
    PlayerReward MultiplyReward(const PlayerReward& reward) const;

private:
    double value_ = 1;
};

}  // namespace kestrova::model
