#include "networking/dto/shop_dto.h"

#include "foundation/json/register_record.h"
#include "networking/record_space.h"

namespace kestrova::networking {

REGISTER_RECORD(InventorySlotItemDTO)
REGISTER_RECORD(ChestSlotItemDTO)
REGISTER_RECORD(InventoryDTO)
REGISTER_RECORD(ChestProviderDTO)
REGISTER_RECORD(LimitedFreeChestProviderDTO)
REGISTER_RECORD(DailyLimitedFreeChestProviderDTO)
REGISTER_RECORD(LimitedPaidChestProviderDTO)
REGISTER_RECORD(ChestProgressDTO)
REGISTER_RECORD(SupplyChestsResponseDTO)
REGISTER_RECORD(OfferDTO)
REGISTER_RECORD(OfferProgressDTO)
REGISTER_RECORD(SupplyPackDTO)
REGISTER_RECORD(SupplyPackProgressDTO)
REGISTER_RECORD(PromotedPacksStateDTO)
REGISTER_RECORD(VipSubscriptionDTO)
REGISTER_RECORD(BuyVipSubscriptionResponseDTO)
REGISTER_RECORD(CollectRewardOperationDTO)
REGISTER_RECORD(AdRewardDTO)
REGISTER_RECORD(BattleConsumableAdRewardDTO)
REGISTER_RECORD(BattleBonusAdRewardDTO)
REGISTER_RECORD(AdRewardsDTO)
REGISTER_RECORD(ApplyAdRewardResponseDTO)
REGISTER_RECORD(IngameTimeProgressDTO)
REGISTER_RECORD(PurchaseRequestDTO)
REGISTER_RECORD(IAPPurchaseDTO)

}  // namespace kestrova::networking
