#include "tests/engine/ui_fixture.h"
#include "ui/controls/tabbed_view.h"

namespace kestrova::ui {
namespace {

class TabbedViews : public UiTest {
protected:
    AnimatedTabbedView& View = Make<AnimatedTabbedView>([this](AnimatedTabbedView& view) {
        view.Content = Make<Widget>();
        view.BackgroundSprite = Make<Sprite>();
        view.ExpandedPivot = CreateObject("Pivot", Root);
        view.ExpandedPivot->SetLocalPosition({-600.7f, 0, 0});
    });
    bool IsSeen() const { return View.Content->Object().IsActive(); }
};

TEST_F(TabbedViews, HidingAViewWhileItOpensHidesItCompletely) {
    View.Show(false);
    Step(0.1);
    EXPECT_TRUE(IsSeen());
    EXPECT_FALSE(View.IsShown());
    View.Hide(false);
    for (int i = 0; i < 5; ++i) Step(0.1);
    EXPECT_FALSE(IsSeen());
    EXPECT_FALSE(View.IsShown());
    EXPECT_EQ(View.BackgroundSprite->Width, View.CollapsedViewSize);
}

TEST_F(TabbedViews, ShowingImmediatelyFinishesBeforeTheCallReturns) {
    View.Hide(false);
    View.Show(true);
    EXPECT_TRUE(View.IsShown());
    EXPECT_EQ(View.BackgroundSprite->Width, 600);
    for (int i = 0; i < 5; ++i) Step(0.1);
    EXPECT_TRUE(IsSeen()) << "the hiding has ended";
    EXPECT_EQ(View.Content->Alpha, 1);
}

}  // namespace
}  // namespace kestrova::ui
