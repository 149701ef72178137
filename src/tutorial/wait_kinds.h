#pragma once

#include "tutorial/wait_user_action.h"

namespace kestrova::tutorial {

/// One thing that a lesson can ask of the player. `Start` says what ends the wait, where the hand points and what stays
/// free.
struct WaitKind {
    configuration::TutorialWaitUserActionName Id;
    const char* Name;  // for the log
    void (*Start)(WaitUserAction& wait);
};
using WaitKinds = std::vector<WaitKind>;

const WaitKinds& GeneralWaits();
const WaitKinds& BaseWaits();
const WaitKinds& BattleWaits();
const WaitKinds& SkillWaits();

}  // namespace kestrova::tutorial
