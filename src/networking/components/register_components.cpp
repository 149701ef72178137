#include "networking/components/register_components.h"

#include "networking/component_container.h"
#include "networking/components/army_component.h"
#include "networking/components/base_component.h"
#include "networking/components/mission_component.h"
#include "networking/components/player_component.h"
#include "networking/components/shop_component.h"
#include "networking/components/social_connection_component.h"

namespace kestrova::networking {

template <class... Components>
static void Register(ComponentContainer& components, ServerAccess& server) {
    (components.RegisterComponent(std::make_shared<Components>(server)), ...);
}

void RegisterComponents(ComponentContainer& components, ServerAccess& server) {
    Register<ArmyComponent, SoldierComponent, PlayerComponent, MilitaryBaseComponent,
             RecruitmentFieldComponent, ShopComponent, ChestComponent, AdWatchingRewardComponent,
             IngameTimeTrackingComponent, CampaignComponent, FarmComponent, BossComponent, DailyBossComponent,
             LadderComponent, VipCampaignComponent, ArenaComponent, BattlesHistoryComponent,
             SocialConnectionComponent>(components, server);
    // The tutorial's battles don't use this component, but StubBattlePreparationComponent.
    components.RegisterComponent<IBattlePreparationComponent>(
        std::make_shared<BattlePreparationComponent>(server));
}

}  // namespace kestrova::networking
