#include "ui/controls/tabbed_view.h"

#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"

namespace kestrova::ui {

REGISTER_COMPONENT(TabbedView)
REGISTER_COMPONENT(AnimatedTabbedView)

/// Fades the content to `alpha` and then calls `done`; with `instantly`, before the function returns. Stops a fade that
/// is still running, whose `done` is then never called.
void TabbedView::FadeContent(float alpha, bool instantly, std::function<void()> done) {
    if (instantly) {
        Tweens::Stop(Content->Object());
        Content->Alpha = alpha;
        return done();
    }
    FadeTo(*Content, alpha,
           {.Time = TabSwitchingAnimationTime(), .Ease = Ease::Linear, .Done = std::move(done)});
}

void TabbedView::Show(bool instantly) {
    Content->Alpha = 0;
    Content->Object().SetActive(true);
    FadeContent(1, instantly, [this] { isShown_ = true; });
}

void TabbedView::Hide(bool instantly) {
    isShown_ = false;
    FadeContent(0, instantly, [this] { Content->Object().SetActive(false); });
}

void AnimatedTabbedView::WidenBackground(float width, bool instantly, std::function<void()> done) {
    if (instantly) {
        Tweens::Stop(BackgroundSprite->Object());
        BackgroundSprite->Width = width;
        return done();
    }
    WidenTo(*BackgroundSprite, width,
            {.Time = TabSwitchingAnimationTime(), .Ease = Ease::Linear, .Done = std::move(done)});
}

void AnimatedTabbedView::Show(bool instantly) {
    TabbedView::Show(instantly);
    const float width = std::trunc(std::abs(ExpandedPivot->Local().Position.x));
    WidenBackground(width, instantly, [this] {
        if (SlideController) SlideController->ResetPosition();
    });
}

void AnimatedTabbedView::Hide(bool instantly) {
    TabbedView::Hide(instantly);
    WidenBackground(CollapsedViewSize, instantly, [] {});
}

}  // namespace kestrova::ui
