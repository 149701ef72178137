#include "configuration/document/client_config.h"
#include "configuration/lookup.h"
#include "foundation/game/gold_multiplier.h"
#include "foundation/game/skill_names.h"
#include "foundation/game/soldier_classes.h"
#include "foundation/rounding.h"
#include "local_server/army.h"
#include "local_server/endpoint.h"
#include "local_server/progress.h"
#include "local_server/soldiers.h"

namespace kestrova::local_server {

using namespace networking;
using namespace configuration;

namespace {

constexpr TimeSpan pause = TimeSpan::Days(2);

/// Whether the game advertises the offer at each start. Such offers are short.
bool IsAdvertised(const OfferDTO& offer) { return offer.Type != OfferType::Content; }

PlayerReward ContentsOf(const Call& call, const SpecialOfferPresentationConfig& special) {
    PlayerReward reward;
    for (const Ref<SpecialOfferContentConfig>& each : special.ContentsConfig) {
        if (const auto soldier = each.As<SoldierContentConfig>()) {
            const int level = call.BestLevel();
            reward.SoldierClass = soldier->SoldierClass;
            reward.SoldierCustomParams =
                New(SoldierCustomParams{.SoldierLevel = level,
                                        .Grade = call.Rules.GetGradeForLevel(level, soldier->SoldierGrade),
                                        .TrainingNumber = call.MostTrainings()});
        } else if (const auto card = each.As<SkillContentConfig>()) {
            reward.Skills.push_back(
                {MakeCard(card->SkillName, call.Rules.GetMinLevelForGrade(card->Grade), call.Rules)});
        } else if (const auto resource = each.As<ResourceContentConfig>()) {
            AddResource(reward, resource->ResourceType, resource->Amount);
        }
    }
    return reward;
}

/// An offer of a soldier, of cards, or of a soldier with cards that he can use at once.
struct ContentOffer {
    std::string_view Id;
    std::optional<SoldierClass> Soldier;
    std::vector<SkillName> Cards;
};
const std::vector<ContentOffer>& ContentOffers() {
    using enum SkillName;
    static const std::vector<ContentOffer> all = {
        {"OfferPackQuelvin", SoldierClass::Brumhal, {ThickForehead1, Wheel}},
        {"OfferPackTesmorSkills", {}, {SheriffStar, Whip}}};
    return all;
}

PlayerReward ContentsOf(const Call& call, const ContentOffer& offer) {
    PlayerReward reward{.SoldierClass = offer.Soldier};
    // The highest epic level, because elite chests bring more cards of the lowest one for the same price.
    for (const SkillName card : offer.Cards)
        reward.Skills.push_back(
            {MakeCard(card, call.Rules.GetMaxLevelForGrade(SkillGrade::Epic), call.Rules)});
    return reward;
}

/// Resources that are worth `gold`. The offer's name decides whether they are only stars, only cash, or gold, cash and
/// stars. The player's gold multiplier raises all of them, since it also raises the gold that the shop sells for the same
/// price. The offer's gold is only multiplied when it's bought.
PlayerReward ResourcesFor(const Call& call, const std::string& offer, int gold) {
    const auto multiplied = [&](int worth) { return MultiplyGold(worth, call.Player.GoldMultiplier); };
    const auto stars = [&](int worth) {
        return call.Rules.BasicPricesConfig().GetGoldPriceInSkillPoints(multiplied(worth));
    };
    const auto cash = [&](int worth) {
        return call.Rules.GetGoldInCash(multiplied(worth), call.DayIncome());
    };
    if (offer.starts_with("Stars")) return {.SkillPoints = stars(gold)};
    if (offer.starts_with("Cash")) return {.Money = {0, cash(gold)}};
    const int third = gold / 3;
    return {.Money = {third, cash(third)}, .SkillPoints = stars(third)};
}

}  // namespace

/// Offers without contents of their own bring resources, more than their price buys in the shop.
Ref<OfferDTO> MakeOffer(const Call& call, const InAppPurchase& purchase) {
    constexpr double goldForDollar = 150;
    const Ref<OfferDTO> offer = New<OfferDTO>();
    offer->Id = offer->PackId = purchase.OfferContent;
    const auto contents = std::ranges::find(ContentOffers(), offer->Id, &ContentOffer::Id);
    if (const auto* special = call.Rules.GetSpecialOfferConfig(offer->Id)) {
        offer->Type = OfferType::Special;
        offer->BannerIcon = "offerBannerVeteran";
        offer->Reward = ContentsOf(call, *special);
    } else if (contents != ContentOffers().end()) {
        offer->Type = OfferType::Content;
        offer->Reward = ContentsOf(call, *contents);
    } else {
        offer->Type = OfferType::Resource;
        offer->Reward =
            ResourcesFor(call, offer->Id, RoundToInt(purchase.PriceUSD.ToDouble() * goldForDollar));
    }
    offer->RemainingTime = IsAdvertised(*offer) ? TimeSpan::Hours(6) : TimeSpan::Days(1);
    return offer;
}

void UpdateOffers(Call& call) {
    for (const Ref<OfferDTO>& offer : call.Player.OfferProgress->Offers)
        for (const InAppPurchase& each : call.Rules.GetPurchases())
            if (each.OfferContent == offer->Id) offer->Reward = MakeOffer(call, each)->Reward;
}

/// Whether the player can use the offer's contents: a legendary soldier must not be in his army yet, and cards need a
/// soldier who can carry them.
static bool CanUseOffer(const Call& call, const PlayerReward& contents) {
    if (contents.SoldierClass) return !HasLegendarySoldier(call, *contents.SoldierClass);
    return std::ranges::all_of(contents.Skills, [&](const std::vector<SkillData>& card) {
        return std::ranges::any_of(call.Player.Army->Soldiers, [&](const Ref<SoldierDTO>& each) {
            return call.Rules.CanAssignSkill(each->Class, each->Level, card.front().Name);
        });
    });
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
        IsLessonLeft(call, "16-1_Conclusion"))  // the last lesson
        return;
    const auto purchases = call.Rules.GetPurchases(
        [](const InAppPurchase& each) { return each.ContentType == InAppPurchaseContentType::Offer; });
    std::vector<Ref<OfferDTO>> advertised, others;
    for (const InAppPurchase& each : purchases) {
        const Ref<OfferDTO> offer = MakeOffer(call, each);
        if (!CanUseOffer(call, offer->Reward)) continue;
        (IsAdvertised(*offer) ? advertised : others).push_back(offer);
    }
    // One of each kind, in turn. In the campaign's first stage the player gets only one at a time.
    const auto turn = std::size_t(call.Profile.OffersMade++);
    if (!advertised.empty()) progress.Offers.push_back(advertised[turn % advertised.size()]);
    if (call.Player.CampaignProgress->CurrentStage > 0 && !others.empty())
        progress.Offers.push_back(others[turn % others.size()]);
    if (progress.Offers.empty()) return;
    progress.WaitingNextOffersAt = {};
    call.Profile.HasNewOffers = true;
}

