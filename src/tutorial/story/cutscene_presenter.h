#pragma once

#include "engine/ui/widgets.h"
#include "ui/controls/cinematic_skip_control.h"

namespace kestrova::tutorial {

/// The overlay of a cutscene: its subtitles, fades to and from black, and the control that skips it.
class CutscenePresenter : public Component {
    COMPONENT(CutscenePresenter, Component)
    FIELD(Handle<Label>, Message)
    FIELD(Handle<Sprite>, Dark)
    FIELD(Handle<ui::CinematicSkipControl>, SkipControl)
    FIELD(float, SkipFadeDuration, 0.8f)

    Event<> Skipped;  // raised when the picture has faded to black

    void Created() override;
    void FadeInCamera(float fadeDuration) { Fade(0, fadeDuration); }   // from black
    void FadeOutCamera(float fadeDuration) { Fade(1, fadeDuration); }  // to black

private:
    void Fade(float darkness, float seconds);

    bool isSkipped_ = false;
};

}  // namespace kestrova::tutorial
