#pragma once

#include "ui/popups/popups_depth_manager.h"

#include <map>
#include <typeindex>

namespace kestrova::ui {

/// The popups of a scene, one of each class. GetPopup creates a popup on first use, from the template named after its
/// class: popup_shop for PopupShop. To open a popup, call ShowPopup.
class PopupManager : public Singleton<PopupManager> {
    COMPONENT(PopupManager, Component)
    static constexpr int Order = -10;  // registers the popups before other components use them
    FIELD(Handle<Panel>, FadePanel)

    Event<> PopupClosed;  // raised for each popup of the scene

    void Created() override;
    void FirstFrame() override;

    /// Throws InvalidOperationError if the class has no template. Logs an error and returns null in a scene without a
    /// PopupManager.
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

    /// Shows `popup` when no other queued popup is open, the highest priority first. Does nothing if a popup with this
    /// priority is already queued.
    static void QueuePopup(int priority, Popup& popup);

private:
    static Handle<PopupManager> InstanceOrLogError();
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

/// Sets up a popup and shows it: ShowPopup<PopupTraining>([&](PopupTraining& popup) { popup.Setup(soldier); }).
/// Does nothing in a scene without a PopupManager.
template <class T, class Setup = void (*)(T&)>
void ShowPopup(Setup setup = [](T&) {}) {
    const Handle<T> popup = PopupManager::GetPopup<T>();
    if (!popup) return;
    setup(*popup);
    popup->Show();
}

}  // namespace kestrova::ui
