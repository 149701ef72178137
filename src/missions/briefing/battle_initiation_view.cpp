#include "missions/briefing/battle_initiation_view.h"

#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "missions/battle_start.h"
#include "model/player/player.h"
#include "ui/show/offers.h"

namespace kestrova::missions {

REGISTER_COMPONENT(BattleInitiationView)

void BattleInitiationView::Created() {
    Listen(AttackButton->Click, [this] {
        const bool isGone = !GetBriefing(model::ThePlayer(), mission_);
        // The plate already says why the mission can't be attacked; a message would only repeat it.
        if (ObstaclePlate->IsActive() && !isGone) Tweens::Shake(*ObstaclePlate, {8, 0, 0}, {.Time = 0.3f});
        else BattleStart::Instance()->Begin(mission_);
    });
    Listen(VipJoinButton->Click, [] { ui::ShowVipOffer(); });
}

void BattleInitiationView::Show(const Briefing& briefing) {
    mission_ = briefing.Mission;
    const model::Player& player = model::ThePlayer();
    const bool isOpen = CheckVipCondition(player, mission_);
    AttackButton->Object().SetActive(isOpen);
    VipJoinButton->Object().SetActive(!isOpen);
    // Without fighters the button isn't grey, because a tap on it offers to open the list of soldiers.
    AttackButton->Object().Get<Sprite>()->IsGrey =
        !(player.Army.HasFighters() ? GetRefusal(player, briefing) : briefing.Obstacle).empty();
    ObstaclePlate->SetActive(isOpen && !briefing.Obstacle.empty());
    Obstacle->Text = briefing.Obstacle;
}

}  // namespace kestrova::missions
