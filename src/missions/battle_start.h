#pragma once

#include "engine/singleton.h"
#include "engine/templates/fields.h"
#include "records/missions_data.h"

namespace kestrova::missions {

/// The way from "To battle" to the battle, whatever its kind. It knows where the player goes when there is none.
class BattleStart : public LazySingleton<BattleStart> {
    COMPONENT(BattleStart, Component)

    /// Once, however often it is asked for: until the server answers, the loading screen lies over everything.
    void Begin(const model::MissionKey& mission);

private:
    void Battle_Refused(const model::MissionKey& mission);

    Connection answers_;
};

}  // namespace kestrova::missions
