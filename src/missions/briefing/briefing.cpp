#include "missions/briefing/briefing.h"

#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "foundation/game/skill_names.h"
#include "missions/vip/vip_islands.h"
#include "model/game_context.h"
#include "model/missions/battles_history.h"
#include "model/player/player.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"

namespace kestrova::missions {

REGISTER_COMPONENT(BriefingPart)

using model::MissionKey, model::MissionSummary, model::Player, ui::Loc::GetFormattedTranslation,
    ui::Loc::GetTranslation;

namespace {

Briefing MakeBriefing(const MissionKey& key, const MissionSummary& mission, std::string icon) {
    return {.Mission = key,
            .MissionId = mission.Id,
            .Name = GetTranslation("OpponentSelectionScreen", mission.NameKey),
            .Icon = std::move(icon),
            .Level = mission.Level,
            .Enemies = mission.Enemies,
            .Reward = mission.Reward,
            .Condition = mission.InitCondition};
}

Briefing MakeArmyBriefing(const MissionKey& key, const model::RaidOpponentData& opponent) {
    Briefing briefing{
        .Mission = key,
        .Name = opponent.Name,
        .Icon = EnumName(configuration::GameConfigProvider().GetPlayerRank(opponent.GameRating)),
        .Place = BattleLocationName::London,
        .Reward = opponent.PossibleReward};
    for (const model::AbstractSoldierData& soldier : opponent.Soldiers)
        briefing.Enemies.push_back({soldier, 1});
    if (!opponent.IsAvailable) briefing.Obstacle = GetTranslation("PopupConfirm", "CanNotAttackMessage");
    return briefing;
}

std::optional<Briefing> MakeRaidBriefing(const Player& player, const MissionKey& key) {
    const model::OpponentData* found = player.Arena.GetOpponent(key.Id);
    if (!found) return {};
    Briefing briefing = MakeArmyBriefing(key, *found->RaidOpponentData);
    briefing.Place = found->BattleLocation;
    for (const model::OpponentData& each : player.Arena.ActiveOpponents())
        briefing.AllMissions.push_back({BattleType::Simple, each.RaidOpponentData->Id});
    return briefing;
}

std::optional<Briefing> MakeRevengeBriefing(const MissionKey& key) {
    const auto* const history = GameContext::Find<model::BattlesHistory>();
    if (!history || history->SelectedMission() != key || !history->Opponent()) return {};
    return MakeArmyBriefing(key, *history->Opponent());
}

bool IsOfTheJungle(const model::MissionEnemySummary& enemy) {
    return EnumName(enemy.Soldier.Class).ends_with("Jungle");
}

bool HasRollerSkates(const model::MissionEnemySummary& enemy) {
    const std::vector<model::SkillPointer> skills = enemy.Soldier.ActiveSkills();  // null: an empty slot
    return std::ranges::any_of(skills, [](const model::SkillPointer& each) {
        return each && each->Name() == SkillName::RollerSkates;
    });
}

std::optional<Briefing> MakeCampaignBriefing(const Player& player, const MissionKey& key) {
    const model::Campaign& campaign = player.Campaign;
    const auto mission = campaign.GetMission(key.Id);
    // Only the current mission can be fought. The player may have won this one on another device.
    if (!mission || campaign.IsStageCompleted() || key.Id != campaign.CurrentMissionId()) return {};
    Briefing briefing = MakeBriefing(key, *mission, "Campaign");
    // The summary doesn't name the place. In the jungle, only the deck of the carrier is smooth enough for skaters.
    if (std::ranges::any_of(briefing.Enemies, IsOfTheJungle))
        briefing.Place = std::ranges::all_of(briefing.Enemies, HasRollerSkates)
                             ? BattleLocationName::MultiwaveHelicarrier
                             : BattleLocationName::MultiwaveJungle;
    return briefing;
}

std::optional<Briefing> MakeSupplyRunBriefing(const Player& player, const MissionKey& key) {
    const model::Missions missions = player.Farm.GetMissions();
    const auto mission = model::FindMissionSummary(missions, key.Id);
    if (!mission) return {};
    Briefing briefing = MakeBriefing(key, *mission, "Farm");
    for (const auto& each : missions) briefing.AllMissions.push_back({BattleType::FarmMission, each->Id});
    return briefing;
}

std::optional<Briefing> MakeBossBriefing(const Player& player, const MissionKey& key) {
    for (const auto& boss : player.Bosses.GetBosses()) {
        if (!boss || boss->Mission->Id != key.Id || !boss->IsInProgress()) continue;
        Briefing briefing = MakeBriefing(key, *boss->Mission, "Boss");
        briefing.Timer = boss;
        return briefing;
    }
    return {};
}

std::optional<Briefing> MakeLadderBriefing(const Player& player, const MissionKey& key) {
    const auto ladder = player.Ladder.GetLadder(key.Id);
    if (!ladder) return {};
    Briefing briefing = MakeBriefing(key, *ladder->Mission, "Icon" + ladder->NameLocalizationKey);
    briefing.Name = GetTranslation("Ladder", ladder->NameLocalizationKey);
    briefing.IconLevel = std::to_string(ladder->Level);
    briefing.Place = BattleLocationName::MultiwaveHelicarrier;
    briefing.Timer = ladder;
    for (const auto& each : player.Ladder.GetLadders())
        if (each && each->IsActive() && each->RequiredStartRank <= player.Rank())
            briefing.AllMissions.push_back({BattleType::LadderMission, each->Id});
    if (!ladder->IsActive())
        briefing.Obstacle = ladder->IsParticipant() ? GetTranslation("Ladder", "WaitingResults")
                                                    : GetTranslation("Hints", "CantShowLadderDetails");
    return briefing;
}

/// Empty for missions that don't belong to the current stage of the VIP campaign.
std::optional<Briefing> MakeVipMissionBriefing(const Player& player, const MissionKey& key) {
    const model::VipCampaignStage* stage = player.VipCampaignChain.CurrentStage();
    if (!stage || IsNextIslandDue()) return {};
    std::optional<Briefing> briefing;
    std::vector<MissionKey> open;
    for (const model::VipCampaignMission& each : stage->Missions) {
        if (!each.MissionSummary) continue;
        if (each.Id == key.Id) briefing = MakeBriefing(key, *each.MissionSummary, "VipCampaign");
        if (!each.IsCompleted) open.push_back({BattleType::VipCampaignMission, each.Id});
    }
    if (!briefing) return {};
    briefing->Place = BattleLocationName::MultiwaveJungle;
    briefing->AllMissions = std::move(open);
    return briefing;
}

std::optional<Briefing> MakeDailyBossBriefing(const Player& player, const MissionKey& key) {
    const model::DailyBossProgress& progress = player.DailyBossProgress;
    const auto boss = progress.GetBoss(key.Id);
    if (!boss || boss->IsCompleted || key.Stage < 0 || key.Stage >= int(boss->Stages().size())) return {};
    Briefing briefing = MakeBriefing(key, *progress.GetMission(key.Id, key.Stage), key.Id);
    briefing.Name = GetTranslation("OpponentSelectionScreen", key.Id);
    briefing.Timer = boss->VisibilityTimer;
    for (const auto& each : progress.ScheduledDailyBosses()) {
        if (!each->IsVisible() || each->IsCompleted || !(each->IsActive() || each == boss)) continue;
        // When the player switches to another boss, the selected stage stays the same, if that boss has it.
        const int stage = key.Stage < int(each->Stages().size()) ? key.Stage : each->ActiveStageIndex;
        briefing.AllMissions.push_back({BattleType::DailyBossMission, each->Id, stage});
    }
    if (key.Stage > progress.GetHighestOpenStage(*boss))
        briefing.Obstacle = GetTranslation("Hints", "DailyBossDifficultyLocked");
    return briefing;
}

std::string ListClasses(const std::vector<SoldierClass>& classes) {
    std::string list;
    for (const SoldierClass each : classes)
        list += (list.empty() ? "" : ", ") + ui::GetSoldierClassName(each);
    return list;
}

}  // namespace

std::optional<Briefing> GetBriefing(const Player& player, const MissionKey& mission) {
    switch (mission.Kind) {
        case BattleType::Simple: return MakeRaidBriefing(player, mission);
        case BattleType::Revenge: return MakeRevengeBriefing(mission);
        case BattleType::CampaignMission: return MakeCampaignBriefing(player, mission);
        case BattleType::FarmMission: return MakeSupplyRunBriefing(player, mission);
        case BattleType::BossMission: return MakeBossBriefing(player, mission);
        case BattleType::LadderMission: return MakeLadderBriefing(player, mission);
        case BattleType::VipCampaignMission: return MakeVipMissionBriefing(player, mission);
        case BattleType::DailyBossMission: return MakeDailyBossBriefing(player, mission);
        default: return {};
    }
}

std::vector<SoldierClass> GetSquadClasses(const model::Army& army) {
    std::vector<SoldierClass> classes;
    for (const auto& each : army.ReadyFighters()) classes.push_back(each->Data().Class);
    return classes;
}

bool CheckVipCondition(const Player& player, const MissionKey& mission) {
    return mission.Kind != BattleType::VipCampaignMission || player.VipCampaignChain.CanInitiateMission();
}

std::string GetRefusal(const Player& player, const Briefing& briefing) {
    if (!briefing.Obstacle.empty()) return briefing.Obstacle;
    const std::vector<SoldierClass> squad = GetSquadClasses(player.Army);
    if (squad.empty()) return GetTranslation("Hints", "Hint2");
    if (const auto forbidden = briefing.Condition.GetForbiddenClasses(squad); !forbidden.empty())
        return GetFormattedTranslation("Hints", "ClassesForbidden", ListClasses(forbidden));
    if (const auto missing = briefing.Condition.GetMissingClasses(squad); !missing.empty())
        return GetFormattedTranslation("Hints", "ClassesRequired", ListClasses(missing));
    if (!CheckVipCondition(player, briefing.Mission))
        return GetTranslation("OpponentSelectionScreen", "VipMissionNotAvailableMessage");
    return {};
}

}  // namespace kestrova::missions
