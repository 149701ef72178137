#include "scene/cameras/cameras_fade_controller.h"

#include "engine/templates/templates.h"
#include "engine/ui/tweens.h"
#include "engine/ui/ui.h"

namespace kestrova::scene {

void CamerasFadeController::Created() {
    Object().Add<UiRoot>();
    curtain_ = Template{"fade_panel"}.Create<Sprite>(Object());
}

void CamerasFadeController::FadeTo(float darkness) {
    if (isFading_ && darkness == target_) return;
    if (!isFading_) curtain_->Alpha = 1 - darkness;  // starts with the opposite state
    target_ = darkness;
    isFading_ = true;
    curtain_->Object().SetActive(true);
    const float way = std::abs(darkness - curtain_->Alpha);
    kestrova::FadeTo(*curtain_, darkness, {.Time = FadeTime * way, .Ease = Ease::Linear, .Done = [this] {
                                               curtain_->Object().SetActive(target_ > 0);
                                               isFading_ = false;
                                               FadeFinished.Raise();
                                           }});
}

}  // namespace kestrova::scene
