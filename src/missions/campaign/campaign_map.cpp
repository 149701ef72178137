#include "missions/campaign/campaign_map.h"

#include "configuration/document/mission_config.h"
#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "model/missions/campaign.h"
#include "ui/text/loc.h"

namespace kestrova::missions {

REGISTER_COMPONENT(MissionMarker)
REGISTER_COMPONENT(CampaignMap)

CampaignMissionState GetStageState(const model::Campaign& campaign, int stage) {
    return campaign.IsCompleted() ? CampaignMissionState::Done : StateAt(stage, campaign.CurrentStage());
}

bool CanAttackIn(const model::Campaign& campaign, int stage) {
    return GetStageState(campaign, stage) == CampaignMissionState::Current && !campaign.IsStageCompleted();
}

const char* GetHintWhileLocked(const model::Campaign& campaign) {
    return campaign.IsStageCompleted() ? "TakeChestFirst" : "Hint11";
}

std::vector<MissionPin> GetCampaignPins(const model::Campaign& campaign, int stage) {
    const configuration::GameConfigProvider rules;
    const CampaignMissionState stageState = GetStageState(campaign, stage);
    std::vector<MissionPin> pins;
    for (const std::string& id : rules.CampaignsConfig().at(0).StagesConfig.at(std::size_t(stage)).Missions) {
        MissionPin pin{{BattleType::CampaignMission, id}, stageState};
        if (stageState == CampaignMissionState::Current)
            pin.State = campaign.IsStageCompleted()
                            ? CampaignMissionState::Done
                            : StateAt(rules.GetMissionIndex(id), campaign.CurrentMissionIndex());
        if (const auto mission = campaign.GetMission(id))
            pin.Name = ui::Loc::GetTranslation("OpponentSelectionScreen", mission->NameKey);
        pins.push_back(std::move(pin));
    }
    return pins;
}

CampaignStageRewardState GetStageRewardState(const model::Campaign& campaign, int stage) {
    const CampaignMissionState state = GetStageState(campaign, stage);
    if (state == CampaignMissionState::Done) return CampaignStageRewardState::Collected;
    const bool isReady = state == CampaignMissionState::Current && campaign.IsStageCompleted();
    return isReady ? CampaignStageRewardState::ReadyForCollecting
                   : CampaignStageRewardState::NotAvailableForCollection;
}

void MissionMarker::Show(CampaignMissionState state) {
    Locked->SetActive(state == CampaignMissionState::Locked);
    Current->SetActive(state == CampaignMissionState::Current);
    Done->SetActive(state == CampaignMissionState::Done);
}

void CampaignMap::Show(int stage, const std::vector<MissionPin>& pins) {
    for (int i = 0; i < int(Stages.size()); ++i) Stages[std::size_t(i)]->SetActive(i == stage);
    for (std::size_t i = 0; i < Markers.size(); ++i) {
        Markers[i]->Object().SetActive(i < pins.size());
        if (i < pins.size()) Markers[i]->Show(pins[i].State);
    }
    for (std::size_t i = 0; i < Legs.size(); ++i)
        Legs[i]->SetActive(i + 1 < pins.size() && pins[i].State == CampaignMissionState::Done);
}

}  // namespace kestrova::missions
