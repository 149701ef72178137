#pragma once

#include "tutorial/wait_user_action.h"

namespace kestrova::tutorial {

/// A kind of action that a lesson can wait for. `Start` defines what ends the wait, where the hand points and which
/// objects can still be tapped.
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
