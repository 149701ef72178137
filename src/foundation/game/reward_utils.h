#pragma once

#include "foundation/game/player_reward.h"

namespace kestrova {

/// What a reward can consist of, in the order in which it is shown.
ENUM(PlayerRewardComponent, Gold = 1, Cash, SkillPoints, VipSubscripton, Skills, SoldierExperience, Chests)

/// Adds the other one. Its subscription, class and soldier take the place of those that were there.
void AddReward(PlayerReward& reward, const PlayerReward& other);

bool HasVipSubscription(const PlayerReward& reward);
/// Chests and soldiers do not count.
bool IsEmpty(const PlayerReward& reward);
/// Chests are never told: they are shown apart.
bool HasComponent(const PlayerReward& reward, PlayerRewardComponent component);
std::vector<PlayerRewardComponent> GetComponents(const PlayerReward& reward);
PlayerReward GetComponent(const PlayerReward& reward, PlayerRewardComponent component);
/// A reward for each component.
std::vector<PlayerReward> Split(const PlayerReward& reward);
bool IsResourceReward(const PlayerReward& reward);
/// A card for each group of skills.
std::vector<SkillData> GetUnwrappedSkills(const PlayerReward& reward);

}  // namespace kestrova
