#pragma once

#include "engine/ui/layout.h"

namespace kestrova::ui {

/// Keeps a table in the middle of its widget, which takes the table's size.
class UICenterTable : public Layout {
    COMPONENT(UICenterTable, Component)
    FIELD(Handle<kestrova::Table>, Table)
    FIELD(bool, CenterByX, true)
    FIELD(bool, CenterByY, false)

protected:
    void Place() override;
};

/// Shifts all children together until they surround the object.
class UICenterWidgets : public Layout {
    COMPONENT(UICenterWidgets, Component)
    FIELD(bool, CenterByX, true)
    FIELD(bool, CenterByY, false)

protected:
    void Place() override;
};

}  // namespace kestrova::ui
