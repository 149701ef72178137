#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "foundation/random.h"

namespace kestrova {
class ClipPlayer;
}

namespace kestrova::base {

/// The dog Tarvik. With a TapInteractiveObject, he barks when the player taps him, and looks around now and then. In
/// films, cues call his clips. After each clip he pants again.
class TutorialDog : public Component {
    COMPONENT(TutorialDog, Component)
    static constexpr float RARE_CHANCE = 0.1f;  // each second
    kestrova::Random Random;

    void Created() override;
    void Frame() override;

private:
    ClipPlayer& Clips() const;
    void Bark() const;
    void LookAround();
};

}  // namespace kestrova::base
