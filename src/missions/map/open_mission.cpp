#include "missions/map/open_mission.h"

#include "configuration/feature_configuration.h"
#include "configuration/game_config_provider.h"
#include "missions/battle_start.h"
#include "missions/map/opponent_selection_screen.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/hints.h"
#include "ui/show/missions.h"
#include "ui/text/loc.h"
#include "ui/text/time_format.h"

namespace kestrova::missions {

using ui::Loc::GetFormattedTranslation, ui::Loc::GetTranslation;

namespace {

using model::ThePlayer;

std::string DescribeUnlockCondition(MissionType type) {
    const model::Campaign& campaign = ThePlayer().Campaign;
    const auto mission =
        campaign.GetMission(configuration::GameConfigProvider().GetMissionTypeUnlockMissionId(type));
    if (!mission) return GetTranslation("OpponentSelectionScreen", "ComingSoon");
    return GetFormattedTranslation("Hints", "PassNextCampaignMissionHint",
                                   GetTranslation("OpponentSelectionScreen", mission->NameKey),
                                   GetTranslation("OpponentSelectionScreen", campaign.NameKey()));
}

std::string DescribeNextAppearance(const MissionButtonSettings& button) {
    if (button.Type != MissionType::DailyBoss)
        return GetTranslation("Hints", EnumName(button.Type) + "AwaitingHint");
    return GetFormattedTranslation(
        "Hints", "DailyBossAwaitingHint",
        ui::ToFormattedString(button.Timer->TimeRemaining(),
                              ui::TimeSpanStringFormat::ShortCoupleTimeComponentTrimmed));
}

/// Shortens the way for new players: the campaign's first mission starts at once, and the second one opens with its
/// briefing. Later the campaign's map opens.
void OpenCampaign(const model::MissionKey& mission) {
    const int index =
        FeatureConfiguration::IsTutorialEnabled ? ThePlayer().Campaign.CurrentMissionIndex() : -1;
    if (index == 0) BattleStart::Instance()->Begin(mission);
    else if (index == 1) ui::ShowBriefing(mission);
    else ui::ShowCampaign();
}

void OpenLadder(const model::MissionKey& mission) {
    const auto ladder = ThePlayer().Ladder.GetLadder(mission.Id);
    if (!ladder) return ui::ShowOpponentSelection();
    if (ThePlayer().Rank() < ladder->RequiredStartRank)
        return ui::UIHintController::ShowHint(GetFormattedTranslation(
            "Hints", "RankIsSmallForLadder", GetTranslation("Ranks", EnumName(ladder->RequiredStartRank))));
    if (ladder->IsActive()) ui::ShowBriefing(mission);
    else if (ladder->IsParticipant()) ui::ShowLadderBoard(mission.Id);
    else ui::ShowHint("CantShowLadderDetails");
}

}  // namespace

void OpenMission(const MissionButtonSettings& button) {
    if (button.State == MapButtonState::ComingSoon)
        return ui::UIHintController::ShowHint(DescribeUnlockCondition(button.Type));
    if (button.State == MapButtonState::Awaited)
        return ui::UIHintController::ShowHint(DescribeNextAppearance(button));
    switch (button.Type) {
        case MissionType::Campaign: return OpenCampaign(button.Mission);
        case MissionType::Ladder: return OpenLadder(button.Mission);
        case MissionType::VipCampaign: return ui::ShowVipCampaign();
        case MissionType::DailyBoss:
            if (button.Mission.Id.empty())
                return ui::MenuScreensController::GetScreen<OpponentSelectionScreen>().ApplyMissionTypeFilter(
                    MissionType::DailyBoss);
            [[fallthrough]];
        default: ui::ShowBriefing(button.Mission);
    }
}

}  // namespace kestrova::missions
