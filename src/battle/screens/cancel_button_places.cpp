#include "battle/screens/cancel_button_places.h"

#include "battle/field/battle_grid.h"
#include "engine/physics/collider.h"
#include "engine/ui/ui.h"

namespace kestrova::battle {

CancelButtonPlaces::CancelButtonPlaces(const Battle& battle) {
    for (const BattleSquad* const squad : {&battle.PlayerSquad(), &battle.OpponentSquad()})
        for (const auto& each : squad->AliveSoldiers()) AddSoldier(*each);
}

glm::vec3 CancelButtonPlaces::Find(const SceneObject& button, glm::vec3 start, glm::vec3 way) {
    constexpr float first = 0.25f, step = 0.05f;
    const Box touched = button.Get<Hitbox>()->LocalBox(), seen = RectOf(button)->LocalBox();
    const float length = glm::length(way);
    for (const Box& needed : {touched, seen})
        for (float ahead = first; eye_ && ahead < length; ahead += step) {
            const glm::vec3 place = start + way * (ahead / length);
            const glm::vec2 middle = OnScreen(place);
            if (!IsFree(needed + middle)) continue;
            taken_.push_back(touched + middle);
            return place;
        }
    return start + way * (first / length);
}

/// Adds the soldier's collider as it will be on his cell, even if he is still on his way there.
void CancelButtonPlaces::AddSoldier(const BattleSoldier& soldier) {
    const BattleGrid& grid = *BattleGrid::Instance();
    const Handle<BattleSoldierView> view = grid.GetAliveSoldier(soldier.Identity);
    const Handle<BoxCollider> collider = view ? view->Object().Get<BoxCollider>() : nullptr;
    if (!eye_ || !collider) return;
    const glm::vec3 middle = grid.GetCellPosition(soldier.CurrentPosition) + collider->Centre;
    Box body{OnScreen(middle), OnScreen(middle)};
    for (const float x : {-0.5f, 0.5f})
        for (const float y : {-0.5f, 0.5f})
            for (const float z : {-0.5f, 0.5f}) {
                const glm::vec2 corner = OnScreen(middle + glm::vec3(x, y, z) * collider->Size);
                body = {glm::min(body.Min, corner), glm::max(body.Max, corner)};
            }
    taken_.push_back(body);
}

glm::vec2 CancelButtonPlaces::OnScreen(glm::vec3 place) const {
    return Ui::Get().ToUnits(eye_->WorldToScreen(place));
}

bool CancelButtonPlaces::IsFree(const Box& button) const {
    return std::ranges::none_of(taken_, [&](const Box& each) {
        const glm::vec2 from = glm::max(each.Min, button.Min), to = glm::min(each.Max, button.Max);
        return from.x < to.x && from.y < to.y;
    });
}

}  // namespace kestrova::battle
