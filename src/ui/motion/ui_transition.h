#pragma once

#include "engine/core.h"

namespace kestrova::ui {

/// How a piece of the interface comes and goes. Screens ask for it and hear when it is done; how it looks is its own
/// affair.
class UITransition : public Component {
public:
    Event<> Shown, Hidden;

    virtual bool IsInProgress() const = 0;
    virtual bool IsVisible() const = 0;  // at least a little
    virtual float AnimDuration() const = 0;
    virtual void SetAnimDuration(float seconds) = 0;
    virtual void Show(bool isInstant) = 0;
    virtual void Hide(bool isInstant) = 0;
    // At once, and nobody hears of it.
    virtual void ShowImmediately() = 0;
    virtual void HideImmediately() = 0;
};

}  // namespace kestrova::ui
