#pragma once

#include "engine/singleton.h"
#include "ui/screens/menu_screen.h"

#include <map>
#include <typeindex>

namespace kestrova::ui {

class Popup;

/// Manages the menu screens of a scene, one of each class, which are this object's children. At most one screen is
/// shown. The history contains the screens that the player has left, with the popups that were open on them. To open a
/// screen, set up GetScreen<RoomScreen>() and call ShowScreen<RoomScreen>().
class MenuScreensController : public Singleton<MenuScreensController> {
    COMPONENT(MenuScreensController, Component)
    static constexpr int Order = -10;  // registers the screens before other components use them
    OPTIONAL(Handle<MenuScreen>, InitialScreen)

    Event<MenuScreen&> ScreenShown, ScreenHidden;

    void Created() override;
    void FirstFrame() override;

    /// Null if no screen is shown.
    static Handle<MenuScreen> CurrentScreen();
    template <class T>
    static bool IsCurrent() {
        return dynamic_cast<T*>(CurrentScreen().Get()) != nullptr;
    }

    /// Throws InvalidCastError if the scene has no screen of this class.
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
    /// Closes all popups and shows a screen. Back reopens the popups.
    template <class T>
    static void ShowInsteadOfWindows() {
        ShowInsteadOfWindows(typeid(T));
    }
    static void Back();  // shows the previous screen; does nothing without one
    template <class T>
    static bool IsPrevious() {  // true if Back leads to T
        return Instance() && !Instance()->history_.empty() &&
               dynamic_cast<T*>(Instance()->history_.back().Screen.Get()) != nullptr;
    }
    /// True while Back shows a screen again. It should then look as the player left it, e.g. with the same tab.
    static bool IsGoingBack() { return Instance() && !Instance()->wayBack_.expired(); }
    static void HideCurrentScreen();

private:
    enum class History { Remembers, Forgets };
    struct HistoryEntry {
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
    std::vector<HistoryEntry> history_;  // the previous screen is the last element
    std::weak_ptr<const bool> wayBack_;  // exists while Back runs
};

}  // namespace kestrova::ui
