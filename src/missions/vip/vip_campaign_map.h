#pragma once

#include "engine/singleton.h"
#include "engine/templates/fields.h"
#include "missions/mission_state.h"
#include "scene/cameras/side_stage.h"

namespace kestrova::missions {

/// An island: its shore says how the stage stands.
class VipCampaignIsland : public Component {
    COMPONENT(VipCampaignIsland, Component)
    FIELD(std::vector<Handle<SceneObject>>, Missions)  // where their pins stand
    FIELD(Handle<SceneObject>, Chest)

    void Show(CampaignMissionState state);
};

/// The sea with the islands of all VIP campaigns, side by side. It is out of sight until its own camera looks at it.
class VipCampaignMap : public Singleton<VipCampaignMap> {
    COMPONENT(VipCampaignMap, Component)
    FIELD(std::vector<Handle<SceneObject>>, Campaigns)
    FIELD(Handle<SceneObject>, Boat)  // where the player is
    FIELD(Handle<SceneObject>, Wake)
    FIELD(glm::vec3, Berth, -0.076f, 0, -0.015f)  // beside an island

    void Created() override;
    void Show() { Object().Get<scene::SideStage>()->Show(); }
    void Hide() { Object().Get<scene::SideStage>()->Hide(); }

    std::vector<Handle<VipCampaignIsland>> IslandsOf(int campaign) const;
    /// The camera stands between two campaigns: 0 is the first, 1.5 half way from the second to the third.
    void PlaceAt(float campaign);
    void SlideTo(int campaign);
    void DockAt(int campaign, int stage);
    /// From the island before, or from the open sea.
    void SailTo(int campaign, int stage);

private:
    void KeepShadowsInView();
    glm::vec3 BerthOf(int campaign, int stage) const;

    glm::vec3 overFirst_{0};  // the camera, as authored
    float apart_ = 0;         // from one campaign to the next
};

}  // namespace kestrova::missions
