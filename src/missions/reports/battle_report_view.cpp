#include "missions/reports/battle_report_view.h"

#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "foundation/server_time.h"
#include "foundation/text_utils.h"
#include "model/game_context.h"
#include "model/missions/battles_history.h"
#include "model/player/player.h"
#include "ui/show/hints.h"
#include "ui/show/progress.h"
#include "ui/show/rewards.h"
#include "ui/text/gold.h"
#include "ui/text/loc.h"
#include "ui/text/time_format.h"

namespace kestrova::missions {

REGISTER_COMPONENT(BattleReportView)

using ui::Loc::GetFormattedTranslation, ui::Loc::GetTranslation;

namespace {

struct Outcome {
    const char *Key, *Color, *Ground;
};
Outcome OutcomeOf(BattleResult result) {
    switch (result) {
        case BattleResult::Win: return {"YOU WON", "amber", "campaign"};
        case BattleResult::Lost: return {"YOU LOST", "red", "raid"};
        default: return {"DRAW", "paper", "steel-light"};
    }
}

bool CanCollectDefenseReward(const BattleReport& report) {
    return !report.IsAttacker && !report.IsDefenseRewardCollected && report.DefenseReward != Money{};
}

}  // namespace

void BattleReportView::Created() {
    Listen(CollectButton->Click, [this] { Collect(); });
    Listen(RevengeButton->Click, [this] { TakeRevenge(); });
    Listen(ReplayButton->Click, [this] {
        GameContext::Get<model::BattlesHistory>().ReplayBattle(report_.BattleId);
        ui::BlockInputUntilAnswer();
    });
}

void BattleReportView::Show(const BattleReport& report) {
    report_ = report;
    RankIcon->Image = EnumName(configuration::GameConfigProvider().GetPlayerRank(report.OpponentGameRating));
    OpponentName->Text = report.OpponentName;
    TimeElapsed->Text =
        GetFormattedTranslation("Time", "{0} ago",
                                ui::ToFormattedString(ServerTime::UtcNow() - report.CreatedAt,
                                                      ui::TimeSpanStringFormat::LongSingleTimeComponent));
    const Outcome outcome = OutcomeOf(report.Result);
    BattleOutcome->Text = GetTranslation("MilitaryBase", outcome.Key);
    BattleOutcome->Color = Color::Named(outcome.Color);
    OutcomeGround->Color = Color::Named(outcome.Ground);
    ShowRewards(report.Reward);
    RevengeButton->Object().SetActive(!report.IsAttacker);
    RevengeButton->Object().Get<Sprite>()->IsGrey = report.RevengeStatus != RevengeStatus::Open;
    CollectButton->Object().SetActive(CanCollectDefenseReward(report));
    CollectAmount->Text = ui::WithGoldMultiplier(Format("+{0}", report.DefenseReward.Real));
}

void BattleReportView::ShowRewards(const PlayerReward& reward) const {
    const std::array values = {reward.GameRating, reward.Money.Virtual, reward.SkillPoints};
    for (std::size_t i = 0; i < values.size(); ++i) {
        Rewards[i]->SetActive(values[i] != 0);
        Amounts[i]->Text = (values[i] < 0 ? "[FF7155]" : "+") + InGroupsOfThree(values[i]);
    }
}

void BattleReportView::TakeRevenge() const {
    if (report_.RevengeStatus != RevengeStatus::Open) return ui::ShowHint("RevengeHint");
    GameContext::Get<model::BattlesHistory>().GetOpponent(report_.OpponentId, report_.BattleId);
    ui::BlockInputUntilAnswer();
}

void BattleReportView::Collect() {
    const PlayerReward reward =
        model::ThePlayer().RevenueMultiplier.MultiplyReward({.Money = report_.DefenseReward});
    const glm::vec3 from = CollectButton->Object().World().Position;
    if (!GameContext::Get<model::BattlesHistory>().CollectDefenseReward(report_.BattleId)) return;
    CollectButton->Object().SetActive(false);
    ui::VisualizeCollect(reward, {{.RewardComponent = PlayerRewardComponent::Gold, .FxStartPosition = from}});
}

}  // namespace kestrova::missions
