#pragma once

#include "base/rooms/room_improvement_part.h"
#include "engine/core.h"
#include "engine/templates/fields.h"
#include "engine/templates/templates.h"

namespace kestrova::base {

/// Comes with an improvement of a room, and may go with a later level of it.
class RoomImprovementPartView : public Component {
    COMPONENT(RoomImprovementPartView, Component)
    FIELD(RoomImprovementName, Improvement)
    FIELD(int, PartId)
    FIELD(int, FromLevel, 1)
    FIELD(int, ToLevel, 99)
    FIELD(Template, UpgradeEffect, "upgrade_appears")

    RoomImprovementPartIdentity ImprovementPartIdentity() const;
    bool IsPartOf(int level) const { return level >= FromLevel && level <= ToLevel; }

    void Show();
    void Hide() { Object().SetActive(false); }
    /// So that nobody misses what he has paid for.
    void Appear();
    void Disabled() override;

private:
    Routine Fall();

    std::optional<Transform> rest_;  // where it belongs, while it moves there
};

}  // namespace kestrova::base
