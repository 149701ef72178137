#pragma once

#include "engine/singleton.h"
#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// Covers the screen with a screenshot of itself, to hide what changes behind it.
class ScreenFreeser : public LazyPersistentSingleton<ScreenFreeser> {
public:
    void Freeze();  // takes the screenshot at the end of this frame
    void UnFreeze();
    void UnFreezeWithBlend(float blendTime);  // seconds
    bool IsFrozen() const { return shown_ || capture_; }

private:
    Connection capture_;  // waits until the frame is drawn
    Handle<Picture> shown_;
};

}  // namespace kestrova::ui
