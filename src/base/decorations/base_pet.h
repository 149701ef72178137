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

/// A pose of a pet: its usual animation clip and a rare one, each with its sound.
struct PetPose {
    RECORD(PetPose)
    FIELD(std::string, Clip)
    FIELD(AudioKeys::EnvironmentSfx, Sfx)
    FIELD(std::string, RareClip)
    FIELD(AudioKeys::EnvironmentSfx, RareSfx)
    FIELD(bool, IsBusy)  // whether the pet ignores taps in this pose
};

/// An animal that lives in a room. A tap scares it away until the player comes back to its room.
class BasePet : public Component {
    COMPONENT(BasePet, Component)
    static constexpr float RARE_ANIMATION_CHANCE = 0.1f;
    static constexpr float TRY_PLAY_RARE_ANIMATION_PERIOD = 3.5f;
    FIELD(scene::MilitaryBaseCameraAnchorId, Home)
    FIELD(std::vector<PetPose>, Poses)  // the pet starts in the first pose
    /// If true, the pet starts in a random pose and changes it at each visit of the player.
    FIELD(bool, IsRestless)
    FIELD(std::vector<Handle<SceneObject>>, Places)  // one for each pose
    FIELD(Handle<SceneObject>, Body)
    FIELD(std::string, ScaredClip, "Scared")  // this clip must call Hide at its end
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
    void StopSounds() const;
    scene::TapInteractiveObject& Touch() const;
    ClipPlayer& Clips() const;

    std::size_t pose_ = 0;
    bool isResting_ = false;
};

}  // namespace kestrova::base
