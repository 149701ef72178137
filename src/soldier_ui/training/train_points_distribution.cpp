#include "soldier_ui/training/train_points_distribution.h"

#include "foundation/errors.h"
#include "foundation/format.h"

namespace kestrova::soldier_ui {

using enum BaseParameter;

TrainPointsDistribution::TrainPointsDistribution(int maxTrainingPointsAvailable, const Increases& preset)
    : MaxTrainingPointsAvailable(maxTrainingPointsAvailable) {
    for (const BaseParameter each : {HealthPoints, Attack, Defense, Accuracy})
        increases_.Add(each, preset.Contains(each) ? preset.At(each) : 0);
    if (TrainingPointsUsed() > MaxTrainingPointsAvailable)
        throw ArgumentError("Invalid training points distribution.");
}

int TrainPointsDistribution::TrainingPointsUsed() const {
    int points = 0;
    for (const auto& [parameter, increase] : increases_) points += GetTrainPointsForIncreaseByValue(increase);
    return points;
}

int TrainPointsDistribution::GetParameterIncreaseValue(BaseParameter parameter) const {
    if (!increases_.Contains(parameter)) throw ArgumentError(Format("No parameter with name {0}", parameter));
    return increases_.At(parameter);
}

bool TrainPointsDistribution::CanIncreaseParameter(BaseParameter parameter) const {
    return TrainingPointsUsed() + GetParameterIncreaseValue(parameter) + 1 <= MaxTrainingPointsAvailable;
}

void TrainPointsDistribution::IncrementParameterIncreaseValue(BaseParameter parameter) {
    increases_[parameter] = GetParameterIncreaseValue(parameter) + 1;
    Changed.Raise();
}

void TrainPointsDistribution::Reset() {
    for (auto& [parameter, increase] : increases_) increase = 0;
    Changed.Raise();
}

}  // namespace kestrova::soldier_ui
