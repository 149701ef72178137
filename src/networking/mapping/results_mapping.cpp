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
                                                   const std::string& path) {
    return MakeOperation<Ref<PlayerDTO>>(
        server, verb, path, [&server](const Ref<PlayerDTO>& dto) { return ReceiveProfile(server, dto); });
}

}  // namespace kestrova::networking
