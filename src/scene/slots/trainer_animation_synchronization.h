#pragma once

#include "engine/core.h"
#include "foundation/random.h"
#include "scene/slots/soldier_slot.h"

namespace kestrova::scene {

/// A machine that moves while a soldier trains at it: all the time, or whenever he hits it.
class TrainerAnimationSynchronization : public Component {
    COMPONENT(TrainerAnimationSynchronization, Component)
    FIELD(Handle<SoldierSlot>, Slot)
    FIELD(bool, IsHit)  // his clip calls HitTrainer

    void Created() override;
    void FirstFrame() override;

private:
    void PlayAnimation();
    void StopAnimation();
};

/// Whoever trains here does now this, now that.
class RandomTrainerAnimationSynchronization : public Component {
    COMPONENT(RandomTrainerAnimationSynchronization, Component)
    FIELD(Handle<SoldierSlot>, Slot)
    FIELD(std::vector<std::string>, SoldierAnimationsNames)  // triggers
    FIELD(float, MinAnimToggleDelay, 2)                      // seconds
    FIELD(float, MaxAnimToggleDelay, 4)
    kestrova::Random Random;

    void Enabled() override { training_ = StartRoutine(Train()); }
    void Disabled() override { training_.Stop(); }

private:
    Routine Train();

    RoutineHandle training_;
};

/// Whoever runs here is faster at one time than at another, and the belt with him; faster means further forward.
class RunningTrooperPractice : public Component {
    COMPONENT(RunningTrooperPractice, Component)
    FIELD(Handle<SoldierSlot>, Slot)
    FIELD(float, ChangeSpeedTime, 1)           // seconds
    FIELD(float, SameSpeedRunningDuration, 5)  // seconds
    FIELD(float, Way, 0.12f)                   // between the slowest and the fastest
    kestrova::Random Random;

    void Frame() override;

private:
    float pace_ = 1, target_ = 1;  // from 0.3 to 1
    float sinceChange_ = 1000;
};

}  // namespace kestrova::scene
