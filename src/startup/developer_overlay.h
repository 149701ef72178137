#pragma once

#include "engine/core.h"
#include "engine/ui/controls.h"

namespace kestrova::startup {

/// Shows developers the frame time, the scene's objects and the log. F1 shows and hides it in development builds.
class DeveloperOverlay : public Component {
    COMPONENT(DeveloperOverlay, Component)
    FIELD(Handle<SceneObject>, Window)
    FIELD(Handle<Label>, Numbers)
    FIELD(Handle<Label>, Tree)
    FIELD(Handle<Label>, Log)
    FIELD(Handle<Label>, Build)
    FIELD(Handle<Button>, Relogin)
    FIELD(Handle<Button>, DeleteToken)          // to test how the game handles an expired session
    FIELD(std::vector<Handle<Button>>, Speeds)  // set the speed of the game
    FIELD(std::vector<Handle<Button>>, Cutscenes)

    /// Creates the overlay, which then stays across all scenes.
    static void Add();
    void Created() override;
    void Frame() override;

private:
    void ShowNumbers();
    void ShowTree();
    void ShowLog();

    double since_ = 0;
    int frames_ = 0;
};

}  // namespace kestrova::startup
