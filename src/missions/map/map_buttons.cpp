#include "missions/map/map_buttons.h"

#include "configuration/feature_configuration.h"
#include "configuration/game_config_provider.h"
#include "model/player/player.h"
#include "ui/text/loc.h"

namespace kestrova::missions {

using model::Player, ui::Loc::GetTranslation;

namespace {

constexpr const char* texts = "OpponentSelectionScreen";

MissionButtonSettings MakeLockedButton(MissionType type) {
    return {.Type = type,
            .State = MapButtonState::ComingSoon,
            .Name = GetTranslation(texts, EnumName(type)),
            .Icon = EnumName(type),
            .Note = GetTranslation(texts, "ComingSoon"),
            .IsShaded = true,
            .IsBlinking = false};
}
MissionButtonSettings MakeAwaitedButton(MissionType type) {
    MissionButtonSettings button = MakeLockedButton(type);
    button.State = MapButtonState::Awaited;
    button.Note = {};
    return button;
}

std::string DescribeStrength(const model::RaidOpponentData& opponent) {
    int level = 0;
    for (const model::AbstractSoldierData& each : opponent.Soldiers) level = std::max(level, each.Level);
    return ui::Loc::GetFormattedTranslation(texts, "Level", level);
}

/// Creates the map's buttons, one kind of missions after the other.
class MapList {
public:
    MapList(const Player& player, MissionType visible, DateTime today)
        : player_(player),
          visible_(visible),
          today_(today),
          locked_(rules_.GetLockedMissionTypes(player.Campaign.CurrentMissionId())) {}

    std::vector<MissionButtonSettings> Make() {
        const auto add = [this](MissionType type, void (MapList::*addKind)()) {
            if (IsAllFlagsSet(visible_, type)) (this->*addKind)();
        };
        add(MissionType::Pvp, &MapList::AddRaids);
        add(MissionType::Campaign, &MapList::AddCampaign);
        add(MissionType::Farm, &MapList::AddSupplyRuns);
        add(MissionType::Boss, &MapList::AddBosses);
        add(MissionType::Ladder, &MapList::AddLadders);
        add(MissionType::VipCampaign, &MapList::AddVipCampaign);
        add(MissionType::DailyBoss, &MapList::AddDailyBosses);
        return std::move(buttons_);
    }

private:
    bool IsUnlocked(MissionType type) const {
        return rules_.IsMissionTypeUnlocked(type, player_.Campaign.CurrentMissionIndex());
    }
    /// If this kind of missions is locked, adds a locked button for it and returns true. `locked_` still includes a
    /// kind that the last victory has unlocked, so IsUnlocked is checked, too.
    bool AddIfLocked(MissionType type) {
        const bool isLocked = std::ranges::find(locked_, type) != locked_.end() && !IsUnlocked(type);
        if (isLocked) buttons_.push_back(MakeLockedButton(type));
        return isLocked;
    }

    void AddRaids() {
        for (const model::OpponentData& opponent : player_.Arena.ActiveOpponents()) {
            const model::RaidOpponentData& data = *opponent.RaidOpponentData;
            buttons_.push_back({.Type = MissionType::Pvp,
                                .Mission = {BattleType::Simple, data.Id},
                                .Name = data.Name,
                                .Icon = EnumName(rules_.GetPlayerRank(data.GameRating)),
                                .Note = DescribeStrength(data),
                                .IsShaded = !data.IsAvailable,
                                .IsBlinking = data.IsAvailable});
        }
        if (!player_.Arena.ActiveOpponents().empty() || AddIfLocked(MissionType::Pvp)) return;
        AddAwaited(MissionType::Pvp, player_.Arena.UpcomingMissionCountdown(), MissionType::Farm,
                   player_.Farm.UpcomingMissionCountdown(), player_.Farm.GetMissions().empty());
    }
    void AddSupplyRuns() {
        const auto& countdown = player_.Farm.UpcomingMissionCountdown();
        const model::Missions missions = player_.Farm.GetMissions();
        for (const auto& mission : missions)
            buttons_.push_back({.Type = MissionType::Farm,
                                .Mission = {BattleType::FarmMission, mission->Id},
                                .Name = GetTranslation(texts, mission->NameKey),
                                .Icon = "Farm",
                                .Timer = countdown});
        if (!missions.empty() || AddIfLocked(MissionType::Farm)) return;
        AddAwaited(MissionType::Farm, countdown, MissionType::Pvp, player_.Arena.UpcomingMissionCountdown(),
                   player_.Arena.OpponentsCount() == 0);
    }
    /// Adds a button with the countdown to the next missions of this kind. When raids and supply runs are both
    /// unlocked, only the shorter countdown is shown, and only if the other kind has no missions either.
    void AddAwaited(MissionType type, const std::shared_ptr<CountdownTimer>& countdown, MissionType other,
                    const std::shared_ptr<CountdownTimer>& otherCountdown, bool isOtherEmpty) {
        const auto left = [](const auto& timer) { return timer ? timer->TimeRemaining() : TimeSpan(); };
        if (!IsUnlocked(type) || left(countdown) <= TimeSpan()) return;
        if (IsUnlocked(other) && !(isOtherEmpty && left(countdown) < left(otherCountdown))) return;
        buttons_.push_back(MakeAwaitedButton(type));
        buttons_.back().Timer = countdown;
    }

