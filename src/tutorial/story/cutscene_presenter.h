#pragma once

#include "engine/ui/widgets.h"
#include "ui/controls/cinematic_skip_control.h"

namespace kestrova::tutorial {

/// What lies over the picture of a cutscene: its lines, its darkness, and the button that skips it.
class CutscenePresenter : public Component {
    COMPONENT(CutscenePresenter, Component)
    FIELD(Handle<Label>, Message)
    FIELD(Handle<Sprite>, Dark)
    FIELD(Handle<ui::CinematicSkipControl>, SkipControl)
    FIELD(float, SkipFadeDuration, 0.8f)

    Event<> Skipped;  // and the picture is dark

    void Created() override;
    void FadeInCamera(float fadeDuration) { Fade(0, fadeDuration); }   // out of the dark
    void FadeOutCamera(float fadeDuration) { Fade(1, fadeDuration); }  // into it

private:
    void Fade(float darkness, float seconds);

    bool isSkipped_ = false;
};

}  // namespace kestrova::tutorial
