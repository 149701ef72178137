#pragma once

#include "engine/core.h"
#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// Keeps fingers off while the game waits for the server. Only when that takes a while does the player see dots.
class ProgressHUD : public PersistentSingleton<ProgressHUD> {
    COMPONENT(ProgressHUD, Component)
    FIELD(Handle<SceneObject>, Shield)  // catches every finger
    FIELD(Handle<SceneObject>, View)
    FIELD(std::vector<Handle<Sprite>>, Bullets)
    FIELD(float, FadeTime, 0.145f)
    FIELD(float, DefaultViewAppearDelay, 0.7f)  // seconds

    void Created() override;

    void Show() { Show(DefaultViewAppearDelay); }
    void Show(float delay);
    void Hide();
    bool IsInputBlocked() const { return isVisible_; }

private:
    void SetInputBlocked(bool isBlocked);
    Routine ShowView(float delay);

    bool isVisible_ = false;
    RoutineHandle view_;
};

}  // namespace kestrova::ui
