#pragma once

#include "engine/core.h"
#include "foundation/game/scene_name.h"

namespace kestrova::scene {

/// Leads from one place to the next, always through an empty one, behind the loading screen.
class SceneLoadingController : public PersistentSingleton<SceneLoadingController> {
    COMPONENT(SceneLoadingController, Component)

    Event<> SceneLoaded;  // the place is there, and the player sees it

    void Created() override;
    /// While another place is being loaded, the newer one counts.
    void LoadScene(SceneName scene);

    /// Somebody will soon go there. The place waits asleep with all that it needs, so that the next way is a short one.
    void Expect(SceneName scene);

    SceneName LoadedScene() const;  // Unknown: a scene that is no place of the game
    bool IsStartScene() const;

private:
    static Routine Load(std::string scene);
    Routine Lead(SceneName scene);

    RoutineHandle loading_;
    Handle<SceneObject> expected_;
};

}  // namespace kestrova::scene
