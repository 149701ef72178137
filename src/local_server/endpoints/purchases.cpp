#include "configuration/document/client_config.h"
#include "foundation/game/chest_qualities.h"
#include "foundation/json/register_record.h"
#include "foundation/constants.h"
#include "foundation/game/gold_multiplier.h"
#include "local_server/army.h"
#include "local_server/endpoint.h"
#include "local_server/networks.h"
#include "local_server/progress.h"
#include "local_server/soldiers.h"

namespace kestrova::local_server {

using namespace networking;
using configuration::InAppPurchase;
using configuration::InAppPurchaseContentType;

/// An app store's receipt for a purchase. Only receipts of this machine's emulated store are accepted, since other
/// stores would have to confirm theirs.
struct StoreReceipt {
    RECORD(StoreReceipt)
    FIELD(std::string, Store)
    FIELD(std::string, TransactionID)
    FIELD(std::string, Payload)  // the product's id
};
REGISTER_RECORD(StoreReceipt)

namespace {

StoreReceipt ReadReceipt(const PurchaseRequestDTO& request) {
    const std::string* text = request.PurchaseProperties.Find(Constants::PurchaseRequestKeyReceiptData);
    if (!text) throw Refusal(ApiErrorCode::InvalidPaymentReceipt);
    try {
        const auto receipt = FromJson<StoreReceipt>(*text);
        if (receipt.Store == "Emulated" && !receipt.TransactionID.empty()) return receipt;
    } catch (const SerializationError&) {}  // an unreadable receipt is refused, too
    throw Refusal(ApiErrorCode::InvalidPaymentReceipt);
}

/// Gives the player an offer's contents. If these are a soldier and a weapon, the soldier holds the weapon, as the
/// offer shows him. His default weapon goes into the arsenal.
void GainOffer(Call& call, PlayerReward reward) {
    const auto weapon = std::ranges::find_if(
        reward.Skills, [](const auto& group) { return !group.empty() && IsWeapon(group.front().Name); });
    if (!reward.SoldierClass || weapon == reward.Skills.end()) return call.Reward(reward);
    SkillData brought = weapon->front();
    reward.Skills.erase(weapon);
    call.Reward(reward);
    for (SkillSlotDTO& slot : call.Player.Army->Soldiers.back()->SkillSlots)
        if (slot.Entity && IsWeapon(slot.Entity->Name)) {
            std::swap(*slot.Entity, brought);
            break;
        }
    call.Reward({.Skills = {{brought}}});
}

/// Delivers a paid offer, even if it has expired: the game may have been closed after the payment.
void DeliverOffer(Call& call, const InAppPurchase& purchase) {
    auto& offers = call.Player.OfferProgress->Offers;
    const auto offer =
        std::ranges::find_if(offers, [&](const auto& each) { return each->Id == purchase.OfferContent; });
    if (offer == offers.end())
        return GainOffer(call, call.ApplyGoldMultiplier(MakeOffer(call, purchase)->Reward));
    const Ref<OfferDTO> bought = *offer;
    offers.erase(offer);
    GainOffer(call, call.ApplyGoldMultiplier(bought->Reward));
    call.Player.OfferProgress->WaitingNextOffersAt = call.Now + TimeSpan::Days(1);
    call.Profile.HasNewOffers = true;
}

/// Delivers a supply pack: many resources at once, then gold every day.
void DeliverSupplyPack(Call& call, const InAppPurchase& purchase) {
    const auto& config = call.Rules.GetSupplyPackPresentationConfig(purchase.ProductId);
    call.Reward({.Money = {0, call.Rules.GetGoldInCash(config.CashInGoldAmount, call.DayIncome())},
                 .SkillPoints = config.SkillPointsAmount,
                 .Chests = {ChestQuality::SupplyPackAustria}});
    call.Player.PromotedPacks->IsSupplyPackAustriaPurchased = true;
    call.Player.SupplyPackProgress->SupplyPacks.push_back(New(SupplyPackDTO{
        .Id = purchase.ProductId, .Name = purchase.SupplyPackContent, .ActivatedAt = call.Now}));
    RenewSupplyPacks(call);
}

/// Delivers a legendary soldier, with the parameters that the player saw if he is among the recruits.
void DeliverLegend(Call& call, SoldierClass legend) {
    for (const Ref<Rookie>& each : call.Player.RecruitingField->Rookies)
        if (each->InitialProfile.Class == legend)
            return AddToArmy(call, MakeSoldier(each->InitialProfile, 0, call.Rules));
    AddSoldier(call, legend, {});
}

/// Raises the gold multiplier. It also applies to the gold that the player already got for connecting social networks,
/// and to the open offers.
void DeliverMultiplier(Call& call, double multiplier) {
    const auto connected = std::ranges::count_if(networks, [&](const Network* each) {
        return bool((*call.Player.SocialConnections).*each->Connection);
    });
    const int gold = int(connected) * call.Visit.Realm.Document->SocialConfig->ConnectReward.Real;
    call.Reward({.Money = {ExtraGoldAfterUpgrade(gold, call.Player.GoldMultiplier, multiplier), 0}});
    call.Player.GoldMultiplier = std::max(call.Player.GoldMultiplier, multiplier);
    UpdateOffers(call);
    call.Profile.HasNewOffers = true;
}

void DeliverPack(Call& call, ChestQuality chest, bool PromotedPacksStateDTO::* flag = nullptr) {
    AddChest(*call.Player.Inventory, chest);
    if (flag) *call.Player.PromotedPacks.*flag = true;
}

void Deliver(Call& call, const InAppPurchase& purchase) {
    using enum InAppPurchaseContentType;
    using Packs = PromotedPacksStateDTO;
    switch (purchase.ContentType) {
        case Gold: return call.Reward(call.ApplyGoldMultiplier({.Money = {purchase.GoldContent, 0}}));
        case GoldMultiplier: return DeliverMultiplier(call, purchase.GoldMultiplierContent);
        case StarterPack: return DeliverPack(call, ChestQuality::StarterPack, &Packs::IsStarterPackPurchased);
        case OfficerPack: return DeliverPack(call, ChestQuality::OfficerPack, &Packs::IsOfficerPackPurchased);
        case XmasPack: return DeliverPack(call, ChestQuality::XmasPack, &Packs::IsXmasPackPurchased);
        case SpringPack: return DeliverPack(call, ChestQuality::SpringPack, &Packs::IsSpringPackPurchased);
        case LegendaryPack: return DeliverPack(call, ChestQuality::LegendaryPack);
        case SupplyPack: return DeliverSupplyPack(call, purchase);
        case Offer: return DeliverOffer(call, purchase);
        case LegendarySoldier: return DeliverLegend(call, purchase.LegendarySoldierContent);
    }
    throw Refusal(ApiErrorCode::InvalidPaymentReceipt);
}

IAPPurchaseDTO ConfirmPurchase(Call& call, const PurchaseRequestDTO& request) {
    const StoreReceipt receipt = ReadReceipt(request);
    CheckLength(receipt.TransactionID, ApiErrorCode::InvalidPaymentReceipt);
    // First, because the product of an earlier delivery may no longer exist. A Refusal undoes the mark.
    if (!call.Visit.Realm.Storage.MarkReceiptUsed(receipt.TransactionID))
        throw Refusal(ApiErrorCode::PaymentTransactionExists);
    if (!call.Rules.IsPurchaseExists(receipt.Payload)) throw Refusal(ApiErrorCode::InvalidPaymentReceipt);
    const InAppPurchase& purchase = call.Rules.GetPurchase(receipt.Payload);
    Deliver(call, purchase);
    ++call.Player.IAPCount;
    call.Player.IAPTotalUSD = call.Player.IAPTotalUSD + purchase.PriceUSD;

    auto answer = call.AnswerWithBalance<IAPPurchaseDTO>();
    answer.IAPCount = call.Player.IAPCount;
    answer.IAPTotalUSD = call.Player.IAPTotalUSD;
    answer.GoldMultiplier = call.Player.GoldMultiplier;
    answer.Army = call.Player.Army;
    answer.Arsenal = call.Player.Arsenal;
    answer.PromotedPacks = *call.Player.PromotedPacks;
    answer.SupplyPackProgress = call.Player.SupplyPackProgress;
    answer.Inventory = call.Player.Inventory;
    answer.InboxNotifications = CountMessages(call);
    answer.SocialInboxNotifications = CountSocialMessages(call);
    return answer;
}

const EndpointTable table = {Row("POST", "/api/shop/purchase", ConfirmPurchase)};

}  // namespace

}  // namespace kestrova::local_server
