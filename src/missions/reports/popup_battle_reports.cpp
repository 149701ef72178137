#include "missions/reports/popup_battle_reports.h"

#include "engine/templates/register_component.h"
#include "missions/reports/battle_report_view.h"
#include "model/features/next_step.h"
#include "model/game_context.h"
#include "model/missions/battles_history.h"
#include "model/player/player.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/missions.h"
#include "ui/show/places.h"
#include "ui/show/progress.h"
#include "ui/text/loc.h"

namespace kestrova::missions {

REGISTER_COMPONENT(PopupBattleReports)

void PopupBattleReports::Created() {
    Popup::Created();
    for (int i = 0; i < int(Tabs.size()); ++i) {
        Tabs[std::size_t(i)]->SetIndex(i);
        Listen(Tabs[std::size_t(i)]->Clicked, [this](int tab) { Open(BattleReportTab(tab)); });
    }
    LeadOnButton->Object().SetActive(true);
    Listen(LeadOnButton->Click, [this] {
        Hide();
        ui::GoToMap();
    });
}

void PopupBattleReports::Show() {
    Popup::Show();
    isLoading_ = false;
    if (ui::MenuScreensController::IsGoingBack()) Refresh();
    else Open(BattleReportTab::Defender);
    model::BattlesHistory& history = GameContext::Get<model::BattlesHistory>();
    whileShown_ = history.BattlesHistoryLoaded.Connect([this] {
        isLoading_ = false;
        again_.MarkAnswered();
        Refresh();
    });
    whileShown_ += model::ThePlayer().RevenueMultiplier.Updated.Connect([this] { Refresh(); });
    whileShown_ += history.OpponentHasShieldError.Connect([] {
        ui::UIHintController::ShowHint(ui::Loc::GetTranslation("PopupConfirm", "CanNotAttackMessage"));
    });
    whileShown_ += history.OpponentReceivedSuccessfully.Connect([&history] {
        model::HealFightersForFree();  // this way doesn't lead over the map
        ui::ShowBriefing(history.SelectedMission());
    });
    whileShown_ += again_.AtLogin([this] { Load(); }, [this] { Hide(); });
    if (!history.IsHistoryUpToDate()) Load();
}

/// Requests the reports. If the player returns to this popup, the old ones stay visible meanwhile, so that the list
/// keeps its scroll position.
void PopupBattleReports::Load() {
    isLoading_ = true;
    if (!ui::MenuScreensController::IsGoingBack()) Refresh();
    GameContext::Get<model::BattlesHistory>().LoadHistory();
    ui::BlockInputUntilAnswer();
}

void PopupBattleReports::Open(BattleReportTab tab) {
    tab_ = tab;
    for (int i = 0; i < int(Tabs.size()); ++i) Tabs[std::size_t(i)]->SetActive(i == int(tab));
    Refresh();
    List->ResetPosition();
}

void PopupBattleReports::Refresh() {
    const bool isAttacker = tab_ == BattleReportTab::Attacker;
    std::vector<BattleReport> reports;
    if (!isLoading_) reports = GameContext::Get<model::BattlesHistory>().BattleReports();
    std::erase_if(reports, [&](const BattleReport& each) { return each.IsAttacker != isAttacker; });
    FillRows<BattleReportView>(*Rows, Row, reports,
                               [](BattleReportView& row, const BattleReport& report) { row.Show(report); });
    Empty->SetActive(reports.empty() && !isLoading_);
    constexpr std::size_t aboveCamp = 3;
    Camp->SetActive(reports.size() <= aboveCamp);
    EmptyPicture->Image = isAttacker ? "LonelyLookout" : "GuardDog";
    EmptyText->Text =
        ui::Loc::GetTranslation("MilitaryBase", isAttacker ? "EmptyAttackListText" : "EmptyDefenseListText");
}

}  // namespace kestrova::missions

void kestrova::ui::ShowBattleReports() { ShowPopup<missions::PopupBattleReports>(); }
