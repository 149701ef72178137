#pragma once

#include "engine/render/renderers.h"
#include "missions/vip/vip_islands.h"
#include "ui/popups/popup.h"

namespace kestrova::missions {

/// Presents the island of the VIP campaign's current stage, with a button that leads to its map.
class PopupVipCampaignStage : public ui::Popup {
    COMPONENT(PopupVipCampaignStage, Popup)
    FIELD(Handle<MeshRenderer>, Island)
    FIELD(std::vector<Handle<SceneObject>>, Missions)  // their pins, each with a name
    FIELD(Handle<Sprite>, Chest)
    FIELD(Handle<Button>, ShowMapButton)

    void Created() override;
    /// `onGone` is called when the player goes to the map, not when he closes the popup.
    void Setup(std::function<void()> onGone);
    void ShowExample() override;
    void GoToMap();

private:
    std::function<void()> onGone_;
};

}  // namespace kestrova::missions
