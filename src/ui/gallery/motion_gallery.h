#pragma once

#include "ui/controls/completable_progress_control.h"
#include "ui/controls/timer_control.h"
#include "ui/motion/ui_view_transition.h"

namespace kestrova::ui {

/// Shows timers, progress bars and transitions, for developers: ./play --screen GalleryMotion
class MotionGallery : public Component {
    COMPONENT(MotionGallery, Component)
    FIELD(Handle<SceneObject>, Short)
    FIELD(Handle<SceneObject>, Long)
    FIELD(Handle<UITimerControl>, Row)
    FIELD(Handle<UICompletableProgressControl>, Healing)
    FIELD(Handle<VideoAdsButton>, Video)
    FIELD(Handle<UIViewTransition>, Parts)
    FIELD(Handle<SceneObject>, Traveller)
    FIELD(Handle<SceneObject>, Route)  // its children are the points of Traveller's path
    FIELD(Handle<Button>, FreezeButton)

    void FirstFrame() override;
    void Frame() override;

private:
    void Travel();

    std::shared_ptr<const model::CompletableTimer> wound_;
};

}  // namespace kestrova::ui
