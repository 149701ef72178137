#pragma once

#include "engine/ui/controls.h"
#include "missions/mission_state.h"

namespace kestrova::missions {

/// The button of a stage of the campaign or of a daily boss. For a boss, it also shows the stars that the player has
/// won.
class StageButton : public Component {
    COMPONENT(StageButton, Component)
    FIELD(Handle<SceneObject>, Choice)
    FIELD(Handle<Sprite>, StateIcon)
    FIELD(Handle<Label>, Caption)
    OPTIONAL(std::vector<Handle<SceneObject>>, Stars)

    /// `nameKey` has {0} in place of the stage's number, which counts from 1.
    void Show(int index, CampaignMissionState state, bool isSelected, const char* nameKey, int stars = 0);
};

}  // namespace kestrova::missions
