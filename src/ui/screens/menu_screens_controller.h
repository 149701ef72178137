#pragma once

#include "engine/singleton.h"
#include "ui/screens/menu_screen.h"

#include <map>
#include <typeindex>

namespace kestrova::ui {

/// The screens of a scene, one of each class, as its children. At most one is shown; the others are remembered in the
/// order in which the player left them. A screen's own function opens it: it sets GetScreen<RoomScreen>() up and calls
/// ShowScreen<RoomScreen>().
class MenuScreensController : public Singleton<MenuScreensController> {
    COMPONENT(MenuScreensController, Component)
    static constexpr int Order = -10;  // screens are found before their neighbours ask for them
    OPTIONAL(Handle<MenuScreen>, InitialScreen)

    Event<MenuScreen&> ScreenShown, ScreenHidden;

    void Created() override;
    void FirstFrame() override;

    /// None: nothing is shown, or the scene has no screens.
    static Handle<MenuScreen> CurrentScreen();
    template <class T>
    static bool IsCurrent() {
        return dynamic_cast<T*>(CurrentScreen().Get()) != nullptr;
    }

    /// A class that the scene lacks is an InvalidCastError.
    template <class T>
    static T& GetScreen() {
        return dynamic_cast<T&>(Find(typeid(T)));
    }
    template <class T>
    static void ShowScreen() {
        ShowScreen(typeid(T));
    }
    static void ShowScreen(const std::type_info& type);
    static void ShowScreen(MenuScreen& screen) { ShowScreen(typeid(screen)); }
    static void Back();  // to the screen that was left last; without one nothing happens
    static void HideCurrentScreen();

private:
    enum class History { Remembers, Forgets };
    static MenuScreen& Find(const std::type_info& type);
    void SwitchTo(MenuScreen& screen, History history);
    void Hide(MenuScreen& screen, History history);
    void Remember(MenuScreen& screen);

    std::map<std::type_index, Handle<MenuScreen>> screens_;
    Handle<MenuScreen> current_;
    std::vector<Handle<MenuScreen>> history_;  // the last one left stands last
};

}  // namespace kestrova::ui
