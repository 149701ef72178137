#include "battle/shots/battle_pools.h"

#include "engine/templates/register_component.h"

namespace kestrova::battle {

REGISTER_COMPONENT(BattlePools)

void BattlePools::Created() { cache_.emplace(Object(), Items); }

void BattlePools::PutBack(CacheObject& object, double delay) {
    if (delay <= 0) return cache_->PutObject(object);
    CallAfter(delay, [this, object = Handle<CacheObject>(&object)] {
        if (object) cache_->PutObject(*object);
    });
}

CacheObject& BattlePools::TakeAt(const std::string& name, const Transform& at) {
    const Handle<CacheObject> taken = cache_->GetObject(name);
    SceneObject& object = taken->Object();
    object.SetActive(false);  // restarts its trail and particles at the new place
    object.SetParent(Object(), Keep::World);
    object.SetWorld(at);
    object.SetActive(true);
    return *taken;
}

SceneObject& BattlePools::ShowEffect(const std::string& name, const Transform& at) {
    constexpr double longestEffect = 3;
    CacheObject& effect = TakeAt(name, at);
    PutBack(effect, longestEffect);
    return effect.Object();
}

void BattlePools::AddMark(const Template& mark, const Transform& at) {
    constexpr std::size_t most = 10;
    marks_.push_back(mark.CreateAt(at));
    if (marks_.size() <= most) return;
    if (marks_.front()) marks_.front()->Destroy();
    marks_.pop_front();
}

void BattlePools::ClearMarks() {
    for (const Handle<SceneObject>& each : std::exchange(marks_, {}))
        if (each) each->Destroy();
}

}  // namespace kestrova::battle
