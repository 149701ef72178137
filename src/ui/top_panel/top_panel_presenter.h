#pragma once

#include "engine/singleton.h"
#include "foundation/game/player_resource.h"
#include "ui/popups/popups_depth_manager.h"
#include "ui/top_panel/resource_indicator.h"

namespace kestrova::model {
class Player;
}

namespace kestrova::ui {

/// The bar at the top of the screen, with the player's name, rank and resources.
class TopPanelPresenter : public Singleton<TopPanelPresenter>, public ITopPanel {
    COMPONENT(TopPanelPresenter, Component)
    FIELD(Handle<SceneObject>, View)
    FIELD(Handle<Label>, ArmyName)
    FIELD(Handle<Label>, Rating)
    FIELD(Handle<Sprite>, RankIcon)
    FIELD(Handle<SceneObject>, NormalPlayerBadge)
    FIELD(Handle<SceneObject>, VipPlayerBadge)
    FIELD(Handle<SceneObject>, VipOneDayLeftPlayerBadge)
    FIELD(Handle<Label>, VipOneDayLeftLabel)
    FIELD(Handle<ResourceIndicator>, Gold)
    FIELD(Handle<ResourceIndicator>, Cash)
    FIELD(Handle<ResourceIndicator>, Stars)
    FIELD(Handle<ResourceIndicator>, Experience)
    FIELD(Handle<Button>, SettingsButton)
    FIELD(Handle<Button>, PlayerInfoButton)

    Event<ResourceType> ResourceButtonTap;  // the player wants to get more of this resource
    Event<> PlayerInfoButtonTap;            // raised only in the base; opens the leaderboards

    void Created() override;
    void Enabled() override;
    void FirstFrame() override;

    // Slide the bar in or out. Do nothing in scenes without this bar.
    static void Show() { SlideIfThere(true); }
    static void Hide() { SlideIfThere(false); }
    void SetEnableInput(bool isEnabled);

    Panel& ViewPanel() override { return *Object().Get<Panel>(); }
    bool IsVisible() const override { return isVisible_; }
    void SetVisible(bool isVisible) override;

private:
    enum class Pace { AtOnce, Sliding };
    static void SlideIfThere(bool isVisible);
    void Move(bool isVisible, Pace pace);
    bool AreLeaderboardsAvailable() const;
    void ListenTo(model::Player& player);
    void ShowEverything();
    void ShowMoney(ResourceIndicator::Effects effects);
    void ShowStatus();
    void ShowVipBadge();

    model::Player* player_ = nullptr;  // outlives the scene
    bool isVisible_ = true;
};

}  // namespace kestrova::ui
