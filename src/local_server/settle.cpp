#include "local_server/settle.h"

#include "configuration/document/client_config.h"
#include "local_server/army.h"

namespace kestrova::local_server {

using namespace networking;

namespace {

/// Whether there is something new to be made: it has never run, or its time is over.
bool IsDue(const Ref<QuickTimer>& timer, DateTime now) {
    return !timer || !timer->IsStarted() || timer->IsCompleted(now);
}

void SettleArmy(Call& call) {
    for (const Ref<SoldierDTO>& each : call.Player.Army->Soldiers) {
        if (each->Wound->Timer->IsCompleted(call.Now)) Heal(*each);
        if (each->Training->Timer->IsCompleted(call.Now)) FinishTraining(*each);
    }
    if (call.Player.Army->Evolution->Timer->IsCompleted(call.Now)) FinishEvolution(call);
}

void SettleRecruits(Call& call) {
    RecruitingFieldDTO& field = *call.Player.RecruitingField;
    if (!IsDue(field.Timer, call.Now)) return;
    if (field.Timer) field.Rookies = DrawRookies(call, RookiesGenerationType::DailyFreeLimited);
    field.FreeGenerationsLeft = call.Rules.FreeGenerationCountLimit();
    field.Timer = StartedTimer(call.Rules.FreeGenerationCountRefreshInterval(), call.Now);
}

void SettleBattle(Call& call) {
    constexpr TimeSpan preparingTime = TimeSpan::Minutes(2);
    if (const auto& battle = call.Player.BattlePreparingState;
        battle && IsDue(battle->PreparingTimer, call.Now))
        battle->PreparingTimer = StartedTimer(preparingTime, call.Now);
}

}  // namespace

void Settle(Call& call) {
    SettleArmy(call);
    SettleRecruits(call);
    SettleBattle(call);
    call.Profile.SettledAt = call.Now;
}

}  // namespace kestrova::local_server
