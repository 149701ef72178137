#pragma once

#include "engine/engine.h"
#include "foundation/errors.h"

#include <map>
#include <typeindex>

namespace kestrova::model {

/// Where everybody finds the parts of the game that runs now: GameContext::Get<Player>(). Each login from the start
/// scene makes a new game with new parts, so keep none of them beyond a scene.
class GameContext {
public:
    /// A new game is complete. Whoever outlives scenes binds to its parts again.
    static Event<> GameChanged;

    template <class T>
    static T* Find() {
        const auto found = parts_.find(typeid(T));
        return found == parts_.end() ? nullptr : static_cast<T*>(found->second);
    }
    /// None: InvalidOperationError.
    template <class T>
    static T& Get() {
        if (T* part = Find<T>()) return *part;
        throw InvalidOperationError("The game has no " + ClassName(typeid(T)) + " now.");
    }

    /// Shows a part to everybody while it lives. The game makes one for each of its parts, a test for what it needs.
    template <class T>
    class Entry {
    public:
        explicit Entry(T& part) : part_(part) { parts_[typeid(T)] = &part; }
        Entry(const Entry&) = delete;
        Entry& operator=(const Entry&) = delete;
        ~Entry() {
            if (Find<T>() == &part_) parts_.erase(typeid(T));
        }

    private:
        T& part_;
    };

private:
    static std::map<std::type_index, void*> parts_;
};

}  // namespace kestrova::model

namespace kestrova {
using model::GameContext;
}  // namespace kestrova
