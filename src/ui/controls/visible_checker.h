#pragma once

#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// A widget that draws nothing and knows whether it is seen: its child is active exactly as long.
class VisibleChecker : public Widget {
    COMPONENT(VisibleChecker, Widget)
    FIELD(Handle<SceneObject>, Child)

    void Frame() override { Child->SetActive(std::exchange(isSeen_, false)); }
    void Draw(Painter&) override { isSeen_ = true; }  // only what can be seen is drawn

private:
    bool isSeen_ = false;
};

}  // namespace kestrova::ui
