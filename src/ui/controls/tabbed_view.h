#pragma once

#include "engine/core.h"
#include "engine/ui/widgets.h"
#include "ui/lists/row_content_slide_controller.h"

namespace kestrova::ui {

/// The content of a tab, which fades in and out.
class TabbedView : public Component {
    COMPONENT(TabbedView, Component)
    FIELD(Handle<Widget>, Content)

    bool IsShown() const { return isShown_; }  // false while the content still fades in
    virtual float TabSwitchingAnimationTime() const { return 0.1f; }
    virtual void Show(bool instantly);
    virtual void Hide(bool instantly);

private:
    void FadeContent(float alpha, bool instantly, std::function<void()> done);

    bool isShown_ = false;
};

/// The content of a tab whose background widens when it is shown, to make room for a list of columns.
class AnimatedTabbedView : public TabbedView {
    COMPONENT(AnimatedTabbedView, TabbedView)
    FIELD(Handle<Sprite>, BackgroundSprite)
    OPTIONAL(Handle<RowContentSlideController>, SlideController)
    /// Its distance from the centre is the width of the background while the tab is shown.
    FIELD(Handle<SceneObject>, ExpandedPivot)
    FIELD(float, CollapsedViewSize, 322.f)

    float TabSwitchingAnimationTime() const override { return 0.2f; }
    void Show(bool instantly) override;
    void Hide(bool instantly) override;

private:
    void WidenBackground(float width, bool instantly, std::function<void()> done);
};

}  // namespace kestrova::ui
