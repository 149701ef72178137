#pragma once

#include "base/rooms/appearing_object.h"
#include "engine/singleton.h"

namespace kestrova::shop {

/// The workbench in the base, where chests are opened. Until the player can get his first chest, a desk stands in its
/// place.
class WorkbenchEnvironmentManager : public Singleton<WorkbenchEnvironmentManager> {
    COMPONENT(WorkbenchEnvironmentManager, Component)
    FIELD(Handle<base::AnimatedAppearingGameObject>, Workbench)
    FIELD(Handle<SceneObject>, Desk)

    void Created() override;

    static bool IsWorkbenchAvailable();  // whether the player owns a chest or can buy one
    static bool IsWorkbenchUnlocked();

private:
    void SetupWorkbenchPlace();
    void UnlockWorkbench();
    Routine FocusOnWorkbench();
};

}  // namespace kestrova::shop
