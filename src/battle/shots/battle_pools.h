#pragma once

#include "battle/shots/bullet.h"
#include "engine/object_pool.h"
#include "engine/singleton.h"

#include <deque>
#include <optional>

namespace kestrova::battle {

/// Object pools for bullets and effects, filled before the first shot. Objects in use are children of this object, so
/// they disappear with it at the end of the fight. So do drones and motorbikes, which don't come from a pool.
class BattlePools : public Singleton<BattlePools> {
    COMPONENT(BattlePools, Component)
    FIELD(std::vector<PoolItem>, Items)

    void Created() override;

    /// Takes an object from the pool `name` and places it at `from`.
    template <class T>
    Handle<T> Take(const std::string& name, const Transform& from) {
        return dynamic_cast<T*>(&TakeAt(name, from));
    }
    void PutBack(CacheObject& object, double delay = 0);
    /// Returns at once; the bullet goes back to its pool when its smoke is gone.
    void Vanish(Bullet& bullet) { PutBack(bullet, bullet.Vanish()); }

    /// Shows an effect, which returns to its pool by itself.
    SceneObject& ShowEffect(const std::string& name, const Transform& at);
    /// Adds a scorch mark to the ground. Only the last 10 marks stay.
    void AddMark(const Template& mark, const Transform& at);
    void ClearMarks();  // call it when the ground disappears

private:
    CacheObject& TakeAt(const std::string& name, const Transform& at);

    std::optional<CacheObjectsPool> cache_;
    std::deque<Handle<SceneObject>> marks_;
};

}  // namespace kestrova::battle
