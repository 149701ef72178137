#pragma once

#include "engine/templates/fields.h"
#include "engine/templates/templates.h"
#include "engine/utilities.h"
#include "foundation/assert_utils.h"

#include <deque>

namespace kestrova {

/// Reuses the objects of one template instead of creating and destroying them. Unused objects are inactive children of
/// `root`. The object that has been unused longest is reused first.
template <class T>
class ObjectPool {
public:
    ObjectPool(Template objectPrefab, Handle<SceneObject> root)
        : objectPrefab_(std::move(objectPrefab)), root_(std::move(root)) {
        AssertUtils::NotNull(!objectPrefab_.Name.empty(), "objectComponent");
        AssertUtils::NotNull(bool(root_), "root");
    }

    Handle<T> GetObject(Handle<SceneObject> parent = {}) {
        const Handle<T> taken = Take();
        SceneObject& object = taken->Object();
        SetLayerRecursively(object, root_->Layer);
        object.SetParent(parent, Keep::World);
        object.Name = objectPrefab_.Name;
        object.SetActive(true);
        return taken;
    }
    void PlaceToPool(Handle<T> returned) {
        SceneObject& object = returned->Object();
        object.SetParent(root_, Keep::World);
        object.SetLocalPosition({0, 0, 0});
        object.SetActive(false);
        pool_.push_back(returned);
    }

private:
    Handle<T> Take() {
        while (!pool_.empty()) {
            const Handle<T> oldest = pool_.front();
            pool_.pop_front();
            if (oldest) return oldest;  // skips objects that were destroyed while in the pool
        }
        return objectPrefab_.Create<T>();
    }

    Template objectPrefab_;
    Handle<SceneObject> root_;
    std::deque<Handle<T>> pool_;
};

/// An object pool as a component. The unused objects are the children of its scene object.
class GameObjectPool : public Component {
    COMPONENT(GameObjectPool, Component)
    FIELD(Template, ObjectComponent)

    Handle<SceneObject> GetObject(Handle<SceneObject> parent = {});
    void PlaceToPool(SceneObject& object);
};

/// An effect, a bullet or a mark that CacheObjectsPool reuses.
class CacheObject : public Component {
    COMPONENT(CacheObject, Component)
    virtual void OnCreate() {}       // once, when the pool creates the object in advance
    virtual void OnInstantiate() {}  // each time the object leaves the pool
    virtual void OnRecycle() {}      // each time the object returns to the pool
};

struct PoolItem {
    RECORD(PoolItem)
    FIELD(Template, CacheObject)
    FIELD(int, PrewarmCount)
};

/// Object pools by the names of their templates. PutObject finds an object's pool by the object's name.
class CacheObjectsPool {
public:
    CacheObjectsPool(Handle<SceneObject> root, const std::vector<PoolItem>& items);

    /// Throws KeyNotFoundError if there is no pool of that name.
    Handle<CacheObject> GetObject(const std::string& name);
    /// Throws KeyNotFoundError if there is no pool of the object's name.
    void PutObject(CacheObject& object);
    void FillCache(const Template& cacheObject, int count);

private:
    ObjectPool<CacheObject>& PoolOf(const std::string& name);

    std::map<std::string, ObjectPool<CacheObject>> cache_;
    Handle<SceneObject> root_;
};

}  // namespace kestrova
