#pragma once

#include "engine/core.h"
#include "foundation/game/scene_name.h"

namespace kestrova::scene {

/// Loads scenes behind the loading screen. Always loads an empty scene first, which frees the previous one.
class SceneLoadingController : public PersistentSingleton<SceneLoadingController> {
    COMPONENT(SceneLoadingController, Component)

    Event<> SceneLoaded;  // raised when the loading screen has closed and the player sees the scene

    void Created() override;
    /// Loads a scene behind the loading screen. If another scene is still being loaded, that is cancelled.
    void LoadScene(SceneName scene);

    /// Preloads a scene: creates it inactive with all its assets, so that the next LoadScene is fast.
    void Preload(SceneName scene);

    SceneName LoadedScene() const;  // Unknown if the name isn't in SceneName, e.g. debug scenes
    bool IsStartScene() const;

private:
    static Routine Load(std::string scene);
    Routine SwitchScene(SceneName scene);

    RoutineHandle loading_;
    Handle<SceneObject> expected_;
};

}  // namespace kestrova::scene
