#include "tests/engine/ui_fixture.h"
#include "ui/controls/visible_checker.h"
#include "ui/lists/row_content_slide_controller.h"
#include "ui/lists/scroll_grids_view.h"
#include "ui/lists/scrolling.h"
#include "ui/lists/ui_scroll_list_page.h"
#include "ui/skills/skill_view.h"

namespace kestrova::ui {

namespace {

/// A list whose window shows 400 units; its rows are 100 high.
class Lists : public UiTest {
protected:
    Lists() {
        SceneObject& object = *CreateObject("List", Root);
        object.Add<Panel>([](Panel& panel) {
            panel.Clip = Clipping::Hard;
            panel.ClipSize = {400, 400};
        });
        List = object.Add<ScrollView>([](ScrollView& view) { view.IsVertical = true; });
    }
    void FillWith(int count) {
        const Handle<SceneObject> rows = CreateObject("Rows", List->Object());
        rows->Add<Grid>([](Grid& grid) {
            grid.Cell = {100, 100};
            grid.PerLine = 1;
        });
        for (int i = 0; i < count; ++i) Make<Widget>({}, rows).Object().Name = std::to_string(i);
        List->ResetPosition();
    }
    /// Distance from the upper edge of the window to the item's upper edge, after the list has come to rest.
    float Below(int item) {
        for (int i = 0; i < 200; ++i) Step(0.05);
        return 200 - GetItem(*List, item)->World().Position.y - 50;
    }

    Handle<ScrollView> List;
};

TEST_F(Lists, ScrollAnItemToTheStartOrTheMiddle) {
    FillWith(10);
    ScrollItemToOrigin(*List, 3, 100);
    EXPECT_NEAR(Below(3), 0, 1);
    ScrollItemToCenter(*List, *GetItem(*List, 5), 100);
    EXPECT_NEAR(Below(5), 150, 1);
    ScrollItemToOrigin(*List, 9, 100);  // the last item cannot reach the start
    EXPECT_NEAR(Below(9), 300, 1);
    ScrollItemToCenter(*List, *GetItem(*List, 0), 100);
    EXPECT_NEAR(Below(0), 0, 1);
    ScrollItemToOrigin(*List, 10, 100);  // there is no item 10
    EXPECT_FALSE(List->IsMoving());
}

TEST_F(Lists, ListsThatFitDoNotScroll) {
    FillWith(3);
    ScrollItemToOrigin(*List, 2, 100);
    EXPECT_NEAR(Below(0), 0, 1);
}

TEST_F(Lists, APageScrollsToItsItemWheneverItIsOpened) {
    const Handle<SceneObject> rows = CreateObject("Rows", List->Object());
    rows->Add<Table>([](Table& table) { table.Columns = 1; });
    const Handle<UIScrollListPage> page = Root->Add<UIScrollListPage>([&](UIScrollListPage& added) {
        added.Content = rows;
        added.List = List;
        added.Contents = List->Object();
    });
    std::vector<Handle<SceneObject>> items;
    for (int i = 0; i < 10; ++i) items.emplace_back(Make<Widget>().Object());
    page->Setup("Languages", "tab_offer", items, items[5]);
    EXPECT_NEAR(Below(5), 150, 1);
    page->SetSelected(false);
    List->JumpTo(1);
    page->SetSelected(true);
    EXPECT_NEAR(Below(5), 150, 1);
    page->Clear();
    EXPECT_EQ(rows->ChildCount(), 0);
}

TEST_F(Lists, OnlyItemsNearTheWindowAreCreated) {
    ScrollGridsView& view = List->Object().Add<ScrollGridsView>([](ScrollGridsView& added) {
        added.Item = {"gallery_row"};
        added.Cell = {320, 60};
    });
    std::set<int> made;
    const Connection ears = view.ItemCreated.Connect([&](SceneObject& row, int index) {
        row.Name = std::to_string(index);
        made.insert(index);
    });
    const auto pages = [&] {
        std::string names;
        for (const SceneObject* each : view.Object().Children())
            names += each->Name.substr(5) + ":" + std::to_string(each->ChildCount()) + " ";
        return names;
    };
    view.Show(30);
    Step();
    EXPECT_EQ(pages(), "0:12 ");
    for (int i = 0; i < 200; ++i) {
        List->JumpTo(1);
        Step();
    }
    EXPECT_EQ(pages(), "1:12 2:6 ");
    EXPECT_EQ(made.size(), 30u);
    view.Show(30, 13);
    EXPECT_EQ(pages(), "1:12 ");
}

/// Twelve columns, four of them visible, and an arrow at each end.
class SlidingStrip : public UiTest {
protected:
    SlidingStrip() {
        SceneObject& list = *CreateObject("List", Root);
        list.Add<Panel>([](Panel& panel) {
            panel.Clip = Clipping::Hard;
            panel.ClipSize = {400, 100};
        });
        list.Add<Hitbox>();
        const Handle<SceneObject> columns = CreateObject("Columns", list);
        for (int i = 0; i < 12; ++i) Make<Widget>({}, columns);
        Columns = columns->Add<Grid>([](Grid& grid) { grid.Cell = {100, 100}; });
        const auto button = [this](float x) {
            SceneObject& object = Make<Widget>().Object();
            object.SetLocalPosition({x, 0, 0});
            object.Add<Hitbox>();
            object.Add<SkillHoverHandler>();
            return Handle<UIEventButton>(object.Add<UIEventButton>());
        };
        Arrows = Root->Add<RowContentSlideController>([&](RowContentSlideController& added) {
            added.LeftButton = button(-300);
            added.RightButton = button(300);
            added.ProgressBar = Make<Widget>().Object().Add<Slider>();
            added.List = list.Add<ScrollView>();
            added.Content = Columns;
        });
        Step(0.02);
    }
    void Tap(int arrow) { Hand.Tap(ToWindowPixels({300 * arrow, 0})); }
    /// The column at the left edge after `after` seconds.
    float Column(double after = 2) {
        for (double passed = 0; passed < after - 0.01; passed += 0.02) Step(0.02);
        return Arrows->List->Hidden().Before / 100;
    }
    std::string Lit() const {
        return std::string(Arrows->LeftButton->IsInteractable ? "<" : "") +
               (Arrows->RightButton->IsInteractable ? ">" : "");
    }

