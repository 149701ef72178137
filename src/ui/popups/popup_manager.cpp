#include "ui/popups/popup_manager.h"

#include "configuration/document/client_config.h"
#include "engine/templates/register_component.h"
#include "engine/templates/templates.h"
#include "foundation/logger.h"
#include "foundation/text_utils.h"
#include "model/game.h"
#include "model/player/player.h"

namespace kestrova::ui {

REGISTER_COMPONENT(PopupManager)

using configuration::ClientConfig;

void PopupManager::Created() {
    depths_.emplace(*FadePanel);
    for (SceneObject* child : Object().Children())
        if (const Handle<Popup> popup = child->Get<Popup>()) Add(*popup);
    if (auto* const game = GameContext::Find<model::IGame>())
        Listen(game->LocationWillChanged, [] { HideActivePopups(); });
    // Open popups may show prices that a login has changed.
    if (auto* const player = GameContext::Find<model::Player>())
        Listen(player->Authorization.LoginSucceeded, [rules = ClientConfig::Current()]() mutable {
            const auto before = std::exchange(rules, ClientConfig::Current());
            if (before != rules) HideActivePopups();
        });
}

void PopupManager::Add(Popup& popup) {
    if (!popups_.emplace(typeid(popup), popup).second)
        throw InvalidOperationError("The scene has two popups of the type " + ClassName(typeid(popup)) + ".");
    inOrder_.emplace_back(popup);
    popup.Initialize(*depths_);
    Listen(popup.Closed, [this] { PopupClosed.Raise(); });
}

void PopupManager::FirstFrame() { depths_->SetTopPanel(Engine::Get().Find<ITopPanel>(Inactive::Included)); }

Handle<PopupManager> PopupManager::InstanceOrLogError() {
    if (!Instance())
        Logger::LogError(
            "Popup manager is not persistent in the scene. Add it to the scene in order to use pop-ups.");
    return Instance();
}

/// "popup_skill_info" for PopupSkillInfo.
static std::string TemplateNameOf(const std::type_info& type) {
    const std::string name = ClassName(type);
    std::string words;
    for (std::size_t i = 0; i < name.size(); ++i) {
        if (i > 0 && std::isupper(std::uint8_t(name[i])) && std::islower(std::uint8_t(name[i - 1])))
            words += '_';
        words += name[i];
    }
    return ToLower(words);
}

Handle<Popup> PopupManager::Find(const std::type_info& type) {
    const Handle<PopupManager> manager = InstanceOrLogError();
    if (!manager) return {};
    const auto found = manager->popups_.find(type);
    if (found != manager->popups_.end()) return found->second;
    const std::string name = TemplateNameOf(type);
    if (std::ranges::count(Templates::Get().Names(), name) == 0)
        throw InvalidOperationError("Pop-up manager cannot find the pop-up of type " + ClassName(type) + ".");
    const Handle<Popup> made = Template{name}.Create<Popup>(manager->Object());
    manager->Add(*made);
    return made;
}

bool PopupManager::IsPopupActive(const std::type_info& type) {
    const Handle<PopupManager> manager = InstanceOrLogError();
    if (!manager) return false;
    const auto found = manager->popups_.find(type);
    return found != manager->popups_.end() && found->second->IsActive();
}

Handle<Popup> PopupManager::TopVisiblePopup() {
    const Handle<PopupManager> manager = InstanceOrLogError();
    return manager ? manager->depths_->TopPopup() : Handle<Popup>();
}

void PopupManager::HideActivePopups() {
    const Handle<PopupManager> manager = InstanceOrLogError();
    if (!manager) return;
    for (const Handle<Popup>& popup : std::vector(manager->inOrder_))  // a copy: Hide may end the scene
        if (popup) popup->HideWithoutCancelling();
}

void PopupManager::QueuePopup(int priority, Popup& popup) {
    const Handle<PopupManager> manager = InstanceOrLogError();
    if (!manager || manager->queue_.contains(priority)) return;
    Queued& queued = manager->queue_[priority];
    queued.ThePopup = popup;
    queued.Closed = popup.Closed.Connect([self = manager.Get(), priority] {
        const auto ended = self->queue_.extract(priority);  // keeps this handler alive until it returns
        self->ShowNextQueued();
    });
    if (std::exchange(manager->isProcessingQueue_, true)) return;
    manager->StartRoutine([self = manager.Get()]() -> Routine {
        co_await EndOfFrame();  // all popups queued in this frame are compared
        self->ShowNextQueued();
    });
}

void PopupManager::ShowNextQueued() {
    isProcessingQueue_ = !queue_.empty();
    if (isProcessingQueue_) queue_.rbegin()->second.ThePopup->Show();
}

}  // namespace kestrova::ui
