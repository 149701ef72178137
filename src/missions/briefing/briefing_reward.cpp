#include "missions/briefing/briefing_reward.h"

#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "model/player/player.h"

namespace kestrova::missions {

REGISTER_COMPONENT(BriefingReward)

static bool HasNeighbour(const Briefing& briefing) {
    const BattleType kind = briefing.Mission.Kind;
    return briefing.Condition.HasConditions() || kind == BattleType::DailyBossMission ||
           kind == BattleType::Simple;
}

void BriefingReward::Show(const Briefing& briefing) {
    const auto& player = model::ThePlayer();
    ui::RewardShowing how;
    if (!briefing.MissionId.empty()) {
        const configuration::GameConfigProvider rules;
        how.NewAvailableMissionTypes = rules.GetNewAvailableMissionTypes(briefing.MissionId);
        how.NewAvailableSoldierClasses =
            rules.GetNewAvailableSoldierClasses(briefing.MissionId, player.VipCampaignChain.CurrentPlace());
    }
    constexpr float toNeighbour = 430, toButton = 810;
    room_ = HasNeighbour(briefing) ? toNeighbour : toButton;
    Reward->Show(briefing.Reward, std::move(how));
    const model::RevenueMultiplier& multiplier = player.RevenueMultiplier;
    Multiplier->SetActive(multiplier.IsMultiply() && briefing.Reward.Money.Real > 0);
    MultiplierValue->Text = multiplier.FormatedGoldMultiplier();
    isNew_ = true;
}

void BriefingReward::LateFrame() {
    if (std::exchange(isNew_, false)) Ui::Get().Arrange();  // new items have no width yet
    // Not std::clamp: before the first Show, room_ is 0.
    Reward->Object().Get<Widget>()->Width =
        std::min(std::max(Reward->Items->Width, Object().Get<Widget>()->Width), room_);
}

}  // namespace kestrova::missions
