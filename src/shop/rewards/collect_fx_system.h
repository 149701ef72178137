#pragma once

#include "engine/core.h"
#include "engine/singleton.h"
#include "engine/templates/templates.h"
#include "foundation/game/player_resource.h"
#include "ui/sounds/audio_keys.h"

namespace kestrova::shop {

/// How many sprites fly for an amount of a resource: the more, the larger the amount, but 15 at most.
int LimitValue(int amount);

/// The effect for collected rewards: sprites fly from the place where the player has collected them to the counter or
/// button where they are kept.
class CollectFXSystem : public Singleton<CollectFXSystem> {
    COMPONENT(CollectFXSystem, Component)
    FIELD(Template, Item, "collect_fx")
    FIELD(Handle<SceneObject>, ChestTarget)
    FIELD(Handle<SceneObject>, SkillTarget)    // used until the arsenal's button has its place
    FIELD(Handle<SceneObject>, ReserveTarget)  // for skill cards that don't fit into the arsenal
    /// Sprites first move by this offset, towards the middle of the screen.
    FIELD(glm::vec2, Offset, 90.f, 70.f)
    FIELD(float, Dispersion, 95)
    /// Speed of the first movement, in units per second. The longer a sprite's way is, the later it arrives.
    FIELD(float, SwingSpeed, 300)
    FIELD(float, Delay, 0.06f)
    FIELD(float, DiveSpeed, 1050)

    struct Flight {
        glm::vec3 From{0}, To{0};
        std::string Picture;
        int Count = 1;
        float Size = 1;
        float Duration = 1;                           // factor: 0.5 is twice as fast
        double After = 0;                             // delay in seconds
        std::optional<ui::AudioKeys::UISfx> Sound{};  // played once for each of the first three sprites
        std::function<void()> Arrived{};              // called for each sprite
    };
    void Play(const Flight& flight);
    Handle<SceneObject> TargetForCards() const;
    void PlayResource(glm::vec3 from, ResourceType type, int amount, float duration);

private:
    void FlyToTarget(SceneObject& item, const Flight& flight) const;
};

}  // namespace kestrova::shop
