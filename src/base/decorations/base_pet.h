#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "engine/templates/templates.h"
#include "foundation/random.h"
#include "scene/cameras/camera_anchor.h"
#include "ui/sounds/audio_keys.h"

namespace kestrova::scene {
class TapInteractiveObject;
}
namespace kestrova {
class ClipPlayer;
}

namespace kestrova::base {

/// How a pet rests: its clip and, now and then, a rare one, each with its sound.
struct PetPose {
    RECORD(PetPose)
    FIELD(std::string, Clip)
    FIELD(AudioKeys::EnvironmentSfx, Sfx)
    FIELD(std::string, RareClip)
    FIELD(AudioKeys::EnvironmentSfx, RareSfx)
    FIELD(bool, IsBusy)  // too busy to be scared
};

/// An animal that lives in a room. A tap scares it away until the player comes back to its room.
class BasePet : public Component {
    COMPONENT(BasePet, Component)
    static constexpr float RARE_ANIMATION_CHANCE = 0.1f;
    static constexpr float TRY_PLAY_RARE_ANIMATION_PERIOD = 3.5f;
    FIELD(scene::MilitaryBaseCameraAnchorId, Home)
    FIELD(std::vector<PetPose>, Poses)  // the first one at the start
    FIELD(bool, IsRestless)             // any of them at the start, and another one at each visit
    FIELD(std::vector<Handle<SceneObject>>, Places)  // one for each pose
    FIELD(Handle<SceneObject>, Body)
    FIELD(std::string, ScaredClip, "Scared")  // calls Hide when it is gone
    FIELD(AudioKeys::EnvironmentSfx, ScaredSfx)
    FIELD(Template, VanishEffect, "dust")
    FIELD(AudioKeys::EnvironmentSfx, VanishSfx)
    kestrova::Random Random;

    void Created() override;
    void FirstFrame() override;

    bool IsHidden() const { return !Body->IsActiveSelf(); }

private:
    void Rest(std::size_t pose);
    void TryRareClip();
    void GetScared();
    void Vanish();
    void Silence() const;
    scene::TapInteractiveObject& Touch() const;
    ClipPlayer& Clips() const;

    std::size_t pose_ = 0;
    bool isResting_ = false;
};

}  // namespace kestrova::base
