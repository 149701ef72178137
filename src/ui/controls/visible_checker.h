#pragma once

#include "engine/templates/templates.h"
#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// A widget that draws nothing and knows whether it is seen: its child is active exactly as long. The cells of long lists
/// are such widgets, and get their contents when they appear.
class VisibleChecker : public Widget {
    COMPONENT(VisibleChecker, Widget)
    OPTIONAL(Handle<SceneObject>, Child)

    Event<VisibleChecker&> Appeared;

    void Enabled() override { isNew_ = true; }
    void Frame() override;
    void LateFrame() override;
    void Draw(Painter&) override { isDrawn_ = true; }  // only what can be seen is drawn
    void AppearAgain() { isSeen_ = false; }            // in the next frame, if it can be seen

private:
    bool IsInWindow() const;

    bool isNew_ = false, isDrawn_ = false, isSeen_ = false;
};

/// For long lists: so many cells, of which each is filled when it comes into sight, and again after each call. Thousands
/// cost no more than a handful. `show` gets the cell and its place, and outlives the call.
template <class Show>
void FillWhenSeen(Component& owner, SceneObject& list, const Template& cell, int count, Show show) {
    FillRows<VisibleChecker>(
        list, cell, std::views::iota(0, count), [](VisibleChecker& each, int) { each.AppearAgain(); },
        [&](VisibleChecker& made) {
            owner.Listen(made.Appeared,
                         [show, place = list.ChildCount() - 1](VisibleChecker& each) { show(each, place); });
        });
}

}  // namespace kestrova::ui
