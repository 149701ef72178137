#include "model/shop/revenue_multiplier.h"

#include "foundation/game/gold_multiplier.h"
#include "foundation/rounding.h"
#include "foundation/text_utils.h"

namespace kestrova::model {

static bool AreSame(double a, double b) { return std::abs(a - b) <= 0.001; }

bool RevenueMultiplier::IsMultiply() const { return !AreSame(value_, 1); }
std::string RevenueMultiplier::FormatedGoldMultiplier() const {
    return IsMultiply() ? "x" + InGroupsOfThree(value_) : "";
}
void RevenueMultiplier::SetData(double multiplier) { value_ = AreSame(multiplier, 0) ? 1 : multiplier; }
void RevenueMultiplier::UpdateData(double multiplier) {
    if (AreSame(multiplier, value_)) return;
    SetData(multiplier);
    Updated.Raise();
}

int RevenueMultiplier::MultiplyGold(int gold) const { return kestrova::MultiplyGold(gold, value_); }
int RevenueMultiplier::DemultiplyGold(int gold) const {
    return IsMultiply() ? TruncateToInt(std::ceil(gold / value_)) : gold;
}
PlayerReward RevenueMultiplier::MultiplyReward(const PlayerReward& reward) const {
    PlayerReward multiplied;
    multiplied.GameRating = reward.GameRating;
    multiplied.Money = {MultiplyGold(reward.Money.Real), reward.Money.Virtual};
    multiplied.SkillPoints = reward.SkillPoints;
    multiplied.VipSubscriptionId = reward.VipSubscriptionId;
    multiplied.Skills = reward.Skills;
    multiplied.Metadata = reward.Metadata;
    return multiplied;
}

}  // namespace kestrova::model
