#pragma once

#include "battle/screens/preparation_modes.h"
#include "ui/controls/price_view.h"

namespace kestrova::battle {

/// How the player can get a unit of a consumable. Needless: the squad doesn't need it now, so the player can't buy it.
enum class Supply { InStock, ForMoney, ForVideo, Needless, UsedUp };
Supply SupplyOf(const BattlePreparationConsumableAction& consumable);

/// Opens a mode of the preparation. If the mode uses a consumable, the button shows its count or its refill price.
class BattleSetupButton : public Component, public PointerEvents {
    COMPONENT(BattleSetupButton, Component)
    FIELD(BattlePreparationMode, Mode)
    FIELD(Handle<SceneObject>, Count)
    FIELD(Handle<Label>, Value)
    FIELD(Handle<ui::PriceView>, RefillPrice)
    FIELD(Handle<SceneObject>, Video)
    FIELD(Handle<Widget>, Highlight)
    Event<BattlePreparationMode> Tapped;

    void Created() override;
    /// Hiding the button may have interrupted Leap, which scales it.
    void Enabled() override { Video->SetLocalScale(glm::vec3(1)); }
    void TapIgnored() override;
    void Show(const BattlePreparationConsumableAction& consumable, Supply supply);
};

}  // namespace kestrova::battle
