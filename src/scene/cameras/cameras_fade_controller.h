#pragma once

#include "engine/singleton.h"
#include "engine/ui/widgets.h"

namespace kestrova::scene {

/// Fades the whole screen to black and back.
class CamerasFadeController : public LazySingleton<CamerasFadeController> {
public:
    float FadeTime = 0.5f;  // seconds of a complete fade

    Event<> FadeFinished;

    void Created() override;
    void FadeOut() { FadeTo(1); }  // to black
    void FadeIn() { FadeTo(0); }   // from black; reverses a running fade
    bool IsFading() const { return isFading_; }

private:
    void FadeTo(float darkness);

    Handle<Sprite> curtain_;
    float target_ = 0;
    bool isFading_ = false;
};

}  // namespace kestrova::scene
