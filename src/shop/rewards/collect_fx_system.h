#pragma once

#include "engine/core.h"
#include "engine/singleton.h"
#include "engine/templates/templates.h"
#include "foundation/game/player_resource.h"
#include "ui/sounds/audio_keys.h"

namespace kestrova::shop {

/// How many things fly for an amount: more for more, but never a swarm.
int LimitValue(int amount);

/// Things that fly from where the player took them to where they are kept.
class CollectFXSystem : public Singleton<CollectFXSystem> {
    COMPONENT(CollectFXSystem, Component)
    FIELD(Template, Item, "collect_fx")
    FIELD(Handle<SceneObject>, ChestTarget)
    FIELD(Handle<SceneObject>, SkillTarget)
    FIELD(Handle<SceneObject>, ReserveTarget)  // for cards that find no place in the arsenal
    FIELD(glm::vec2, Offset, 90.f, 70.f)       // first they swing towards the middle of the screen
    FIELD(float, Dispersion, 95)
    FIELD(float, SwingSpeed, 300)  // units a second: so they arrive one after another
    FIELD(float, Delay, 0.06f)
    FIELD(float, DiveSpeed, 1050)

    struct Flight {
        glm::vec3 From{0}, To{0};
        std::string Picture;
        int Count = 1;
        float Size = 1;
        float Duration = 1;                           // 0.5: twice as fast
        double After = 0;                             // seconds
        std::optional<ui::AudioKeys::UISfx> Sound{};  // of each of them
        std::function<void()> Arrived{};              // likewise
    };
    void Play(const Flight& flight);
    Handle<SceneObject> PlaceForCards() const;
    void PlayResource(glm::vec3 from, ResourceType type, int amount, float duration);

private:
    void Dive(SceneObject& item, const Flight& flight) const;
};

}  // namespace kestrova::shop
