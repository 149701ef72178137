#pragma once

#include "engine/templates/fields.h"
#include "ui/motion/ui_transition.h"

namespace kestrova::ui {

/// A view whose parts come and go one after the other, each when its delay has passed.
class UIViewTransition : public UITransition {
    COMPONENT(UIViewTransition, Component)
    FIELD(std::vector<Handle<UITransition>>, UIParts)
    FIELD(std::vector<float>, ShowDelays)  // seconds, one for each part
    FIELD(std::vector<float>, HideDelays)

    void Created() override;  // without a delay for each part: ArgumentError
    void Frame() override;

    bool IsInProgress() const override;
    bool IsVisible() const override;      // all parts are
    bool IsHidden() const;                // none is, not even a little
    float AnimDuration() const override;  // of the slowest part, without delays
    void SetAnimDuration(float seconds) override;
    void Show(bool isInstant) override;
    void Hide(bool isInstant) override;
    void ShowImmediately() override;
    void HideImmediately() override;

private:
    enum class Task : std::uint8_t { None, Showing, Hiding };
    void Start(Task task);
    void StartPart(std::size_t index);

    Task task_ = Task::None;
    float delayPassed_ = 0;
    std::vector<bool> isStarted_;
};

}  // namespace kestrova::ui
