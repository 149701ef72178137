#include "missions/vip/vip_campaign_screen.h"

#include "engine/templates/register_component.h"
#include "foundation/collections.h"
#include "missions/log_in_when_due.h"
#include "missions/vip/vip_island_signs.h"
#include "model/player/player.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/missions.h"
#include "ui/text/loc.h"

namespace kestrova::missions {

using ui::Loc::GetFormattedTranslation, ui::Loc::GetTranslation;

REGISTER_COMPONENT(VipCampaignScreen)

void VipCampaignScreen::Created() {
    MenuScreen::Created();
    Listen(BackButton->Click, &VipCampaignScreen::Back);
    Listen(CampaignSelector->Moved, [this](const std::string& id) {
        SelectCampaign(
            FindIndex(TheVipCampaignChain().Campaigns(), [&](const auto& each) { return each.Id == id; }));
    });
}

void VipCampaignScreen::Show() {
    MenuScreen::Show();
    VipCampaignMap::Instance()->Show();
    model::Player& player = model::ThePlayer();
    whileShown_ = player.Updated.Connect([this] { Setup(); });
    whileShown_ += player.VipCampaignChain.StageRewardCollected.Connect([this] { ShowIslands(); });
    campaign_ = std::max(TheVipCampaignChain().CurrentCampaignIndex(), 0);
    const bool isSlidingIn = std::exchange(isSlidingIn_, false);
    before_ = isSlidingIn ? std::max(campaign_ - 1, 0) : campaign_;
    constexpr float share = 0.88f;  // part of the camera's way that it skips at the beginning
    VipCampaignMap& map = *VipCampaignMap::Instance();
    map.PlaceCameraAt(std::lerp(float(before_), float(campaign_), share));
    Setup();
    map.SlideCameraTo(campaign_);
    const model::VipCampaign* current = TheVipCampaignChain().CurrentCampaign();
    const int stage = current ? current->CurrentStageIndex() : 0;
    if (isSlidingIn) map.SailTo(campaign_, stage);
    else map.DockAt(campaign_, stage);
    news_ = StartRoutine(LogInForNextIsland());
}

Routine VipCampaignScreen::LogInForNextIsland() {
    co_await LogInWhenDue(&IsNextIslandDue);
    if (!IsNextIslandDue()) ui::ShowVipCampaign();
}

void VipCampaignScreen::Hide() {
    news_.Stop();
    if (const auto map = VipCampaignMap::Instance()) map->Hide();
    MenuScreen::Hide();
}

void VipCampaignScreen::Back() { ui::ShowOpponentSelection(); }

void VipCampaignScreen::Setup() {
    if (!TheVipCampaignChain().IsInitialized()) return ui::ShowOpponentSelection();
    const auto& campaigns = TheVipCampaignChain().Campaigns();
    if (campaigns.size() > VipCampaignMap::Instance()->Campaigns.size())
        throw InvalidOperationError("The count of campaigns more than the count of campaigns on the map.");
    std::vector<std::string> ids;
    for (const model::VipCampaign& campaign : campaigns) ids.push_back(campaign.Id);
    CampaignSelector->Initialize(ids);
    CampaignSelector->SetCurrentObject(ids.at(std::size_t(campaign_)));
    ShowIslands();
}

void VipCampaignScreen::SelectCampaign(int campaign) {
    before_ = std::exchange(campaign_, campaign);
    ShowIslands();
    VipCampaignMap::Instance()->SlideCameraTo(campaign);
}

void VipCampaignScreen::ShowIslands() {
    std::vector<PlacedIsland> seen;
    const auto& campaigns = TheVipCampaignChain().Campaigns();
    for (int i = 0; i < int(campaigns.size()); ++i) {
        const auto places = VipCampaignMap::Instance()->IslandsOf(i);
        const std::vector<VipIsland> islands =
            GetVipIslands(TheVipCampaignChain(), campaigns[std::size_t(i)]);
        for (std::size_t stage = 0; stage < std::min(places.size(), islands.size()); ++stage) {
            places[stage]->Show(islands[stage].State);
            if (i == campaign_ || i == before_) seen.push_back({islands[stage], places[stage]});
        }
    }
    ShowSigns(seen);
    ShowName();
    OptionalReward->Show(campaigns.at(std::size_t(campaign_)));
}

/// Shows the campaign's name. If it is still closed, also shows which campaign must end before it opens.
void VipCampaignScreen::ShowName() {
    const auto nameOf = [](int campaign) {
        return GetTranslation("OpponentSelectionScreen",
                              TheVipCampaignChain().Campaigns().at(std::size_t(campaign)).Id);
    };
    CampaignName->Text = nameOf(campaign_);
    const bool isClosed = campaign_ > std::max(TheVipCampaignChain().CurrentCampaignIndex(), 0);
    ClosedPlate->SetActive(isClosed);
    if (isClosed)
        ClosedReason->Text = GetFormattedTranslation("VipCampaign", "OpensAfter", nameOf(campaign_ - 1));
}

void VipCampaignScreen::ShowSigns(const std::vector<PlacedIsland>& islands) {
    std::vector<std::pair<VipIsland, glm::vec3>> chests, heroes;
    std::vector<std::pair<MissionPin, glm::vec3>> locks;
    for (const auto& [island, ground] : islands) {
        if (island.Missions.empty())
            locks.emplace_back(MissionPin{.Mission = {BattleType::VipCampaignMission, {}}},
                               ground->Missions.at(1)->World().Position);
        if (!island.Chest.empty()) chests.emplace_back(island, ground->Chest->World().Position);
        if (island.HidesRavolt) heroes.emplace_back(island, ground->Object().World().Position);
    }
    const auto show = [](auto& view, const auto& sign) { view.Show(sign.first, sign.second); };
    for (std::size_t i = 0; i < Missions.size(); ++i) {
        std::vector<std::pair<MissionPin, glm::vec3>> pins;
        for (const auto& [island, ground] : islands)
            if (i < island.Missions.size() && island.Missions[i])
                pins.emplace_back(*island.Missions[i], ground->Missions.at(i)->World().Position);
        FillRows<MissionSummaryView>(*Missions[i], Pins.at(i), pins, show);
    }
    FillRows<MissionSummaryView>(*Locks, Pins.at(1), locks, show);
    FillRows<StageRewardView>(*Chests, Chest, chests, show);
    FillRows<RavoltSign>(*Heroes, Hero, heroes, show);
}

}  // namespace kestrova::missions

namespace kestrova::ui {

void ShowVipCampaign() {
    MenuScreensController::GetScreen<missions::VipCampaignScreen>().SlideInNextTime();
    MenuScreensController::ShowScreen<missions::VipCampaignScreen>();
}

}  // namespace kestrova::ui
