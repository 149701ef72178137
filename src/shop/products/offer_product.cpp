#include "shop/products/offer_product.h"

#include "analytics/analytic_events.h"
#include "configuration/game_config_provider.h"
#include "engine/ui/ui.h"
#include "foundation/constants.h"
#include "foundation/game/conversions.h"
#include "foundation/text_utils.h"
#include "model/army/soldier_utils.h"
#include "model/player/authorized_player_prefs.h"
#include "model/player/player.h"
#include "model/shop/offer_analytics.h"
#include "platform/platform.h"
#include "shop/products/product_pictures.h"
#include "shop/products/resource_products.h"
#include "shop/shop.h"
#include "ui/controls/price_view.h"
#include "ui/show/skills.h"
#include "ui/show/soldiers.h"
#include "ui/skills/skill_icon.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"

namespace kestrova::shop {

namespace {

using Resources = std::vector<std::pair<ResourceType, int>>;

Resources ResourcesIn(const PlayerReward& reward) {
    Resources all = {{ResourceType::Cash, reward.Money.Virtual},
                     {ResourceType::SkillPoints, reward.SkillPoints},
                     {ResourceType::Gold, reward.Money.Real},
                     {ResourceType::SoldierXP, reward.SoldierXP}};
    std::erase_if(all, [](const auto& each) { return each.second == 0; });
    return all;
}

std::string GetResourceOfferIconName(const Resources& resources) {
    if (resources.size() == 3) return "ResourcePackOffer";
    switch (resources.empty() ? ResourceType::SoldierXP : resources.back().first) {
        case ResourceType::Cash: return "CashOffer";
        case ResourceType::SkillPoints: return "StarsOffer";
        case ResourceType::Gold: return "GoldOffer";
        default: return GetBiggestResourceAmountIconName(ResourceType::SoldierXP);
    }
}

}  // namespace

/// A legendary soldier, nearly as good as the best soldiers of the army.
static model::AbstractSoldierData MakeLegendarySoldier(SoldierClass legend) {
    const model::Army& army = model::ThePlayer().Army;
    return model::SoldierUtils::CreateSoldierData(
        GameConfigProvider().GenerateLegendarySoldierProfile(legend, army.GetMaxSoldierLevel(),
                                                             army.GetMaxSoldierTrainingsCount()),
        0);
}

std::optional<model::AbstractSoldierData> SoldierIn(const PlayerReward& reward) {
    if (!reward.SoldierClass) return {};
    if (IsLegendarySoldier(*reward.SoldierClass)) return MakeLegendarySoldier(*reward.SoldierClass);
    model::AbstractSoldierData soldier;
    soldier.Class = *reward.SoldierClass;
    if (reward.SoldierCustomParams) soldier.Grade = reward.SoldierCustomParams->Grade;
    for (const auto& group : reward.Skills) {
        if (group.empty()) continue;
        const int index = Constants::SoldierActiveSlotsStartIndex + int(soldier.SkillSlots.size());
        soldier.SkillSlots.push_back(std::make_shared<model::ActiveSkillSlot>(index, SlotState::Unlocked));
        soldier.SkillSlots.back()->SetSkill(std::make_shared<model::Skill>(group[0]));
    }
    return soldier;
}

std::string AmountOf(ResourceType resource, int amount) {
    const std::string text = InGroupsOfThree(amount);
    return resource == ResourceType::Gold ? WithGoldMultiplier(text) : text;
}

/// The contents of a reward, as rows of a product card.
static std::vector<ProductGood> GoodsIn(const PlayerReward& reward) {
    std::vector<ProductGood> goods;
    if (const auto soldier = reward.SoldierClass) {
        goods.push_back({GetIconName(*soldier), ui::GetSoldierClassName(*soldier)});
        if (IsLegendarySoldier(*soldier))
            goods.back().ShowInfo = [soldier] {
                ui::ShowSoldierPresentation(MakeLegendarySoldier(*soldier));
            };
    }
    for (const auto& group : reward.Skills)
        if (!group.empty())
            goods.push_back({ui::GetSpriteName(group[0].Name), ui::GetSkillName(group[0].Name),
                             [card = group[0]] { ui::ShowSkillInfo(std::make_shared<model::Skill>(card)); }});
    for (const auto& [resource, amount] : ResourcesIn(reward))
        goods.push_back({ui::GetSpriteName(resource), AmountOf(resource, amount)});
    return goods;
}

std::string OfferProduct::Name() const {
    return ui::Loc::GetTranslation("PopupProductInfo", Offer.PackId + "AdvertisementTitle");
}

bool OfferProduct::HasPictureFromServer() const { return Ui::Get().Sprites.Find(Offer.ProductIcon); }

std::string OfferProduct::Picture() const {
    if (HasPictureFromServer()) return Offer.ProductIcon;
    if (Offer.Type == OfferType::Resource) return GetResourceOfferIconName(ResourcesIn(Offer.Reward));
    const std::string soldier =
        Offer.Reward.SoldierClass ? GetSoldierIcon(*Offer.Reward.SoldierClass) : std::string();
    return Ui::Get().Sprites.NameOr(soldier, "SkillsOffer");
}

ProductLook OfferProduct::Look() const {
    ProductLook look = InAppPurchaseProduct::Look();
    look.Picture = Picture();
    look.Description = Summary();
    look.Timer = std::make_shared<SimpleTimer>(Offer.Timer);
    const Resources resources = ResourcesIn(Offer.Reward);
    const auto goods = GoodsIn(Offer.Reward);
    if (goods.size() == 1 && resources.size() == 1) {
        look.Ground = ColorOf(resources[0].first);
        look.Value = goods[0].Text;
        look.ValueIcon = goods[0].Icon;
    } else look.Goods = goods;
    return look;
}

std::string OfferProduct::Summary() const {
    return ui::Loc::GetTranslation("PopupProductInfo", Offer.PackId + "AdvertisementSummary");
}

/// Within a type, the order is: soldiers, skills, both; for resources: stars, cash, gold, experience, several
/// resources.
std::vector<int> OfferProduct::SortKey() const {
    constexpr std::array order = {ResourceType::SkillPoints, ResourceType::Cash, ResourceType::Gold,
                                  ResourceType::SoldierXP};
    const Resources resources = ResourcesIn(Offer.Reward);
    const auto resource = resources.size() == 1 ? std::ranges::find(order, resources[0].first) : order.end();
    return {int(Offer.Type), !Offer.Reward.Skills.empty(), Offer.Reward.SoldierClass.has_value(),
            int(resource - order.begin())};
}

void OfferProduct::GreetNewcomer() const {
    const auto newcomer = TheShop().PurchaseDelivery.Newcomer();
    if (!newcomer) return;
    Player().Army.GreetNewSoldier(*newcomer);
    const model::SoldierData& data = newcomer->Data();
    AnalyticLogger::LogTrooperPurchase(data.Level, data.Training->CurrentTrainingLevel, data.Grade,
                                       data.Class, {PriceType::RealCurrency, 0}, true);
}

void OfferProduct::Acquired() {
    Player().Offers.Remove(Offer.Id);  // the offer must disappear at once, or another tap would buy it again
    if (Offer.Reward.SoldierClass) GreetNewcomer();
    AnalyticLogger::LogOfferPurchased(Offer.Type == OfferType::Resource
                                          ? AnalyticLogger::OfferName::ResourceOffer
                                          : AnalyticLogger::OfferName::ContentOffer);
    model::OfferAnalytics::LogPurchased(Offer, ui::IsShopShown());
    // The offer's start was logged once. If the server makes this offer again, it's logged again.
    Platform::Get().Preferences->DeleteKey(model::AuthorizedPlayerPrefs::Key(Offer.Id));
}

}  // namespace kestrova::shop
