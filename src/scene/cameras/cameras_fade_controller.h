#pragma once

#include "engine/singleton.h"
#include "engine/ui/widgets.h"

namespace kestrova::scene {

/// Darkens the whole picture and clears it again.
class CamerasFadeController : public LazySingleton<CamerasFadeController> {
public:
    float FadeTime = 0.5f;  // seconds from clear to dark

    Event<> FadeFinished;

    void Created() override;
    void FadeOut() { FadeTo(1); }  // into the dark
    void FadeIn() { FadeTo(0); }   // out of it; a fade under way turns back where it is
    bool IsFading() const { return isFading_; }

private:
    void FadeTo(float darkness);

    Handle<Sprite> curtain_;
    float target_ = 0;
    bool isFading_ = false;
};

}  // namespace kestrova::scene
