#pragma once

#include "engine/core.h"
#include "engine/ui/widgets.h"
#include "foundation/game/player_resource.h"

namespace kestrova::ui {

/// An amount of a resource beside its icon.
class ResourceView : public Component {
    COMPONENT(ResourceView, Component)
    FIELD(Handle<Label>, Amount)
    OPTIONAL(Handle<Sprite>, Icon)
    FIELD(float, PriceIconSizeFactor, 0.8f)

    void ShowResource(ResourceType type, int amount);
};

}  // namespace kestrova::ui
