#pragma once

#include "engine/ui/layout.h"

namespace kestrova::ui {

/// Runs several layouts as one. Raises Repositioned when the last of them has finished.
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

/// Repeats a layout in every frame, until TimeToGiveUp has passed since it was enabled.
class UILayoutUpdating : public Component {
    COMPONENT(UILayoutUpdating, Component)
    FIELD(Handle<Layout>, Layout)
    FIELD(float, TimeToGiveUp, -1.f)  // seconds; a negative value: the layout is repeated forever

    void RestartTemporaryUpdate() { timePassed_ = 0; }
    void Enabled() override { RestartTemporaryUpdate(); }
    void LateFrame() override;

private:
    float timePassed_ = 0;
};

}  // namespace kestrova::ui