/// Identifies one purchase of a supply pack. The player may buy the same pack again before he has all parts of the
/// first.
static std::string PurchaseKey(const SupplyPackDTO& pack) {
    return Format("{0} {1}", pack.Id, pack.ActivatedAt.Ticks);
}

void RenewSupplyPacks(Call& call) {
    const auto& configs =
        call.Visit.Realm.Document->ShopProductsPresentationConfig->SupplyPacksPresentationConfig;
    std::erase_if(call.Player.SupplyPackProgress->SupplyPacks, [&](const Ref<SupplyPackDTO>& pack) {
        const auto* const config = Find(configs, &SupplyPackPresentationConfig::ProductId, pack->Id);
        if (!config) return false;  // the pack waits until the configuration has it again
        const std::string purchase = PurchaseKey(*pack);
        int& sent = call.Profile.SupplyPartsSent[purchase];
        while (sent < config->DaysCount && pack->ActivatedAt + TimeSpan::Days(sent) <= call.Now) {
            const Ref<SupplyPackPartNotificationDTO> part = New<SupplyPackPartNotificationDTO>();
            part->PackName = pack->Name;
            part->PartsCount = config->DaysCount;
            part->PartNumber = ++sent;
            part->PartReward.Money.Real = config->GoldPerDayAmount;
            call.AddToInbox(part);
        }
        return sent >= config->DaysCount && call.Profile.SupplyPartsSent.Remove(purchase);
    });
}

namespace {

Ref<OfferProgressDTO> Synchronize(Call& call) {
    // Reset before the answer is written: if it announced new offers, the client would repeat this request for ever.
    call.Profile.HasNewOffers = false;
    return call.Player.OfferProgress;
}

const EndpointTable table = {Row("PUT", "/api/shop/offers/synchronize", Synchronize)};

}  // namespace

}  // namespace kestrova::local_server
