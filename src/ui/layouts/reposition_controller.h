#pragma once

#include "engine/ui/layout.h"

#include <map>

namespace kestrova::ui {

/// Places all layouts below it anew, those inside others first.
class RepositionController : public Component {
    COMPONENT(RepositionController, Component)
    FIELD(bool, RepositionOnEnable, false)

    void Enabled() override;
    /// At once, or a level in each frame for contents that take their size only then.
    void Reposition(bool isInstant);

private:
    using Levels = std::vector<std::vector<Handle<Layout>>>;  // the innermost first

    static int Collect(const SceneObject& object, Levels& levels);
    static Routine Place(Levels levels, bool isInstant);

    RoutineHandle routine_;
};

}  // namespace kestrova::ui
