#pragma once

#include "scene/scene_object_tag.h"

#include <memory>

namespace kestrova::model {
class Soldier;
}

namespace kestrova::tutorial {

/// Finds the object with this tag and returns its component T. Null if there is no such object, or it is inactive.
template <class T>
Handle<T> FindTagged(scene::SceneObjectTagName tag) {
    const Handle<SceneObject> object = scene::SceneObjectTag::GetObject(tag);
    return object && object->IsActiveSelf() ? object->Get<T>() : Handle<T>();
}

/// The soldier whose screen is open, or null.
std::shared_ptr<model::Soldier> FindShownSoldier();

}  // namespace kestrova::tutorial
