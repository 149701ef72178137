#pragma once

#include "engine/core.h"
#include "engine/ui/widgets.h"
#include "ui/show/progress.h"

namespace kestrova::ui {

/// Keeps fingers off while the game waits for the server. Only what itself takes a while shows the player dots. They take the
/// place of messages, where they lie on nothing that he looks at. Notices lie above all this: what the game waits for may
/// itself wait for the player's answer.
class ProgressHUD : public PersistentSingleton<ProgressHUD> {
    COMPONENT(ProgressHUD, Component)
    FIELD(Handle<SceneObject>, Shield)  // catches every finger
    FIELD(Handle<SceneObject>, View)
    FIELD(std::vector<Handle<Sprite>>, Bullets)
    FIELD(float, FadeTime, 0.145f)
    FIELD(float, DefaultViewAppearDelay, 0.7f)  // seconds

    void Created() override;
    void Frame() override;

    /// Until somebody hides it. Features say what they wait for instead: ui/show/progress.h.
    void Show() { Show(DefaultViewAppearDelay); }
    void Show(float delay);
    void Hide();  // whoever waits
    void WaitForAnswer();
    void WaitFor(const Waiting& waiting, float dotsAfter);
    /// Makes room for a question to the player. What it gives goes on waiting where this stopped.
    [[nodiscard]] std::function<void()> Suspend();
    bool IsInputBlocked() const { return !reasons_.empty(); }
    bool AreDotsShown() const { return View->IsActiveSelf(); }

private:
    struct Reason {
        std::function<bool()> Holds;
        double DotsAt;  // in real time
    };
    void Add(std::function<bool()> holds, float dotsAfter);
    void End();
    void SetInputBlocked(bool isBlocked);
    Routine ShowDots();
    void HideDots();

    std::vector<Reason> reasons_;
    RoutineHandle dots_;
};

}  // namespace kestrova::ui
