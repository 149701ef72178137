#pragma once

#include "engine/ui/layout.h"

#include <map>

namespace kestrova::ui {

/// Repeats all layouts on its object and the object's descendants. Nested layouts come first.
class RepositionController : public Component {
    COMPONENT(RepositionController, Component)
    FIELD(bool, RepositionOnEnable, false)

    void Enabled() override;
    /// Repeats the layouts instantly, or one nesting level per frame if the contents get their size only in the next
    /// frame.
    void Reposition(bool isInstant);

private:
    using Levels = std::vector<std::vector<Handle<Layout>>>;  // the innermost first

    static int Collect(const SceneObject& object, Levels& levels);
    static Routine Place(Levels levels, bool isInstant);

    RoutineHandle routine_;
};

}  // namespace kestrova::ui
