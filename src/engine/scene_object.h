#pragma once

#include "engine/component.h"
#include "engine/transform.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace kestrova {

/// What stays the same when an object gets a new parent: its world pose, its local pose, or nothing, which moves the
/// object to the parent's origin.
enum class Keep { World, Local, Nothing };
enum class Inactive { Excluded, Included };

/// The argument of a call by name from an animation. It converts to the handler's parameter type.
struct CallArgument {
    float Number = 0;
    std::string Text;

    operator float() const { return Number; }
    operator int() const { return int(Number); }
    operator bool() const { return Number != 0; }
    operator const std::string&() const { return Text; }
};

/// A node of the scene: a pose, children in their order, and components.
class SceneObject : public Tracked {
public:
    std::string Name;
    std::string Tag;
    int Layer = 0;

    Handle<SceneObject> Parent() const;  // null for root objects
    void SetParent(Handle<SceneObject> parent, Keep keep);
    std::vector<SceneObject*> Children() const;  // a copy, so that a loop over it may change the hierarchy
    int ChildCount() const { return int(children_.size()); }
    SceneObject& Child(int index) const { return *children_.at(std::size_t(index)); }
    Handle<SceneObject> FindChild(
        std::string_view path) const;  // `path`: e.g. "Body/Head"; null if there is no such object
    int SiblingIndex() const;
    std::string Path() const;  // e.g. "/Battle/Squad/Trooper 3"

    const Transform& Local() const { return local_; }
    const Transform& World() const;
    std::uint32_t WorldVersion() const;  // changes whenever World() changes
    void SetLocal(const Transform& pose);
    void SetLocalPosition(glm::vec3 position) { SetLocal({position, local_.Rotation, local_.Scale}); }
    void SetLocalRotation(glm::quat rotation) { SetLocal({local_.Position, rotation, local_.Scale}); }
    void SetLocalScale(glm::vec3 scale) { SetLocal({local_.Position, local_.Rotation, scale}); }
    void SetWorld(const Transform& pose);
    void SetPosition(glm::vec3 position) { SetWorld({position, World().Rotation, World().Scale}); }
    void SetRotation(glm::quat rotation) { SetWorld({World().Position, rotation, World().Scale}); }

    void SetActive(bool active);
    /// The object's own setting, even if a parent is inactive
    bool IsActiveSelf() const { return isActiveSelf_; }
    /// Whether the object and all its parents are switched on
    bool IsActive() const { return isActive_ && isAlive_; }

    /// Adds a component. `prepare` may set its fields before Created runs.
    template <class T, class F = decltype([](T&) {})>
    T& Add(F prepare = {}) {
        T& added = static_cast<T&>(Attach(TypeOf<T>()));
        prepare(added);
        StartAdded(added);
        return added;
    }

    // T is a component's class, base class or interface. GetAbove searches the object itself, then its parents.
    // GetBelow searches the object itself, then its children at any depth, depth first.
    template <class T>
    Handle<T> Get() const {
        for (const auto& each : components_)
            if (T* found = dynamic_cast<T*>(each.get())) return found;
        return {};
    }
    template <class T>
    Handle<T> GetAbove() const {
        for (const SceneObject* each = this; each; each = each->parent_)
            if (const Handle<T> found = each->Get<T>()) return found;
        return {};
    }
    template <class T>
    Handle<T> GetBelow(Inactive inactive = Inactive::Excluded) const {
        if (inactive == Inactive::Excluded && !isActive_) return {};
        if (const Handle<T> own = Get<T>()) return own;
        for (const auto& child : children_)
            if (const Handle<T> found = child->GetBelow<T>(inactive)) return found;
        return {};
    }
    template <class T>
    std::vector<Handle<T>> GetAllBelow(Inactive inactive = Inactive::Excluded) const {
        std::vector<Handle<T>> found;
        Collect(inactive, found);
        return found;
    }
    const std::vector<std::unique_ptr<Component>>& Components() const { return components_; }

    /// Increases whenever any object's children, activity or running components change, so that caches can compare it.
    static inline std::uint32_t HierarchyVersion = 0;

    /// At once: Disabled hooks run, the object leaves its parent, its routines and connections end, its handles become
    /// null. At the end of the frame: Destroyed hooks run and the memory is freed, so the object's own functions may
    /// call this.
    void Destroy();
    void DestroyAfter(double seconds);  // game time
    void DestroyChildren();
    /// Makes the object a root object that is not destroyed when the scene changes.
    void KeepAcrossScenes();

    /// Raised when an animation calls `name`: Listen(Object().Called("ShowFlash"), &Muzzle::Show).
    Event<CallArgument>& Called(std::string_view name);

private:
    friend class Component;
    friend class Engine;

    SceneObject() = default;
    template <class T>
    void Collect(Inactive inactive, std::vector<Handle<T>>& found) const {
        if (inactive == Inactive::Excluded && !isActive_) return;
        for (const auto& each : components_)
            if (T* component = dynamic_cast<T*>(each.get())) found.push_back(component);
        for (const auto& child : children_) child->Collect(inactive, found);
    }
    Component& Attach(const ComponentType& type);
    void StartAdded(Component& component);
    void Adopt(std::unique_ptr<SceneObject> child);
    std::unique_ptr<SceneObject> Detach();
    void MoveBelow(SceneObject& parent, Keep keep);
    void InvalidateWorld();
    void RefreshActive();
    void SpreadActive(bool active, std::vector<Component*>& changed);
    /// Adds this object and its children at any depth to `all`.
    void CollectObjects(Inactive inactive, std::vector<SceneObject*>& all);

    /// A hidden root for root objects; null while the object is built or destroyed.
    SceneObject* parent_ = nullptr;
    std::vector<std::unique_ptr<SceneObject>> children_;
    std::vector<std::unique_ptr<Component>> components_;
    std::unique_ptr<std::map<std::string, Event<CallArgument>, std::less<>>> calls_;
    Transform local_;
    mutable Transform world_;
    mutable std::uint32_t worldVersion_ = 0;
    /// Whether world_ is up to date. If so, the parents' world_ is up to date, too.
    mutable bool isWorldKnown_ = false;
    bool isHiddenRoot_ = false;
    bool isActiveSelf_ = true;
    bool isActive_ = false;
    bool isLeaving_ = false;  // true while the object is being destroyed: it stays inactive then
    bool isAlive_ = true;
};

}  // namespace kestrova
