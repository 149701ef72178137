#pragma once

#include "engine/templates/fields.h"
#include "ui/motion/ui_transition.h"

namespace kestrova::ui {

/// Shows and hides several parts of a view, each after its own delay.
class UIViewTransition : public UITransition {
    COMPONENT(UIViewTransition, Component)
    FIELD(std::vector<Handle<UITransition>>, UIParts)
    FIELD(std::vector<float>, ShowDelays)  // seconds, one for each part
    FIELD(std::vector<float>, HideDelays)

    void Created() override;  // throws ArgumentError if a part lacks a delay
    void Frame() override;

    bool IsInProgress() const override;
    bool IsVisible() const override;      // true if all parts are visible
    bool IsHidden() const;                // true if all parts are completely hidden
    float AnimDuration() const override;  // seconds of the longest part, without delays
    void SetAnimDuration(float seconds) override;
    void Show(bool isInstant) override;
    void Hide(bool isInstant) override;
    void ShowImmediately() override;
    void HideImmediately() override;

private:
    enum class Task : std::uint8_t { None, Showing, Hiding };
    void Start(Task task);
    void StartPartIfDue(std::size_t index);

    Task task_ = Task::None;
    float delayPassed_ = 0;
    std::vector<bool> isStarted_;
};

}  // namespace kestrova::ui
