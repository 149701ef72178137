#pragma once

#include "engine/singleton.h"
#include "foundation/game/player_resource.h"
#include "ui/popups/popups_depth_manager.h"
#include "ui/top_panel/resource_indicator.h"

namespace kestrova::model {
class Player;
}

namespace kestrova::ui {

/// The bar at the top: who the player is and what he has. Without a player it shows what its template says.
class TopPanelPresenter : public Singleton<TopPanelPresenter>, public ITopPanel {
    COMPONENT(TopPanelPresenter, Component)
    FIELD(Handle<Label>, ArmyName)
    FIELD(Handle<Label>, Rating)
    FIELD(Handle<Sprite>, RankIcon)
    FIELD(Handle<SceneObject>, VipBadge)
    OPTIONAL(Handle<Label>, VipDaysLeft)  // on the badge, during its last day
    FIELD(Handle<ResourceIndicator>, Gold)
    FIELD(Handle<ResourceIndicator>, Cash)
    FIELD(Handle<ResourceIndicator>, Stars)
    FIELD(Handle<ResourceIndicator>, Experience)
    FIELD(Handle<Button>, SettingsButton)
    OPTIONAL(Handle<Button>, PlayerInfoButton)

    Event<ResourceType> ResourceButtonTap;  // he wants more of it
    Event<> PlayerInfoButtonTap;

    void Created() override;
    void FirstFrame() override;

    static void Show() { ShowIfThere(true); }
    static void Hide() { ShowIfThere(false); }
    void SetEnableInput(bool isEnabled);

    Panel& ViewPanel() override { return *Object().Get<Panel>(); }
    bool IsVisible() const override { return Object().IsActiveSelf(); }
    void SetVisible(bool isVisible) override { Object().SetActive(isVisible); }

private:
    static void ShowIfThere(bool isVisible);
    void ListenTo(model::Player& player);
    void ShowEverything();
    void ShowMoney(ResourceIndicator::Effects effects);
    void ShowStatus();
    void ShowVipBadge();

    model::Player* player_ = nullptr;  // outlives the scene
};

}  // namespace kestrova::ui
