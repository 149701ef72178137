#pragma once

#include "foundation/dictionary.h"
#include "foundation/event.h"
#include "foundation/game/soldier.h"

namespace kestrova::soldier_ui {

/// The distribution of a soldier's training points to his parameters. Each increase of a parameter by 1 costs one point
/// more than the previous one.
class TrainPointsDistribution {
public:
    using Increases = Dictionary<BaseParameter, int>;

    /// `preset`: the increases to begin with. Throws ArgumentError if they cost more points than available.
    explicit TrainPointsDistribution(int maxTrainingPointsAvailable, const Increases& preset = {});

    const int MaxTrainingPointsAvailable;
    Event<> Changed;

    int TrainingPointsUsed() const;
    bool CanIncreaseParameter(BaseParameter parameter) const;
    /// Throws ArgumentError for Speed, which can't be trained.
    int GetParameterIncreaseValue(BaseParameter parameter) const;
    int GetTrainPointsUsedForParameter(BaseParameter parameter) const {
        return GetTrainPointsForIncreaseByValue(GetParameterIncreaseValue(parameter));
    }
    static int GetTrainPointsForIncreaseByValue(int value) { return value * (value + 1) / 2; }

    void IncrementParameterIncreaseValue(BaseParameter parameter);
    void Reset();
    const Increases& GetParametersIncreaseDistribution() const { return increases_; }

private:
    Increases increases_;
};

}  // namespace kestrova::soldier_ui
