#pragma once

#include "engine/singleton.h"
#include "engine/templates/fields.h"
#include "missions/mission_state.h"
#include "scene/cameras/side_stage.h"

namespace kestrova::missions {

/// An island on the VIP campaigns' map. It stands for a stage, whose state determines its materials.
class VipCampaignStageView : public Component {
    COMPONENT(VipCampaignStageView, Component)
    FIELD(std::vector<Handle<SceneObject>>, Missions)  // positions for the missions' pins
    FIELD(Handle<SceneObject>, Chest)

    void Show(CampaignMissionState state);
};

/// The 3D map of all VIP campaigns: groups of islands, side by side in the sea. It has its own camera, which is only
/// active between Show and Hide.
class VipCampaignMap : public Singleton<VipCampaignMap> {
    COMPONENT(VipCampaignMap, Component)
    FIELD(std::vector<Handle<SceneObject>>, Campaigns)
    FIELD(Handle<SceneObject>, Boat)  // lies at the island of the player's current stage
    FIELD(Handle<SceneObject>, Wake)
    FIELD(glm::vec3, Berth, -0.076f, 0, -0.015f)  // offset of the boat from the island

    void Created() override;
    void Show() { Object().Get<scene::SideStage>()->Show(); }
    void Hide() { Object().Get<scene::SideStage>()->Hide(); }

    std::vector<Handle<VipCampaignStageView>> IslandsOf(int campaign) const;
    /// Places the camera above a campaign: 0 is the first one, 1.5 is halfway between the second and the third.
    void PlaceCameraAt(float campaign);
    void SlideCameraTo(int campaign);
    void DockAt(int campaign, int stage);
    /// Moves the boat to the stage's island: from the previous island or, for the first stage, from the open sea.
    void SailTo(int campaign, int stage);

private:
    void KeepShadowsInView();
    glm::vec3 BerthOf(int campaign, int stage) const;

    glm::vec3 overFirst_{0};  // position of the camera above the first campaign
    float apart_ = 0;         // distance between two campaigns
};

}  // namespace kestrova::missions
