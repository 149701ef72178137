#include "scene/scene_object_tag.h"

#include "engine/templates/register_component.h"
#include "foundation/format.h"
#include "foundation/logger.h"

namespace kestrova::scene {

REGISTER_COMPONENT(SceneObjectTag)

Handle<SceneObject> SceneObjectTag::GetObject(SceneObjectTagName tag) {
    if (const auto known = objects_.find(tag); known != objects_.end() && known->second) return known->second;
    for (const Handle<SceneObjectTag>& each : Engine::Get().FindAll<SceneObjectTag>(Inactive::Included))
        if (each->Tag == tag) return objects_[tag] = each->Object();
    Logger::LogWarning(Format("Cannot find game object with tag: {0}", tag));
    return {};
}

}  // namespace kestrova::scene
