#include "ui/overlays/loading_dots.h"

#include "engine/templates/register_component.h"
#include "engine/ui/widgets.h"

namespace kestrova::ui {

REGISTER_COMPONENT(LoadingDots)

void LoadingDots::Enabled() {
    StopRoutines();
    StartRoutine([this]() -> Routine {
        for (;; co_await RealSeconds(DOTS_INTERVAL)) {
            std::string& text = Object().Get<Label>()->Text;
            if (text.ends_with("...")) text.resize(text.size() - 3);
            else text += '.';
        }
    });
}

}  // namespace kestrova::ui
