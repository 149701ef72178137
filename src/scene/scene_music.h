#pragma once

#include "engine/core.h"

namespace kestrova::scene {

/// The music of the scene that holds it.
class SceneMusic : public Component {
    COMPONENT(SceneMusic, Component)
    FIELD(std::string, Playlist)

    void FirstFrame() override;
};

}  // namespace kestrova::scene
