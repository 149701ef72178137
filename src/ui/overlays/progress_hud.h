#pragma once

#include "engine/core.h"
#include "engine/ui/widgets.h"
#include "ui/show/progress.h"

namespace kestrova::ui {

/// Blocks the player's input while the game waits, e.g. for the server. If the game waits longer, animated dots appear
/// where short messages usually are. Notices can still be tapped, because the game may be waiting for the player's
/// answer to a notice.
class ProgressHUD : public PersistentSingleton<ProgressHUD> {
    COMPONENT(ProgressHUD, Component)
    FIELD(Handle<SceneObject>, Shield)  // catches all taps
    FIELD(Handle<SceneObject>, View)
    FIELD(std::vector<Handle<Sprite>>, Bullets)
    FIELD(float, FadeTime, 0.145f)
    FIELD(float, DefaultViewAppearDelay, 0.7f)  // seconds

    void Created() override;
    void Frame() override;

    /// Blocks input until Hide is called. Features should use the functions of ui/show/progress.h instead.
    void Show() { Show(DefaultViewAppearDelay); }
    void Show(float delay);
    void Hide();  // unblocks input, even if several callers have blocked it
    void BlockInputUntilAnswer();
    void BlockInputWhile(const Waiting& waiting, float dotsAfter);
    /// Stops blocking, so that the player can answer a question. The returned function resumes it. The wait is over if
    /// the function is destroyed without a call.
    [[nodiscard]] std::function<void()> Suspend();
    bool IsInputBlocked() const { return !reasons_.empty(); }
    bool IsWaiting() const { return IsInputBlocked() || !suspended_.expired(); }
    bool AreDotsShown() const { return View->IsActiveSelf(); }

private:
    struct Reason {
        std::function<bool()> Holds;
        double DotsAt;  // real time in seconds when the dots appear
    };
    void Add(std::function<bool()> holds, float dotsAfter);
    void End();
    void SetInputBlocked(bool isBlocked);
    Routine ShowDots();
    void HideDots();

    std::vector<Reason> reasons_;
    std::weak_ptr<const std::vector<Reason>> suspended_;  // exists while the player has to answer a question
    RoutineHandle dots_;
};

}  // namespace kestrova::ui
