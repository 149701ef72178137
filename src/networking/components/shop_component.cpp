#include "networking/components/shop_component.h"

#include "foundation/constants.h"
#include "networking/mapping/results_mapping.h"

namespace kestrova::networking {

using enum RequestType;

namespace {

model::PurchaseConfirmedEventArgs ToPurchase(const IAPPurchaseDTO& dto) {
    model::PurchaseConfirmedEventArgs purchase{ToTotals(dto)};
    purchase.IAPCount = dto.IAPCount;
    purchase.IAPTotalUSD = dto.IAPTotalUSD;
    purchase.GoldMultiplier = dto.GoldMultiplier;
    purchase.InventoryData = ToEntity(Need(dto.Inventory));
    purchase.IsStarterPackPurchased = dto.PromotedPacks.IsStarterPackPurchased;
    purchase.IsSupplyPackAustriaPurchased = dto.PromotedPacks.IsSupplyPackAustriaPurchased;
    purchase.SupplyPackProgress = ToEntity(Need(dto.SupplyPackProgress));
    purchase.InboxNotifications = dto.InboxNotifications;
    purchase.SocialInboxNotifications = dto.SocialInboxNotifications;
    purchase.Army = ToEntity(Need(dto.Army));
    purchase.Army.Arsenal = ToEntity(dto.Arsenal);
    purchase.Army.SkillTemporaryItems = ToTemporarySkills(dto.Arsenal);
    return purchase;
}

class ConfirmTransaction : public AuthorizedOperationOf<ConfirmTransactionOperation,
                                                        model::PurchaseConfirmedEventArgs, IAPPurchaseDTO> {
public:
    using AuthorizedOperationOf::AuthorizedOperationOf;
    // Don't repeat this request, because each login confirms all open purchases again
    void HandleExpiredSession() override {}

protected:
    void ProcessApiError(const ResponseError& error) override {
        if (error.Code == ApiErrorCode::InvalidPaymentReceipt) InvalidPaymentReceiptError.Raise();
        else if (error.Code == ApiErrorCode::PaymentTransactionExists) PaymentTransactionExistsError.Raise();
        else AuthorizedOperationOf::ProcessApiError(error);
    }
};

}  // namespace

std::shared_ptr<ConfirmTransactionOperation> ShopComponent::ConfirmInAppPurchase(
    const std::string& receipt, const Ref<IInAppPurchaseContext>& context) {
    PurchaseRequestDTO request;
    request.PurchaseProperties.Add(Constants::PurchaseRequestKeyReceiptData, receipt);
    request.Context = context;
    return std::make_shared<ConfirmTransaction>(server_, POST, "/api/shop/purchase", ToPurchase,
                                                ToJson(request));
}

Request<model::PlayerResourcesEventArgs> ShopComponent::BuyResource(int amount, ResourceType type) {
    return MakeOperation<PlayerResourcesDTO>(
        server_, PUT, MakePath("/api/shop/buy/resource/{0}/{1}", type, amount), ToTotals);
}
Request<model::ResourceProductOperationEventArgs> ShopComponent::BuyResourceProduct(
    const std::string& productId) {
    return MakeOperation<BuyResourceProductResponseDTO>(
        server_, PUT, MakePath("/api/shop/buy/resource/product/{0}", productId),
        [](const BuyResourceProductResponseDTO& dto) {
            return model::ResourceProductOperationEventArgs{ToTotals(dto), dto.ProductId};
        });
}

Request<model::ChestSuppliedEventArgs> ChestComponent::SupplyChests(const std::string& providerId) {
    return MakeOperation<SupplyChestsResponseDTO>(
        server_, POST, MakePath("/api/chests/supply/{0}", providerId),
        [](const SupplyChestsResponseDTO& dto) {
            return model::ChestSuppliedEventArgs{ToTotals(dto), ToEntity(Need(dto.Inventory)),
                                                 ToEntity(Need(dto.ChestProgress))};
        });
}
Request<model::CollectRewardOperationEventArgs> ChestComponent::OpenChest(ChestQuality quality) {
    return MakeOperation<CollectRewardOperationDTO>(server_, POST, MakePath("/api/chests/open/{0}", quality));
}

namespace {

/// Claims the reward of a video. It must not get lost: the game logs in again after a long video.
class RewardRequest : public AuthorizedOperation<model::ApplyAdRewardEventArgs, ApplyAdRewardResponseDTO> {
public:
    using AuthorizedOperationOf::AuthorizedOperationOf;
    void HandleDropped() override { SendAfterLogin(); }
};

}  // namespace

AdWatchingRewardComponent::ApplyRequest AdWatchingRewardComponent::MakeRewardRequest(
    const RequestPath& path, const std::source_location& maker) {
    const auto request =
        std::make_shared<RewardRequest>(server_, POST, path, [](const ApplyAdRewardResponseDTO& dto) {
            return model::ApplyAdRewardEventArgs{ToTotals(dto),
                                                 ToEntity(Need(dto.AdRewards)),
                                                 ToEntity(dto.VipSubscription),
                                                 ToEntity(Need(dto.RecruitingField)),
                                                 ToEntity(Need(dto.Army)),
                                                 ToEntity(dto.Arsenal)};
        });
    request->NameAfter(maker);
    return request;
}

using ApplyRequest = AdWatchingRewardComponent::ApplyRequest;
ApplyRequest AdWatchingRewardComponent::ReceiveTrainSoldierReward(int soldierId, int provider) {
    return MakeRewardRequest(MakePath("/api/ads/reward/train/{0}/{1}", soldierId, provider));
}
ApplyRequest AdWatchingRewardComponent::ReceiveHealSoldierReward(int soldierId, int provider) {
    return MakeRewardRequest(MakePath("/api/ads/reward/heal/{0}/{1}", soldierId, provider));
}
ApplyRequest AdWatchingRewardComponent::ReceiveGenerateRookiesReward(int provider) {
    return MakeRewardRequest(MakePath("/api/ads/reward/generaterookies/{0}", provider));
}
ApplyRequest AdWatchingRewardComponent::ReceiveVipSubscriptionReward(int provider) {
    return MakeRewardRequest(MakePath("/api/ads/reward/vipsubscription/{0}", provider));
}
ApplyRequest AdWatchingRewardComponent::ReceiveResourceReward(ResourceType type, int amount, int provider) {
    return MakeRewardRequest(MakePath("/api/ads/reward/{0}/{1}/{2}", type, amount, provider));
}
ApplyRequest AdWatchingRewardComponent::ReceiveBattleConsumableReward(BattleConsumableName consumable,
                                                                      int provider) {
    return MakeRewardRequest(MakePath("/api/ads/reward/battleconsumable/{0}/{1}", consumable, provider));
}
ApplyRequest AdWatchingRewardComponent::ReceiveBattleBonusReward(int provider) {
    return MakeRewardRequest(MakePath("/api/ads/reward/battlebonus/{0}", provider));
}
ApplyRequest AdWatchingRewardComponent::ReceiveGradeUpSoldierReward(int provider) {
    return MakeRewardRequest(MakePath("/api/ads/reward/gradeupsoldier/{0}", provider));
}
ApplyRequest AdWatchingRewardComponent::ReceiveGradeUpSkillReward(int provider) {
    return MakeRewardRequest(MakePath("/api/ads/reward/gradeupskill/{0}", provider));
}

Request<model::IngameTimeProgressData> IngameTimeTrackingComponent::TrackIngameTime() {
    return MakeOperation<IngameTimeProgressDTO>(server_, GET, "/api/ingameTime/track");
}
Request<model::IngameTimeProgressData> IngameTimeTrackingComponent::SynchronizeIngameTimeProgress() {
    return MakeOperation<IngameTimeProgressDTO>(server_, GET, "/api/ingameTime/synchronize");
}
Request<EventArgs> IngameTimeTrackingComponent::CollectIngameTimeReward(const std::string& rewardId) {
    return MakeOperation(server_, GET, MakePath("/api/ingameTime/rewards/{0}/collect", rewardId));
}

}  // namespace kestrova::networking
