#pragma once

#include "engine/singleton.h"
#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// Holds a picture of the screen before the screen, whatever changes behind it.
class ScreenFreeser : public LazyPersistentSingleton<ScreenFreeser> {
public:
    void Freeze();  // as it stands at the end of this frame
    void UnFreeze();
    void UnFreezeWithBlend(float blendTime);  // seconds
    bool IsFrozen() const { return shown_ || capture_; }

private:
    Connection capture_;  // until the frame is drawn
    Handle<Picture> shown_;
};

}  // namespace kestrova::ui