    void AddCampaign() {
        const model::Campaign& campaign = player_.Campaign;
        const int current = campaign.CurrentMissionIndex() + 1, count = campaign.MissionsCount();
        buttons_.push_back({.Type = MissionType::Campaign,
                            .Mission = {BattleType::CampaignMission, campaign.CurrentMissionId()},
                            .Name = GetTranslation(texts, campaign.NameKey()),
                            .Icon = "Campaign",
                            .Note = Format("{0}/{1}", current, count),
                            .Progress = float(current) / float(std::max(count, 1)),
                            .Rewards = campaign.IsStageCompleted() && !campaign.IsCompleted() ? 1 : 0,
                            .IsBlinking = current != count,
                            .IsWon = campaign.IsCompleted()});
    }

    void AddBosses() {
        for (const auto& boss : player_.Bosses.GetBosses())
            if (boss)
                buttons_.push_back({.Type = MissionType::Boss,
                                    .Mission = {BattleType::BossMission, boss->Mission->Id},
                                    .Name = GetTranslation(texts, boss->Mission->NameKey),
                                    .Icon = "Boss",
                                    .Timer = boss});
        if (player_.Bosses.HasMissions() || AddIfLocked(MissionType::Boss)) return;
        // The boss is announced when 2 to 4 wins are left, depending on the day of the week.
        const int announced = 2 + today_.Split().DayOfWeek % 3;
        const int winsLeft = rules_.GetBossWonAttacksCondition() - player_.Bosses.WinsCountAfterBoss();
        if (winsLeft > announced) return;
        const float progress = 1 - float(winsLeft) / float(announced + 1);
        buttons_.push_back(MakeAwaitedButton(MissionType::Boss));
        buttons_.back().Name =
            GetTranslation(texts, progress < 0.5f ? "BossIsCommingLabel" : "BossIsCloseLabel");
        buttons_.back().Progress = progress;
    }

    void AddLadders() {
        for (const auto& ladder : player_.Ladder.GetLadders()) {
            if (!ladder || !ladder->IsVisible()) continue;
            const bool isRankTooLow = player_.Rank() < ladder->RequiredStartRank;
            buttons_.push_back({.Type = MissionType::Ladder,
                                .Mission = {BattleType::LadderMission, ladder->Id},
                                .Name = GetTranslation("Ladder", ladder->NameLocalizationKey),
                                .Icon = "Icon" + ladder->NameLocalizationKey,
                                .Level = Format("{0}", ladder->Level),
                                .Timer = ladder,
                                .EndNote = GetTranslation("Ladder", "Expired"),
                                .IsShaded = isRankTooLow,
                                .IsBlinking = !isRankTooLow});
        }
        if (!player_.Ladder.GetLadders().empty() || !AddIfLocked(MissionType::Ladder)) return;
        buttons_.back().Icon =
            FeatureConfiguration::Instance().IsChristmasAssetsEnabled ? "IconLadder3" : "IconLadder1";
    }

