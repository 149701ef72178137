#include "shop/chests/popup_chest_reward.h"

#include "engine/templates/register_component.h"
#include "engine/ui/layout.h"
#include "engine/ui/tweens.h"
#include "engine/ui/ui.h"
#include "foundation/game/chest_qualities.h"
#include "foundation/game/skill_names.h"
#include "model/player/player.h"
#include "shop/buying.h"
#include "shop/chests/chest_reward_card.h"
#include "shop/information/product_information.h"
#include "shop/shop.h"
#include "ui/rewards/card_effects.h"
#include "ui/show/chests.h"
#include "ui/show/rewards.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::shop {

REGISTER_COMPONENT(PopupChestReward)

void PopupChestReward::Created() {
    Popup::Created();
    Listen(CollectButton->Click, [this] {
        if (!std::exchange(isCollected_, true)) dealing_ = StartRoutine(Collect());
    });
    Listen(BuyButton->Object().Get<Button>()->Click, &PopupChestReward::BuyAnother);
    Listen(InfoButton->Click, [this] {
        ApplyRewards();  // the player may need them in the shop
        ShowAdvertisement(*GetProductInfo(product_), {});
    });
}

void PopupChestReward::Setup(ChestQuality quality, model::ApplicableRewards rewards,
                             std::function<void(bool)> onClosed) {
    rewards_ = std::move(rewards);
    onClosed_ = std::move(onClosed);
    isCollected_ = false;
    collected_ = 0;
    FillRows<ChestRewardCard>(*Cards, Card, rewards_,
                              [](ChestRewardCard& card, const auto& reward) { card.Show(reward->Value); });
    quality_ = quality;
    SetupProduct();
    products_ = TheShop().ProductsListUpdated.Connect([this] { SetupProduct(); });
}

void PopupChestReward::Show() {
    Popup::Show();
    dealing_ = StartRoutine(ShowCards());
}

static float ScaleFor(std::size_t cards) {
    return cards <= 3 ? 1.5f : cards == 4 ? 1.45f : cards <= 6 ? 1.12f : 0.86f;
}

/// More than six cards stand in two rows. A shorter second row is centred.
static void PlaceInRows(Grid& grid, int cards) {
    constexpr int inOneRow = 6;
    grid.PerLine = cards > inOneRow ? (cards + 1) / 2 : inOneRow;
    grid.Reposition();
    Ui::Get().Arrange();
    const float shift = grid.Cell.x / 2 * float(2 * grid.PerLine - cards);
    for (int i = grid.PerLine; i < cards; ++i) {
        SceneObject& card = grid.Object().Child(i);
        card.SetLocalPosition(card.Local().Position + glm::vec3(shift, 0, 0));
    }
}

/// The cards appear one after the other, each in a light that depends on its rarity.
Routine PopupChestReward::ShowCards() {
    constexpr float apart = 0.08f, grows = 0.16f, settles = 0.08f, largest = 1.15f;
    const float scale = ScaleFor(rewards_.size());
    Lights->DestroyChildren();
    Cards->SetLocalScale({scale, scale, 1});
    PlaceInRows(*Cards->Get<Grid>(), int(rewards_.size()));
    for (std::size_t i = 0; i < rewards_.size(); ++i) Cards->Child(int(i)).SetLocalScale(glm::vec3(0));
    for (std::size_t i = 0; i < rewards_.size(); ++i) {
        SceneObject& card = Cards->Child(int(i));
        const ui::CardEffects effects = ui::EffectsOf(rewards_[i]->Value);
        ScaleTo(card, largest, {.Time = grows, .Ease = Ease::OutCubic, .Done = [&card] {
                                    ScaleTo(card, 1, {.Time = settles});
                                }});
        const Handle<SceneObject> light = CreateObject("Light", Lights);
        light->SetPosition(card.World().Position);
        ui::ShowGlow(*light, effects, scale);
        ui::PlayBurst(card, effects);
        ui::PlaySoundOf(effects);
        ui::AudioController::PlayUISfx(ui::AudioKeys::UISfx::ChestCardNext);
        co_await Seconds(apart);
    }
}

/// One card after the other shrinks, and its reward flies to the player's counters.
Routine PopupChestReward::Collect() {
    constexpr float shrinks = 0.2f, apart = 0.1f;
    Lights->DestroyChildren();
    while (collected_ < rewards_.size()) {
        ScaleTo(Cards->Child(int(collected_)), 0, {.Time = shrinks, .Ease = Ease::InCubic});
        ShowCollecting(collected_++);
        co_await Seconds(apart);
    }
    co_await Seconds(shrinks);
    Hide();
}

void PopupChestReward::ShowExample() {
    model::ApplicableRewards rewards;
    const auto add = [&](PlayerReward reward) {
        rewards.push_back(std::make_shared<model::ApplicableReward>(std::move(reward), [] {}));
    };
    PlayerReward gold, cash;
    gold.Money.Real = 500;
    cash.Money.Virtual = 71'075;
    const SkillData laser{.Name = SkillName::WeaponLaserRifle, .Grade = SkillGrade::Legendary, .Value = 300};
    const PlayerReward card{.Skills = {{laser}}};
    for (const PlayerReward& each : {gold, cash, card}) add(each);
    Setup(ChestQuality::Elite, std::move(rewards), [](bool) {});
    Show();
}

void PopupChestReward::SetupProduct() {
    product_ = TheShop().GetChest(quality_);
    BuyButton->Object().SetActive(product_ != nullptr);
    InfoButton->Object().SetActive(product_ && HasProductInfo(*product_));
    if (!product_) return;
    const Price price = product_->Price();
    OfferPicture->Image = product_->Look().Picture;
    BuyButton->Show(price);
    BuyButton->Object().Get<Sprite>()->Image =
        price.Type == PriceType::RealCurrency ? "button_amber" : "button_steel";
}

void PopupChestReward::ApplyRewards() {
    for (const auto& reward : model::ApplicableRewards(rewards_)) reward->Apply();
}

/// Applies the opened chest's rewards first, since the player may need them to pay for the next chest.
void PopupChestReward::BuyAnother() {
    ApplyRewards();
    Buy(product_, [self = Handle<PopupChestReward>(this), quality = quality_] {
        if (self) self->Hide();
        ui::ShowWorkbench(quality);
    });
}

void PopupChestReward::ShowCollecting(std::size_t card) const {
    const PlayerReward& reward = rewards_[card]->Value;
    for (const PlayerRewardComponent component : GetComponents(reward))
        ui::VisualizeCollect(reward, {{.RewardComponent = component,
                                       .FxStartPosition = Cards->Child(int(card)).World().Position}});
}

void PopupChestReward::Hide() {
    if (!IsActive()) return;
    products_.Disconnect();
    dealing_.Stop();
    while (collected_ < rewards_.size()) ShowCollecting(collected_++);
    ApplyRewards();
    rewards_.clear();
    Popup::Hide();
    if (const auto onClosed = std::exchange(onClosed_, {})) onClosed(isCollected_);
}

}  // namespace kestrova::shop
