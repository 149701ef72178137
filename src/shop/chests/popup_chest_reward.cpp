#include "shop/chests/popup_chest_reward.h"

#include "engine/templates/register_component.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "shop/buying.h"
#include "shop/chests/chest_reward_card.h"
#include "shop/products/chest_product.h"
#include "shop/shop.h"
#include "ui/show/chests.h"
#include "ui/show/rewards.h"

namespace kestrova::shop {

REGISTER_COMPONENT(PopupChestReward)

void PopupChestReward::Created() {
    Popup::Created();
    Listen(CollectButton->Click, [this] {
        isCollected_ = true;
        Hide();
    });
    Listen(BuyButton->Object().Get<Button>()->Click, &PopupChestReward::BuyAnother);
}

void PopupChestReward::Setup(ChestQuality quality, model::ApplicableRewards rewards,
                             std::function<void(bool)> onClosed) {
    rewards_ = std::move(rewards);
    onClosed_ = std::move(onClosed);
    isCollected_ = isApplied_ = false;
    FillRows<ChestRewardCard>(*Cards, Card, rewards_,
                              [](ChestRewardCard& card, const auto& reward) { card.Show(reward->Value); });
    ShowOffer(quality);
    login_ = GameContext::Get<model::Player>().Authorization.LoginSucceeded.Connect([this] {
        isApplied_ = true;
        Hide();
    });
}

void PopupChestReward::ShowExample() {
    model::ApplicableRewards rewards;
    const auto add = [&](PlayerReward reward) {
        rewards.push_back(std::make_shared<model::ApplicableReward>(std::move(reward), [] {}));
    };
    PlayerReward gold, cash, stars;
    gold.Money.Real = 500;
    cash.Money.Virtual = 71'075;
    stars.SkillPoints = 40;
    for (const PlayerReward& each : {gold, cash, stars}) add(each);
    Setup(ChestQuality::Elite, std::move(rewards), [](bool) {});
    Show();
}

void PopupChestReward::ShowOffer(ChestQuality quality) {
    product_ = nullptr;
    for (const auto& each : GameContext::Get<Shop>().GetShopProducts(ShopProductType::Chest))
        if (const auto* const chest = dynamic_cast<const ChestProduct*>(each.get());
            !product_ && chest && chest->ChestQuality() == quality)
            product_ = each;
    BuyButton->Object().SetActive(product_ != nullptr);
    if (product_) BuyButton->Show(product_->Price());
}

void PopupChestReward::BuyAnother() {
    const auto& chest = dynamic_cast<const ChestProduct&>(*product_);
    Buy(product_, [self = Handle<PopupChestReward>(this), quality = chest.ChestQuality()] {
        if (self) {
            self->isApplied_ = true;  // the answer has brought the new balances
            self->Hide();
        }
        ui::ShowWorkbench(quality);
    });
}

void PopupChestReward::ShowCollecting() const {
    for (std::size_t i = 0; i < rewards_.size(); ++i)
        for (const PlayerRewardComponent component : GetComponents(rewards_[i]->Value))
            ui::VisualizeCollect(
                rewards_[i]->Value,
                {{.RewardComponent = component, .FxStartPosition = Cards->Child(int(i)).World().Position}});
}

void PopupChestReward::Hide() {
    if (!IsActive()) return;
    login_.Disconnect();
    if (isCollected_) ShowCollecting();
    for (const auto& reward : std::exchange(rewards_, {}))
        if (!isApplied_) reward->Apply();
    Popup::Hide();
    if (const auto onClosed = std::exchange(onClosed_, {})) onClosed(isCollected_);
}

}  // namespace kestrova::shop
