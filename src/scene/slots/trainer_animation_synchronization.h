#pragma once

#include "engine/core.h"
#include "foundation/random.h"
#include "scene/slots/soldier_slot.h"

namespace kestrova::scene {

/// Moves a training machine while a soldier trains there: continuously, or each time he hits it.
class TrainerAnimationSynchronization : public Component {
    COMPONENT(TrainerAnimationSynchronization, Component)
    FIELD(Handle<SoldierSlot>, Slot)
    FIELD(bool, IsHit)  // whether the machine moves only when the soldier's animation clip calls HitTrainer

    void Created() override;
    void FirstFrame() override;

private:
    void PlayAnimation();
    void StopAnimation();
};

/// Changes the animation of the soldier who trains in the slot at random intervals.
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

/// Varies the speed of the soldier on a treadmill and of its belt. The faster he runs, the further forward he is.
class RunningTrooperPractice : public Component {
    COMPONENT(RunningTrooperPractice, Component)
    FIELD(Handle<SoldierSlot>, Slot)
    FIELD(float, ChangeSpeedTime, 1)           // seconds
    FIELD(float, SameSpeedRunningDuration, 5)  // seconds
    /// Units; at pace p the soldier runs (1 - p) * Way behind the front.
    FIELD(float, Way, 0.12f)
    kestrova::Random Random;

    void Frame() override;

private:
    float pace_ = 1, target_ = 1;  // speeds of the animation, from 0.3 to 1
    float sinceChange_ = 1000;
};

}  // namespace kestrova::scene
