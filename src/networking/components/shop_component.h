#pragma once

#include "foundation/game/player_records.h"
#include "records/shop_data.h"
#include "networking/game_operation.h"

namespace kestrova::networking {

/// A request that sends a charged purchase to the server, so that the server delivers the product.
class ConfirmTransactionOperation : public IAsyncOperation<model::PurchaseConfirmedEventArgs> {
public:
    Event<> InvalidPaymentReceiptError;
    Event<> PaymentTransactionExistsError;  // the product was already delivered
};

/// Creates the requests for purchases in the shop. The caller sends them.
class ShopComponent {
public:
    explicit ShopComponent(ServerAccess& server) : server_(server) {}

    std::shared_ptr<ConfirmTransactionOperation> ConfirmInAppPurchase(
        const std::string& receipt, const Ref<IInAppPurchaseContext>& context);

    Request<model::PlayerResourcesEventArgs> BuyResource(int amount, ResourceType type);
    Request<model::ResourceProductOperationEventArgs> BuyResourceProduct(const std::string& productId);

private:
    ServerAccess& server_;
};

/// Creates the requests about chests. The caller sends them.
class ChestComponent {
public:
    explicit ChestComponent(ServerAccess& server) : server_(server) {}

    Request<model::ChestSuppliedEventArgs> SupplyChests(const std::string& providerId);
    Request<model::CollectRewardOperationEventArgs> OpenChest(ChestQuality quality);

private:
    ServerAccess& server_;
};

/// Creates the requests for the reward after a video ad. The caller sends them. `provider` is the number of the ad
/// network.
class AdWatchingRewardComponent {
public:
    using ApplyRequest = Request<model::ApplyAdRewardEventArgs>;
    explicit AdWatchingRewardComponent(ServerAccess& server) : server_(server) {}

    ApplyRequest ReceiveTrainSoldierReward(int soldierId, int provider);
    ApplyRequest ReceiveHealSoldierReward(int soldierId, int provider);
    ApplyRequest ReceiveGenerateRookiesReward(int provider);
    ApplyRequest ReceiveVipSubscriptionReward(int provider);
    ApplyRequest ReceiveResourceReward(ResourceType type, int amount, int provider);
    ApplyRequest ReceiveBattleConsumableReward(BattleConsumableName consumable, int provider);
    ApplyRequest ReceiveBattleBonusReward(int provider);
    ApplyRequest ReceiveGradeUpSoldierReward(int provider);
    ApplyRequest ReceiveGradeUpSkillReward(int provider);

private:
    ApplyRequest MakeRewardRequest(const RequestPath& path,
                                   const std::source_location& maker = std::source_location::current());

    ServerAccess& server_;
};

/// Creates the requests that report the player's play time and collect the rewards for it. The caller sends them.
class IngameTimeTrackingComponent {
public:
    explicit IngameTimeTrackingComponent(ServerAccess& server) : server_(server) {}

    Request<model::IngameTimeProgressData> TrackIngameTime();
    Request<model::IngameTimeProgressData> SynchronizeIngameTimeProgress();
    Request<EventArgs> CollectIngameTimeReward(const std::string& rewardId);

private:
    ServerAccess& server_;
};

}  // namespace kestrova::networking
