#pragma once

#include "foundation/battle/disposition.h"
#include "foundation/collections.h"
#include "local_server/soldiers.h"

namespace kestrova {

/// Six against six of random classes, each with up to five cards, as the server sends them into the first wave.
inline BattleInfo MakeRandomBattle(Random& random, const GameConfigProvider& rules, int level) {
    BattleInfo info;
    for (const Camp camp : {Camp::Attacker, Camp::Defender}) {
        SquadInfo::Soldiers soldiers;
        for (int id = 1; id <= 6; ++id) {
            const SoldierClass any = *SelectRandom(GetPlayerSoldierClasses(), random);
            const auto profile =
                local_server::MakeRandomSoldier(any, SoldierGrade::Common, level, id, random, rules);
            soldiers.push_back(local_server::ToSoldierInfo(*profile, camp, rules));
            for (int cards = random.Range(0, 5); cards > 0; --cards)
                soldiers.back()->AddSkill(
                    {*SelectRandom(GetWeaponsAndAbilities(), random), random.Range(1, 26), 1, 103});
        }
        info.PlaceSquad(SquadInfo::Make("", camp, 0, 0), soldiers, DefaultDispositionManager());
    }
    return info;
}

}  // namespace kestrova
