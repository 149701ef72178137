#include "engine/ui/layout.h"
#include "engine/ui/placing.h"
#include "tests/engine/ui_fixture.h"

namespace kestrova {

using UiLayoutTest = UiTest;

TEST_F(UiLayoutTest, MovesAnAnchoredWidgetOnlyWhenItsTargetOrSizeChanges) {
    Widget& parent = Make<Widget>([](Widget& w) { w.Resize({200, 100}); });
    Widget& child = Make<Widget>([](Widget& w) { w.Resize({20, 10}); }, parent.Object());
    Placing{.At = {1, 1}, .Offset = {8, 4}, .Size = {20, 10}, .IsPlaced = true, .IsSized = true}.Apply(
        child.Object());
    Step();
    EXPECT_EQ(glm::vec2(child.Object().Local().Position), glm::vec2(82, 41));
    child.Object().SetLocalPosition({0, 0, 0});
    Step();
    EXPECT_EQ(child.Object().Local().Position.x, 0) << "code may move it";
    child.Width = 40;
    Step();
    EXPECT_EQ(child.PlacedBox().Max, glm::vec2(92, 46)) << "it grows away from the pinned edge";
}

/// Floating-point numbers are less precise far away, so rounding to whole pixels could move the widget.
TEST_F(UiLayoutTest, AWidgetFarOutsideTheScreenIsNotMovedByRounding) {
    Screen.SetScreen({2532, 1170});
    Widget& mark = Make<Widget>();
    Placing{.Size = {0, 0}, .IsSized = true}.Apply(mark.Object());
    Step();
    for (const float place : {700.f, 3000.f, 40'000.f}) {
        mark.Object().SetPosition({place, 0, 0});
        Step();
        EXPECT_EQ(mark.Object().World().Position.x, place);
    }
}

TEST_F(UiLayoutTest, MeasuresSizesFromTheParent) {
    Widget& parent = Make<Widget>([](Widget& w) { w.Resize({200, 100}); });
    Widget& child = Make<Widget>({}, parent.Object());
    Placing{.Size = {-40, 60}, .IsSized = true}.Apply(child.Object());
    Step();
    EXPECT_EQ(child.LocalBox().Size(), glm::vec2(160, 60));
}

TEST_F(UiLayoutTest, ContentsAvoidTheNotchAndBarsSpanTheScreen) {
    Screen.SetScreen({2400, 1080}, {90, 0, 0, 30});
    Widget& contents = Make<Widget>();
    Widget& bar = Make<Widget>([](Widget& w) { w.SpansScreen = true; });
    for (Widget* each : {&contents, &bar}) Placing{.Size = {0, 0}, .IsSized = true}.Apply(each->Object());
    Step();
    EXPECT_EQ(bar.PlacedBox(), Screen.Screen());
    EXPECT_EQ(contents.PlacedBox(), Screen.SafeArea());
    EXPECT_EQ(Screen.SafeArea().Min, Screen.Screen().Min + glm::vec2(60, 20));
}

TEST_F(UiLayoutTest, AGridPlacesCellsAndClosesGaps) {
    const auto list = CreateObject("List", Root);
    list->Add<Grid>([](Grid& g) {
        g.Cell = {100, 50};
        g.PerLine = 2;
    });
    for (int i = 0; i < 3; ++i) Make<Widget>({}, list);
    Step();
    EXPECT_EQ(glm::vec2(list->Child(2).Local().Position), glm::vec2(50, -75));
    list->Child(0).SetActive(false);
    Step();
    EXPECT_EQ(glm::vec2(list->Child(2).Local().Position), glm::vec2(150, -25)) << "it closes up";
    list->DestroyChildren();
    for (int i = 0; i < 2; ++i) Make<Widget>({}, list);
    Step();
    EXPECT_EQ(glm::vec2(list->Child(1).Local().Position), glm::vec2(150, -25)) << "as many others";
}

TEST_F(UiLayoutTest, KeepsATableAsLargeAsItsContents) {
    const auto row = CreateObject("Row", Root);
    row->Add<Widget>();
    row->Add<Table>([](Table& table) {
        table.Padding = {2, 0};
        table.Pivot = {0.5f, 0.5f};
    });
    Make<Widget>([](Widget& w) { w.Resize({30, 20}); }, row);
    Widget& amount = Make<Widget>([](Widget& w) { w.Resize({50, 10}); }, row);
    Step();
    EXPECT_EQ(row->Get<Widget>()->Width, 88);
    amount.Width = 70;
    Step();
    EXPECT_EQ(row->Get<Widget>()->Width, 108);
    EXPECT_EQ(row->Child(0).Local().Position.x, -37);
}

TEST_F(UiLayoutTest, ATableMakesRoomForANestedTableThatGrows) {
    const auto row = CreateObject("Row", Root);
    row->Add<Table>([](Table& table) { table.Pivot = {1, 0.5f}; });
    Widget& first = Make<Widget>([](Widget& w) { w.Resize({30, 20}); }, row);
    const auto banners = CreateObject("Banners", row);
    banners->Add<Table>([](Table& table) { table.Pivot = {1, 0.5f}; });
    for (const float place : {-65.f, -115.f}) {
        Make<Widget>([](Widget& w) { w.Resize({50, 20}); }, banners);
        Step();
        EXPECT_EQ(first.Object().Local().Position.x, place);
    }
}

TEST_F(UiLayoutTest, PanelsAreDrawnByDepthAndClippedByTheirParents) {
    const auto white = [](Sprite& sprite) {
        sprite.Image = "white";
        sprite.Resize({400, 400});
    };
    Panel& outer = Make<Panel>([](Panel& p) {
        p.Clip = Clipping::Hard;
        p.ClipSize = {200, 200};
        p.Depth = 5;
    });
    Make<Sprite>(white, outer.Object());
    Panel& inner = Make<Panel>(
        [](Panel& p) {
            p.Clip = Clipping::Hard;
            p.ClipCenter = {100, 0};
            p.ClipSize = {200, 100};
            p.Depth = 1;
        },
        outer.Object());
    Make<Sprite>(white, inner.Object());
    Step();
    const auto& commands = Screen.DrawList().Commands;
    ASSERT_EQ(commands.size(), 2u);
    EXPECT_EQ(commands[0].PanelDepth, 1);
    EXPECT_EQ(commands[0].Clip, glm::vec4(640, 310, 740, 410));
    const std::uint64_t revision = Screen.DrawList().Revision;
    Step();
    EXPECT_EQ(Screen.DrawList().Revision, revision) << "nothing has changed";
    outer.Alpha = 0.5f;
    Step();
    EXPECT_NE(Screen.DrawList().Revision, revision);
}

TEST_F(UiLayoutTest, TurnedAndScaledWidgetsAreDrawnAtTheirWorldPositions) {
    std::vector<SceneObject*> chain{Root.Get()};
    for (int i = 0; i < 4; ++i)
        chain.push_back(&Make<Sprite>([](Sprite& each) { each.Image = "white"; }, chain.back()).Object());
    chain[1]->SetLocal({{100, 50, 0}, glm::quat(1, 0, 0, 0), glm::vec3(1.5f, 0.5f, 1)});
    chain[3]->SetLocal({{10, 20, 0}, FromEuler({0, 0, 90}), glm::vec3(0.5f)});
    chain[4]->SetLocalPosition({30, 0, 0});
    for (const float moved : {0.f, 40.f}) {
        Root->SetLocalPosition({moved, -moved, 0});
        Step();
        // Vertices per sprite: four sprites with four vertices a quad.
        const std::size_t perSprite = Screen.DrawList().QuadCount;
        for (std::size_t i = 0; i < 4; ++i) {
            // The upper left corner of 100 by 100 units.
            const glm::vec3 corner = chain[i + 1]->World().TransformPoint({-50, 50, 0});
            const glm::vec2 drawn = Screen.DrawList().Vertices[perSprite * i].Position;
            EXPECT_NEAR(drawn.x, 640 + corner.x, 0.01f) << i;
            EXPECT_NEAR(drawn.y, 360 - corner.y, 0.01f) << i;
        }
    }
}

/// Stretched corners would stand out of the bar's frame.
TEST_F(UiLayoutTest, AProgressBarIsCutOffWhereItEndsAndKeepsItsCorners) {
    Sprite& bar = Make<Sprite>([](Sprite& each) {
        each.Image = "bar_fill";
        each.Kind = SpriteKind::Filled;
    });
    const std::map<float, std::set<long>> cases{
        {0, {}}, {0.01f, {590, 591}}, {0.5f, {590, 602, 640}}, {1, {590, 602, 678, 690}}};
    for (const auto& [share, expected] : cases) {
        bar.Fill = share;
        Step();
        std::set<long> edges;
        for (std::size_t i = 0; i < Screen.DrawList().QuadCount * 4; ++i)
            edges.insert(std::lround(Screen.DrawList().Vertices[i].Position.x));
        EXPECT_EQ(edges, expected) << share;
    }
}

TEST_F(UiLayoutTest, ShowsABoxWithTheNameOfAMissingSprite) {
    Sprite& sprite = Make<Sprite>([](Sprite& s) { s.Image = "NoSuchThing"; });
    Step();
    Step();
    EXPECT_EQ(Log, (Lines{"There is no sprite NoSuchThing | /UI/Widget"}));
    EXPECT_EQ(sprite.Object().GetBelow<Label>()->Text, "NoSuchThing");
}

}  // namespace kestrova
