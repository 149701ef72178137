#include "configuration/document/shop_config.h"
#include "local_server/endpoint.h"

namespace kestrova::local_server {

using namespace networking;

namespace {

PlayerResourcesDTO BuyResource(Call& call, ResourceType type, int amount) {
    if (type < ResourceType::Cash || type > ResourceType::SoldierXP || amount <= 0)
        throw Refusal(ApiErrorCode::ProductNotFound);
    call.Pay(call.Rules.GetResourcePrice(type, amount, call.DayIncome()));
    call.GainResource(type, amount);
    return call.AnswerWithBalance<PlayerResourcesDTO>();
}

BuyResourceProductResponseDTO BuyProduct(Call& call, std::string id) {
    const configuration::ResourceProduct* product = call.Rules.GetResourceProduct(id);
    if (!product) throw Refusal(ApiErrorCode::ProductNotFound);
    call.Pay(product->Price);
    call.GainResource(product->ResourceType, call.Rules.GetProductResourceAmount(*product, call.DayIncome()));
    auto answer = call.AnswerWithBalance<BuyResourceProductResponseDTO>();
    answer.ProductId = product->Id;
    return answer;
}

/// Whether the VIP subscription is being renewed, which is cheaper. Also true for five minutes after its end: the
/// client may have shown the lower price when the player bought it.
bool IsRenewal(const Call& call) {
    constexpr TimeSpan onItsWay = TimeSpan::Minutes(5);
    return call.Player.VipSubscription || call.Now - call.Profile.SubscriptionEndedAt < onItsWay;
}

/// The client requests this when its subscription has ended, and shows the full price from then on. So the lower price
/// ends here.
BuyVipSubscriptionResponseDTO SynchronizeSubscription(Call& call) {
    call.Profile.SubscriptionEndedAt = {};
    auto answer = call.AnswerWithBalance<BuyVipSubscriptionResponseDTO>();
    answer.VipSubscription = call.Player.VipSubscription;
    return answer;
}

BuyVipSubscriptionResponseDTO BuySubscription(Call& call, std::string id) {
    const auto& offered = call.Rules.GetVipSubscriptionConfigs();
    const auto wanted = std::ranges::find(offered, id, &configuration::VipSubscriptionConfig::Id);
    if (wanted == offered.end() || !wanted->IsAvailableInShop)
        throw Refusal(ApiErrorCode::CannotBuyVipSubscription);
    call.Pay(IsRenewal(call) ? wanted->DiscountPrice : wanted->RegularPrice);
    ExtendSubscription(call.Player, id, wanted->Duration, call.Now);
    return SynchronizeSubscription(call);
}

const EndpointTable table = {
    Row("PUT", "/api/shop/buy/resource/{type}/{amount}", BuyResource),
    Row("PUT", "/api/shop/buy/resource/product/{product}", BuyProduct),
    Row("PUT", "/api/shop/buy/vipsubscription/{id}", BuySubscription),
    Row("PUT", "/api/players/vipsubscription/synchronize", SynchronizeSubscription),
};

}  // namespace

}  // namespace kestrova::local_server
