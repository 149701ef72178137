#pragma once

#include "engine/templates/templates.h"
#include "engine/tween/tween.h"
#include "engine/ui/controls.h"
#include "engine/ui/ui.h"
#include "tests/engine/core_fixture.h"
#include "tests/engine/finger.h"

namespace kestrova {

/// The user interface without a window: 1280 by 720 pixels, one pixel per unit.
class UiTest : public CoreTest {
protected:
    UiTest() { Root->Add<UiRoot>(); }

    template <class T, class F = decltype([](T&) {})>
    T& Make(F prepare = {}, Handle<SceneObject> parent = {}) {
        return CreateObject("Widget", parent ? parent : Root)->Add<T>(prepare);
    }
    /// Converts units of the interface to pixels of the window.
    static glm::vec2 ToWindowPixels(glm::vec2 units) { return Ui::Get().ToPixels(units); }

    Templates All;
    Input Keys;
    Ui Screen;
    TweenStep Tweens;
    Finger Hand{Game};
    Handle<SceneObject> Root = CreateObject("UI");
};

}  // namespace kestrova
