#pragma once

#include "foundation/game/player_reward.h"

namespace kestrova {

/// The components of a reward, in the order in which they are shown.
ENUM(PlayerRewardComponent, Gold = 1, Cash, SkillPoints, VipSubscripton, Skills, SoldierExperience, Chests)

/// Adds `other` to `reward`. If `other` has a VIP subscription or a soldier's class, it replaces the one in `reward`.
/// SoldierCustomParams are always replaced.
void AddReward(PlayerReward& reward, const PlayerReward& other);

bool HasVipSubscription(const PlayerReward& reward);
/// Whether the reward has no content. Chests and soldiers don't count as content here.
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
