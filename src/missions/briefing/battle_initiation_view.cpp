#include "missions/briefing/battle_initiation_view.h"

#include "engine/templates/register_component.h"
#include "missions/battle_start.h"
#include "model/player/player.h"
#include "ui/show/offers.h"

namespace kestrova::missions {

REGISTER_COMPONENT(BattleInitiationView)

void BattleInitiationView::Created() {
    Listen(AttackButton->Click, [this] { BattleStart::Instance()->Begin(mission_); });
    Listen(VipJoinButton->Click, [] { ui::ShowVipOffer(); });
}

void BattleInitiationView::Show(const Briefing& briefing) {
    mission_ = briefing.Mission;
    const bool isOpen = CheckVipCondition(model::ThePlayer(), mission_);
    AttackButton->Object().SetActive(isOpen);
    VipJoinButton->Object().SetActive(!isOpen);
    const bool isClosed = isOpen && !briefing.Obstacle.empty();
    AttackButton->Object().Get<Sprite>()->IsGrey = isClosed;
    ObstaclePlate->SetActive(isClosed);
    Obstacle->Text = briefing.Obstacle;
}

}  // namespace kestrova::missions
