#include "ui/show/payment.h"

#include "model/game_context.h"
#include "model/player/player.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/text/loc.h"

namespace kestrova::ui {

bool CanPay(const Price& price) { return GameContext::Get<model::Player>().Resources.CanCoverPrice(price); }

void WhenAffordable(const Price& price, std::function<void()> action) {
    if (CanPay(price)) return action();
    UIHintController::ShowHint(Loc::GetTranslation("Hints", "NotEnoughResources"), Color::Named("red"));
}

}  // namespace kestrova::ui
