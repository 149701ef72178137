#pragma once

#include "battle/soldiers/animated_soldier.h"
#include "engine/singleton.h"
#include "foundation/battle/battle_info.h"
#include "records/battle_data.h"

namespace kestrova::battle {

/// After the last shot the player's squad stands in a row before the camera, on the ground in front of the battlefield:
/// cheering, or with hanging heads. It belongs to the place of the camera and moves with it.
class VictoryLine : public Singleton<VictoryLine> {
    COMPONENT(VictoryLine, Component)
    FIELD(Handle<SceneObject>, Rig)  // carries the camera
    FIELD(Handle<SceneObject>, Eye)
    FIELD(float, Depth, -2.7f)  // where the row stands
    FIELD(float, Spacing, 0.535f)
    FIELD(Template, Light, "victory_light")
    FIELD(Template, Confetti, "confetti")
    FIELD(Template, Weapons, "result_weapons")

    /// At once, as behind a flash. The fallen stand in the row as well. Of a battle that tells nothing of them, those who
    /// still stand.
    void Show(const std::vector<model::SoldierBattleResultData>& soldiers, BattleResult result);
    /// The two rifles behind the banner.
    void CrossWeapons();
    /// A straight line, with room for something below each man's feet.
    void Straighten();
    /// Whoever is healed holds his head up again.
    void Recover(std::size_t place);

    const std::vector<Handle<AnimatedSoldier>>& Soldiers() const { return soldiers_; }
    /// How much longer it is than a full squad: friends' soldiers may stand in it as well. At least 1.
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
