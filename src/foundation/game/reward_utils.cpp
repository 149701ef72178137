#include "foundation/game/reward_utils.h"

#include "foundation/errors.h"

namespace kestrova {

void AddReward(PlayerReward& reward, const PlayerReward& other) {
    const PlayerReward added = other;  // a copy: `other` may be `reward` itself
    reward.GameRating += added.GameRating;
    reward.Money = reward.Money + added.Money;
    reward.SkillPoints += added.SkillPoints;
    reward.SoldierXP += added.SoldierXP;
    if (added.VipSubscriptionId) reward.VipSubscriptionId = added.VipSubscriptionId;
    if (added.SoldierClass) reward.SoldierClass = added.SoldierClass;
    reward.SoldierCustomParams = added.SoldierCustomParams;
    reward.Skills.insert(reward.Skills.end(), added.Skills.begin(), added.Skills.end());
    reward.Chests.insert(reward.Chests.end(), added.Chests.begin(), added.Chests.end());
}

bool HasVipSubscription(const PlayerReward& reward) {
    return reward.VipSubscriptionId && !reward.VipSubscriptionId->empty();
}

bool IsEmpty(const PlayerReward& reward) {
    return reward.GameRating == 0 && reward.SkillPoints == 0 && reward.Money == Money() &&
           reward.Skills.empty() && reward.SoldierXP == 0 && !HasVipSubscription(reward);
}

bool HasComponent(const PlayerReward& reward, PlayerRewardComponent component) {
    switch (component) {
        case PlayerRewardComponent::Gold: return reward.Money.Real > 0;
        case PlayerRewardComponent::Cash: return reward.Money.Virtual > 0;
        case PlayerRewardComponent::SkillPoints: return reward.SkillPoints > 0;
        case PlayerRewardComponent::VipSubscripton: return HasVipSubscription(reward);
        case PlayerRewardComponent::Skills: return !reward.Skills.empty();
        case PlayerRewardComponent::SoldierExperience: return reward.SoldierXP > 0;
        case PlayerRewardComponent::Chests: break;
    }
    return false;
}

std::vector<PlayerRewardComponent> GetComponents(const PlayerReward& reward) {
    std::vector<PlayerRewardComponent> components;
    for (const auto component : EnumValues<PlayerRewardComponent>())
        if (HasComponent(reward, component)) components.push_back(component);
    return components;
}

PlayerReward GetComponent(const PlayerReward& reward, PlayerRewardComponent component) {
    PlayerReward part;
    switch (component) {
        case PlayerRewardComponent::Gold: part.Money.Real = reward.Money.Real; break;
        case PlayerRewardComponent::Cash: part.Money.Virtual = reward.Money.Virtual; break;
        case PlayerRewardComponent::SkillPoints: part.SkillPoints = reward.SkillPoints; break;
        case PlayerRewardComponent::VipSubscripton: part.VipSubscriptionId = reward.VipSubscriptionId; break;
        case PlayerRewardComponent::Skills: part.Skills = reward.Skills; break;
        case PlayerRewardComponent::SoldierExperience: part.SoldierXP = reward.SoldierXP; break;
        case PlayerRewardComponent::Chests: break;
    }
    return part;
}

std::vector<PlayerReward> Split(const PlayerReward& reward) {
    std::vector<PlayerReward> parts;
    for (const auto component : GetComponents(reward)) parts.push_back(GetComponent(reward, component));
    return parts;
}

bool IsResourceReward(const PlayerReward& reward) {
    using enum PlayerRewardComponent;
    return HasComponent(reward, Gold) || HasComponent(reward, Cash) || HasComponent(reward, SkillPoints) ||
           HasComponent(reward, SoldierExperience);
}

std::vector<SkillData> GetUnwrappedSkills(const PlayerReward& reward) {
    std::vector<SkillData> skills;
    for (const auto& group : reward.Skills) {
        if (group.empty()) throw InvalidOperationError("A reward has a card without a skill.");
        skills.push_back(group.front());
    }
    return skills;
}

}  // namespace kestrova
