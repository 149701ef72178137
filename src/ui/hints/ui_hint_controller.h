#pragma once

#include "engine/object_pool.h"
#include "engine/singleton.h"
#include "ui/hints/ui_hint.h"

namespace kestrova::ui {

/// Short messages that rise over the screen and fade: why something cannot be done, or what has just happened. They wait
/// for nobody and block nothing.
class UIHintController : public Singleton<UIHintController> {
    COMPONENT(UIHintController, Component)
    FIELD(Template, Hint)
    FIELD(float, FinalHintHeightOffset, 406)  // above this object: right under the top bar
    FIELD(float, MinOffsetBetweenHints, 46)

    // A scene without hints keeps quiet.
    static void ShowHint(const std::string& message, const Color& color = {});
    /// Over some other widget.
    static void ShowHint(SceneObject& above, const std::string& message, const Color& color, float fontSize,
                         float appearingTime = UIHint::AppearingTime,
                         float disappearingTime = UIHint::DisappearingTime);

    void Created() override;
    void Frame() override;
    void LateFrame() override;

private:
    void Show(const SceneObject& above, const std::string& message, const Color& color, UIHintMotion motion);
    void Finish(UIHint& hint);

    std::optional<ObjectPool<UIHint>> idle_;
    std::vector<Handle<UIHint>> active_;  // the newest is the last
    float lastDelay_ = 0;                 // of the newest hint, as far as it still lies ahead
    bool wasAsked_ = false;               // a popup was open
    Connection finished_;
};

}  // namespace kestrova::ui
