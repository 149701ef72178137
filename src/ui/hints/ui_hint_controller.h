#pragma once

#include "engine/object_pool.h"
#include "engine/singleton.h"
#include "ui/hints/ui_hint.h"
#include "ui/popups/popup.h"
#include "ui/screens/menu_screen.h"
#include "ui/show/attention.h"

namespace kestrova::ui {

/// Shows short messages below the top bar, e.g. why an action is impossible. They don't block the game. If there is no
/// room for a new message, it waits until the player has had time to read the oldest one; but it replaces a message
/// from before his last touch at once. An unread message that must make room for a popup is shown again later. Popups
/// that open by themselves wait until the player has had time to read a new message, or touches the screen.
class UIHintController : public Singleton<UIHintController> {
    COMPONENT(UIHintController, Component)
    FIELD(Template, Hint)
    FIELD(float, FinalHintHeightOffset)  // how far above this object the oldest message stands
    FIELD(float, MinOffsetBetweenHints)

    // Do nothing in a scene without a UIHintController.
    static void ShowHint(const std::string& message, const Color& color = {});
    /// Shows the message above another widget instead of below the top bar.
    static void ShowHint(SceneObject& above, const std::string& message, const Color& color, float fontSize,
                         float appearingTime = UIHint::AppearingTime,
                         float disappearingTime = UIHint::DisappearingTime);

    glm::vec2 MessagePosition() const;  // where a single message appears; screens keep this place free

    void Created() override;
    void LateFrame() override;

private:
    glm::vec2 Start() const;  // from where messages rise
    void Enqueue(UIHintWords words);
    void Show(UIHintWords words);
    void HideToMakeRoom(UIHint& hint);
    void ShowNext(int room, UIHint* oldest);  // `oldest`: the oldest message on the screen, or null
    void Finish(UIHint& hint);
    void HideOutdated();
    void DelayPopupsWhileUnread();

    std::optional<ObjectPool<UIHint>> idle_;
    std::vector<Handle<UIHint>> active_;  // the newest is the last
    std::vector<UIHintWords> waiting_;
    double nextAt_ = 0;     // earliest Clock::SeenNow at which the next message may appear
    double touchedAt_ = 0;  // Clock::SeenNow of the player's last touch
    // The screen and the topmost popup of the last frame:
    Handle<MenuScreen> screen_;
    Handle<Popup> popup_;
    Attention attention_;
    Connection finished_;
};

}  // namespace kestrova::ui
