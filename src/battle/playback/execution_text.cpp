#include "battle/playback/execution_text.h"

#include "battle/playback/status_actions.h"
#include "foundation/battle/damage_text.h"
#include "foundation/trace.h"

// Don't change the wording of these log lines, not even where they are misspelt: support searches for them.

namespace kestrova::battle {

static constexpr const char *jump = "Execute {3} ACTION. From - {0}, to - {1}; Actor - {2}",
                            *weaponChange = "Execute CHANGE WEAPON ACTION From {0} to {1} ; Actor - {2}";

void TraceRun(const BattleSoldierView& actor, Position target) {
    LogIfGroupActive(DebugGroup::ACTIONS_EXECUTION, "Execute MOVE ACTION, target position - {0}; Actor - {1}",
                     target, actor.Identity());
}
void TraceBlow(const AttackParties& parties, WeaponName weapon, Blow kind) {
    const std::string actor = ToText(parties.Actor->Identity());
    const std::string victim = parties.Victim ? ToText(parties.Victim->Identity()) : "";
    if (kind == Blow::Fatal)
        LogIfGroupActive(DebugGroup::ACTIONS_EXECUTION,
                         "Execute FATAL ATTACK ACTION, parameter - {0}; Actor - {1}, VIctim - {2}", weapon,
                         actor, victim);
    else
        LogIfGroupActive(DebugGroup::ACTIONS_EXECUTION,
                         "Execute INFIGHTING ATTACK ACTION; Actor - {0}, Victim - {1}", actor, victim);
}
void TraceFatalThrow(const BattleSoldierView& actor, WeaponName weapon) {
    LogIfGroupActive(DebugGroup::ACTIONS_EXECUTION,
                     "Execute DISTANT FATAl ATTACK ACTION, weapon - {0}; Actor - {1}", weapon,
                     actor.Identity());
}
void TraceJump(const BattleSoldierView& actor, Position target, const char* kind) {
    LogIfGroupActive(DebugGroup::ACTIONS_EXECUTION, jump, actor.PositionOnGrid(), target, actor.Identity(),
                     kind);
}
void TraceWeaponChange(const BattleSoldierView& actor, WeaponName weapon) {
    LogIfGroupActive(DebugGroup::ACTIONS_EXECUTION, weaponChange, actor.ShownWeapon(), weapon,
                     actor.Identity());
}

std::string DescribeExecution(const BattleGrid& grid, const ActionLog& log) {
    using enum ActionName;
    const LogParameters& details = log.Parameters;
    const std::string actor = log.SoldierId ? ToText(*log.SoldierId) : "";
    const auto view = log.SoldierId ? grid.GetAliveSoldier(*log.SoldierId) : Handle<BattleSoldierView>();
    const auto target = [&] { return *details.GetParameter<Ref<Position>>(LogKey::Position); };
    const auto parameter = [&] { return details.GetParameter<BaseParameter>(LogKey::Parameter); };
    switch (log.ActionName) {
        case Teleportation:
        case MoleHoles:
            return Format(jump, view ? ToText(view->PositionOnGrid()) : "", target(), actor,
                          log.ActionName == MoleHoles ? "MOLE HOLES" : "TELEPORT");
        case WeaponChange:
        case WeaponReveal:
        case WeaponHide:
            return Format(
                weaponChange, view ? view->ShownWeapon() : noWeapon,
                log.ActionName == WeaponHide ? noWeapon : details.GetParameter<WeaponName>(LogKey::Weapon),
                actor);
        case WeaponReload: return Format("Execute RELOAD ACTION; Actor - {0}", actor);
        case Burning: return Format("Execute BURNING ACTION; Actor - {0}", actor);
        case Poison: return Format("Execute POISONING ACTION; Actor - {0}", actor);
        case Bleeding: return Format("Execute BLEEDING ACTION; Actor - {0}", actor);
        case Regeneration:
        case HolyFire:
            return Format("Execute REGENERATION ACTION, health amount - {0}; Actor - {1}",
                          details.GetParameter<Ref<HealLogItem>>(LogKey::HealItem)->Amount, actor);
        case ParameterBonus:
            return Format("Execute BONUS ACTION, parameter - {0}; Actor - {1}", parameter(), actor);
        case AllyParameterBonus:
            return Format("Execute ALLY BONUS ACTION, parameter - {0}; ImpactCollection - {1}", parameter(),
                          *details.GetParameter<Ref<ImpactCollection>>(LogKey::Amount));
        case Provocation: return Format("Execute PROVOCATION ACTION; Actor - {0}", actor);
        case Rich: return Format("Execute RICH EFFECT ACTION; Actor - {0}", actor);
        case ExperienceChanged:
            return Format("Execute EXPERIENCE INCREASE ACTION; Actor - {0}, increase amount = {1}", actor,
                          details.GetParameter<int>(LogKey::Amount));
        default: {
            const EffectType ended = EndedBy(log);
            return ended == EffectType::None
                       ? ""
                       : Format("Execute DISCARD EFFECT ACTION, effect type - {0}; Actor - {1}", ended,
                                actor);
        }
    }
}

}  // namespace kestrova::battle
