#pragma once

#include "engine/object_pool.h"
#include "engine/singleton.h"
#include "foundation/random.h"
#include "ui/hints/hint.h"

namespace kestrova::ui {

/// Shows hints above objects of the 3D world. Several hints of one object appear one after the other, and spread out.
class HintController : public Singleton<HintController> {
    COMPONENT(HintController, Component)
    FIELD(Template, WorldHint)
    FIELD(float, DefaultDelayBetweenHints, 0.2f)  // seconds
    /// Scales how far hints spread. Lower it in scenes where objects stand close together.
    FIELD(float, Spread, 1.f)

    kestrova::Random Random;

    /// Shows only text if `spriteName` is empty. Does nothing in a scene without a HintController.
    static void ShowHint(SceneObject& bound, const std::string& message, const Color& color,
                         float showingTime, const std::string& spriteName = {}, float scaleModifier = 1);
    /// Ends all hints at once, e.g. when the result of a battle appears.
    static void HideAll();
    float GetHintShowingDelay(int activeHintsCount) const {
        return DefaultDelayBetweenHints * float(activeHintsCount);
    }

    void Created() override;

private:
    void Show(SceneObject& bound, Handle<Hint> hint, float showingTime, float scaleModifier);
    float DistanceToOthers(const Hint& hint, glm::vec3 place) const;
    glm::vec2 FindLanding(const SceneObject& bound, const Hint& hint, float radius, float room);

    std::optional<ObjectPool<Hint>> idle_;
    std::vector<Handle<Hint>> active_;
    Connection finished_;
};

}  // namespace kestrova::ui
