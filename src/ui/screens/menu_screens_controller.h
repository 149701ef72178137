#pragma once

#include "engine/singleton.h"
#include "ui/screens/menu_screen.h"

#include <map>
#include <typeindex>

namespace kestrova::ui {

class Popup;

/// The screens of a scene, one of each class, as its children. At most one is shown; the others are remembered in the
/// order in which the player left them, with the windows from which he did so. A screen's own function opens it: it sets
/// GetScreen<RoomScreen>() up and calls ShowScreen<RoomScreen>().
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
    /// For what is opened from windows: they give way, and the way back leads to them.
    template <class T>
    static void ShowInsteadOfWindows() {
        ShowInsteadOfWindows(typeid(T));
    }
    static void Back();  // to the screen that was left last; without one nothing happens
    template <class T>
    static bool IsPrevious() {  // Back leads there
        return Instance() && !Instance()->history_.empty() &&
               dynamic_cast<T*>(Instance()->history_.back().Screen.Get()) != nullptr;
    }
    /// For what is shown again on the way back: the player finds everything where he has left it.
    static bool IsGoingBack() { return Instance() && !Instance()->wayBack_.expired(); }
    static void HideCurrentScreen();

private:
    enum class History { Remembers, Forgets };
    struct Left {
        Handle<MenuScreen> Screen;
        std::vector<Handle<Popup>> Windows{};  // the topmost first
    };
    static MenuScreen& Find(const std::type_info& type);
    static void ShowInsteadOfWindows(const std::type_info& type);
    void SwitchTo(MenuScreen& screen, History history);
    void Hide(MenuScreen& screen, History history);
    void Remember(MenuScreen& screen);

    std::map<std::type_index, Handle<MenuScreen>> screens_;
    Handle<MenuScreen> current_;
    std::vector<Left> history_;          // the last one left stands last
    std::weak_ptr<const bool> wayBack_;  // while he goes there
};

}  // namespace kestrova::ui
