#pragma once

#include "engine/singleton.h"
#include "engine/templates/fields.h"
#include "tutorial/tutorial_part.h"

namespace kestrova::model {
class Player;
}

namespace kestrova::tutorial {

/// Runs the configured lessons, one at a time. model::Player stores which ones are completed. While this component is
/// disabled, no lesson begins.
class TutorialManager : public PersistentSingleton<TutorialManager> {
    COMPONENT(TutorialManager, Component)

    void Created() override;
    void LateFrame() override;

private:
    void Reset();  // called when a new game begins, perhaps with another player
    Routine RunLesson(TutorialPartConfig lesson);
    bool CanTeach() const;
    static void SkipKnownLessons(model::Player& player);
    static const TutorialPartConfig* GetPartToStart(const model::Player& player);

    RoutineHandle lesson_;
    /// The last lesson with CanSkip that has begun. If the player leaves it, it comes again until his next battle begins.
    std::string skippable_;
    bool isListed_ = false;  // whether the uncompleted lessons have been logged
};

}  // namespace kestrova::tutorial
