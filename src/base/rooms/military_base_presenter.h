#pragma once

#include "base/rooms/room_improvement_part_view.h"
#include "engine/render/renderers.h"
#include "engine/singleton.h"
#include "scene/slots/soldier_slot.h"

#include <list>
#include <map>

namespace kestrova::model {
class MilitaryBase;
struct RoomUpgradedEventArgs;
}  // namespace kestrova::model

namespace kestrova::base {

using scene::SoldierSlot;
using scene::SoldierSlotLock;

/// Makes an object invisible as long as this instance exists.
class ScopedInvisibility {
public:
    explicit ScopedInvisibility(const SceneObject& thing);
    ScopedInvisibility(const ScopedInvisibility&) = delete;
    ~ScopedInvisibility();

private:
    std::vector<Handle<Renderer>> parts_;
};

/// Shows the furniture of the rooms that belongs to their improvements' levels, and presents newly bought improvements.
class MilitaryBasePresenter : public Singleton<MilitaryBasePresenter> {
    COMPONENT(MilitaryBasePresenter, Component)
    FIELD(float, UpgradeDelay, 1)  // seconds until newly bought objects appear
    /// Visible when the player has bought the extra slots of the arsenal, which don't depend on its level.
    FIELD(Handle<AnimatedAppearingGameObject>, ArsenalExtraSlots)

    void Created() override;
    void FirstFrame() override { ShowParts(); }
    void LateFrame() override;

    bool IsImprovementPartVisible(const RoomImprovementPartIdentity& part) const;

private:
    void ShowParts() const;
    void Room_Upgraded(const model::RoomUpgradedEventArgs& upgrade);
    Routine PresentObject(RoomImprovementName improvement, Handle<AnimatedAppearingGameObject> thing,
                          std::string name, std::string gain);
    Routine PresentImprovement(RoomImprovementName improvement);
    Handle<RoomImprovementPartView> NewestPartOf(RoomImprovementName improvement) const;
    void FlyCloseTo(RoomName room, const SceneObject& thing);
    void HideObstacles(glm::vec3 eye, glm::vec3 thing);
    Routine PlayImprovementUpgradeAnimation(RoomImprovementName improvement, int level, float delay);

    // Null if the scene was opened without the game. Then all parts are visible.
    const model::MilitaryBase* rooms_ = nullptr;
    std::vector<Handle<RoomImprovementPartView>> parts_;
    std::list<ScopedInvisibility> hidden_;  // objects that would cover a newly bought one
    std::map<const SoldierSlot*, ScopedInvisibility> passed_;
};

/// Locks the SoldierSlot on the same object until the player has bought the furniture that it needs.
class RoomImprovementSoldierSlotLock : public SoldierSlotLock {
    COMPONENT(RoomImprovementSoldierSlotLock, SoldierSlotLock)
    FIELD(std::vector<RoomImprovementPartIdentity>, RequiredImprovementParts)

    bool IsLocked() const override;
};

}  // namespace kestrova::base
