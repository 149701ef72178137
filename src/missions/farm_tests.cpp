#include "missions/farm_tests.h"

#include "engine/templates/register_component.h"
#include "foundation/errors.h"
#include "model/player/player.h"

namespace kestrova::missions {

REGISTER_COMPONENT(FarmTests)

static model::Farm& TheFarm() { return model::ThePlayer().Farm; }

void FarmTests::Created() {
    Listen(InitiateMission->Click,
           [] { throw NotImplementedError("Supply runs begin on the map, where one is chosen."); });
    Listen(ContinueMission->Click, [] { TheFarm().ContinueBattle({}); });
    Listen(LeaveBattle->Click, [] { TheFarm().LeaveBattle(); });
    Listen(SynchronizeFarmStorage->Click, [] { TheFarm().SynchronizeFarmStorage(); });
}

}  // namespace kestrova::missions
