#pragma once

#include "engine/ui/rect.h"

namespace kestrova::tutorial {

/// Hides the unimportant objects (ui::GivesWay) that a tutorial message would overlap.
class HiddenByMessage {
public:
    void HideOverlapped(const Rect& words);  // `words`: the message, which must be at its final position
    void ShowAgain();

private:
    struct Hidden {
        Handle<Rect> What;
        float Alpha;
    };
    std::vector<Hidden> hidden_;
};

}  // namespace kestrova::tutorial
