#include "battle/screens/battle_setup_button.h"

#include "engine/templates/register_component.h"
#include "engine/ui/controls.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "ui/show/videos.h"

namespace kestrova::battle {

REGISTER_COMPONENT(BattleSetupButton)

Supply SupplyOf(const BattlePreparationConsumableAction& consumable) {
    if (consumable.CanConsume()) return Supply::InStock;
    if (consumable.CanRefill()) return Supply::ForMoney;
    const auto* const player = GameContext::Find<model::Player>();
    const bool isForVideo = consumable.AvailableAdWatches > 0 && player &&
                            player->AdRewards.HasAvailableAdRewardTickets() &&
                            ui::CanShowVideoAd(AdPlacement::InBattleConsumable);
    return isForVideo ? Supply::ForVideo : Supply::UsedUp;
}

void BattleSetupButton::Created() {
    Listen(Object().Get<Button>()->Click, [this] { Tapped.Raise(Mode); });
}

void BattleSetupButton::TapIgnored() {
    RefillPrice->TapIgnored();
    ui::Leap(*Video);
}

void BattleSetupButton::Show(const BattlePreparationConsumableAction& consumable, Supply supply) {
    const char* const price = supply == Supply::ForMoney ? "Gold" : supply == Supply::ForVideo ? "Video" : "";
    const bool isRefilled = *price;
    Sprite& ground = *Object().Get<Sprite>();
    ground.Image = isRefilled ? "button_amber" : "button_steel";
    ground.IsGrey = supply == Supply::UsedUp || supply == Supply::Needless;
    Value->Text = std::to_string(consumable.Stock.CurrentCount);
    // The count may be 0 in stock: the last air strike is placed on the battlefield and can still be moved.
    Count->SetActive(supply == Supply::InStock && consumable.Stock.CurrentCount > 0);
    RefillPrice->Object().SetActive(supply == Supply::ForMoney);
    RefillPrice->Show(Price::FromMoney(consumable.RefillPrice));
    Video->SetActive(supply == Supply::ForVideo);
    Object().Get<Hitbox>()->SetPrice(price);
}

}  // namespace kestrova::battle
