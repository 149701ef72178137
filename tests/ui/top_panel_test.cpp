#include "tests/engine/ui_fixture.h"
#include "tests/temp_folder.h"
#include "platform/platform.h"
#include "ui/top_panel/top_panel_presenter.h"

namespace kestrova::ui {
namespace {

class TopPanel : public UiTest {
protected:
    using Effects = ResourceIndicator::Effects;

    TempFolder Folder;
    Platform ThisPlatform{Folder.Path};
    Handle<TopPanelPresenter> Panel = Template{"top_panel"}.Create<TopPanelPresenter>(Root);
    ResourceIndicator& Gold = *Panel->Gold;

    /// All values that the indicator shows on the way to `value`.
    std::vector<int> CountTo(int value) {
        Gold.SetValue(value, Effects::Played);
        Step(0.01);
        std::vector<int> shown{Gold.ShownValue()};
        for (int i = 0; i < 200; ++i) {
            Step(0.01);
            if (Gold.ShownValue() != shown.back()) shown.push_back(Gold.ShownValue());
        }
        return shown;
    }
};

TEST_F(TopPanel, AmountsCountToTheirNewValueAndNeverBelowNothing) {
    Gold.SetValue(25, Effects::None);
    EXPECT_EQ(CountTo(28), (std::vector{26, 27, 28}));
    EXPECT_EQ(CountTo(25).size(), 3u);
    const std::vector<int> down = CountTo(0);
    EXPECT_EQ(down.front(), 23);
    EXPECT_EQ(down.at(down.size() - 2), 1);
    EXPECT_EQ(down.back(), 0);
    EXPECT_EQ(CountTo(250).size(), 10u);
    EXPECT_EQ(Gold.Amount->Text, "250");
}

TEST_F(TopPanel, AnAmountChangesWhenTheFlyingIconsArrive) {
    Gold.SetValue(10, Effects::None);
    Gold.SetValue(500, Effects::Played);
    Gold.Await(3);
    Step(0.1);
    EXPECT_EQ(Gold.ShownValue(), 10);
    Gold.Arrive();
    for (int i = 0; i < 100; ++i) Step(0.01);
    EXPECT_EQ(Gold.ShownValue(), 500);
}

TEST_F(TopPanel, AHiddenAmountChangesAtOnce) {
    Gold.SetValue(10, Effects::None);
    Gold.SetValue(500, Effects::Played);
    Step(0.1);
    Panel->Object().SetActive(false);
    EXPECT_EQ(Gold.ShownValue(), 500);
    Gold.SetValue(40, Effects::Played);
    EXPECT_EQ(Gold.ShownValue(), 40);
    Gold.Await(3);
    Panel->Object().SetActive(true);
    EXPECT_FALSE(Gold.Glow->Object().IsActive());
    EXPECT_EQ(Gold.Icon->Object().Local().Scale.x, 1);
    Gold.SetValue(39, Effects::Played);
    Step(0.1);
    Step(0.1);
    EXPECT_EQ(Gold.ShownValue(), 39) << "rewards that flew while the amount was hidden must not delay it";
}

TEST_F(TopPanel, SlidesOutOfTheScreenAndComesBackAtOnceForAPopup) {
    const SceneObject& view = *Panel->Object().FindChild("View");
    Step();
    const float shown = view.World().Position.y;
    TopPanelPresenter::Hide();
    EXPECT_FALSE(Panel->IsVisible());
    Step(0.1);
    EXPECT_GT(view.World().Position.y, shown);
    Step(0.3);
    EXPECT_GT(view.World().Position.y, 360 + 36);
    Panel->SetVisible(true);
    EXPECT_EQ(view.World().Position.y, shown);
}

}  // namespace
}  // namespace kestrova::ui
