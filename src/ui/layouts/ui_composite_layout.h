#pragma once

#include "engine/ui/layout.h"

namespace kestrova::ui {

/// Several layouts as one: it is placed when the last of them is, some of which may take their time.
class UICompositeLayout : public Layout {
    COMPONENT(UICompositeLayout, Component)
    FIELD(std::vector<Handle<Layout>>, Layouts)

    void Created() override;

protected:
    void Place() override;
    bool ReportsLater() const override { return true; }

private:
    int repositionsLeft_ = 0;
};

/// Places a layout anew in every frame, or only for some time after it appeared.
class UILayoutUpdating : public Component {
    COMPONENT(UILayoutUpdating, Component)
    FIELD(Handle<Layout>, Layout)
    FIELD(float, TimeToGiveUp, -1.f)  // seconds; below 0: never

    void RestartTemporaryUpdate() { timePassed_ = 0; }
    void Enabled() override { RestartTemporaryUpdate(); }
    void LateFrame() override;

private:
    float timePassed_ = 0;
};

}  // namespace kestrova::ui
