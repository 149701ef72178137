#include "networking/mapping/results_mapping.h"

namespace kestrova::networking {

model::ArmyEventArgs ToEntity(const ArmyOperationDTO& dto) {
    model::ArmyEventArgs result{ToTotals(dto), ToEntity(Need(dto.Army)), ToEntity(dto.Arsenal)};
    result.Army.SkillTemporaryItems = ToTemporarySkills(dto.Arsenal);
    return result;
}
model::SoldierOperationEventArgs ToEntity(const SoldierOperationDTO& dto) {
    return {ToTotals(dto), ToEntity(Need(dto.Soldier))};
}
model::SkillOperationEventArgs ToEntity(const SkillSlotOperationDTO& dto) {
    return {ToTotals(dto), ToEntity(dto.Slot)};
}
model::CollectRewardOperationEventArgs ToEntity(const CollectRewardOperationDTO& dto) {
    return {ToTotals(dto), dto.Rewards, ToEntity(dto.Arsenal), ToEntity(dto.VipSubscription),
            ToTemporarySkills(dto.Arsenal)};
}
model::VipSubscriptionEventArgs ToEntity(const BuyVipSubscriptionResponseDTO& dto) {
    return {ToTotals(dto), ToEntity(dto.VipSubscription)};
}
model::CollectNotificationEventArgs ToEntity(const CollectNotificationResponseDTO& dto) {
    return {ToTotals(dto), ToEntity(dto.Arsenal), ToTemporarySkills(dto.Arsenal),
            ToEntity(dto.VipSubscription)};
}

Facts LogValuesOf(const model::PlayerResourcesEventArgs& result, AnswerFacts) {
    return {result.Money, result.SkillPoints, result.SoldierExperience};
}
Facts LogValuesOf(const model::ArmyEventArgs& result, AnswerFacts) {
    return {result.Army.Soldiers.size(), result.Money};
}
Facts LogValuesOf(const model::SoldierOperationEventArgs& result, AnswerFacts) {
    return {result.SoldierData.Id, result.SoldierData.Class, result.Money.Real, result.Money.Virtual};
}
Facts LogValuesOf(const model::SkillOperationEventArgs& result, AnswerFacts) {
    return {result.SkillSlot->Index, result.SkillPoints, result.SoldierExperience};
}
Facts LogValuesOf(const std::shared_ptr<model::SkillSlot>& result, AnswerFacts) { return {result->Index}; }
Facts LogValuesOf(const model::RecruitmentFieldEventArgs& result, AnswerFacts facts) {
    return LogValuesOf(result.TrainingFieldData, facts);
}
Facts LogValuesOf(const model::TrainingFieldData& result, AnswerFacts) { return {result.Rookies.size()}; }
Facts LogValuesOf(const model::OffersCollectionData& result, AnswerFacts) { return {result.Offers.size()}; }
Facts LogValuesOf(const model::IngameTimeProgressData& result, AnswerFacts) { return {result.OverallTime}; }
Facts LogValuesOf(const model::PlayerNameChangedEventArgs& result, AnswerFacts) { return {result.Name}; }
Facts LogValuesOf(const ValidateNameResult& result, AnswerFacts) { return {result.ResultName}; }
Facts LogValuesOf(const model::RaidOpponentData& result, AnswerFacts) { return {result.Name}; }
Facts LogValuesOf(const Ref<FarmProgressDTO>& result, AnswerFacts) {
    return {result->MissionsVersion, result->Missions.has_value(), result->Timer->RemainingTime()};
}
Facts LogValuesOf(const Ref<DailyBossProgressDTO>& result, AnswerFacts) {
    return {result->MissionsVersion, result->Missions && !result->Missions->empty(),
            !result->ScheduledBosses.empty(), result->NextBosses.size() > 0,
            !result->BossStageResults.empty()};
}
static Facts Describe(const model::BattleData& battle) {
    return {battle.PlayerSquadInfo().Name, battle.OpponentSquadInfo().Name, battle.BattleResult};
}
Facts LogValuesOf(const std::shared_ptr<model::BattleData>& result, AnswerFacts) { return Describe(*result); }
Facts LogValuesOf(const model::BattleLogReceivedEventArgs& result, AnswerFacts) {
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
                                                   const RequestPath& path,
                                                   const std::source_location& maker) {
    return MakeOperation<Ref<PlayerDTO>>(
        server, verb, path, [&server](const Ref<PlayerDTO>& dto) { return ReceiveProfile(server, dto); }, {},
        maker);
}

}  // namespace kestrova::networking
