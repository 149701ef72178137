#pragma once

#include "base/rooms/appearing_object.h"
#include "engine/singleton.h"

namespace kestrova::shop {

/// Where chests are opened. Until the player meets his first one a desk stands there.
class WorkbenchEnvironmentManager : public Singleton<WorkbenchEnvironmentManager> {
    COMPONENT(WorkbenchEnvironmentManager, Component)
    FIELD(Handle<base::AnimatedAppearingGameObject>, Workbench)
    FIELD(Handle<SceneObject>, Desk)

    void Created() override;

    static bool IsWorkbenchAvailable();  // there is a chest to open or to buy
    static bool IsWorkbenchUnlocked();

private:
    void SetupWorkbenchPlace();
    void UnlockWorkbench();
    Routine FocusOnWorkbench();
};

}  // namespace kestrova::shop