    void AddVipCampaign() {
        if (!player_.VipCampaignChain.IsInitialized()) {
            AddIfLocked(MissionType::VipCampaign);
            return;
        }
        const auto [current, count] = GetVipCampaignProgress(player_);
        buttons_.push_back({.Type = MissionType::VipCampaign,
                            .Mission = {BattleType::VipCampaignMission},
                            .Name = GetTranslation(texts, "VipCampaign"),
                            .Icon = "VipCampaign",
                            .Note = Format("{0}/{1}", current, count),
                            .Progress = float(current) / float(std::max(count, 1)),
                            .Rewards = player_.VipCampaignChain.AvailableStageRewardsCount()});
    }

    void AddDailyBosses() {
        std::vector<std::shared_ptr<model::DailyBoss>> bosses;
        for (const auto& boss : player_.DailyBossProgress.ScheduledDailyBosses())
            if (!boss->IsCompleted && boss->IsVisible()) bosses.push_back(boss);
        if (bosses.size() > 1 && visible_ != MissionType::DailyBoss) return AddSeveralDailyBosses(bosses);
        for (const auto& boss : bosses)
            buttons_.push_back(
                {.Type = MissionType::DailyBoss,
                 .Mission = {BattleType::DailyBossMission, boss->Id, boss->ActiveStageIndex},
                 .Name = GetTranslation(texts, boss->Id),
                 .Icon = boss->Id,
                 .Note = GetTranslation(texts, "DailyBossEndsIn"),
                 .Timer = boss->VisibilityTimer,
                 .Progress = player_.DailyBossProgress.GetHealthShare(*boss, boss->ActiveStageIndex)});
        if (bosses.empty() && !AddIfLocked(MissionType::DailyBoss)) AddUpcomingDailyBosses();
    }
    void AddSeveralDailyBosses(const std::vector<std::shared_ptr<model::DailyBoss>>& bosses) {
        const auto longest = *std::ranges::max_element(
            bosses, {}, [](const auto& boss) { return boss->VisibilityTimer->Duration(); });
        buttons_.push_back({.Type = MissionType::DailyBoss,
                            .Mission = {BattleType::DailyBossMission},
                            .Name = GetTranslation(texts, "DailyBossAllBossesIcon"),
                            .Icon = "DailyBoss_AllBosses",
                            .Note = GetTranslation(texts, "DailyBossEndsIn"),
                            .Timer = longest->VisibilityTimer});
    }
    void AddUpcomingDailyBosses() {
        const auto& upcoming = player_.DailyBossProgress.UpcomingDailyBosses();
        if (upcoming.empty()) return;
        const bool isOne = upcoming.size() == 1;
        MissionButtonSettings button = MakeAwaitedButton(MissionType::DailyBoss);
        button.Name = GetTranslation(texts, isOne ? upcoming.front()->Id : "DailyBossAllBossesIcon");
        button.Icon = isOne ? upcoming.front()->Id : "DailyBoss_AllBosses";
        button.Note = GetTranslation(texts, "DailyBossAvailableIn");
        button.Timer = upcoming.front();
        buttons_.push_back(std::move(button));
    }

    const Player& player_;
    MissionType visible_;
    DateTime today_;
    configuration::GameConfigProvider rules_;
    std::vector<MissionType> locked_;
    std::vector<MissionButtonSettings> buttons_;
};

}  // namespace

std::vector<MissionButtonSettings> GetMapButtons(const Player& player, MissionType visible, DateTime today) {
    return MapList(player, visible, today).Make();
}

std::pair<int, int> GetVipCampaignProgress(const Player& player) {
    const auto& chain = player.VipCampaignChain;
    int current = 0, count = 0;
    for (int i = 0; const model::VipCampaign& campaign : chain.Campaigns()) {
        if (i++ < chain.CurrentCampaignIndex()) current += int(campaign.Stages.size());
        count += int(campaign.Stages.size());
    }
    if (const model::VipCampaign* campaign = chain.CurrentCampaign())
        current += campaign->CompletedStagesCount() + (campaign->CurrentStage()->IsCompleted() ? 0 : 1);
    return {current, count};
}

}  // namespace kestrova::missions
