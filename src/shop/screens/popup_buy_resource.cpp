#include "shop/screens/popup_buy_resource.h"

#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "foundation/game/conversions.h"
#include "foundation/text_utils.h"
#include "model/player/player.h"
#include "shop/products/resource_products.h"
#include "shop/shop.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/videos.h"
#include "ui/text/loc.h"

namespace kestrova::shop {

using ui::Loc::GetFormattedTranslation, ui::Loc::GetTranslation;

REGISTER_COMPONENT(PopupBuyResource)

void PopupBuyResource::Created() {
    Popup::Created();
    Listen(YesButton->Object().Get<Button>()->Click, &PopupBuyResource::BuyForGold);
    Listen(VideoButton->Click, &PopupBuyResource::WatchVideo);
    CallEvery(1, [this] {  // a video may have been loaded meanwhile
        if (IsActive()) ShowVideoOffer();
    });
}

static std::pair<const char*, const char*> TextsOf(ResourceType resource) {
    switch (resource) {
        case ResourceType::Cash: return {"NoCashTitle", "RefillCashMessage"};
        case ResourceType::SkillPoints: {
            const bool hasLostCards = !model::ThePlayer().Army.SkillTemporaryStorage.Skills().empty();
            return {"NoStarsTitle", hasLostCards ? "SellCardsOrRefillMessage" : "RefillSkillPointsMessage"};
        }
        case ResourceType::SoldierXP: return {"NoExperienceTitle", "RefillSoldierExperienceMessage"};
        default: throw ArgumentError(Format("It's not allowed to buy resource of type {0}.", resource));
    }
}

/// The amount that the player still lacks. It may have changed since the popup was opened.
int PopupBuyResource::MissingAmount() const {
    return wanted_ - model::ThePlayer().Resources.BalanceOf(ToPriceType(resource_));
}

void PopupBuyResource::GoOnIfCovered() {
    if (const int missing = MissingAmount(); missing > 0) return ShowAmount(missing);
    Hide();
    if (onCovered_) onCovered_();
}

void PopupBuyResource::Setup(ResourceType resource, int amount, std::function<void()> onCovered) {
    const auto [title, message] = TextsOf(resource);
    resource_ = resource;
    onCovered_ = std::move(onCovered);
    SetCaption(GetTranslation("PopupConfirm", title));
    Message->Text = GetTranslation("PopupConfirm", message);
    ResourceIcon->Image = ui::GetSpriteName(resource);
    wanted_ = model::ThePlayer().Resources.BalanceOf(ToPriceType(resource)) + amount;
    ShowAmount(amount);
}

Price PopupBuyResource::GoldPrice() const {
    return Price::FromMoney(GameConfigProvider().GetResourcePrice(resource_, amount_, DayIncomeCash()));
}

void PopupBuyResource::ShowExample() {
    Setup(ResourceType::SkillPoints, 1'500, {});
    Show();
}

void PopupBuyResource::ShowAmount(int amount) {
    amount_ = amount;
    ResourceAmount->Text = InGroupsOfThree(amount);
    YesButton->Show(GoldPrice());
    ShowVideoOffer();
}

void PopupBuyResource::ShowVideoOffer() {
    const GameConfigProvider rules;
    const auto& rewards = model::ThePlayer().AdRewards;
    const int limit = resource_ == ResourceType::Cash          ? rules.GetShopCashReward(DayIncomeCash())
                      : resource_ == ResourceType::SkillPoints ? rules.GetShopStarsReward()
                                                               : rules.GetShopSoldierExperienceReward();
    videoAmount_ = std::min(limit, amount_);
    VideoButton->Object().SetActive(ui::CanShowVideoAd(Placement()));
    if (!rewards.HasAvailableAdRewardTickets())
        return VideoButton->ShowDisabled(
            GetFormattedTranslation("AdvertisementRewards", "RequiredBattlesCountText",
                                    rewards.RequiredBattlesCountForReceiptVideo()));
    VideoButton->ShowContent(videoAmount_ < amount_ ? "+" + InGroupsOfThree(videoAmount_)
                                                    : GetTranslation("PopupShop", "FreeProductPrice"));
}

void PopupBuyResource::BuyForGold() {
    // The missing amount has changed: show it with its price first.
    if (MissingAmount() != amount_) return GoOnIfCovered();
    const Price price = GoldPrice();
    Hide();
    if (!model::ThePlayer().Resources.CanCoverPrice(price)) return ui::ShowCannotCoverPriceDialog(price);
    AcquireThen(*TheShop().GetResourceAcquiringProduct(resource_, amount_), onCovered_);
}

void PopupBuyResource::WatchVideo() {
    ui::ShowRewardVideo(Placement(), {int(resource_), videoAmount_},
                        [self = Handle<PopupBuyResource>(this)](bool isRewarded) {
                            if (!self || !self->IsActive()) return;
                            if (!isRewarded) return self->ShowVideoOffer();
                            self->GoOnIfCovered();
                        });
}

void ShowCannotCoverPriceForRoomImprovementDialog(const std::string& improvement, const Price& price,
                                                  std::function<void()> onCovered) {
    const int missing = price.Amount.ToInt32() - model::ThePlayer().Resources.Money().Virtual;
    if (price.Type != PriceType::Cash || missing <= 0)
        return ui::ShowCannotCoverPriceDialog(price, std::move(onCovered));
    ui::ShowPopup<PopupBuyResource>([&](PopupBuyResource& popup) {
        popup.Setup(ResourceType::Cash, missing, std::move(onCovered));
        popup.Message->Text = GetFormattedTranslation("PopupConfirm", "RefillCashForRoomImprovementMessage",
                                                      improvement, InGroupsOfThree(price.Amount.ToInt32()));
    });
}

}  // namespace kestrova::shop

namespace kestrova::ui {

using shop::PopupBuyResource, Loc::GetTranslation;

void ShowCannotCoverPriceDialog(const Price& price, std::function<void()> onCovered) {
    const model::PlayerResources& has = model::ThePlayer().Resources;
    if (has.CanCoverPrice(price)) return;
    const ResourceType resource = ToResourceType(price.Type);
    if (resource == ResourceType::Gold) return ShowEnterShopOffer(resource);
    ShowPopup<PopupBuyResource>([&](PopupBuyResource& popup) {
        popup.Setup(resource, price.Amount.ToInt32() - has.BalanceOf(price.Type), std::move(onCovered));
    });
}

void ShowEnterShopOffer(ResourceType missing) {
    constexpr std::pair<const char*, ConfirmPopupIcon> kinds[] = {
        {"NoCoins", ConfirmPopupIcon::Gold},
        {"NoCash", ConfirmPopupIcon::Cash},
        {"NoStars", ConfirmPopupIcon::SkillPoints},
        {"NoExperience", ConfirmPopupIcon::SoldierExperience}};
    const auto& [kind, icon] = kinds[int(missing)];
    ShowActionConfirmationDialog({.Title = GetTranslation("PopupConfirm", std::string(kind) + "Title"),
                                  .Message = GetTranslation("PopupConfirm", std::string(kind) + "Message"),
                                  .ButtonText = GetTranslation("PopupConfirm", "DefaultEnterShopButton"),
                                  .Icon = icon},
                                 [missing](DialogResult result) {
                                     if (result == DialogResult::Yes) ShowShop(missing);
                                 });
}

}  // namespace kestrova::ui
