#pragma once

#include "battle/screens/preparation_modes.h"
#include "ui/controls/price_view.h"

namespace kestrova::battle {

/// How the player gets at a kind of supplies. Nobody pays for what nobody needs.
enum class Supply { InStock, ForMoney, ForVideo, Needless, UsedUp };
Supply SupplyOf(const BattleConsumable& consumable);

/// Opens a mode of the preparation. One that uses supplies shows how much is left, or what more of it costs.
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
    void Enabled() override { Video->SetLocalScale(glm::vec3(1)); }  // it may have been hidden while it leapt
    void Missed() override;
    void Show(const BattleConsumable& consumable, Supply supply);
};

}  // namespace kestrova::battle
