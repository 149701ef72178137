#include "tutorial/wait_user_action.h"

#include "engine/input/input.h"
#include "engine/ui/ui.h"
#include "foundation/format.h"
#include "foundation/logger.h"
#include "scene/touch/composite_input_manager.h"
#include "tutorial/tutorial_location.h"
#include "tutorial/wait_kinds.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/attention.h"

namespace kestrova::tutorial {

using scene::CompositeInputManager;
using scene::SceneObjectTag;
using scene::SceneObjectTagName;

static const WaitKind* FindKind(configuration::TutorialWaitUserActionName id) {
    for (const WaitKinds* kinds : {&GeneralWaits(), &BaseWaits(), &BattleWaits(), &SkillWaits()})
        for (const WaitKind& kind : *kinds)
            if (kind.Id == id) return &kind;
    return nullptr;
}

static Handle<ui::Popup> TopPopup() {
    return ui::PopupManager::Instance() ? ui::PopupManager::TopVisiblePopup() : Handle<ui::Popup>();
}

WaitUserAction::WaitUserAction(const TutorialStepConfig& step, TutorialScreen& screen)
    : Settings(step.WaitUserAction), step_(step), screen_(screen) {
    screen_.ShowMessage(step.Message);
    const WaitKind* const kind = FindKind(Settings.Name);
    if (!kind) {
        Logger::LogWarning(Format("There is no WaitUserAction with Id {0}", EnumName(Settings.Name)));
        Complete();
        return;
    }
    name_ = kind->Name;
    Logger::Log(Format("{0} StartWait", name_), DebugGroup::TUTORIAL);
    if (IsAtPlaceOf(step_)) kind->Start(*this);
    else Interrupt();
}

bool WaitUserAction::TryToEnd() {
    // Check for completion first: the action may have led the player away from the required location, and the awaited
    // state may end before the loading screen has faded out.
    if (IsAwaiting() && isDone_ && isDone_()) Complete();
    if (!IsAwaiting()) return true;
    const bool isBusy = ui::IsPlayerBusy();
    const bool needsTarget = Settings.IsFocusOnTargetRequired && !targets_.empty();
    if (isBusy || !needsTarget || screen_.Hand->DueGesture()) shownAt_ = GameClock().Now;
    // The camera presents something to the player, e.g. a recruit. The message must not cover it.
    if (ui::MenuScreensController::IsCurrent<ui::EmptyScreen>()) screen_.HideMessage();
    if (isBusy) return false;  // don't interrupt: the player may not be at any location meanwhile
    // True if a new popup is open, which the player can't close while input is locked
    const bool isCovered = isLocked_ && TopPopup() && TopPopup() != popup_;
    // The target has disappeared, e.g. because the player has left its screen.
    constexpr double patience = 3;  // timeout in seconds, long enough for a screen to open
    const bool isLost = GameClock().Now - shownAt_ > patience;
    if (!IsAtPlaceOf(step_) || isCovered || isLost) Interrupt();
    return !IsAwaiting();
}

bool WaitUserAction::IsAtPlaceOf(const TutorialStepConfig& step) {
    const auto& places = step.WaitUserAction.RequiredLocations;
    return places.empty() || std::ranges::any_of(places, IsAt);
}

void WaitUserAction::End(State state, const char* what) {
    if (!IsAwaiting()) return;
    state_ = state;
    Logger::Log(Format("{0} {1}", name_, what), DebugGroup::TUTORIAL);
    CleanUp();
}

void WaitUserAction::CleanUp() {
    links_.Disconnect();
    way_.Stop();
    screen_.HideMessage();
    screen_.SetInputBlocked(false);
    screen_.Hand->Hide();
    screen_.Focus->Hide();
    if (std::exchange(isLocked_, false)) CompositeInputManager::Instance()->RestoreAllToPreviousState();
}

void WaitUserAction::CompleteAfter(Routine way) {
    if (!IsAwaiting()) return;
    way_ = screen_.StartRoutine([](WaitUserAction& self, Routine first) -> Routine {
        co_await first;
        self.Complete();
    }(*this, std::move(way)));
}

void WaitUserAction::OnTap(std::function<void()> handler) {
    if (!IsAwaiting()) return;
    screen_.SetInputBlocked(true);
    On(screen_.ScreenClick, [this, handler = std::move(handler)](bool isForOther) {
        // The player has tapped a button outside the message: it gets the tap after this step has ended
        if (isForOther) Complete();
        else handler();
    });
}

void WaitUserAction::PointAt(SceneObject& target, float height) { PointAtOneOf({target}, 0, height); }

void WaitUserAction::PointAtOneOf(std::vector<Handle<SceneObject>> all, std::size_t chosen, float height) {
    if (!IsAwaiting()) return;
    const bool mustWait = Settings.HasParameter(TutorialParameterName::Time);
    screen_.Hand->ShowFlashing(*all[chosen], height, mustWait ? Integer(TutorialParameterName::Time) : 0);
    targets_ = std::move(all);
    height_ = height;
}

void WaitUserAction::PointAlong(SceneObject& from, SceneObject& to) {
    if (!IsAwaiting()) return;
    targets_ = {from};      // the overlay shows the player which card to drag
    screen_.Focus->Hide();  // its hole was around the previous target
    screen_.Hand->ShowSwiping(from, to);
}

void WaitUserAction::Lock(const std::vector<Handle<SceneObject>>& free) {
    if (!IsAwaiting() || !Settings.IsDisableUIRequired) return;
    CompositeInputManager& lock = *CompositeInputManager::Instance();
    lock.DisableAll(free);
    isLocked_ = true;
    popup_ = TopPopup();
    if (Settings.IsFocusOnTargetRequired) On(lock.RequiredTouchesOverflowed, [this] { Touched(); });
}

void WaitUserAction::Touched() {
    Ui& screen = Ui::Get();
    const Handle<SceneObject> touched = screen.Pick(screen.ToUnits(Input::Touches()[0].Position));
    const bool isWrong = !touched || !screen.IsUnlocked(*touched);
    if (isWrong && !targets_.empty() && !screen_.Focus->IsShown()) screen_.Focus->FocusOn(targets_, height_);
}

Handle<SceneObject> WaitUserAction::FindTaggedOrInterrupt(SceneObjectTagName tag) {
    const Handle<SceneObject> object = SceneObjectTag::GetObject(tag);
    if (!object) FailWithoutButton(tag);
    return object;
}

void WaitUserAction::FailWithoutButton(SceneObjectTagName tag) {
    Logger::LogError(Format("Cannot find button with tag value {0}.", EnumName(tag)), DebugGroup::TUTORIAL);
    Interrupt();
}

}  // namespace kestrova::tutorial
