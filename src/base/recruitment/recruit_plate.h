#pragma once

#include "ui/controls/price_view.h"

namespace kestrova::base {

class SoldierCreationSlotView;

/// The class and the price of a recruit, above his head while the player chooses his first soldier.
class RecruitPlate : public Component {
    COMPONENT(RecruitPlate, Component)
    FIELD(Handle<Label>, ClassName)
    FIELD(Handle<ui::PriceView>, Price)
    FIELD(float, Height, 1.08f)  // units from the recruit's feet to this plate

    void Initialize(const SoldierCreationSlotView& slot);
};

}  // namespace kestrova::base