    Handle<Grid> Columns;
    Handle<RowContentSlideController> Arrows;
};

TEST_F(SlidingStrip, QuickTapsOnAnArrowAddUpAndArrowsAreDisabledAtTheEnds) {
    EXPECT_EQ(Lit(), ">");
    for (int i = 0; i < 3; ++i) Tap(1);
    EXPECT_NEAR(Column(), 6, 0.01f);
    EXPECT_NEAR(Arrows->ProgressBar->Value, 0.75f, 0.01f);
    EXPECT_EQ(Lit(), "<>");
    for (int i = 0; i < 3; ++i) Tap(1);
    EXPECT_NEAR(Column(), 8, 0.01f);
    EXPECT_EQ(Lit(), "<");
    Tap(-1);
    EXPECT_NEAR(Column(), 6, 0.01f);
}

TEST_F(SlidingStrip, SlidesWhileAnArrowIsHeldAndStopsAtAColumn) {
    Hand.Hold(ToWindowPixels({300, 0}), 0.5);
    const float released = Column(0);
    EXPECT_GT(released, 2);
    EXPECT_NEAR(Column(), std::floor(released) + 1, 0.01f);
    Hand.Hold(ToWindowPixels({300, 0}), 2);
    EXPECT_NEAR(Column(), 8, 0.01f);
}

TEST_F(SlidingStrip, FollowsTheFingerAndTheWheelAndThenAnArrowAgain) {
    Tap(1);
    Hand.Drag(ToWindowPixels({150, 0}), ToWindowPixels({-100, 0}),
              0.5);  // starts while the strip still glides
    Arrows->List->Stop();
    const float dragged = Column();
    EXPECT_GT(dragged, 2.2f);
    Tap(1);
    EXPECT_NEAR(Column(), std::floor(dragged) + 2, 0.01f);
    Hand.Roll(ToWindowPixels({0, 0}), 20);
    EXPECT_NEAR(Column(), 0, 0.01f);
    EXPECT_EQ(Lit(), ">");
}

TEST_F(SlidingStrip, ScrollsWhileACardIsHeldOverAnArrow) {
    const Handle<SkillHoverHandler> card = Arrows->RightButton->Object().Get<SkillHoverHandler>();
    card->SkillOver.Raise(true);
    EXPECT_EQ(Column(0.1), 0) << "it may only pass by";
    Column(0.3);
    card->SkillOver.Raise(false);
    const float column = Column();
    EXPECT_GT(column, 1);
    EXPECT_NEAR(column, std::round(column), 0.01f);
}

TEST_F(SlidingStrip, DoesNotScrollIfAllColumnsFit) {
    for (int i = 4; i < 12; ++i) Columns->Object().Child(i).SetActive(false);
    Columns->Reposition();
    Column();
    EXPECT_EQ(Lit(), "");
    EXPECT_FALSE(Arrows->ProgressBar->Object().IsActive());
    Tap(1);
    EXPECT_NEAR(Column(), 0, 0.01f);
}

TEST_F(SlidingStrip, VisibleCellsAreFilledInTheFirstFrame) {
    Arrows->List->Object().SetActive(false);
    int filled = 0;
    Connection cells;
    for (SceneObject* const each : Columns->Object().Children())
        cells += each->Add<VisibleChecker>().Appeared.Connect([&](VisibleChecker&) { ++filled; });
    Arrows->List->Object().SetActive(true);
    Step(0.02);
    EXPECT_EQ(filled, 4) << "in the first picture";
}

TEST_F(SlidingStrip, ReportsWhichCellsAreVisible) {
    const Handle<SceneObject> sign = CreateObject("Sign", Root);
    const Handle<SceneObject> last = CreateObject("Last", Columns->Object());
    last->Add<VisibleChecker>([&](VisibleChecker& checker) { checker.Child = sign; });
    Columns->Reposition();
    Column(0.1);
    EXPECT_FALSE(sign->IsActive());
    Arrows->List->JumpTo(1);
    Column(0.1);
    EXPECT_TRUE(sign->IsActive());
}

}  // namespace
}  // namespace kestrova::ui
