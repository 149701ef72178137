#include "engine/singleton_manager.h"

#include "engine/templates/register_component.h"

namespace kestrova {

REGISTER_COMPONENT(SingletonManager)

void SingletonManager::Created() {
    for (const Template& each : Singletons) {
        const auto& parts = Templates::Get().Find(each.Name).Components;
        if (std::ranges::none_of(parts, [](const auto& part) { return part.Type->HasInstance(); }))
            each.Create();
    }
}

}  // namespace kestrova
