#include "engine/templates/register_component.h"
#include "tests/engine/ui_fixture.h"
#include "ui/lists/row_content_slide_controller.h"
#include "ui/lists/scroll_grids_view.h"
#include "ui/lists/scrolling.h"
#include "ui/lists/ui_scroll_list_page.h"

namespace kestrova::ui {

struct TenColumns : RowGridView {
    COMPONENT(TenColumns, RowGridView)
    int RowsCount() const override { return 10; }
    float CellWidth() const override { return 100; }
    float ContentWidth() const override { return 450; }
};
REGISTER_COMPONENT(TenColumns)

namespace {

/// A window of 400 units, and rows of 100 in it.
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
    /// How far below the upper edge of the window an item ends.
    float Below(int item) {
        for (int i = 0; i < 200; ++i) Step(0.05);
        return 200 - GetItem(*List, item)->World().Position.y - 50;
    }

    Handle<ScrollView> List;
};

TEST_F(Lists, BringAnItemToTheirStartOrMiddle) {
    FillWith(10);
    ScrollItemToOrigin(*List, 3, 100);
    EXPECT_NEAR(Below(3), 0, 1);
    ScrollItemToCenter(*List, *GetItem(*List, 5), 100);
    EXPECT_NEAR(Below(5), 150, 1);
    ScrollItemToOrigin(*List, 9, 100);  // nothing comes after it
    EXPECT_NEAR(Below(9), 300, 1);
    ScrollItemToCenter(*List, *GetItem(*List, 0), 100);
    EXPECT_NEAR(Below(0), 0, 1);
    ScrollItemToOrigin(*List, 10, 100);  // there is none
    EXPECT_FALSE(List->IsMoving());
}

TEST_F(Lists, ThatFitStayAtTheirStart) {
    FillWith(3);
    ScrollItemToOrigin(*List, 2, 100);
    EXPECT_NEAR(Below(0), 0, 1);
}

TEST_F(Lists, OfAPageShowTheirItemWheneverItIsOpened) {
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
    List->SetDragAmount(1);
    page->SetSelected(true);
    EXPECT_NEAR(Below(5), 150, 1);
    page->Clear();
    EXPECT_EQ(rows->ChildCount(), 0);
}

TEST_F(Lists, MakeOnlyTheItemsAroundTheirWindow) {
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
        List->SetDragAmount(1);
        Step();
    }
    EXPECT_EQ(pages(), "1:12 2:6 ");
    EXPECT_EQ(made.size(), 30u);
    view.Show(30, 13);
    EXPECT_EQ(pages(), "1:12 ");
}

class SlidingStrip : public UiTest {
protected:
    SlidingStrip() {
        Root->Add<TenColumns>();
        const auto button = [this] {
            return Handle<UIEventButton>(Make<Widget>().Object().Add<UIEventButton>());
        };
        Arrows = Root->Add<RowContentSlideController>([&](RowContentSlideController& added) {
            added.LeftButton = button();
            added.RightButton = button();
            added.ProgressBar = Make<Widget>().Object().Add<Slider>();
            added.RowGridView = Root->Get<RowGridView>();
        });
        Arrows->UpdateControlValues();  // four and a half columns fit, so five are hidden
    }
    void Tap(const Handle<UIEventButton>& arrow) {
        arrow->Press.Raise(true);
        Step(0.05);
        arrow->Press.Raise(false);
    }
    float Wait(double seconds) {
        for (double passed = 0; passed < seconds - 0.01; passed += 0.02) Step(0.02);
        return Arrows->ProgressBar->Value;
    }
    std::string Enabled() const {
        return std::string(Arrows->LeftButton->IsInteractable ? "<" : "") +
               (Arrows->RightButton->IsInteractable ? ">" : "");
    }

    Handle<RowContentSlideController> Arrows;
};

TEST_F(SlidingStrip, MovesByTwoColumnsWithEachTap) {
    EXPECT_EQ(Enabled(), ">");
    Tap(Arrows->RightButton);
    EXPECT_NEAR(Wait(2), 0.4f, 0.001f);
    Tap(Arrows->RightButton);
    Tap(Arrows->RightButton);  // before the first one has ended
    EXPECT_NEAR(Wait(2), 1, 0.001f);
    EXPECT_EQ(Enabled(), "<");
    Tap(Arrows->LeftButton);
    EXPECT_NEAR(Wait(2), 0.6f, 0.001f);
}

TEST_F(SlidingStrip, SlidesWhileAnArrowIsHeldAndStopsAtAColumn) {
    Arrows->RightButton->Press.Raise(true);
    EXPECT_NEAR(Wait(0.4), 0.24f, 0.05f);
    Arrows->RightButton->Press.Raise(false);
    EXPECT_NEAR(Wait(2), 0.4f, 0.001f);
}

TEST_F(SlidingStrip, SlidesToItsEndUnderACarriedCard) {
    Arrows->CarryOver(SlideDirection::Right, true);
    EXPECT_EQ(Wait(0.1), 0);
    EXPECT_NEAR(Wait(3), 1, 0.001f);
    Arrows->CarryOver(SlideDirection::Right, false);
    EXPECT_NEAR(Wait(1), 1, 0.001f);
}

}  // namespace
}  // namespace kestrova::ui
