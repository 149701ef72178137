#pragma once

#include "engine/object_pool.h"
#include "engine/singleton.h"
#include "ui/hints/ui_hint.h"

namespace kestrova::ui {

/// Short messages that come and fade: why something cannot be done, or what has just happened. They wait for nobody and
/// block nothing. They hang on the rim of the top bar, one line high: everywhere else a screen may show something.
class UIHintController : public Singleton<UIHintController> {
    COMPONENT(UIHintController, Component)
    FIELD(Template, Hint)
    FIELD(float, FinalHintHeightOffset)  // above this object
    FIELD(float, MinOffsetBetweenHints)

    // A scene without hints keeps quiet.
    static void ShowHint(const std::string& message, const Color& color = {});
    /// Over some other widget.
    static void ShowHint(SceneObject& above, const std::string& message, const Color& color, float fontSize,
                         float appearingTime = UIHint::AppearingTime,
                         float disappearingTime = UIHint::DisappearingTime);

    glm::vec2 Place() const;  // of a single message: no screen shows anything there

    void Created() override;
    void LateFrame() override;

private:
    glm::vec2 Start() const;  // from where messages rise
    void Show(glm::vec2 from, const std::string& message, const Color& color, UIHintMotion motion);
    void Finish(UIHint& hint);

    std::optional<ObjectPool<UIHint>> idle_;
    std::vector<Handle<UIHint>> active_;  // the newest is the last
    float lastDelay_ = 0;                 // of the newest hint, as far as it still lies ahead
    Connection finished_;
};

}  // namespace kestrova::ui
