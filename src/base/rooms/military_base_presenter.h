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

/// While this lives, the thing is not drawn.
class Unseen {
public:
    explicit Unseen(const SceneObject& thing);
    Unseen(const Unseen&) = delete;
    ~Unseen();

private:
    std::vector<Handle<Renderer>> parts_;
};

/// Furnishes the rooms as far as the player has improved them, and shows him what he has bought.
class MilitaryBasePresenter : public Singleton<MilitaryBasePresenter> {
    COMPONENT(MilitaryBasePresenter, Component)
    FIELD(float, UpgradeDelay, 1)                                  // seconds until new things appear
    FIELD(Handle<AnimatedAppearingGameObject>, ArsenalExtraSlots)  // bought apart from all levels

    void Created() override;
    void FirstFrame() override { ShowParts(); }
    void LateFrame() override;

    bool IsImprovementPartVisible(const RoomImprovementPartIdentity& part) const;

private:
    void ShowParts() const;
    void Room_Upgraded(const model::RoomUpgradedEventArgs& upgrade);
    Routine Visit(RoomImprovementName improvement, Handle<AnimatedAppearingGameObject> thing,
                  std::string name, std::string gain);
    Routine VisitImprovement(RoomImprovementName improvement);
    Handle<RoomImprovementPartView> NewestPartOf(RoomImprovementName improvement) const;
    void LookClosely(RoomName room, const SceneObject& thing);
    void HideWhoStandsBetween(glm::vec3 eye, glm::vec3 thing);
    Routine PlayImprovementUpgradeAnimation(RoomImprovementName improvement, int level, float delay);

    // None: everything is there, for whoever looks at the base alone.
    const model::MilitaryBase* rooms_ = nullptr;
    std::vector<Handle<RoomImprovementPartView>> parts_;
    std::list<Unseen> hidden_;  // what stands before something new
    std::map<const SoldierSlot*, Unseen> passed_;
};

/// Locks the place beside it until the things are there that one needs in it.
class RoomImprovementSoldierSlotLock : public SoldierSlotLock {
    COMPONENT(RoomImprovementSoldierSlotLock, SoldierSlotLock)
    FIELD(std::vector<RoomImprovementPartIdentity>, RequiredImprovementParts)

    bool IsLocked() const override;
};

}  // namespace kestrova::base
