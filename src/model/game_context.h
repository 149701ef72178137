#pragma once

#include "engine/engine.h"
#include "foundation/errors.h"

#include <map>
#include <typeindex>

namespace kestrova::model {

/// Finds the parts of the running game: GameContext::Get<Player>(). The start screen creates a new game with new parts
/// at each login, so don't keep references longer than a scene.
class GameContext {
public:
    /// Raised after a new game was created. Objects that outlive scenes must subscribe to its parts again.
    static Event<> GameChanged;

    template <class T>
    static T* Find() {
        const auto found = parts_.find(typeid(T));
        return found == parts_.end() ? nullptr : static_cast<T*>(found->second);
    }
    /// Throws InvalidOperationError if the game has no such part.
    template <class T>
    static T& Get() {
        if (T* part = Find<T>()) return *part;
        throw InvalidOperationError("The game has no " + ClassName(typeid(T)) + " now.");
    }

    /// Registers a part as long as the Entry exists. The game has an Entry for each of its parts. Tests create only
    /// those that they need.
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
