#include "configuration/document/client_config.h"
#include "configuration/lookup.h"
#include "foundation/rounding.h"
#include "local_server/endpoint.h"
#include "local_server/progress.h"
#include "local_server/soldiers.h"

namespace kestrova::local_server {

using namespace networking;
using namespace configuration;

namespace {

constexpr TimeSpan offerTime = TimeSpan::Days(1), pause = TimeSpan::Days(2);

PlayerReward ContentsOf(const Call& call, const SpecialOfferPresentationConfig& special) {
    PlayerReward reward;
    for (const Ref<SpecialOfferContentConfig>& each : special.ContentsConfig) {
        if (const auto soldier = each.As<SoldierContentConfig>()) {
            reward.SoldierClass = soldier->SoldierClass;
            reward.SoldierCustomParams =
                New(SoldierCustomParams{.SoldierLevel = call.BestLevel(), .Grade = soldier->SoldierGrade});
        } else if (const auto card = each.As<SkillContentConfig>()) {
            reward.Skills.push_back(
                {MakeCard(card->SkillName, call.Rules.GetMinLevelForGrade(card->Grade), call.Rules)});
        } else if (const auto resource = each.As<ResourceContentConfig>();
                   resource && resource->ResourceType == ResourceType::Gold) {
            reward.Money.Real = resource->Amount;
        }
    }
    return reward;
}

}  // namespace

/// Those without contents of their own bring stars or cash, more than the price buys.
Ref<OfferDTO> MakeOffer(const Call& call, const InAppPurchase& purchase) {
    constexpr double goldForDollar = 150;
    const Ref<OfferDTO> offer = New<OfferDTO>();
    offer->Id = offer->PackId = purchase.OfferContent;
    offer->RemainingTime = offerTime;
    if (const auto* special = call.Rules.GetSpecialOfferConfig(offer->Id)) {
        offer->Type = OfferType::Special;
        offer->BannerIcon = "offerBannerVeteran";
        offer->Reward = ContentsOf(call, *special);
        return offer;
    }
    offer->Type = OfferType::Resource;
    const int gold = RoundToInt(purchase.PriceUSD.ToDouble() * goldForDollar);
    if (offer->Id.starts_with("Stars"))
        offer->Reward.SkillPoints = call.Rules.BasicPricesConfig().GetGoldPriceInSkillPoints(gold);
    else offer->Reward.Money.Virtual = call.Rules.GetGoldInCash(gold, call.DayIncome());
    return offer;
}

void RenewOffers(Call& call, TimeSpan passed) {
    OfferProgressDTO& progress = *call.Player.OfferProgress;
    for (const Ref<OfferDTO>& each : progress.Offers) each->RemainingTime -= passed;
    if (std::erase_if(progress.Offers, [](const auto& each) { return each->RemainingTime <= TimeSpan{}; }) >
        0) {
        progress.WaitingNextOffersAt = call.Now + pause;
        call.Profile.HasNewOffers = true;
    }
    if (!progress.Offers.empty() || progress.WaitingNextOffersAt > call.Now ||
        !IsUnlocked(call, MissionType::Farm))
        return;
    const auto purchases = call.Rules.GetPurchases(
        [](const InAppPurchase& each) { return each.ContentType == InAppPurchaseContentType::Offer; });
    if (purchases.empty()) return;
    const auto next = std::size_t(call.Profile.OffersMade++) % purchases.size();
    progress.Offers.push_back(MakeOffer(call, purchases[next]));
    progress.WaitingNextOffersAt = {};
    call.Profile.HasNewOffers = true;
}

void RenewSupplyPacks(Call& call) {
    auto& packs = call.Player.SupplyPackProgress->SupplyPacks;
    for (const Ref<SupplyPackDTO>& pack : packs) {
        const auto& config = call.Rules.GetSupplyPackPresentationConfig(pack->Id);
        int& sent = call.Profile.SupplyPartsSent[pack->Id];
        while (sent < config.DaysCount && pack->ActivatedAt + TimeSpan::Days(sent) <= call.Now) {
            const Ref<SupplyPackPartNotificationDTO> part = New<SupplyPackPartNotificationDTO>();
            part->PackName = pack->Name;
            part->PartsCount = config.DaysCount;
            part->PartNumber = ++sent;
            part->PartReward.Money.Real = config.GoldPerDayAmount;
            call.Notify(part);
        }
    }
    std::erase_if(packs, [&](const Ref<SupplyPackDTO>& pack) {
        return call.Profile.SupplyPartsSent[pack->Id] >=
               call.Rules.GetSupplyPackPresentationConfig(pack->Id).DaysCount;
    });
}

namespace {

Ref<OfferProgressDTO> Synchronize(Call& call) {
    // The answer says so already: else client and server would go on for ever.
    call.Profile.HasNewOffers = false;
    return call.Player.OfferProgress;
}

const EndpointTable table = {Row("PUT", "/api/shop/offers/synchronize", Synchronize)};

}  // namespace

}  // namespace kestrova::local_server
