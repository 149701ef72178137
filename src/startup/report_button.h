#pragma once

#include "engine/core.h"
#include "engine/ui/controls.h"

namespace kestrova::startup {

/// Takes players to support, when the server asks for reports. Screens that have room for it use it.
class ReportButton : public Component {
    COMPONENT(ReportButton, Component)
    FIELD(Handle<Button>, SendReport)

    void Created() override;
    void Enabled() override;
};

}  // namespace kestrova::startup
