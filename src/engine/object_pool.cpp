#include "engine/object_pool.h"

#include "engine/templates/register_component.h"

namespace kestrova {

REGISTER_COMPONENT(GameObjectPool)
REGISTER_COMPONENT(CacheObject)
REGISTER_RECORD_IN(RecordSpace, PoolItem)

Handle<SceneObject> GameObjectPool::GetObject(Handle<SceneObject> parent) {
    const Handle<SceneObject> object =
        Object().ChildCount() ? Handle<SceneObject>(Object().Child(0)) : ObjectComponent.Create();
    SetLayerRecursively(*object, parent ? parent->Layer : Object().Layer);
    object->SetParent(parent, Keep::World);
    object->SetLocalScale({1, 1, 1});
    object->SetLocalPosition({0, 0, 0});
    object->SetActive(true);
    return object;
}

void GameObjectPool::PlaceToPool(SceneObject& object) {
    object.SetParent(Object(), Keep::World);
    object.SetLocalPosition({0, 0, 0});
    object.SetActive(false);
}

CacheObjectsPool::CacheObjectsPool(Handle<SceneObject> root, const std::vector<PoolItem>& items)
    : root_(std::move(root)) {
    for (const PoolItem& item : items) FillCache(item.CacheObject, item.PrewarmCount);
}

Handle<CacheObject> CacheObjectsPool::GetObject(const std::string& name) {
    const Handle<CacheObject> object = PoolOf(name).GetObject();
    object->OnInstantiate();
    return object;
}

void CacheObjectsPool::PutObject(CacheObject& object) {
    PoolOf(object.Object().Name).PlaceToPool(&object);
    object.OnRecycle();
}

void CacheObjectsPool::FillCache(const Template& cacheObject, int count) {
    ObjectPool<CacheObject>& pool = cache_.try_emplace(cacheObject.Name, cacheObject, root_).first->second;
    for (int i = 0; i < count; ++i) {
        const Handle<CacheObject> made = cacheObject.Create<CacheObject>(root_);
        made->Object().Name = cacheObject.Name;
        made->OnCreate();
        pool.PlaceToPool(made);
    }
}

ObjectPool<CacheObject>& CacheObjectsPool::PoolOf(const std::string& name) {
    const auto pool = cache_.find(name);
    if (pool == cache_.end()) throw KeyNotFoundError("There is no pool of " + name + ".");
    return pool->second;
}

}  // namespace kestrova
