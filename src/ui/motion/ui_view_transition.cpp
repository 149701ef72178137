#include "ui/motion/ui_view_transition.h"

#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UIViewTransition)

void UIViewTransition::Created() {
    if (ShowDelays.size() != UIParts.size() || HideDelays.size() != UIParts.size())
        throw ArgumentError(
            "Arrays of show and hide UI elements MUST contain the same elements and the same number of each "
            "same "
            "element.");
    for (const Handle<UITransition>& part : UIParts) {
        Listen(part->Shown, [this] {
            if (IsVisible()) Shown.Raise();
        });
        Listen(part->Hidden, [this] {
            if (IsHidden()) Hidden.Raise();
        });
    }
}

void UIViewTransition::Show(bool isInstant) {
    if (!isInstant) return Start(Task::Showing);
    ShowImmediately();
    Shown.Raise();
}

void UIViewTransition::Hide(bool isInstant) {
    if (!isInstant) return Start(Task::Hiding);
    HideImmediately();
    Hidden.Raise();
}

void UIViewTransition::ShowImmediately() {
    task_ = Task::None;
    for (const Handle<UITransition>& part : UIParts) part->Show(true);
}

void UIViewTransition::HideImmediately() {
    task_ = Task::None;
    for (const Handle<UITransition>& part : UIParts) part->Hide(true);
}

void UIViewTransition::Start(Task task) {
    task_ = task;
    delayPassed_ = 0;
    isStarted_.assign(UIParts.size(), false);
}

void UIViewTransition::Frame() {
    if (task_ == Task::None) return;
    delayPassed_ += GameClock().Delta;
    for (std::size_t i = 0; i < isStarted_.size(); ++i) StartPartIfDue(i);
    if (std::ranges::find(isStarted_, false) == isStarted_.end()) task_ = Task::None;
}

void UIViewTransition::StartPartIfDue(std::size_t index) {
    const bool isShowing = task_ == Task::Showing;
    if (isStarted_[index] || (isShowing ? ShowDelays : HideDelays)[index] >= delayPassed_) return;
    isStarted_[index] = true;
    if (isShowing) UIParts[index]->Show(false);
    else UIParts[index]->Hide(false);
}

bool UIViewTransition::IsInProgress() const {
    return std::ranges::any_of(UIParts, [](const auto& part) { return part->IsInProgress(); });
}
bool UIViewTransition::IsVisible() const {
    return std::ranges::all_of(UIParts, [](const auto& part) { return part->IsVisible(); });
}
bool UIViewTransition::IsHidden() const {
    return std::ranges::none_of(UIParts,
                                [](const auto& part) { return part->IsVisible() || part->IsInProgress(); });
}

float UIViewTransition::AnimDuration() const {
    float longest = 0;
    for (const Handle<UITransition>& part : UIParts) longest = std::max(longest, part->AnimDuration());
    return longest;
}
void UIViewTransition::SetAnimDuration(float seconds) {
    for (const Handle<UITransition>& part : UIParts) part->SetAnimDuration(seconds);
}

}  // namespace kestrova::ui
