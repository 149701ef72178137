#pragma once

#include "engine/templates/templates.h"
#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// An empty widget that detects whether it is visible, and activates `Child` only then. The cells of long lists are
/// such widgets: they are filled when they appear.
class VisibleChecker : public Widget {
    COMPONENT(VisibleChecker, Widget)
    OPTIONAL(Handle<SceneObject>, Child)

    Event<VisibleChecker&> Appeared;

    void Enabled() override { isNew_ = true; }
    void Frame() override;
    void LateFrame() override;
    void Draw(Painter&) override { isDrawn_ = true; }  // called only for visible widgets
    void AppearAgain() { isSeen_ = false; }            // raises Appeared again if the widget is visible

private:
    bool IsInWindow() const;

    bool isNew_ = false, isDrawn_ = false, isSeen_ = false;
};

/// Creates `count` cells of a long list. Each cell is filled by `show(cell, index)` only when it becomes visible, and
/// again after each call of FillWhenSeen. `show` is stored in the cells, so it must not refer to local variables.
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
