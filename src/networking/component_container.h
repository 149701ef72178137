#pragma once

#include "engine/engine.h"
#include "foundation/errors.h"

#include <map>
#include <memory>
#include <typeindex>

namespace kestrova::networking {

struct InvalidComponentException : Error {
    using Error::Error;
};

/// Finds the components that create the requests to the server. Several components of one type are distinguished by a
/// key.
class ComponentContainer {
public:
    template <class Interface>
    void RegisterComponent(std::shared_ptr<Interface> component, const std::string& key = {}) {
        components_[{typeid(Interface), key}] = std::move(component);
    }
    template <class Interface>
    Interface& Get(const std::string& key = {}) const {
        const auto found = components_.find({typeid(Interface), key});
        if (found == components_.end()) ThrowMissing(ClassName(typeid(Interface)), key);
        return *static_cast<Interface*>(found->second.get());
    }

private:
    [[noreturn]] static void ThrowMissing(const std::string& name, const std::string& key) {
        if (key.empty())
            throw InvalidComponentException("Component interface " + name + " was not registered.");
        throw InvalidComponentException("Component interface " + name + " with key " + key +
                                        " was not registered.");
    }

    std::map<std::pair<std::type_index, std::string>, std::shared_ptr<void>> components_;
};

}  // namespace kestrova::networking
