#include "engine/templates/register_component.h"
#include "tests/engine/core_fixture.h"
#include "ui/screens/menu_screens_controller.h"

namespace kestrova::ui {

struct FirstScreen : MenuScreen {
    COMPONENT(FirstScreen, MenuScreen)
};
struct SecondScreen : MenuScreen {
    COMPONENT(SecondScreen, MenuScreen)
};
struct ThirdScreen : MenuScreen {
    COMPONENT(ThirdScreen, MenuScreen)
};
struct ForeignScreen : MenuScreen {
    COMPONENT(ForeignScreen, MenuScreen)
};
REGISTER_COMPONENT(FirstScreen)
REGISTER_COMPONENT(SecondScreen)
REGISTER_COMPONENT(ThirdScreen)
REGISTER_COMPONENT(ForeignScreen)

namespace {

class MenuScreens : public CoreTest {
protected:
    MenuScreens() {
        const Handle<SceneObject> all = CreateObject("Screens");
        all->SetActive(false);
        Add<FirstScreen>(*all);
        Add<SecondScreen>(*all);
        Add<ThirdScreen>(*all);
        all->Add<MenuScreensController>();
        all->SetActive(true);
        Step();
    }
    template <class T>
    static void Add(SceneObject& all) {
        const Handle<SceneObject> object = CreateObject("Screen", all), root = CreateObject("Root", object);
        root->SetActive(false);
        object->Add<T>([&](T& screen) { screen.Root = root; });
    }
    template <class T>
    static void Show() {
        MenuScreensController::ShowScreen<T>();
    }
    /// First letters of the screens on the way back: "SF" for SecondScreen, FirstScreen.
    static std::string WayBack() {
        std::string way;
        for (Handle<MenuScreen> before; before != MenuScreensController::CurrentScreen();) {
            before = MenuScreensController::CurrentScreen();
            const MenuScreen& screen = *before;
            way += ClassName(typeid(screen)).substr(0, 1);
            MenuScreensController::Back();
        }
        return way;
    }
};

TEST_F(MenuScreens, OnlyTheCurrentOneIsSeen) {
    Show<FirstScreen>();
    Show<SecondScreen>();
    EXPECT_FALSE(MenuScreensController::GetScreen<FirstScreen>().Root->IsActive());
    EXPECT_TRUE(MenuScreensController::GetScreen<SecondScreen>().Root->IsActive());
    MenuScreensController::HideCurrentScreen();
    EXPECT_FALSE(MenuScreensController::CurrentScreen());
    EXPECT_FALSE(MenuScreensController::GetScreen<SecondScreen>().Root->IsActive());
    EXPECT_THROW(Show<ForeignScreen>(), InvalidCastError);
}

TEST_F(MenuScreens, BackLeadsThroughTheScreensThatWereLeft) {
    Show<FirstScreen>();
    Show<SecondScreen>();
    Show<ThirdScreen>();
    Show<ThirdScreen>();  // showing the current screen again adds no step back
    EXPECT_EQ(WayBack(), "TSF");
}

TEST_F(MenuScreens, BackDoesNotLeadTwiceToTheSameScreen) {
    Show<FirstScreen>();
    Show<SecondScreen>();
    Show<ThirdScreen>();
    Show<FirstScreen>();
    Show<SecondScreen>();
    EXPECT_EQ(WayBack(), "SF");
}

}  // namespace
}  // namespace kestrova::ui
