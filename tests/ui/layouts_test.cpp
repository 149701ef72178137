#include "foundation/format.h"
#include "tests/engine/ui_fixture.h"
#include "ui/layouts/reposition_controller.h"
#include "ui/layouts/ui_adaptive_widgets.h"
#include "ui/layouts/ui_centering.h"
#include "ui/layouts/ui_composite_layout.h"
#include "ui/layouts/ui_growing_grid.h"

namespace kestrova::ui {
namespace {

using Grids = UIAdjustableDoubleFillingDirectionsGrid;

class Layouts : public UiTest {
protected:
    /// A widget of that size below `parent`.
    Widget& Box(SceneObject& parent, glm::vec2 size, glm::vec2 place = {}) {
        Widget& made = Make<Widget>([&](Widget& widget) { widget.Resize(size); }, parent);
        made.Object().SetLocalPosition({place, 0});
        return made;
    }
    /// The layout with `count` children, named "0", "1", "2" …
    template <class T>
    T& With(int count, auto prepare) {
        SceneObject& object = *CreateObject("Layout", Root);
        for (int i = 0; i < count; ++i) Box(object, {80, 80}).Object().Name = std::to_string(i);
        return object.Add<T>(prepare);
    }
    static glm::vec2 PlaceOf(const SceneObject& object) { return object.Local().Position; }
    /// "x,y" of all children, in units of a cell of 100.
    static std::string Cells(const SceneObject& object) {
        std::string cells;
        for (const SceneObject* each : object.Children())
            cells += Format("{0},{1} ", PlaceOf(*each).x / 100, PlaceOf(*each).y / 100);
        return cells;
    }
};

TEST_F(Layouts, UICenterTableCentresATableAndTakesItsSize) {
    for (const bool growsUp : {false, true}) {
        Widget& frame = Box(*Root, {10, 10});
        const Handle<Table> table = CreateObject("Table", frame.Object())->Add<Table>([&](Table& added) {
            added.Columns = 1;
            added.Padding = {4, 10};
            added.GrowsUp = growsUp;
            added.Pivot = {0, growsUp ? 0.f : 1.f};
        });
        Box(table->Object(), {200, 300});
        frame.Object().Add<UICenterTable>([&](UICenterTable& added) {
            added.Table = table;
            added.CenterByY = true;
        });
        Step();
        EXPECT_EQ(PlaceOf(table->Object()), glm::vec2(-104, growsUp ? -160 : 160));
        EXPECT_EQ(glm::vec2(frame.Width, frame.Height), glm::vec2(200, 300));
    }
}

TEST_F(Layouts, UICenterWidgetsCentresAGroupOnce) {
    SceneObject& row = *CreateObject("Row", Root);
    Widget& left = Box(row, {100, 20}, {0, 30});
    Widget& right = Box(row, {100, 20}, {100, 30});  // the group reaches from -50 to 150
    const Handle<UICenterWidgets> layout = row.Add<UICenterWidgets>();
    for (int i = 0; i < 3; ++i) {
        layout->RepositionNow();
        EXPECT_EQ(PlaceOf(left.Object()), glm::vec2(-50, 30));
        EXPECT_EQ(PlaceOf(right.Object()), glm::vec2(50, 30));
    }
}

TEST_F(Layouts, UICompositeLayoutReportsWhenItsSlowestPartIsReady) {
    Grids& slow = With<Grids>(2, [](Grids& grid) { grid.IsRepositionAnimated = true; });
    UISingleLineGridsColumn& quick = With<UISingleLineGridsColumn>(2, [](auto&) {});
    UICompositeLayout& both =
        Root->Add<UICompositeLayout>([&](UICompositeLayout& added) { added.Layouts = {slow, quick}; });
    Step();
    Step();
    int reports = 0;
    const Connection ears = both.Repositioned.Connect([&] { ++reports; });
    both.RepositionNow();
    EXPECT_EQ(reports, 0);
    Step(0.05);
    EXPECT_EQ(reports, 0);
    Step(0.1);
    EXPECT_EQ(reports, 1);
    EXPECT_EQ(PlaceOf(slow.Object().Child(1)), glm::vec2(150, 0));
}

TEST_F(Layouts, UILayoutUpdatingRepeatsALayoutForALimitedTime) {
    UISingleLineGridsColumn& grid = With<UISingleLineGridsColumn>(1, [](auto&) {});
    const Handle<UILayoutUpdating> updating = Root->Add<UILayoutUpdating>([&](UILayoutUpdating& added) {
        added.Layout = grid;
        added.TimeToGiveUp = 0.5f;
    });
    const auto passesInASecond = [&] {
        int passes = 0;
        const Connection ears = grid.Repositioned.Connect([&] { ++passes; });
        for (int i = 0; i < 8; ++i) Step(0.125);
        return passes;
    };
    EXPECT_EQ(passesInASecond(), 4);
    EXPECT_EQ(passesInASecond(), 0);
    updating->RestartTemporaryUpdate();
    EXPECT_EQ(passesInASecond(), 4);
}

TEST_F(Layouts, AdaptiveWidgetsTakeTheSizeOfTheirContents) {
    SceneObject& contents = *CreateObject("Contents", Root);
    Box(contents, {100, 20});
    Box(contents, {80, 60}, {60, 0});
    Box(contents, {300, 300}).Object().SetActive(false);
    const auto sizeOf = [&]<class T>(T*) {
        T& widget = Make<T>([&](T& added) { added.ContentToTreat = contents; });
        Step();
        return glm::vec2(widget.Width, widget.Height);
    };
    EXPECT_EQ(sizeOf((UIAdaptiveWidget*)nullptr), glm::vec2(150, 60));
    EXPECT_EQ(sizeOf((UIAdjustableToMaxSizeWidget*)nullptr), glm::vec2(100, 60));
}

TEST_F(Layouts, GridsFillOneRowThenTwoThenABlock) {
    struct Case {
        int Rows, Columns, SingleRow, Count;
        const char* Cells;
    };
    for (const Case& each : {
             Case{1, 0, 5, 3, "-1,0 0,0 1,0 "},
             Case{2, 3, 5, 5, "-2,0 -1,0 0,0 1,0 2,0 "},
             Case{2, 3, 5, 6, "-1,0.5 0,0.5 1,0.5 -1,-0.5 0,-0.5 1,-0.5 "},
             Case{2, 3, 5, 7, "-1.5,0.5 -0.5,0.5 0.5,0.5 1.5,0.5 -1.5,-0.5 -0.5,-0.5 0.5,-0.5 "},
             Case{3, 2, 0, 5, "-0.5,1 0.5,1 0,0 1,0 0,-1 "},  // the lower rows are shifted by half a cell
             Case{0, 2, 0, 5, "-0.5,1 0.5,1 -0.5,0 0.5,0 -0.5,-1 "},
         }) {
        Grids& grid = With<Grids>(each.Count, [&](Grids& added) {
            added.MaxRowsCount = each.Rows;
            added.HorizontalFillingColumnsCount = each.Columns;
            added.MaxItemsForSingleRow = each.SingleRow;
            added.Pivot = GridPivot::Center;
        });
        grid.RepositionNow();
        EXPECT_EQ(Cells(grid.Object()), each.Cells) << each.Rows << each.Columns << each.Count;
    }
}

TEST_F(Layouts, UISingleLineGridsColumnCentresItsLastRow) {
    UISingleLineGridsColumn& column =
        With<UISingleLineGridsColumn>(6, [](auto& added) { added.MaxRowLength = 4; });
    column.RepositionNow();
    EXPECT_EQ(Cells(column.Object()), "-1.5,-0.5 -0.5,-0.5 0.5,-0.5 1.5,-0.5 -0.5,-1.5 0.5,-1.5 ");
}

TEST_F(Layouts, ChildrenAreSortedByNameAndNumber) {
    UISingleLineGridsColumn& row = With<UISingleLineGridsColumn>(3, [](auto&) {});
    row.Object().Child(0).Name = "10";
    row.Object().Child(1).Name = "2";
    row.Object().Child(2).Name = "1";
    row.RepositionNow();
    EXPECT_EQ(Cells(row.Object()), "0,-0.5 1,-0.5 -1,-0.5 ");
}

TEST_F(Layouts, RepositionControllerPlacesInnerTablesFirstOneLevelAFrame) {
    SceneObject& outer = *CreateObject("Outer", Root);
    SceneObject& middle = *CreateObject("Middle", outer);
    SceneObject& inner = *CreateObject("Inner", middle);
    std::string order;
    Connection ears;
    for (SceneObject* each : {&outer, &middle, &inner})
        ears += each->Add<Table>().Repositioned.Connect([&order, each] { order += each->Name + ' '; });
    const Handle<RepositionController> all = Root->Add<RepositionController>();
    Step();
    order.clear();

    all->Reposition(true);
    EXPECT_EQ(order, "Inner Middle Outer ");
    Step();
    Step();
    order.clear();
    all->Reposition(false);
    EXPECT_EQ(order, "Inner ");
    Step();
    EXPECT_EQ(order, "Inner Middle ");
    Step();
    EXPECT_EQ(order, "Inner Middle Outer ");
}

}  // namespace
}  // namespace kestrova::ui
