#include "missions/briefing/opponent_line.h"

#include "engine/templates/register_component.h"

namespace kestrova::missions {

REGISTER_COMPONENT(OpponentLine)

void OpponentLine::Created() {
    for (const auto& slot : Slots)
        Listen(slot->Selected,
               [this](const scene::SoldierSlot& selected) { SoldierSelected.Raise(*selected.Soldier()); });
}

void OpponentLine::Show(const std::vector<model::MissionEnemySummary>& enemies) {
    Object().Get<scene::SideStage>()->Show();
    Clear();
    // Without somebody in the middle they would all stand to one side of it.
    const bool hasMiddle = enemies.size() % 2 == 1;
    Line->SetLocalPosition({hasMiddle ? 0 : Step / 2, 0, 0});
    for (std::size_t i = 0; i < std::min(Slots.size(), enemies.size()); ++i)
        Slots[i]->SetSoldier(enemies[i].Soldier);
}

void OpponentLine::Hide() {
    Clear();
    Object().Get<scene::SideStage>()->Hide();
}

void OpponentLine::Clear() {
    for (const auto& slot : Slots)
        if (!slot->IsEmpty()) slot->RemoveSoldier();
}

}  // namespace kestrova::missions
