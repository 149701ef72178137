#pragma once

#include "ui/popups/popups_depth_manager.h"

#include <map>
#include <typeindex>

namespace kestrova::ui {

/// The popups of a scene, one of each class. Each is made when it is first asked for, from the template that is called like
/// its class: popup_shop for PopupShop. A popup's own function opens it: see ShowPopup below.
class PopupManager : public Singleton<PopupManager> {
    COMPONENT(PopupManager, Component)
    static constexpr int Order = -10;  // popups are found before they are used by their neighbours
    FIELD(Handle<Panel>, FadePanel)

    Event<> PopupClosed;  // any of them

    void Created() override;
    void FirstFrame() override;

    /// A class without a template is an InvalidOperationError. Without a manager: none, said in the log.
    template <class T>
    static Handle<T> GetPopup() {
        const Handle<Popup> popup = Find(typeid(T));
        return popup ? &dynamic_cast<T&>(*popup) : nullptr;
    }
    static bool IsActiveAtLeastOne() { return bool(TopVisiblePopup()); }
    static Handle<Popup> TopVisiblePopup();
    static void HideActivePopups();
    template <class T>
    static bool IsPopupActive() {
        return IsPopupActive(typeid(T));
    }

    /// Shows it when no other queued popup is open; of those that wait, the one with the highest priority comes first.
    /// When one with this priority waits already, nothing happens.
    static void QueuePopup(int priority, Popup& popup);

private:
    static Handle<PopupManager> Here();
    static Handle<Popup> Find(const std::type_info& type);
    static bool IsPopupActive(const std::type_info& type);
    void Add(Popup& popup);
    void ShowNextQueued();

    std::map<std::type_index, Handle<Popup>> popups_;
    std::vector<Handle<Popup>> inOrder_;
    std::optional<PopupsDepthManager> depths_;
    struct Queued {
        Handle<Popup> ThePopup;
        Connection Closed;
    };
    std::map<int, Queued> queue_;
    bool isProcessingQueue_ = false;
};

/// Makes a popup ready and shows it: ShowPopup<PopupTraining>([&](PopupTraining& popup) { popup.Setup(soldier); }).
/// Scenes without popups do without.
template <class T, class Setup = void (*)(T&)>
void ShowPopup(Setup setup = [](T&) {}) {
    const Handle<T> popup = PopupManager::GetPopup<T>();
    if (!popup) return;
    setup(*popup);
    popup->Show();
}

}  // namespace kestrova::ui
