#include "tutorial/story/cutscene_presenter.h"

#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"

namespace kestrova::tutorial {

REGISTER_COMPONENT(CutscenePresenter)

void CutscenePresenter::Created() {
    Listen(SkipControl->Skipped, [this] {
        FadeOutCamera(SkipFadeDuration);
        isSkipped_ = true;
        CallAfter(SkipFadeDuration, [this] { Skipped.Raise(); });
    });
}

/// Does nothing after the player has skipped the cutscene: the picture stays black.
void CutscenePresenter::Fade(float darkness, float seconds) {
    if (isSkipped_) return;
    Tweens::Stop(Dark->Object());
    if (seconds <= 0) Dark->Alpha = darkness;
    else FadeTo(*Dark, darkness, {.Time = seconds, .Ease = Ease::Linear});
}

}  // namespace kestrova::tutorial
