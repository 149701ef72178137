#include "networking/mapping/results_mapping.h"

namespace kestrova::networking {

model::ArmyEventArgs ToArmyResult(const ArmyOperationDTO& dto) {
    return {ToTotals(dto), ToEntity(Need(dto.Army)), ToEntity(dto.Arsenal)};
}
model::SoldierOperationEventArgs ToSoldierResult(const SoldierOperationDTO& dto) {
    return {ToTotals(dto), ToEntity(Need(dto.Soldier))};
}
model::SkillOperationEventArgs ToSkillResult(const SkillSlotOperationDTO& dto) {
    return {ToTotals(dto), ToEntity(dto.Slot)};
}
model::CollectRewardOperationEventArgs ToRewardResult(const CollectRewardOperationDTO& dto) {
    return {ToTotals(dto), dto.Rewards, ToEntity(dto.Arsenal), ToEntity(dto.VipSubscription),
            ToTemporarySkills(dto.Arsenal)};
}
model::VipSubscriptionEventArgs ToVipResult(const BuyVipSubscriptionResponseDTO& dto) {
    return {ToTotals(dto), ToEntity(dto.VipSubscription)};
}
model::CollectNotificationEventArgs ToNotificationResult(const CollectNotificationResponseDTO& dto) {
    return {ToTotals(dto), ToEntity(dto.Arsenal), ToTemporarySkills(dto.Arsenal),
            ToEntity(dto.VipSubscription)};
}

std::string FactsOf(const model::PlayerResourcesEventArgs& result, AnswerFacts) {
    return Format("Money: {0}, SkillPoints: {1}, SoldierExperience: {2}.", result.Money, result.SkillPoints,
                  result.SoldierExperience);
}
std::string FactsOf(const model::ArmyEventArgs& result, AnswerFacts) {
    return Format("Soldiers count: {0}; Money: {1}.", result.Army.Soldiers.size(), result.Money);
}
std::string FactsOf(const model::SoldierOperationEventArgs& result, AnswerFacts) {
    return Format("Soldier {0}, Class: {1}; Money: {2}.", result.SoldierData.Id, result.SoldierData.Class,
                  result.Money);
}
std::string FactsOf(const model::SkillOperationEventArgs& result, AnswerFacts) {
    return Format("Slot index: {0}, SkillPoints: {1}, SoldierExperience: {2}.", result.SkillSlot->Index,
                  result.SkillPoints, result.SoldierExperience);
}
std::string FactsOf(const model::RecruitmentFieldEventArgs& result, AnswerFacts facts) {
    return FactsOf(result.TrainingFieldData, facts);
}
std::string FactsOf(const model::TrainingFieldData& result, AnswerFacts) {
    return Format("Number of rookies {0}", result.Rookies.size());
}
std::string FactsOf(const model::OffersCollectionData& result, AnswerFacts) {
    return Format("Number of offers {0}", result.Offers.size());
}
std::string FactsOf(const model::IngameTimeProgressData& result, AnswerFacts) {
    return Format("Overall time {0}", result.OverallTime);
}
std::string FactsOf(const model::PlayerNameChangedEventArgs& result, AnswerFacts) {
    return Format("Result name: {0}.", result.Name);
}
std::string FactsOf(const ValidateNameResult& result, AnswerFacts) {
    return Format("Result name: {0}.", result.ResultName);
}
std::string FactsOf(const model::RaidOpponentData& result, AnswerFacts) {
    return Format("Opponent army name {0}", result.Name);
}
std::string FactsOf(const Ref<FarmProgressDTO>& result, AnswerFacts) {
    return Format("Version {0}, Has missions {1}. Time remaining {2}.", result->MissionsVersion,
                  result->Missions.has_value(), result->Timer->RemainingTime());
}
std::string FactsOf(const Ref<DailyBossProgressDTO>& result, AnswerFacts) {
    return Format(
        "Version {0}, Has missions {1}, has active daily boss opponents {2}, has next daily boss "
        "opponents {3}, has daily boss results {4}.",
        result->MissionsVersion, result->Missions && !result->Missions->empty(),
        !result->ScheduledBosses.empty(), result->NextBosses.size() > 0, !result->BossStageResults.empty());
}
static std::string Describe(const model::BattleData& battle) {
    return Format("PlayerName: {0}; OpponentName: {1}; BattleResult: {2}.", battle.PlayerSquadInfo().Name,
                  battle.OpponentSquadInfo().Name, battle.BattleResult);
}
std::string FactsOf(const std::shared_ptr<model::BattleData>& result, AnswerFacts) {
    return Describe(*result);
}
std::string FactsOf(const model::BattleLogReceivedEventArgs& result, AnswerFacts) {
    return Describe(*result.BattleData);
}

model::PlayerProfile ReceiveProfile(ServerAccess& server, const Ref<PlayerDTO>& dto) {
    model::PlayerProfile profile = ToEntity(Need(dto));
    server.StoreMissions(*dto);
    return profile;
}
model::BattleLogReceivedEventArgs ReceiveBattle(ServerAccess& server, const PlayerBattleDTO& dto) {
    auto battle = ToBattleData(dto);
    return {std::move(battle), ReceiveProfile(server, dto.Player), dto.InboxNotifications,
            dto.SocialInboxNotifications};
}
Request<model::PlayerProfile> MakeProfileOperation(ServerAccess& server, RequestType verb,
                                                   const std::string& path,
                                                   const std::source_location& maker) {
    return MakeOperation<Ref<PlayerDTO>>(
        server, verb, path, [&server](const Ref<PlayerDTO>& dto) { return ReceiveProfile(server, dto); }, {},
        maker);
}

}  // namespace kestrova::networking
