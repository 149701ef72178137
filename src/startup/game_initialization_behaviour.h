#pragma once

#include "engine/core.h"
#include "engine/ui/rect.h"

namespace kestrova::startup {

/// A component that must be initialized before the game begins, e.g. for the SDK of a social network.
/// GameInitializationBehaviour finds it among its child objects.
class IGameInitComponent {
public:
    virtual ~IGameInitComponent() = default;
    virtual bool IsInitialized() const = 0;
    virtual void Initialize() = 0;
};

/// Runs first in the game: shows the splash screen, initializes all IGameInitComponents, and opens the start scene.
class GameInitializationBehaviour : public Component {
    COMPONENT(GameInitializationBehaviour, Component)
    static constexpr float FADE_INTERVAL = 0.5f;
    FIELD(Handle<Rect>, Splash)

    void FirstFrame() override;

private:
    Routine Begin();
    Routine InitializeComponents();
};

}  // namespace kestrova::startup
