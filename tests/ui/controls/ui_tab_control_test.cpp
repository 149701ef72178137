#include "tests/engine/ui_fixture.h"
#include "ui/controls/ui_tab_control.h"

namespace kestrova::ui {
namespace {

class UITabControlTest : public UiTest {
protected:
    UITabControlTest() {
        Control = Root->Add<UITabControl>([&](UITabControl& control) {
            control.TabButtonsContainer = CreateObject("Tabs", Root)->Add<Table>();
            control.PagesContainer = CreateObject("Pages", Root);
        });
        Selections = Control->PageSelected.Connect(
            [](const UITabPage& page) { Journal.push_back("selected " + page.Name); });
    }

    /// Creates pages named "A", "B" …
    std::vector<Handle<UITabPage>> Make(int count) {
        std::vector<Handle<UITabPage>> pages;
        for (int i = 0; i < count; ++i) {
            UITabPage& page = CreateObject("Page", Root)->Add<UITabPage>();
            page.Setup(std::string(1, char('A' + i)), "tab_offer");
            page.Contents = CreateObject("Contents", page.Object());
            pages.emplace_back(page);
        }
        return pages;
    }
    void Tap(int tab) const {
        Control->TabButtons.at(std::size_t(tab))->Object().Get<UIEventButton>()->Click.Raise();
    }
    /// The visible pages: "-B-".
    std::string Shown() const {
        std::string shown;
        for (const Handle<UITabPage>& page : Control->Pages)
            shown += page->Contents->IsActive() ? page->Name : "-";
        return shown;
    }

    Handle<UITabControl> Control;
    Connection Selections;
};

TEST_F(UITabControlTest, ShowsOnePageOfSeveral) {
    Control->SetPages(Make(3), 1);
    EXPECT_EQ(Shown(), "-B-");
    Tap(2);
    EXPECT_EQ(Shown(), "--C");
    EXPECT_EQ(Control->CurrentPage()->Name, "C");
    EXPECT_EQ(TakeJournal(), (Lines{"selected B", "selected C"}));
    Tap(2);
    EXPECT_EQ(TakeJournal(), Lines()) << "it is there already";
    Control->SetSelectedCurrent();
    EXPECT_EQ(TakeJournal(), Lines{"selected C"});
}

TEST_F(UITabControlTest, SelectsTheLastPageForAnIndexBeyondIt) {
    Control->SetPages(Make(3), 5);
    EXPECT_EQ(Shown(), "--C");
    Control->SetPages({}, 0);
    EXPECT_FALSE(Control->CurrentPage());
    EXPECT_THROW(Control->SetPages({}, -1), ArgumentError);
}

TEST_F(UITabControlTest, NewPagesTakeThePlaceOfTheOldOnes) {
    Control->SetPages(Make(3), 0);
    Step();
    Control->SetPages(Make(2), 1);
    Step();
    Tap(0);
    EXPECT_EQ(Shown(), "A-");
    EXPECT_EQ(Control->TabButtonsContainer->Object().ChildCount(), 2);
    Control->Clear();
    TakeJournal();
    Control->SetSelectedCurrent();
    EXPECT_EQ(TakeJournal(), Lines());
}

TEST_F(UITabControlTest, PagesAreDrawnAboveThePanelsAroundThem) {
    Root->Add<Panel>().Depth = 20;
    const auto pages = Make(1);
    auto& own = pages[0]->Object().Add<Panel>();
    auto& list = pages[0]->Contents->Add<Panel>();
    Control->SetPages(pages, 0);
    Control->UpdatePanelDepth();
    EXPECT_EQ(own.Depth, 22);
    EXPECT_EQ(list.Depth, 24);
}

}  // namespace
}  // namespace kestrova::ui
