#pragma once

#include "engine/templates/fields.h"
#include "engine/templates/templates.h"
#include "engine/utilities.h"
#include "foundation/assert_utils.h"

#include <deque>

namespace kestrova {

/// Reuses the objects of one template instead of making and destroying them. Those that wait are inactive children of
/// the root; the one that has waited longest goes first.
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
            if (oldest) return oldest;  // others were destroyed while they waited
        }
        return objectPrefab_.Create<T>();
    }

    Template objectPrefab_;
    Handle<SceneObject> root_;
    std::deque<Handle<T>> pool_;
};

/// The same for lists: its children are the objects that wait.
class GameObjectPool : public Component {
    COMPONENT(GameObjectPool, Component)
    FIELD(Template, ObjectComponent)

    Handle<SceneObject> GetObject(Handle<SceneObject> parent = {});
    void PlaceToPool(SceneObject& object);
};

/// An effect, a bullet or a mark that several owners share through named pools.
class CacheObject : public Component {
    COMPONENT(CacheObject, Component)
    virtual void OnCreate() {}       // once, when it was made ahead
    virtual void OnInstantiate() {}  // each time it is handed out
    virtual void OnRecycle() {}      // each time it comes back
};

struct PoolItem {
    RECORD(PoolItem)
    FIELD(Template, CacheObject)
    FIELD(int, PrewarmCount)
};

/// Pools by the names of their templates. An object finds its way back by its own name.
class CacheObjectsPool {
public:
    CacheObjectsPool(Handle<SceneObject> root, const std::vector<PoolItem>& items);

    Handle<CacheObject> GetObject(const std::string& name);  // without such a pool: KeyNotFoundError
    void PutObject(CacheObject& object);                     // likewise
    void FillCache(const Template& cacheObject, int count);

private:
    ObjectPool<CacheObject>& PoolOf(const std::string& name);

    std::map<std::string, ObjectPool<CacheObject>> cache_;
    Handle<SceneObject> root_;
};

}  // namespace kestrova
