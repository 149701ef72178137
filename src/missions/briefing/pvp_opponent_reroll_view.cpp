#include "missions/briefing/pvp_opponent_reroll_view.h"

#include "engine/templates/register_component.h"
#include "model/player/player.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/show/hints.h"
#include "ui/show/progress.h"
#include "ui/text/loc.h"

namespace kestrova::missions {

REGISTER_COMPONENT(PvpOpponentRerollView)

using ui::TimeSpanStringFormat, ui::Loc::GetTranslation;

void PvpOpponentRerollView::Created() {
    Listen(RerollButton->Click, &PvpOpponentRerollView::Reroll);
    Listen(model::ThePlayer().Arena.OpponentNotFoundError, [this] {
        if (Object().IsActive()) ui::ShowHint("Hint8");
    });
}

void PvpOpponentRerollView::Show(const Briefing& briefing) {
    const model::OpponentData* opponent = nullptr;
    if (briefing.Mission.Kind == BattleType::Simple)
        opponent = model::ThePlayer().Arena.GetOpponent(briefing.Mission.Id);
    Object().SetActive(opponent != nullptr);
    if (!opponent) return;
    opponentId_ = briefing.Mission.Id;
    countdown_ = std::make_shared<SimpleTimer>(opponent->RaidOpponentData->RerollBecomeAvailableCountdown);
    RerollTimer->Show({.Timer = countdown_,
                       .TimeFormat = TimeSpanStringFormat::ShortCoupleTimeComponent,
                       .CountdownFormat = GetTranslation("MilitaryBase", "PvpRerollDisabledLabel"),
                       .ZeroTimerText = GetTranslation("MilitaryBase", "REROLL OPPONENT")});
}

void PvpOpponentRerollView::Frame() {
    RerollButton->Object().Get<Sprite>()->IsGrey = countdown_ && countdown_->TimeRemaining() > TimeSpan();
}

void PvpOpponentRerollView::Reroll() {
    const TimeSpan left = countdown_->TimeRemaining();
    if (left > TimeSpan())
        return ui::UIHintController::ShowHint(ui::Loc::GetFormattedTranslation(
            "Hints", "PvPRerollDisabledHint",
            ui::ToFormattedString(left, TimeSpanStringFormat::ShortCoupleTimeComponentTrimmed)));
    model::ThePlayer().Arena.RerollRaidOpponent(opponentId_);
    ui::BlockInputUntilAnswer();
}

}  // namespace kestrova::missions
