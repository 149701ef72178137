#pragma once

#include "engine/ui/rect.h"

namespace kestrova::tutorial {

/// Words never cut through anything: what lies in their way, and nobody misses while somebody speaks, is out of sight.
class RoomForWords {
public:
    void Make(const Rect& words);  // which stand in their place already
    void GiveBack();

private:
    struct Hidden {
        Handle<Rect> What;
        float Alpha;
    };
    std::vector<Hidden> hidden_;
};

}  // namespace kestrova::tutorial
