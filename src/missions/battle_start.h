#pragma once

#include "engine/singleton.h"
#include "engine/templates/fields.h"
#include "records/missions_data.h"

namespace kestrova::missions {

/// Starts a battle of any kind, and leads the player back if the server refuses it.
class BattleStart : public LazySingleton<BattleStart> {
    COMPONENT(BattleStart, Component)

    /// Requests the battle from the server. Ignored while the loading screen is visible, so that two taps request it
    /// once.
    void Begin(const model::MissionKey& mission);

private:
    void Battle_Refused(const model::MissionKey& mission);

    Connection answers_;
};

}  // namespace kestrova::missions
