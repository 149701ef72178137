#pragma once

#include "engine/core.h"
#include "engine/templates/templates.h"

namespace kestrova {

/// Makes those services of a list that do not live yet, so that several scenes may ask for the same ones.
class SingletonManager : public Component {
    COMPONENT(SingletonManager, Component)
    FIELD(std::vector<Template>, Singletons)  // each with a PersistentSingleton

    void Created() override;
};

}  // namespace kestrova
