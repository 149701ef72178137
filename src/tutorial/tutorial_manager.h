#pragma once

#include "engine/singleton.h"
#include "engine/templates/fields.h"
#include "tutorial/tutorial_part.h"

namespace kestrova::model {
class Player;
}

namespace kestrova::tutorial {

/// Gives the player the lessons that the configuration holds for him, one at a time. What he has learnt, his model knows;
/// whoever waits for a lesson asks that. While this component is disabled, no lesson begins.
class TutorialManager : public PersistentSingleton<TutorialManager> {
    COMPONENT(TutorialManager, Component)

    void Created() override;
    void LateFrame() override;

private:
    void BeginAnew();  // with another game, and another player
    Routine Give(TutorialPartConfig lesson);
    bool CanTeach() const;
    static void SkipWhatIsKnown(model::Player& player);
    static const TutorialPartConfig* FindNext(const model::Player& player);

    RoutineHandle lesson_;
    bool isListed_ = false;  // the log knows which ones are left
};

}  // namespace kestrova::tutorial
