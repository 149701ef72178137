#pragma once

#include "foundation/game/player_reward.h"

namespace kestrova {

/// The components of a reward, in the order in which they are shown.
ENUM(PlayerRewardComponent, Gold = 1, Cash, SkillPoints, VipSubscripton, Skills, SoldierExperience, Chests)

/// Adds `other` to `reward`. The subscription, class and soldier of `other` replace those of `reward`.
void AddReward(PlayerReward& reward, const PlayerReward& other);

bool HasVipSubscription(const PlayerReward& reward);
/// Ignores chests and soldiers.
bool IsEmpty(const PlayerReward& reward);
/// Always false for Chests, which are shown separately.
bool HasComponent(const PlayerReward& reward, PlayerRewardComponent component);
std::vector<PlayerRewardComponent> GetComponents(const PlayerReward& reward);
PlayerReward GetComponent(const PlayerReward& reward, PlayerRewardComponent component);
/// Splits a reward into one for each component.
std::vector<PlayerReward> Split(const PlayerReward& reward);
bool IsResourceReward(const PlayerReward& reward);
/// The first card of each group in Skills.
std::vector<SkillData> GetUnwrappedSkills(const PlayerReward& reward);

}  // namespace kestrova
