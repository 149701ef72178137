#include "ui/screens/menu_screens_controller.h"

#include "engine/templates/register_component.h"
#include "foundation/logger.h"
#include "model/game.h"
#include "ui/popups/dialogs.h"
#include "ui/popups/popup_confirm.h"
#include "ui/popups/popup_manager.h"

namespace kestrova::ui {

REGISTER_COMPONENT(MenuScreensController)

void MenuScreensController::Created() {
    for (SceneObject* child : Object().Children()) {
        const Handle<MenuScreen> screen = child->Get<MenuScreen>();
        if (!screen) continue;
        const MenuScreen& found = *screen;
        if (!screens_.emplace(typeid(found), screen).second)
            throw InvalidOperationError("The scene has two screens of type " + ClassName(typeid(found)) +
                                        ".");
    }
    current_ = InitialScreen;
    if (auto* const game = GameContext::Find<model::IGame>())
        Listen(game->LocationWillChanged, [] { HideCurrentScreen(); });
}

void MenuScreensController::FirstFrame() {
    if (InitialScreen && current_ == InitialScreen) SwitchTo(*InitialScreen, History::Forgets);
}

Handle<MenuScreen> MenuScreensController::CurrentScreen() {
    return Instance() ? Instance()->current_ : Handle<MenuScreen>();
}

MenuScreen& MenuScreensController::Find(const std::type_info& type) {
    const auto found = Instance()->screens_.find(type);
    if (found == Instance()->screens_.end())
        throw InvalidCastError("There is no screen of type " + ClassName(type));
    return *found->second;
}

void MenuScreensController::ShowScreen(const std::type_info& type) {
    MenuScreen& screen = Find(type);
    const bool isSame = CurrentScreen() == &screen;
    if (isSame)
        Logger::Log("Currently active screen is of the same type " + ClassName(type) +
                        " as the one to be brought in. Do not switch screens!!",
                    DebugGroup::CONTROLLERS);
    Instance()->SwitchTo(screen, isSame ? History::Forgets : History::Remembers);
}

/// Closes all popups. Returns those that Back shall reopen, the topmost first: not questions and messages, because
/// closing has answered them.
static std::vector<Handle<Popup>> CloseWindows() {
    std::vector<Handle<Popup>> closed;
    if (!PopupManager::Instance()) return closed;
    for (Handle<Popup> top;
         (top = PopupManager::TopVisiblePopup()) && std::ranges::count(closed, top) == 0;) {
        closed.push_back(top);
        top->Hide();
    }
    std::erase_if(closed, [](const Handle<Popup>& each) {
        return dynamic_cast<PopupConfirm*>(each.Get()) || dynamic_cast<PopupOptionSelection*>(each.Get());
    });
    return closed;
}

void MenuScreensController::ShowInsteadOfWindows(const std::type_info& type) {
    std::vector<Handle<Popup>> windows = CloseWindows();
    ShowScreen(type);
    auto& history = Instance()->history_;
    if (!windows.empty() && !history.empty()) history.back().Windows = std::move(windows);
}

void MenuScreensController::Back() {
    const Handle<MenuScreensController> screens = Instance();
    if (!screens || screens->history_.empty()) return;
    const auto wayBack = std::make_shared<const bool>(true);
    screens->wayBack_ = wayBack;
    const HistoryEntry last = std::move(screens->history_.back());
    screens->history_.pop_back();
    screens->SwitchTo(*last.Screen, History::Forgets);
    for (const Handle<Popup>& window : std::views::reverse(last.Windows))
        if (window) window->Show();
}

void MenuScreensController::HideCurrentScreen() {
    const Handle<MenuScreensController> screens = Instance();
    if (!screens) return;
    if (const Handle<MenuScreen> left = std::exchange(screens->current_, {}))
        screens->Hide(*left, History::Remembers);
}

void MenuScreensController::SwitchTo(MenuScreen& screen, History history) {
    if (current_) Hide(*current_, history);
    current_ = screen;
    screen.Show();
    ScreenShown.Raise(screen);
}

void MenuScreensController::Hide(MenuScreen& screen, History history) {
    screen.Hide();
    if (history == History::Remembers) Remember(screen);
    ScreenHidden.Raise(screen);
}

/// Adds the screen to the end of the history. If the history already contains it, its old entry and all later ones are
/// removed first, so that Back never leads through the same screens twice.
void MenuScreensController::Remember(MenuScreen& screen) {
    history_.erase(std::ranges::find(history_, Handle<MenuScreen>(screen), &HistoryEntry::Screen),
                   history_.end());
    history_.push_back({screen});
}

}  // namespace kestrova::ui
