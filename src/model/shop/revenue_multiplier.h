#pragma once

#include "foundation/event.h"
#include "foundation/game/player_reward.h"

namespace kestrova::model {

/// By how much more gold the player earns since he bought that. The server counts it in already: this is for display.
class RevenueMultiplier {
public:
    Event<> Updated;  // a purchase has raised it

    double GoldMultiplierValue() const { return value_; }
    bool IsMultiply() const;
    std::string FormatedGoldMultiplier() const;  // "x1.5"; without one it is empty

    void SetData(double multiplier);
    void UpdateData(double multiplier);

    int MultiplyGold(int gold) const;
    int DemultiplyGold(int gold) const;
    PlayerReward MultiplyReward(const PlayerReward& reward) const;

private:
    double value_ = 1;
};

}  // namespace kestrova::model
