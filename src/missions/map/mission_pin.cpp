#include "missions/map/mission_pin.h"

#include "engine/templates/register_component.h"
#include "engine/ui/world_mark.h"
#include "foundation/errors.h"
#include "foundation/format.h"
#include "missions/campaign/campaign_map.h"
#include "model/player/player.h"
#include "ui/show/hints.h"
#include "ui/show/missions.h"

namespace kestrova::missions {

REGISTER_COMPONENT(MissionSummaryView)

static Color ColorOf(CampaignMissionState state) {
    switch (state) {
        case CampaignMissionState::Locked: return Color::Named("mission-locked");
        case CampaignMissionState::Current: return Color::Named("mission-current");
        case CampaignMissionState::Done: return Color::Named("mission-done");
    }
    throw ArgumentError(Format("There is no mission button state {0}", state));
}

void MissionSummaryView::Created() {
    Listen(Touch->Click, &MissionSummaryView::Open);
    Listen(NamePlate->Get<Button>()->Click, &MissionSummaryView::Open);
}

void MissionSummaryView::Show(const MissionPin& pin, glm::vec3 place) {
    pin_ = pin;
    Object().Get<WorldMark>()->Place = place;
    MissionIcon->Color = ColorOf(pin.State);
    StateIcon->Image = "IconMission" + EnumName(pin.State);
    NamePlate->SetActive(!pin.Name.empty());
    MissionName->Text = pin.Name;
    Glow->SetActive(pin.State == CampaignMissionState::Current);
    if (VipMark) VipMark->SetActive(pin.IsForVip);
}

void MissionSummaryView::Open() const {
    const bool isVip = pin_.Mission.Kind == BattleType::VipCampaignMission;
    switch (pin_.State) {
        case CampaignMissionState::Locked:
            return ui::ShowHint(isVip ? "VipCampaignUpcomingMission"
                                      : GetHintWhileLocked(model::ThePlayer().Campaign));
        case CampaignMissionState::Done: return ui::ShowHint(isVip ? "VipCampaignMissionDone" : "Hint12");
        case CampaignMissionState::Current: return ui::ShowBriefing(pin_.Mission);
    }
}

}  // namespace kestrova::missions
