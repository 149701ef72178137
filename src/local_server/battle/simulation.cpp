#include "local_server/battle/simulation.h"

#include "local_server/battle/fight.h"

namespace kestrova::local_server {

namespace {

WoundName PickWound(const SoldierInfo& soldier, Random& dice) {
    // Soldiers of low levels only get light wounds, which heal soon.
    const int worst = std::clamp(1 + soldier.StartLevel / 5, 2, 5);
    return WoundName(dice.Range(1, worst + 1));
}

void WriteBack(const Fighter& fighter, Random& dice) {
    SoldierInfo& info = *fighter.Info;
    const int bonus = fighter.MaxHealth - info.MaxHealth;  // health that cards add during this wave only
    info.IsDead = !fighter.IsAlive();
    info.Health = info.IsDead ? 0 : std::clamp(fighter.Health - bonus, 1, info.MaxHealth);
    info.KillsCount += fighter.Kills;
    info.Experience += fighter.Experience;
    if (info.IsDead) info.FatalWound = PickWound(info, dice);
}

}  // namespace

WaveResult FightWave(BattleInfo& info, const GameConfigProvider& rules, std::uint32_t seed) {
    Fight fight(info, rules, seed);
    const Camp winner = fight.Run();
    for (const Fighter& each : fight.Writer.Fighters) {
        WriteBack(each, fight.Dice);
        SquadInfo& squad = *info.GetSquad(each.Id.Camp);
        squad.MoneyEarned = squad.MoneyEarned + each.Earned;
    }
    for (const Ref<SquadInfo>& squad : info.Squads) {
        squad->BattleResult = squad->Camp == winner ? BattleResult::Win : BattleResult::Lost;
        squad->AirStrike = nullptr;
    }
    return {winner, std::move(fight.Writer.Log)};
}

void RemoveExperience(std::vector<ActionLog>& log) {
    std::erase_if(log,
                  [](const ActionLog& each) { return each.ActionName == ActionName::ExperienceChanged; });
}

}  // namespace kestrova::local_server
