#pragma once

#include "scene/scene_object_tag.h"
#include "tutorial/tutorial_screen.h"
#include "ui/popups/popup.h"

namespace kestrova::tutorial {

using configuration::TutorialParameterName;
using configuration::TutorialStepConfig;

/// Runs one step of a lesson: shows its message and waits for one action of the player. The kinds of actions are in
/// wait_kinds.h. When the wait ends, the message, the hand, the overlay and the input lock are removed.
class WaitUserAction {
public:
    /// `step` and `screen` must outlive this object.
    WaitUserAction(const TutorialStepConfig& step, TutorialScreen& screen);
    WaitUserAction(const WaitUserAction&) = delete;
    ~WaitUserAction() { CleanUp(); }

    static bool IsAtPlaceOf(const TutorialStepConfig& step);
    bool TryToEnd();  // call it each frame: it checks whether the action is done or has become impossible
    bool IsDone() const { return state_ == State::Done; }

    const configuration::TutorialWaitUserAction& Settings;

    // WaitKind::Start calls the following functions. They have no effect after the wait has ended.

    void Complete() { End(State::Done, "OnDone"); }
    /// Ends the lesson, because the player can't do the awaited action any more
    void Interrupt() { End(State::Impossible, "OnImpossibleToDo"); }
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
    /// `handler` is called for a tap anywhere, except on a visible button
    void OnTap(std::function<void()> handler);

    /// Lets the hand point at `target`. If the step has the parameter Time, the hand appears only after this number of
    /// seconds without a touch. `height`: for an object in the 3D world, world units above it
    void PointAt(SceneObject& target, float height = 0);
    /// Points at all[chosen], although the player may tap any object of `all`.
    void PointAtOneOf(std::vector<Handle<SceneObject>> all, std::size_t chosen, float height);
    void PointAlong(SceneObject& from, SceneObject& to);
    /// Disables input for all objects except `free`, if the step is configured so. When the player touches another
    /// object, the dark overlay closes around the target.
    void Lock(const std::vector<Handle<SceneObject>>& free);

    /// Finds the object with this tag. If there is none, interrupts the wait and returns null.
    Handle<SceneObject> FindTaggedOrInterrupt(scene::SceneObjectTagName tag);
    Handle<SceneObject> FindTaggedOrInterrupt(TutorialParameterName parameter) {
        return FindTaggedOrInterrupt(scene::SceneObjectTagName(Integer(parameter)));
    }
    /// Logs that no button has this tag, and ends the wait.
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
    float height_ = 0;  // how far above the target the hand points, in world units
    bool isLocked_ = false;
    double shownAt_ = GameClock().Now;  // when the target was last visible to the player
    Handle<ui::Popup> popup_;           // the popup that was open when input was locked
};

}  // namespace kestrova::tutorial
