#pragma once

#include "battle/shots/bullet.h"
#include "engine/object_pool.h"
#include "engine/singleton.h"

#include <deque>
#include <optional>

namespace kestrova::battle {

/// Bullets and explosions of a battlefield, made before the first shot. While they are seen they are its children, like
/// all that flies or drives in a fight, and end with it.
class BattlePools : public Singleton<BattlePools> {
    COMPONENT(BattlePools, Component)
    FIELD(std::vector<PoolItem>, Items)

    void Created() override;

    /// A bullet, ready to fly from there.
    template <class T>
    Handle<T> Take(const std::string& name, const Transform& from) {
        return dynamic_cast<T*>(&Place(name, from));
    }
    void PutBack(CacheObject& object, double delay = 0);
    void Vanish(Bullet& bullet) { PutBack(bullet, bullet.Vanish()); }  // nobody need wait for its smoke

    /// It goes back by itself.
    SceneObject& ShowEffect(const std::string& name, const Transform& at);
    /// What explosions leave on the ground. Only the latest ones stay.
    void AddMark(const Template& mark, const Transform& at);
    void ClearMarks();  // when the ground goes

private:
    CacheObject& Place(const std::string& name, const Transform& at);

    std::optional<CacheObjectsPool> cache_;
    std::deque<Handle<SceneObject>> marks_;
};

}  // namespace kestrova::battle
