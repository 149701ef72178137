#pragma once

#include "networking/game_operation.h"
#include "networking/mapping/entities_dto_mapper.h"

namespace kestrova::networking {

// The answers that several requests share.

/// What every answer that touches the player's resources begins with.
inline model::PlayerResourcesEventArgs ToTotals(const PlayerResourcesDTO& dto) {
    return {.Money = dto.Balance, .SkillPoints = dto.SkillPoints, .SoldierExperience = dto.SoldierXP};
}
model::ArmyEventArgs ToArmyResult(const ArmyOperationDTO& dto);
model::SoldierOperationEventArgs ToSoldierResult(const SoldierOperationDTO& dto);
model::SkillOperationEventArgs ToSkillResult(const SkillSlotOperationDTO& dto);
model::CollectRewardOperationEventArgs ToRewardResult(const CollectRewardOperationDTO& dto);
model::VipSubscriptionEventArgs ToVipResult(const BuyVipSubscriptionResponseDTO& dto);
model::CollectNotificationEventArgs ToNotificationResult(const CollectNotificationResponseDTO& dto);

// What the log tells of them.
std::string FactsOf(const model::PlayerResourcesEventArgs& result, AnswerFacts);
std::string FactsOf(const model::ArmyEventArgs& result, AnswerFacts);
std::string FactsOf(const model::SoldierOperationEventArgs& result, AnswerFacts);
std::string FactsOf(const model::SkillOperationEventArgs& result, AnswerFacts);
std::string FactsOf(const model::RecruitmentFieldEventArgs& result, AnswerFacts);
std::string FactsOf(const model::TrainingFieldData& result, AnswerFacts);
std::string FactsOf(const model::OffersCollectionData& result, AnswerFacts);
std::string FactsOf(const model::IngameTimeProgressData& result, AnswerFacts);
std::string FactsOf(const model::PlayerNameChangedEventArgs& result, AnswerFacts);
std::string FactsOf(const ValidateNameResult& result, AnswerFacts);
std::string FactsOf(const model::RaidOpponentData& result, AnswerFacts);
std::string FactsOf(const Ref<FarmProgressDTO>& result, AnswerFacts);
std::string FactsOf(const Ref<DailyBossProgressDTO>& result, AnswerFacts);
std::string FactsOf(const std::shared_ptr<model::BattleData>& result, AnswerFacts);
std::string FactsOf(const model::BattleLogReceivedEventArgs& result, AnswerFacts);
template <class T>
std::string FactsOf(const std::vector<T>& result, AnswerFacts) {
    return Format("Count: {0}.", result.size());
}

/// A whole profile. It also brings the mission lists that the game keeps.
model::PlayerProfile ReceiveProfile(ServerAccess& server, const Ref<PlayerDTO>& dto);
model::BattleLogReceivedEventArgs ReceiveBattle(ServerAccess& server, const PlayerBattleDTO& dto);
Request<model::PlayerProfile> MakeProfileOperation(
    ServerAccess& server, RequestType verb, const std::string& path,
    const std::source_location& maker = std::source_location::current());

}  // namespace kestrova::networking
