#include "ui/overlays/screen_freeser.h"

#include "engine/render/rendering.h"
#include "engine/templates/templates.h"
#include "engine/ui/tweens.h"
#include "foundation/logger.h"

namespace kestrova::ui {

void ScreenFreeser::Freeze() {
    if (IsFrozen()) return Logger::LogWarning("Screen is already freezed.", DebugGroup::UI);
    capture_ = Engine::Get().Draw.Once([this] {
        shown_ = Template{"frozen_screen"}.Create<Picture>(Object());
        shown_->Texture = Texture::FromImage(Rendering::Get().Screenshot());
    });
}

void ScreenFreeser::UnFreeze() {
    capture_.Disconnect();
    if (const Handle<Picture> shown = std::exchange(shown_, {})) shown->Object().Destroy();
}

void ScreenFreeser::UnFreezeWithBlend(float blendTime) {
    if (!shown_) return UnFreeze();
    FadeTo(*shown_, 0, {.Time = blendTime, .Ease = Ease::Linear, .Done = [this] { UnFreeze(); }});
}

}  // namespace kestrova::ui
