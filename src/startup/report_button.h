#pragma once

#include "engine/core.h"
#include "engine/ui/controls.h"

namespace kestrova::startup {

/// A button for players to report a problem. Hidden if the server doesn't accept reports.
class ReportButton : public Component {
    COMPONENT(ReportButton, Component)
    FIELD(Handle<Button>, SendReport)

    void Created() override;
    void Enabled() override;
};

}  // namespace kestrova::startup
