#pragma once

#include "engine/core.h"
#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// A badge with a number. It is hidden at 0.
class UISlicedCounter : public Component {
    COMPONENT(UISlicedCounter, Component)
    FIELD(Handle<Label>, Number)

    void Show(int count);
};

}  // namespace kestrova::ui
