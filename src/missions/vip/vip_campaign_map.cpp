#include "missions/vip/vip_campaign_map.h"

#include "engine/render/renderers.h"
#include "engine/render/surroundings.h"
#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"

namespace kestrova::missions {

REGISTER_COMPONENT(VipCampaignStageView)
REGISTER_COMPONENT(VipCampaignMap)

static const char* SuffixOf(CampaignMissionState state) {
    switch (state) {
        case CampaignMissionState::Locked: return "Locked";
        case CampaignMissionState::Current: return "Now";
        case CampaignMissionState::Done: return "Won";
    }
    return "";
}

void VipCampaignStageView::Show(CampaignMissionState state) {
    const std::string suffix = SuffixOf(state);
    Object().Get<MeshRenderer>()->Materials = {Assets::Load<Material>("Missions/Island" + suffix),
                                               Assets::Load<Material>("Missions/Border" + suffix)};
}

static SceneObject& CameraOf(const VipCampaignMap& map) {
    return *map.Object().Get<scene::SideStage>()->StageCamera;
}

void VipCampaignMap::Created() {
    overFirst_ = CameraOf(*this).Local().Position;
    if (Campaigns.size() > 1) apart_ = Campaigns[1]->Local().Position.x - Campaigns[0]->Local().Position.x;
}

std::vector<Handle<VipCampaignStageView>> VipCampaignMap::IslandsOf(int campaign) const {
    return Campaigns.at(std::size_t(campaign))->GetAllBelow<VipCampaignStageView>();
}

void VipCampaignMap::PlaceCameraAt(float campaign) {
    Tweens::Stop(CameraOf(*this));
    CameraOf(*this).SetLocalPosition(overFirst_ + glm::vec3(apart_ * campaign, 0, 0));
    KeepShadowsInView();
}

void VipCampaignMap::SlideCameraTo(int campaign) {
    constexpr float seconds = 0.7f;
    Tweens::Move(CameraOf(*this), overFirst_ + glm::vec3(apart_ * float(campaign), 0, 0),
                 {.Name = "Slide", .Time = seconds, .Ease = Ease::OutCubic, .IsLocal = true, .Step = [this] {
                      KeepShadowsInView();
                  }});
}

glm::vec3 VipCampaignMap::BerthOf(int campaign, int stage) const {
    return IslandsOf(campaign).at(std::size_t(stage))->Object().World().Position + Berth;
}

void VipCampaignMap::DockAt(int campaign, int stage) {
    Tweens::Stop(*Boat);
    Wake->SetActive(false);
    Boat->SetWorld({BerthOf(campaign, stage), glm::quat(1, 0, 0, 0), Boat->World().Scale});
}

void VipCampaignMap::SailTo(int campaign, int stage) {
    constexpr float seconds = 2.6f;
    const glm::vec3 openSea = apart_ * glm::vec3(-0.22f, 0, -0.11f),
                    detour = apart_ * glm::vec3(0, 0, -0.04f);
    const glm::vec3 to = BerthOf(campaign, stage);
    const glm::vec3 from = stage > 0 ? BerthOf(campaign, stage - 1) : to + openSea;
    Wake->SetActive(true);
    Tweens::MoveAlong(
        *Boat, Path({from, glm::mix(from, to, 0.5f) + detour, to}),
        {.Name = "Sail", .Time = seconds, .Ease = Ease::InOutSine, .FacesPath = true, .Done = [this] {
             Wake->SetActive(false);
         }});
}

void VipCampaignMap::KeepShadowsInView() {
    const float shift = CameraOf(*this).Local().Position.x - overFirst_.x;
    CameraOf(*this).Get<Surroundings>()->ShadowCentre = Object().World().Position + glm::vec3(shift, 0, 0);
}

}  // namespace kestrova::missions
