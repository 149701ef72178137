#pragma once

#include "engine/ui/rect.h"
#include "ui/show/attention.h"

/// Markers for objects in the templates of screens. Hints and tutorial messages take them into account.
namespace kestrova::ui {

/// While its object is active, IsPlayerBusy is true.
class KeepsAttention : public Component {
    COMPONENT(KeepsAttention, Component)

    void Enabled() override { attention_ = KeepAttention(); }
    void Disabled() override { attention_.reset(); }

private:
    Attention attention_;
};

/// An unimportant object, which is hidden while a tutorial message would overlap it.
class GivesWay : public Component {
    COMPONENT(GivesWay, Component)
};

/// An object that replaces the top bar on some screens. Tutorial messages hide it; hints are shown below it.
class Header : public GivesWay {
    COMPONENT(Header, GivesWay)

    /// The y coordinate of the lowest visible header's bottom, in units; without a header, that of the screen's top
    static float Bottom();
};

/// An empty widget that marks where tutorial messages appear while it is active. Its anchors refer to the whole screen.
/// tutorial_screen.json has the two usual places, at the top and at the bottom; screens where those would cover
/// something have their own.
class PlaceForWords : public Component {
    COMPONENT(PlaceForWords, Component)
};

}  // namespace kestrova::ui
