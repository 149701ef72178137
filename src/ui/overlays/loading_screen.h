#pragma once

#include "engine/core.h"
#include "engine/haste.h"
#include "engine/ui/controls.h"

namespace kestrova::ui {

/// Covers the screen while a place is loaded or the player is logged in.
class LoadingScreen : public PersistentSingleton<LoadingScreen> {
    COMPONENT(LoadingScreen, Component)
    FIELD(Handle<SceneObject>, View)
    FIELD(Handle<Label>, Tip)
    FIELD(Handle<Slider>, LoadingBar)

    void Created() override { View->SetActive(false); }

    void Show();  // the bar begins to creep
    void Hide();
    bool IsVisible() const { return isVisible_; }
    /// When it is hidden, its picture stays before a place where nobody stands yet, until it dissolves.
    void KeepPicture() { isPictureKept_ = true; }
    void Dissolve(float seconds);
    void SetLoadingProgress(float share) { LoadingBar->Set(share); }
    /// Fills the bar. The screen stays until somebody hides it.
    Routine FinishLoadingBar();

private:
    void ClosePicture();
    Routine MoveBar();

    bool isVisible_ = false, isPictureKept_ = false;
    double shownAt_ = 0;  // in real time
    RoutineHandle bar_;
    std::optional<Haste> haste_;
};

}  // namespace kestrova::ui
