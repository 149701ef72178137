#pragma once

#include "engine/singleton.h"
#include "engine/templates/templates.h"
#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// Short messages that rise over the screen and fade: why something cannot be done, or what has just happened.
class UIHintController : public Singleton<UIHintController> {
    COMPONENT(UIHintController, Component)
    FIELD(Template, Hint)
    FIELD(float, FinalHintHeightOffset, 190)  // above this object
    FIELD(float, MinOffsetBetweenHints, 44)

    /// A scene without hints keeps quiet.
    static void ShowHint(const std::string& message, const Color& color = {});

private:
    Routine Play(Handle<Label> hint);

    std::vector<Handle<Label>> shown_;  // the newest is the lowest
};

}  // namespace kestrova::ui
