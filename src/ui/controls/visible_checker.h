#pragma once

#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// A widget that draws nothing and knows whether it is seen: its child is active exactly as long. The cells of long lists
/// are such widgets, and get their contents when they appear.
class VisibleChecker : public Widget {
    COMPONENT(VisibleChecker, Widget)
    OPTIONAL(Handle<SceneObject>, Child)

    Event<VisibleChecker&> Appeared;

    void Frame() override;
    void Draw(Painter&) override { isDrawn_ = true; }  // only what can be seen is drawn
    bool IsSeen() const { return isSeen_; }

private:
    bool isDrawn_ = false, isSeen_ = false;
};

}  // namespace kestrova::ui
