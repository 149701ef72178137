#pragma once

#include "engine/object_pool.h"
#include "engine/singleton.h"
#include "ui/hints/ui_hint.h"
#include "ui/show/attention.h"

namespace kestrova::ui {

/// Short messages that come and fade: why something cannot be done, or what has just happened. They wait for nobody and
/// block nothing. They hang on the rim of the top bar, one line high: everywhere else a screen may show something. Each
/// stands until it has been read, or until he taps on: then it makes room for the next. Whoever has to go before that is
/// said again. Windows that open by themselves wait until he has taken notice.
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
    void Say(UIHintWords words);
    void Show(UIHintWords words);
    void MakeRoom(UIHint& hint);
    void ShowNext(int room, UIHint* oldest);  // `oldest`: stands there, if any
    void Finish(UIHint& hint);
    void KeepAttentionToWhatIsNew();

    std::optional<ObjectPool<UIHint>> idle_;
    std::vector<Handle<UIHint>> active_;  // the newest is the last
    std::vector<UIHintWords> waiting_;
    double nextAt_ = 0;     // none comes before that
    double touchedAt_ = 0;  // the screen, by the player
    Attention attention_;
    Connection finished_;
};

}  // namespace kestrova::ui
