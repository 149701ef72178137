#include "shop/products/resource_products.h"

#include "configuration/game_config_provider.h"
#include "foundation/logger.h"
#include "foundation/rounding.h"
#include "foundation/text_utils.h"
#include "model/ask.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "networking/component_container.h"
#include "shop/products/product_pictures.h"
#include "shop/products/purchase_analytics.h"
#include "ui/controls/price_view.h"
#include "ui/show/payment.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"

namespace kestrova::shop {

using ui::Loc::GetTranslation, ui::Loc::GetFormattedTranslation;

static networking::ShopComponent& Component() {
    return GameContext::Get<networking::ComponentContainer>().Get<networking::ShopComponent>();
}

int DayIncomeCash() { return RoundToInt(model::ThePlayer().StrongBox.DayIncomeCash()); }

Color ColorOf(ResourceType resource) {
    switch (resource) {
        case ResourceType::Gold: return Color::Named("gold-ground");
        case ResourceType::Cash: return Color::Named("cash-ground");
        case ResourceType::SkillPoints: return Color::Named("star-ground");
        case ResourceType::SoldierXP: return Color::Named("xp-ground");
    }
    throw ArgumentError(Format("There is no player resource of type {0}", resource));
}

int PlayerResourceProduct::ResourceAmount() const {
    return GameConfigProvider().GetProductResourceAmount(data_, DayIncomeCash());
}
std::string PlayerResourceProduct::Name() const { return GetTranslation("ProductInfo", data_.Name); }

static std::string InWords(ResourceType resource, int amount) {
    const auto write = [amount](const char* text) {
        return GetFormattedTranslation("ProductInfo", text, InGroupsOfThree(amount));
    };
    switch (resource) {
        case ResourceType::Cash: return write("{0} cash");
        case ResourceType::SkillPoints: return write("{0} stars");
        case ResourceType::SoldierXP: return write("{0} experience");
        default: break;
    }
    Logger::LogError(Format("The player resource type {0} is not supported.", resource));
    return {};
}

ProductLook PlayerResourceProduct::Look() const {
    return {.Picture = GetResourceIconName(Id, Resource()),
            .Ground = ColorOf(Resource()),
            .Labels = data_.Labels,
            .Amount = InWords(Resource(), ResourceAmount()),
            .Back = Resource() == ResourceType::Cash ? GetTranslation("PopupShop", "CashInfo") : ""};
}

PlayerReward PlayerResourceProduct::Gain() const {
    const int amount = ResourceAmount();
    switch (Resource()) {
        case ResourceType::Gold: return {.Money = {amount, 0}};
        case ResourceType::Cash: return {.Money = {0, amount}};
        case ResourceType::SkillPoints: return {.SkillPoints = amount};
        case ResourceType::SoldierXP: return {.SoldierXP = amount};
    }
    return {};
}

std::vector<int> PlayerResourceProduct::SortKey() const { return {2, int(Resource()), 0}; }

ui::Question PlayerResourceProduct::Question() const {
    const char* const title = Resource() == ResourceType::Cash          ? "BuyCashTitle"
                              : Resource() == ResourceType::SkillPoints ? "BuyStarsTitle"
                                                                        : "BuySoldierExperienceTitle";
    return {.Title = GetTranslation("PopupConfirm", title),
            .Message = ui::GetPaymentQuestion(Name(), Price())};
}

void PlayerResourceProduct::StartAcquiring() {
    const auto receive = [this](const model::ResourceProductOperationEventArgs& answer) {
        PurchaseAnalytics::LogPackage(Resource(), data_.Name, answer);
        Player().Resources.SetResources(answer);
        AudioController::PlayUISfx(AudioKeys::GetCollectResourceSFXKey(Resource()));
        Finish(true);
    };
    if (!model::Ask(answers_, Component().BuyResourceProduct(Id), receive)) Finish(false);
}

Price AddPlayerResourceProduct::Price() const {
    return kestrova::Price::FromMoney(
        GameConfigProvider().GetResourcePrice(resource_, amount_, DayIncomeCash()));
}

void AddPlayerResourceProduct::StartAcquiring() {
    const auto receive = [this](const model::PlayerResourcesEventArgs& answer) {
        PurchaseAnalytics::LogTopUp(answer);
        Player().Resources.SetResources(answer);
        Finish(true);
    };
    if (!model::Ask(answers_, Component().BuyResource(amount_, resource_), receive)) Finish(false);
}

}  // namespace kestrova::shop
