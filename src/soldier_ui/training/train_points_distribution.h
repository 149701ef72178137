#pragma once

#include "foundation/dictionary.h"
#include "foundation/event.h"
#include "foundation/game/soldier.h"

namespace kestrova::soldier_ui {

/// How the player spends the points of a soldier's next training. Each step of a parameter costs one point more than the
/// one before.
class TrainPointsDistribution {
public:
    using Increases = Dictionary<BaseParameter, int>;

    /// `preset`: the increases to begin with; empty: none. One that costs too much is an ArgumentError.
    explicit TrainPointsDistribution(int maxTrainingPointsAvailable, const Increases& preset = {});

    const int MaxTrainingPointsAvailable;
    Event<> Changed;

    int TrainingPointsUsed() const;
    bool CanIncreaseParameter(BaseParameter parameter) const;
    int GetParameterIncreaseValue(BaseParameter parameter) const;  // speed is not trained: ArgumentError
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
