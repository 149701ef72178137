#include "foundation/game/conversions.h"

#include "foundation/errors.h"
#include "foundation/format.h"
#include "foundation/game/skill_names.h"
#include "foundation/game/soldier_classes.h"

namespace kestrova {

PriceType ToPriceType(ResourceType resource) {
    switch (resource) {
        case ResourceType::Gold: return PriceType::Gold;
        case ResourceType::Cash: return PriceType::Cash;
        case ResourceType::SkillPoints: return PriceType::Stars;
        case ResourceType::SoldierXP: return PriceType::SoldierExperience;
    }
    throw ArgumentError(Format("Resource of type {0} cannot be converted to price type.", resource));
}

ResourceType ToResourceType(PriceType price) {
    switch (price) {
        case PriceType::Gold: return ResourceType::Gold;
        case PriceType::Cash: return ResourceType::Cash;
        case PriceType::Stars: return ResourceType::SkillPoints;
        case PriceType::SoldierExperience: return ResourceType::SoldierXP;
        case PriceType::RealCurrency: break;
    }
    throw ArgumentError(
        Format("There is no player resource type corresponding to the price type {0}", price));
}

ResourceType ToResourceType(PlayerRewardComponent component) {
    switch (component) {
        case PlayerRewardComponent::Gold: return ResourceType::Gold;
        case PlayerRewardComponent::Cash: return ResourceType::Cash;
        case PlayerRewardComponent::SkillPoints: return ResourceType::SkillPoints;
        case PlayerRewardComponent::SoldierExperience: return ResourceType::SoldierXP;
        default:
            throw ArgumentError(
                Format("Cannot convert reward component {0} to any resource type.", component));
    }
}

// Converts by name, because SceneName and BattleLocationName have the same names, but different numbers.
SceneName ToScene(BattleLocationName location) {
    if (const auto scene = FindEnum<SceneName>(EnumName(location))) return *scene;
    throw ArgumentError(Format("The battle location name {0} does not corresponds to any scene.", location));
}
BattleLocationName ToBattleLocationName(SceneName scene) {
    if (const auto location = FindEnum<BattleLocationName>(EnumName(scene))) return *location;
    throw ArgumentError(Format("The scene {0} does not corresponds to any battle location name.", scene));
}

bool IsMultiwaveBattle(SceneName scene) { return EnumName(scene).starts_with("Multiwave"); }

int GetSoldierClassOrder(SoldierClass soldierClass) {
    using enum SoldierClass;
    constexpr SoldierClass order[] = {Sniper, Trooper, Scout, Commando, Spy, Rocketeer, Doctor};
    return int(std::ranges::find(order, soldierClass) - std::begin(order)) + 1;
}

MissionType ToMissionType(BattleType type) {
    switch (type) {
        case BattleType::Simple:
        case BattleType::Revenge: return MissionType::Pvp;
        case BattleType::CampaignMission: return MissionType::Campaign;
        case BattleType::FarmMission: return MissionType::Farm;
        case BattleType::BossMission: return MissionType::Boss;
        case BattleType::LadderMission: return MissionType::Ladder;
        case BattleType::VipCampaignMission: return MissionType::VipCampaign;
        case BattleType::DailyBossMission: return MissionType::DailyBoss;
    }
    throw ArgumentError(Format("There is no mission type for battles of type {0}.", type));
}

SoldierClass GetBaseClass(SoldierClass soldierClass) {
    return soldierClass == SoldierClass::ScoutGirl ? SoldierClass::Scout : soldierClass;
}

std::string GetIconName(SoldierClass soldierClass) {
    return IsPlayerSoldier(soldierClass) ? EnumName(GetBaseClass(soldierClass)) : "";
}

bool IsOffensive(SkillName skill) {
    using enum SkillName;
    constexpr SkillName hurting[] = {MolotovCocktail,   BlindnessGrenade1, DeafenGrenade, BlindnessGrenade2,
                                     BlindnessGrenade3, KeenEye,           Sadist};
    return IsWeapon(skill) || std::ranges::find(hurting, skill) != std::end(hurting);
}

}  // namespace kestrova
