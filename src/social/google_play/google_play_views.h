#pragma once

#include "engine/ui/controls.h"

namespace kestrova::social {

/// In the settings: the ways into Google Play's own screens. They are there while the player is.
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

/// In the base: a new rank has been shown there when Google Play hears of it.
class RankReporter : public Component {
    COMPONENT(RankReporter, Component)
    void FirstFrame() override;
};

}  // namespace kestrova::social
