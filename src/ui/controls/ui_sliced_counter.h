#pragma once

#include "engine/core.h"
#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// A number on a badge. With nothing to count there is no badge.
class UISlicedCounter : public Component {
    COMPONENT(UISlicedCounter, Component)
    FIELD(Handle<Label>, Number)

    void Show(int count);
};

}  // namespace kestrova::ui
