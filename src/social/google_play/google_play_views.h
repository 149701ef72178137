#pragma once

#include "engine/ui/controls.h"

namespace kestrova::social {

/// Buttons in the settings that open Google Play's own screens. They are visible while the player is logged in there.
class GooglePlayButtons : public Component {
    COMPONENT(GooglePlayButtons, Component)
    FIELD(Handle<SceneObject>, Screens)
    FIELD(Handle<Button>, LeaderboardsButton)
    FIELD(Handle<Button>, AchievementsButton)

    void Created() override;
    void Enabled() override { Refresh(); }

private:
    void Refresh() const;
};

/// Reports the player's rank to Google Play when he enters his base, where a new rank is shown first.
class RankReporter : public Component {
    COMPONENT(RankReporter, Component)
    void FirstFrame() override;
};

}  // namespace kestrova::social
