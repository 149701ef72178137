#pragma once

#include "battle/taunt/taunt.h"
#include "ui/controls/cinematic_skip_control.h"
#include "ui/screens/menu_screen.h"

namespace kestrova::battle {

/// Fades the battle out and plays the taunt until its end or until the player skips it.
class TauntScreen : public ui::MenuScreen {
    COMPONENT(TauntScreen, MenuScreen)
    FIELD(Handle<ui::CinematicSkipControl>, SkipControl)
    FIELD(float, FadeDuration, 0.5f)
    FIELD(float, SkipFadeDuration, 0.8f)

    Event<> Finished;  // raised once, when the battlefield is visible again

    void Created() override;
    void Show() override;
    bool TakeBackKey() override { return true; }  // the back key has no effect here

private:
    Routine ShowTaunt();
    Handle<Taunt> BeginTaunt();

    bool isSkipped_ = false;
};

}  // namespace kestrova::battle
