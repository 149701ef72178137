#pragma once

#include "engine/core.h"
#include "engine/ui/controls.h"

namespace kestrova::startup {

/// What developers want to know of the running game. F1 shows and hides it in their builds.
class DeveloperOverlay : public Component {
    COMPONENT(DeveloperOverlay, Component)
    FIELD(Handle<SceneObject>, Window)
    FIELD(Handle<Label>, Numbers)
    FIELD(Handle<Label>, Tree)
    FIELD(Handle<Label>, Log)
    FIELD(Handle<Label>, Build)
    FIELD(Handle<Button>, Relogin)
    FIELD(Handle<Button>, DeleteToken)  // the next request meets a server that does not know the player
    FIELD(std::vector<Handle<Button>>, Speeds)  // how fast the game runs
    FIELD(std::vector<Handle<Button>>, Cutscenes)

    /// Makes one that stays for the whole run.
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
