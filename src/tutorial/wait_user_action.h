#pragma once

#include "scene/scene_object_tag.h"
#include "tutorial/tutorial_screen.h"
#include "ui/popups/popup.h"

namespace kestrova::tutorial {

using configuration::TutorialParameterName;
using configuration::TutorialStepConfig;

/// A step of a lesson in progress: the words are shown, and the player is to do one thing. What that is says its kind (see
/// wait_kinds.h). The first end counts; in that moment words, hand, sheet, lock and listeners go.
class WaitUserAction {
public:
    /// `step` and `screen` outlive it.
    WaitUserAction(const TutorialStepConfig& step, TutorialScreen& screen);
    WaitUserAction(const WaitUserAction&) = delete;
    ~WaitUserAction() { CleanUp(); }

    static bool IsAtPlaceOf(const TutorialStepConfig& step);
    bool HasEnded();  // ask once a frame: he may have done it, or be where he can no longer do it
    bool IsDone() const { return state_ == State::Done; }

    const configuration::TutorialWaitUserAction& Settings;

    // For the kinds. After the end these do nothing.

    void Complete() { End(State::Done, "OnDone"); }
    void Interrupt() { End(State::Impossible, "OnImpossibleToDo"); }  // the lesson will begin anew
    bool IsAwaiting() const { return state_ == State::Awaiting; }

    template <class... A, class F>
    void On(Event<A...>& event, F handler) {
        if (IsAwaiting()) links_ += event.Connect(std::move(handler));
    }
    template <class... A>
    void CompleteOn(Event<A...>& event) {
        On(event, [this] { Complete(); });
    }
    template <class... A>
    void InterruptOn(Event<A...>& event) {
        On(event, [this] { Interrupt(); });
    }
    void CompleteWhen(std::function<bool()> condition) { isDone_ = std::move(condition); }
    void CompleteAfter(Routine way);
    void OnTap(std::function<void()> handler);  // anywhere beside bright buttons; nothing else hears of it

    void PointAt(SceneObject& target, float height = 0);  // so far above a thing of the world
    /// At one of several that will all do.
    void PointAtOneOf(std::vector<Handle<SceneObject>> all, std::size_t chosen, float height);
    void PointAlong(SceneObject& from, SceneObject& to);
    /// Locks all but these, if the step asks for that. Whoever touches something else sees the sheet close around what
    /// he may touch.
    void Lock(const std::vector<Handle<SceneObject>>& free);

    /// None: the wait is interrupted.
    Handle<SceneObject> Tagged(scene::SceneObjectTagName tag);
    Handle<SceneObject> Tagged(TutorialParameterName parameter) {
        return Tagged(scene::SceneObjectTagName(Integer(parameter)));
    }
    /// Logs that this tag has no button, and interrupts the wait.
    void FailWithoutButton(scene::SceneObjectTagName tag);
    int Integer(TutorialParameterName parameter) const { return Settings.GetIntegerParameter(parameter); }

private:
    enum class State : std::uint8_t { Awaiting, Done, Impossible };
    void End(State state, const char* what);
    void CleanUp();
    void Touched();

    const TutorialStepConfig& step_;
    TutorialScreen& screen_;
    const char* name_ = "";
    State state_ = State::Awaiting;
    std::function<bool()> isDone_;
    Connection links_;
    RoutineHandle way_;
    std::vector<Handle<SceneObject>> targets_;
    float height_ = 0;  // at which the hand points
    bool isLocked_ = false;
    double shownAt_ = GameClock().Now;  // when he could last see what to touch, if he needs it
    Handle<ui::Popup> popup_;           // over which the lock was made
};

}  // namespace kestrova::tutorial
