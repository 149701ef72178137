#include "missions/briefing/opponent_line.h"

#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "foundation/collections.h"

namespace kestrova::missions {

REGISTER_COMPONENT(OpponentLine)

static SceneObject& CameraOf(const OpponentLine& line) {
    return *line.Object().Get<scene::SideStage>()->StageCamera;
}

void OpponentLine::Created() {
    overview_ = scene::PivotInfo::Of(CameraOf(*this));
    for (const auto& slot : Slots)
        Listen(slot->Selected, [this](const scene::SoldierSlot& selected) {
            SoldierSelected.Raise(PlaceOf(selected.Object()));
        });
}

static bool IsOfTheJungle(const model::MissionEnemySummary& enemy) {
    return EnumName(enemy.Soldier.Class).ends_with("Jungle");
}

void OpponentLine::Show(const std::vector<model::MissionEnemySummary>& enemies) {
    Object().Get<scene::SideStage>()->Show();
    const bool isOnShore = std::ranges::any_of(enemies, IsOfTheJungle);
    Shore->SetActive(isOnShore);
    Outpost->SetActive(!isOnShore);
    overview_.ApplyTo(CameraOf(*this));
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

void OpponentLine::FocusOn(int place) {
    constexpr float seconds = 0.6f;
    const glm::vec3 soldier = Slots.at(std::size_t(place))->Object().World().Position;
    Tweens::Move(CameraOf(*this), soldier + CloseUp, {.Name = "Focus", .Time = seconds});
    Tweens::Turn(CameraOf(*this), glm::quat(1, 0, 0, 0), {.Name = "Focus", .Time = seconds});
}

int OpponentLine::PlaceOf(const SceneObject& slot) const {
    return FindIndex(Slots, [&](const auto& each) { return &each->Object() == &slot; });
}

std::vector<Handle<SceneObject>> OpponentLine::GetSoldiersFromLeft() const {
    std::vector<Handle<SceneObject>> row;
    for (const auto& slot : Slots)
        if (!slot->IsEmpty()) row.push_back(slot->Object());
    std::ranges::sort(row, {}, [](const auto& slot) { return slot->World().Position.x; });
    return row;
}

void OpponentLine::Clear() {
    for (const auto& slot : Slots)
        if (!slot->IsEmpty()) slot->RemoveSoldier();
}

}  // namespace kestrova::missions
