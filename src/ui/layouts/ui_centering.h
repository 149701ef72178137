#pragma once

#include "engine/ui/layout.h"

namespace kestrova::ui {

/// Centres a table on this object, whose widget takes the table's size.
class UICenterTable : public Layout {
    COMPONENT(UICenterTable, Component)
    FIELD(Handle<kestrova::Table>, Table)
    FIELD(bool, CenterByX, true)
    FIELD(bool, CenterByY, false)

protected:
    void Place() override;
};

/// Moves all children together, so that their common centre is on this object.
class UICenterWidgets : public Layout {
    COMPONENT(UICenterWidgets, Component)
    FIELD(bool, CenterByX, true)
    FIELD(bool, CenterByY, false)

protected:
    void Place() override;
};

}  // namespace kestrova::ui
