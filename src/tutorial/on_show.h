#pragma once

#include "scene/scene_object_tag.h"

#include <memory>

namespace kestrova::model {
class Soldier;
}

namespace kestrova::tutorial {

/// The component of the object that bears the tag. None: there is no such object, or it is switched off.
template <class T>
Handle<T> FindTagged(scene::SceneObjectTagName tag) {
    const Handle<SceneObject> object = scene::SceneObjectTag::GetObject(tag);
    return object && object->IsActiveSelf() ? object->Get<T>() : Handle<T>();
}

/// The soldier whose file is open; null: none.
std::shared_ptr<model::Soldier> SoldierOnShow();

}  // namespace kestrova::tutorial
