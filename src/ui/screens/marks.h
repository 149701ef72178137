#pragma once

#include "engine/ui/rect.h"
#include "ui/show/attention.h"

/// What screens say of themselves, in their templates, for everybody who has something to tell the player.
namespace kestrova::ui {

/// While it is shown, the player is busy.
class KeepsAttention : public Component {
    COMPONENT(KeepsAttention, Component)

    void Enabled() override { attention_ = KeepAttention(); }
    void Disabled() override { attention_.reset(); }

private:
    Attention attention_;
};

/// Nobody misses it while somebody speaks: words that would touch it hide it.
class GivesWay : public Component {
    COMPONENT(GivesWay, Component)
};

/// What the screen shows in the place of the top bar: words hide it, and messages hang below it.
class Header : public GivesWay {
    COMPONENT(Header, GivesWay)

    static float Bottom();  // of the lowest one before the player; without any: above the screen
};

/// An empty widget, placed as if on the whole screen: while it is shown, words lie there. Others than the usual places in
/// tutorial_screen.json, one in the upper half and one in the lower, are for where those cover something.
class PlaceForWords : public Component {
    COMPONENT(PlaceForWords, Component)
};

}  // namespace kestrova::ui
