#pragma once

#include "engine/core.h"

namespace kestrova::ui {

/// The base class of animations that show and hide a part of the interface. Shown and Hidden are raised at their end.
class UITransition : public Component {
public:
    Event<> Shown, Hidden;

    virtual bool IsInProgress() const = 0;
    virtual bool IsVisible() const = 0;  // true also if only partly visible
    virtual float AnimDuration() const = 0;
    virtual void SetAnimDuration(float seconds) = 0;
    virtual void Show(bool isInstant) = 0;
    virtual void Hide(bool isInstant) = 0;
    // Show and hide without animation. They raise no event, except in UIViewTransition.
    virtual void ShowImmediately() = 0;
    virtual void HideImmediately() = 0;
};

}  // namespace kestrova::ui
