#pragma once

#include "engine/object_pool.h"
#include "engine/singleton.h"
#include "foundation/random.h"
#include "ui/hints/hint.h"

namespace kestrova::ui {

/// Hints over things of the world. Those of one thing follow each other, and spread the more they are.
class HintController : public Singleton<HintController> {
    COMPONENT(HintController, Component)
    FIELD(Template, WorldHint)
    FIELD(float, DefaultDelayBetweenHints, 0.2f)  // seconds
    FIELD(float, Spread, 1.f)                     // less where things stand close to each other

    kestrova::Random Random;

    /// Without a sprite there is only text. A scene without hints keeps quiet.
    static void ShowHint(SceneObject& bound, const std::string& message, const Color& color,
                         float showingTime, const std::string& spriteName = {}, float scaleModifier = 1);
    /// For a moment that belongs to something else.
    static void HideAll();
    float GetHintShowingDelay(int activeHintsCount) const {
        return DefaultDelayBetweenHints * float(activeHintsCount);
    }

    void Created() override;

private:
    void Show(SceneObject& bound, Handle<Hint> hint, float showingTime, float scaleModifier);
    glm::vec2 FindLanding(const SceneObject& bound, float radius, float room);

    std::optional<ObjectPool<Hint>> idle_;
    std::vector<Handle<Hint>> active_;
    Connection finished_;
};

}  // namespace kestrova::ui
