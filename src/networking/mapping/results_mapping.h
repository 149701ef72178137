#pragma once

#include "networking/game_operation.h"
#include "networking/mapping/entities_dto_mapper.h"

namespace kestrova::networking {

// Conversions of answers that several components need.

/// Converts the player's balances. Every answer to a request that changes them contains them.
inline model::PlayerResourcesEventArgs ToTotals(const PlayerResourcesDTO& dto) {
    return {.Money = dto.Balance, .SkillPoints = dto.SkillPoints, .SoldierExperience = dto.SoldierXP};
}
model::ArmyEventArgs ToEntity(const ArmyOperationDTO& dto);
model::SoldierOperationEventArgs ToEntity(const SoldierOperationDTO& dto);
model::SkillOperationEventArgs ToEntity(const SkillSlotOperationDTO& dto);
model::CollectRewardOperationEventArgs ToEntity(const CollectRewardOperationDTO& dto);
model::VipSubscriptionEventArgs ToEntity(const BuyVipSubscriptionResponseDTO& dto);
model::CollectNotificationEventArgs ToEntity(const CollectNotificationResponseDTO& dto);

// The values of each type of result that are logged, see AnswerFacts.
Facts LogValuesOf(const model::PlayerResourcesEventArgs& result, AnswerFacts);
Facts LogValuesOf(const model::ArmyEventArgs& result, AnswerFacts);
Facts LogValuesOf(const model::SoldierOperationEventArgs& result, AnswerFacts);
Facts LogValuesOf(const model::SkillOperationEventArgs& result, AnswerFacts);
Facts LogValuesOf(const std::shared_ptr<model::SkillSlot>& result, AnswerFacts);
Facts LogValuesOf(const model::RecruitmentFieldEventArgs& result, AnswerFacts);
Facts LogValuesOf(const model::TrainingFieldData& result, AnswerFacts);
Facts LogValuesOf(const model::OffersCollectionData& result, AnswerFacts);
Facts LogValuesOf(const model::IngameTimeProgressData& result, AnswerFacts);
Facts LogValuesOf(const model::PlayerNameChangedEventArgs& result, AnswerFacts);
Facts LogValuesOf(const ValidateNameResult& result, AnswerFacts);
Facts LogValuesOf(const model::RaidOpponentData& result, AnswerFacts);
Facts LogValuesOf(const Ref<FarmProgressDTO>& result, AnswerFacts);
Facts LogValuesOf(const Ref<DailyBossProgressDTO>& result, AnswerFacts);
Facts LogValuesOf(const std::shared_ptr<model::BattleData>& result, AnswerFacts);
Facts LogValuesOf(const model::BattleLogReceivedEventArgs& result, AnswerFacts);
template <class T>
Facts LogValuesOf(const std::vector<T>& result, AnswerFacts) {
    return {result.size()};
}

/// Creates a request whose answer is converted by the ToEntity for `Content`.
template <class Content>
auto MakeOperation(ServerAccess& server, RequestType verb, const RequestPath& path, std::string body = {},
                   const std::source_location& maker = std::source_location::current()) {
    return MakeOperation<Content>(
        server, verb, path, [](const Content& dto) { return ToEntity(dto); }, std::move(body), maker);
}

/// Converts a profile and stores its mission lists.
model::PlayerProfile ReceiveProfile(ServerAccess& server, const Ref<PlayerDTO>& dto);
model::BattleLogReceivedEventArgs ReceiveBattle(ServerAccess& server, const PlayerBattleDTO& dto);
Request<model::PlayerProfile> MakeProfileOperation(
    ServerAccess& server, RequestType verb, const RequestPath& path,
    const std::source_location& maker = std::source_location::current());

}  // namespace kestrova::networking
