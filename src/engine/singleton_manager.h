#pragma once

#include "engine/core.h"
#include "engine/templates/templates.h"

namespace kestrova {

/// Creates the listed services that don't exist yet, so that several scenes may list the same ones.
class SingletonManager : public Component {
    COMPONENT(SingletonManager, Component)
    FIELD(std::vector<Template>, Singletons)  // templates of objects with a PersistentSingleton

    void Created() override;
};

}  // namespace kestrova
