#pragma once

#include "engine/core.h"
#include "engine/fast_forward.h"
#include "engine/ui/controls.h"

namespace kestrova::ui {

/// Covers the screen while a scene is loading or the player is being logged in.
class LoadingScreen : public PersistentSingleton<LoadingScreen> {
    COMPONENT(LoadingScreen, Component)
    FIELD(Handle<SceneObject>, View)
    FIELD(Handle<Label>, Tip)
    FIELD(Handle<Slider>, LoadingBar)

    void Created() override { View->SetActive(false); }

    void Show();  // also starts to fill the bar slowly
    void Hide();
    bool IsVisible() const { return isVisible_; }
    /// Makes Hide leave the picture on the screen until Dissolve, for a scene whose soldiers are not placed yet.
    void KeepPicture() { isPictureKept_ = true; }
    void Dissolve(float seconds);
    void SetLoadingProgress(float share) { LoadingBar->Set(share); }
    /// Fills the bar to its end. Call Hide afterwards to close the screen.
    Routine FinishLoadingBar();

private:
    void ClosePicture();
    Routine MoveBar();

    bool isVisible_ = false, isPictureKept_ = false;
    double shownAt_ = 0;  // real time in seconds
    RoutineHandle bar_;
    std::optional<FastForward> fastForward_;
};

}  // namespace kestrova::ui
