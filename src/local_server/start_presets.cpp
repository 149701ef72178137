#include "local_server/start_presets.h"

#include "configuration/document/client_config.h"
#include "foundation/collections.h"
#include "foundation/game/skill_names.h"
#include "foundation/game/soldier_classes.h"
#include "local_server/army.h"
#include "local_server/progress.h"
#include "local_server/soldiers.h"

namespace kestrova::local_server {

using namespace networking;

namespace {

/// Whether this part of the tutorial tells the story after a mission that the player has not won yet.
bool IsStoryToCome(const Call& call, const configuration::TutorialPartConfig& part) {
    using enum configuration::TutorialParameterName;
    if (!part.Name.starts_with("Story_")) return false;
    const auto& end = part.SkipCondition;  // the mission after it is won
    const int mission = call.Rules.GetMissionIndex(call.Player.CampaignProgress->MissionId);
    return !end.HasParameter(CampaignMissionId) ||
           call.Rules.GetMissionIndex(end.GetStringParameter(CampaignMissionId)) > mission;
}

/// Makes this mission the next one, and completes the tutorial. Of its story, only what is told later remains.
void BeginAt(Call& call, int stage, int mission) {
    call.Player.CampaignProgress->CurrentStage = stage;
    call.Player.CampaignProgress->MissionId = call.Rules.GetMissionId(stage, mission);
    auto& completed = call.Player.TutorialProgress.emplace();
    for (const auto& part : call.Rules.GetTutorialConfig())
        if (!IsStoryToCome(call, part)) completed.push_back(part.Name);
    call.Player.ContextTutorialProgress =
        GameConfigProvider::GetTutorialParts(call.Rules.GetContextTutorialConfig());
}

void AddSoldiers(Call& call, const std::vector<SoldierClass>& classes, SoldierGrade grade, int level,
                 bool isTrained) {
    Random random = call.NewRandom();
    for (const SoldierClass each : classes)
        AddToArmy(call, MakeRandomSoldier(each, grade, level, 0, random, call.Rules, isTrained));
}

/// Raises each improvement to the level that `levelOf` returns, unless it is higher already.
template <class LevelOf>
void ImproveBase(Call& call, LevelOf levelOf) {
    for (RoomDTO& room : call.Player.MilitaryBase->Rooms)
        for (RoomImprovementDTO& each : room.Improvements)
            each.Level = std::max(each.Level, levelOf(each.Name));
    call.Player.Arsenal->FreeSlotsCount =
        int(call.Improvement(RoomImprovementName::Arsenal, RoomImprovementParameterName::Count));
}

/// Starts a training, a healing and an evolution.
void StartSoldierTimers(Call& call) {
    const auto& soldiers = call.Player.Army->Soldiers;
    StartTraining(call, *soldiers.at(6), {{BaseParameter::Attack, 1}});
    Wound(call, *soldiers.at(7), WoundName::Serious);
    const Ref<SoldierEvolutionDTO> evolution = New<SoldierEvolutionDTO>();
    evolution->SoldierId = soldiers.at(0)->Id;
    evolution->Timer = StartedTimer(call.Rules.GetSoldierGradeUpTime(soldiers.at(0)->Grade), call.Now);
    call.Player.Army->Evolution = evolution;
}

void FillStores(Call& call) {
    PlayerReward reward{.Money = {5'000, 500'000}, .SkillPoints = 3'000, .SoldierXP = 20'000};
    if (const auto& kinds = call.Rules.GetVipSubscriptionConfigs(); !kinds.empty())
        reward.VipSubscriptionId = kinds.back().Id;
    reward.Chests = EnumValues<ChestQuality>();
    const int room = call.Player.Arsenal->FreeSlotsCount;
    const std::vector<SkillName> cards = GetWeaponsAndAbilities();
    for (int number = 0; number <= room / 2; ++number)
        reward.Skills.push_back(
            {MakeCard(cards[std::size_t(number)], 1 + number % call.Rules.MaxLevel(), call.Rules)});
    call.Reward(reward);
    call.Player.Arsenal->TemporarySkills.push_back(
        {.Item = MakeCard(SkillName::Rage, 3, call.Rules), .RemainingTime = TimeSpan::Days(3)});
}

void FillInbox(Call& call) {
    call.SendLetter("WelcomeBack");
    const Ref<LadderResultNotificationDTO> ladder = New<LadderResultNotificationDTO>();
    ladder->LadderName = "Ladder1";
    ladder->LadderPosition = 3;
    ladder->AwardedGroupIndex = 1;
    ladder->LadderLevel = call.BestLevel();
    ladder->LadderReward.Money.Real = 60;
    ladder->LadderFinishedAt = call.Now;
    call.AddToInbox(ladder);
    const Ref<SupplyPackPartNotificationDTO> supply = New<SupplyPackPartNotificationDTO>();
    supply->PartsCount = 14;
    supply->PartNumber = 1;
    supply->PartReward.Money.Real = 100;
    call.AddToInbox(supply);
    ThankForSoldier(call);
    call.AddToInbox(New<GirlCharactersUnlockedNotificationDTO>());
    call.AddToInbox(New<GrantVipSubscriptionNotificationDTO>());
    call.AddToInbox(New<VipCampaignAutoCollectedRewardNotificationDTO>());
}

}  // namespace

void GiveArmy(Call& call) {
    using enum RoomImprovementName;
    const Dictionary<RoomImprovementName, int> levels = {
        {LivingSpace, 5}, {Arsenal, 1}, {BattleHealing, 1}, {AirStrike, 1}};
    BeginAt(call, 1, 0);
    ImproveBase(call, [&](RoomImprovementName name) { return levels.Contains(name) ? levels.At(name) : 0; });
    call.Reward({.Money = {500, 20'000}, .SkillPoints = 200, .SoldierXP = 500});
    std::vector<SoldierClass> classes = GetPlayerRegularSoldierClasses();
    classes.resize(std::min(classes.size(), std::size_t(call.Rules.FightingSquadLimit())));
    AddSoldiers(call, classes, SoldierGrade::Common, 5, false);
    call.Player.StrongBox->LastCollect = call.Now - TimeSpan::Hours(3);
}

void GiveEverything(Call& call) {
    constexpr int level = 20;  // the highest level of the grade
    BeginAt(call, 2, 2);
    ImproveBase(call, [&](RoomImprovementName name) { return call.Rules.GetImprovementMaxLevel(name) - 1; });
    AddSoldiers(call, GetPlayerRegularSoldierClasses(), SoldierGrade::Uncommon, level, true);
    AddSoldiers(call, {SoldierClass::Trooper, SoldierClass::Sniper}, SoldierGrade::Common, 8, true);
    AddSoldier(call, SoldierClass::Ravolt, {});
    FillStores(call);
    FillInbox(call);
    StartSoldierTimers(call);
    call.Player.GameRating = 950;
    call.Player.IsCrossPromoAdActive = true;
    call.Player.StrongBox->LastCollect = call.Now - TimeSpan::Hours(5);
    SimulateAttackOnBase(call, TimeSpan::Hours(4));
}

}  // namespace kestrova::local_server
