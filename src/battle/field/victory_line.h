#pragma once

#include "battle/soldiers/animated_soldier.h"
#include "engine/singleton.h"
#include "foundation/battle/battle_info.h"
#include "records/battle_data.h"

namespace kestrova::battle {

/// After the battle, the player's soldiers stand in a row in front of the battlefield, facing the camera. They cheer or
/// hang their heads. The row's object moves along with the camera's place from wave to wave.
class VictoryLine : public Singleton<VictoryLine> {
    COMPONENT(VictoryLine, Component)
    FIELD(Handle<SceneObject>, Rig)  // parent of the camera
    FIELD(Handle<SceneObject>, Eye)
    FIELD(float, Depth, -2.7f)  // z of the row
    FIELD(float, Spacing, 0.535f)
    FIELD(Template, Light, "victory_light")
    FIELD(Template, Confetti, "confetti")
    FIELD(Template, Weapons, "result_weapons")

    /// Shows the row at once, without running. Fallen soldiers stand in it, too. If `soldiers` is empty, it shows the
    /// player's living soldiers from the battlefield.
    void Show(const std::vector<model::SoldierBattleResultData>& soldiers, BattleResult result);
    /// Shows two crossed rifles behind the banner with the result.
    void ShowCrossedRifles();
    /// Changes the curved row to a straight line, with room for a card below each soldier.
    void Straighten();
    /// Shows that the soldier at this place of the row has been healed.
    void ShowHealed(std::size_t place);

    const std::vector<Handle<AnimatedSoldier>>& Soldiers() const { return soldiers_; }
    /// The row's length divided by that of a full squad, at least 1. More than 1 if friends' soldiers stand in it, too.
    float Overlength() const { return std::max(1.f, float(count_) / SquadInfo::SoldiersLimit); }

private:
    struct View {
        float Height, Angle, Distance;
    };
    glm::vec3 PlaceOf(std::size_t index, float curve) const;
    void MoveCamera(View to, float seconds);
    void AddSoldier(const model::AbstractSoldierData& looks, WeaponName weapon, bool isDead);

    std::vector<Handle<AnimatedSoldier>> soldiers_;
    std::size_t count_ = 0;
    BattleResult result_{};
    Handle<SceneObject> weapons_;
};

}  // namespace kestrova::battle
