#include "records/timed_processes.h"

#include "configuration/game_config_provider.h"

namespace kestrova::model {

Price CompletableTimer::PriceToComplete() const {
    return GameConfigProvider().GetTimerPriceToComplete(TimeRemaining());
}

Evolution::Evolution(Ref<QuickTimer> timer) : CompletableTimer(timer), isActive_(timer->IsStarted()) {}

void SoldierGradeEvolution::CompleteProcess() {
    isActive_ = false;
    Evolution::CompleteProcess();
}

void Wound::CompleteProcess() {
    name_ = WoundName::None;
    CompletableTimer::CompleteProcess();
}

Training::Training(Ref<QuickTimer> timer, int currentTrainingLevel,
                   Dictionary<BaseParameter, int> parametersDistribution)
    : CompletableTimer(timer),
      CurrentTrainingLevel(currentTrainingLevel),
      ParametersDistribution(std::move(parametersDistribution)),
      isActive_(timer->IsStarted()) {}

void Training::CompleteProcess() {
    isActive_ = false;
    CompletableTimer::CompleteProcess();
}

}  // namespace kestrova::model
