#pragma once

#include "engine/core.h"
#include "engine/ui/rect.h"

namespace kestrova::startup {

/// Something that must be ready before the game begins: the kits of social networks. It lies below the behaviour.
class IGameInitComponent {
public:
    virtual ~IGameInitComponent() = default;
    virtual bool IsInitialized() const = 0;
    virtual void Initialize() = 0;
};

/// The first thing that runs: shows the splash, prepares what the game needs, and opens the start scene.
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
