#pragma once

#include "engine/core.h"
#include "engine/ui/widgets.h"
#include "ui/show/progress.h"

namespace kestrova::ui {

/// Keeps fingers off while the game waits for the server. Only when that takes a while does the player see dots. Notices
/// lie above it: what the game waits for may itself wait for the player's answer.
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
    bool IsInputBlocked() const { return isVisible_; }

private:
    struct Reasons {
        bool IsShown = false;       // until Hide
        std::uint64_t Request = 0;  // this one and all before it
        std::vector<std::weak_ptr<const void>> Waitings;
        bool AreThereAny() const;
        void Add(const Reasons& others);
    };
    void Appear(float delay);
    void SetInputBlocked(bool isBlocked);
    Routine ShowView(float delay);

    Reasons reasons_;
    bool isVisible_ = false;
    RoutineHandle view_;
};

}  // namespace kestrova::ui
