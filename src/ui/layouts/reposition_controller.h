#pragma once

#include "engine/ui/layout.h"

#include <map>

namespace kestrova::ui {

/// Repeats all layouts at and below its object, nested ones first.
class RepositionController : public Component {
    COMPONENT(RepositionController, Component)
    FIELD(bool, RepositionOnEnable, false)

    void Enabled() override;
    /// Instantly, or one nesting level per frame, for contents that get their size only in the next frame.
    void Reposition(bool isInstant);

private:
    using Levels = std::vector<std::vector<Handle<Layout>>>;  // the innermost first

    static int Collect(const SceneObject& object, Levels& levels);
    static Routine Place(Levels levels, bool isInstant);

    RoutineHandle routine_;
};

}  // namespace kestrova::ui
