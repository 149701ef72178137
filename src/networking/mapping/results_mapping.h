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

/// A whole profile. It also brings the mission lists that the game keeps.
model::PlayerProfile ReceiveProfile(ServerAccess& server, const Ref<PlayerDTO>& dto);
model::BattleLogReceivedEventArgs ReceiveBattle(ServerAccess& server, const PlayerBattleDTO& dto);
Request<model::PlayerProfile> MakeProfileOperation(ServerAccess& server, RequestType verb,
                                                   const std::string& path);

}  // namespace kestrova::networking
