#include "ui/controls/game_objects_switcher.h"

#include "engine/input/gestures.h"
#include "engine/templates/register_component.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/ui.h"
#include "ui/popups/open_popups.h"
#include "ui/skills/skill_view.h"

namespace kestrova::ui {

REGISTER_COMPONENT(SwitcherArrows)
REGISTER_COMPONENT(GameObjectsSwitcher)
REGISTER_COMPONENT(StringSwitcher)

void SwitcherArrows::Created() {
    Listen(LeftArrow->Click, [this] { MoveBackward(); });
    Listen(RightArrow->Click, [this] { MoveForward(); });
}

void SwitcherArrows::Enabled() {
    if (!FollowsSwipes) return;
    ListenWhileEnabled(SingleFingerGestures::Pressed, [this](glm::vec2 pixels) {
        const Handle<SceneObject> met = Ui::Get().Pick(Ui::Get().ToUnits(pixels));
        isTaken_ = met && (met->GetAbove<ScrollView>() || met->Get<SkillView>());
    });
    ListenWhileEnabled(SingleFingerGestures::Swiped, [this](const SingleFingerGestures::Swipe& swipe) {
        if (isTaken_ || IsAnyPopupOpen()) return;
        const SwipeDirection direction = DirectionOf(swipe.Travel);
        // A tutorial lesson that locks an arrow also locks swipes in its direction.
        if (direction == SwipeDirection::Right && Ui::Get().IsUnlocked(LeftArrow->Object())) MoveBackward();
        if (direction == SwipeDirection::Left && Ui::Get().IsUnlocked(RightArrow->Object())) MoveForward();
    });
}

}  // namespace kestrova::ui
