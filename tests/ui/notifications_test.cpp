#include "platform/notifications.h"
#include "ui/notifications/notifications_controller.h"

#include "configuration/game_config_provider.h"
#include "foundation/device_clock.h"
#include "model/game_context.h"
#include "model/player/authorized_player_prefs.h"
#include "tests/base/base_scene_fixture.h"
#include "tests/time_zone.h"
#include "ui/notifications/notification_plan.h"

#include <gmock/gmock.h>

namespace kestrova::ui {
namespace {

using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::StartsWith;

/// A phone that shows no notifications but stores them.
struct Phone : platform::INotifications {
    bool HasChannel(const std::string& id) const override { return std::ranges::count(Channels, id) > 0; }
    void AddChannel(const std::string& id, const std::string&, const std::string&) override {
        Channels.push_back(id);
    }
    int Schedule(const platform::PhoneNotification& notification) override {
        Waiting.push_back(notification);
        return int(Waiting.size());
    }
    void CancelAndClearAllNotifications() override { Waiting.clear(); }
    std::optional<std::string> StartedWith() const override { return {}; }

    std::vector<std::string> Channels;
    std::vector<platform::PhoneNotification> Waiting;
};

/// This hour on 4 May 2026 in the device's time zone.
DateTime AtHome(int hour, int minute = 0) {
    const DateTime wanted = DateTime::Of(2026, 5, 4, hour, minute);
    return wanted - (wanted.ToLocal() - wanted);
}

struct NotificationsTest : model::PlayerTest {
    NotificationsTest() { Platform.Notifications = std::make_unique<Phone>(); }
    Phone& ThePhone() const { return dynamic_cast<Phone&>(*Platform.Notifications); }
    static std::vector<std::string> Names(const Notifications& all) {
        std::vector<std::string> names;
        for (const Notification& each : all) names.emplace_back(EnumName(each.PushId));
        return names;
    }

    base::RestingGame Session;
    GameContext::Entry<model::IGame> SessionEntry{Session};
    GameContext::Entry<model::Player> Entry{*Player};
};

TEST_F(NotificationsTest, RemindersForAnAbsentPlayerComeAtSevenInTheEvening) {
    const Notifications morning = GetStaticNotifications(nullptr, AtHome(10));
    ASSERT_THAT(Names(morning), ElementsAre("Day1", "Day3", "Day7", "Day14"));
    EXPECT_EQ(morning[0].TimeFromNow, TimeSpan::Hours(33));
    EXPECT_EQ(morning[3].TimeFromNow, TimeSpan::Hours(345));
    EXPECT_EQ(GetStaticNotifications(nullptr, AtHome(23, 30))[0].TimeFromNow,
              TimeSpan::Minutes(19 * 60 + 30));
}

/// In all cases the clocks change during the next night.
TEST_F(NotificationsTest, RemindersKeepTheirHourWhenTheClocksChange) {
    constexpr const char *berlin = "CET-1CEST,M3.5.0,M10.5.0/3", *sydney = "AEST-10AEDT,M10.1.0,M4.1.0/3";
    const struct {
        const char* Zone;
        DateTime TenInTheMorning;
        int Hours;
    } cases[] = {{berlin, DateTime::Of(2026, 3, 28, 9), 32},
                 {berlin, DateTime::Of(2026, 10, 24, 8), 34},
                 {sydney, DateTime::Of(2026, 4, 3, 23), 34}};
    for (const auto& each : cases) {
        const TimeZone home(each.Zone);
        const Notifications all = GetStaticNotifications(nullptr, each.TenInTheMorning);
        EXPECT_EQ(all[0].TimeFromNow, TimeSpan::Hours(each.Hours)) << each.Zone;
        EXPECT_EQ(all[3].TimeFromNow, TimeSpan::Hours(each.Hours + 13 * 24)) << each.Zone;
        EXPECT_EQ(all[3].ScheduledTime, each.TenInTheMorning + all[3].TimeFromNow) << each.Zone;
    }
}

TEST_F(NotificationsTest, ThereAreNoNotificationsAtNightAndAnHourBetweenTwo) {
    const auto after = [](int minutes, ShotPushId id, bool canSkip = true) {
        return Notification{.CanSkip = canSkip, .TimeFromNow = TimeSpan::Minutes(minutes), .PushId = id};
    };
    const Notifications all{
        after(4 * 60 + 10, ShotPushId::Boss),   // at 22:10
        after(14 * 60 + 30, ShotPushId::Farm),  // at 8:30
        // At 6:00, but a reminder for an absent player is never skipped.
        after(12 * 60, ShotPushId::Day1, false), after(3 * 60 + 59, ShotPushId::NewRecruits),  // at 21:59
        after(2 * 60 + 30, ShotPushId::TrainingsFinished),
        after(3 * 60, ShotPushId::AllTroopersHealed)};  // half an hour after the trainings
    EXPECT_THAT(Names(AdjustNotificationsQueue(all, AtHome(18))),
                ElementsAre("Day1", "TrainingsFinished", "NewRecruits"));
}

TEST_F(NotificationsTest, NotificationsAreScheduledWhenThePlayerLeavesAndCancelledWhenHeReturns) {
    const auto dto = networking::WirePlayer();
    for (int id = 1; id <= 2; ++id) {
        const auto& soldier = dto->Army->Soldiers.emplace_back(networking::WireSoldier(id));
        soldier->Status = SoldierStatus::Healing;
        soldier->Wound->Name = WoundName::Light;
        soldier->Wound->Timer->Start(TimeSpan::Days(30 * id), UtcNow());
    }
    base::AddRooms(*dto);
    model::LoginSucceededEventArgs login;
    Server.StoreMissions(*dto);
    login.ProfileData = ToEntity(*dto);
    Authorization.LoginSucceeded.Raise(login);
    const Notifications all = GetStaticNotifications(Player.get(), UtcNow());
    const auto healed = std::ranges::find(all, ShotPushId::AllTroopersHealed, &Notification::PushId);
    ASSERT_NE(healed, all.end());
    EXPECT_NEAR(healed->TimeFromNow.TotalDays(), 60, 0.01);  // the last soldier is healed

    CreateObject("Notifications")->Add<NotificationsController>();
    Step();
    Game.FocusChanged.Raise(false);
    ASSERT_GE(ThePhone().Waiting.size(), 4u);
    EXPECT_THAT(ThePhone().Channels, ElementsAre("kestrova1", "kestrova2"));
    EXPECT_TRUE(std::ranges::is_sorted(ThePhone().Waiting, {}, &platform::PhoneNotification::At));
    EXPECT_THAT(ThePhone().Waiting[0].Data, StartsWith(R"({"Id":0,"Title":null,)"));
    EXPECT_EQ(FromJson<Notification>(ThePhone().Waiting[0].Data).ScheduledTime, ThePhone().Waiting[0].At);
    EXPECT_THAT(Platform.Files->Read("NotificationsSummary").value_or(""), HasSubstr(R"("Id":4)"));
    Game.FocusChanged.Raise(true);
    EXPECT_THAT(ThePhone().Waiting, IsEmpty());
}

TEST_F(NotificationsTest, LockedMissionTypesAreNotAnnounced) {
    const GameConfigProvider rules;
    const std::string opening = rules.GetMissionTypeUnlockMissionId(MissionType::Farm);
    for (const std::string& mission : {rules.GetMissionId(0, 0), opening}) {
        const auto dto = networking::WirePlayer();
        dto->CampaignProgress->MissionId = mission;
        auto& campaign = dto->CampaignProgress->Missions.emplace();
        for (int index = 0; index <= rules.GetMissionIndex(opening); ++index)
            campaign.push_back(New(networking::MissionSummaryDTO{.Id = rules.GetMissionId(0, index)}));
        dto->FarmProgress->Timer->Start(TimeSpan::Hours(4), UtcNow());
        base::AddRooms(*dto);
        Server.StoreMissions(*dto);
        model::LoginSucceededEventArgs login;
        login.ProfileData = ToEntity(*dto);
        Authorization.LoginSucceeded.Raise(login);
        const auto names = Names(GetStaticNotifications(Player.get(), UtcNow()));
        EXPECT_EQ(std::ranges::count(names, "Farm"), mission == opening) << mission;
    }
}

TEST_F(NotificationsTest, RecruitsAreNotAnnouncedWhileTheirButtonIsHidden) {
    const auto dto = networking::WirePlayer();
    auto& lessons = dto->TutorialProgress.emplace();
    dto->RecruitingField->Timer->Start(TimeSpan::Hours(4), UtcNow());
    base::AddRooms(*dto);
    Server.StoreMissions(*dto);
    for (const char* lesson : {"1_1stRecruit", "5_2ndRecruit", "16_Conclusion"}) {
        lessons.push_back(lesson);
        model::LoginSucceededEventArgs login;
        login.ProfileData = ToEntity(*dto);
        Authorization.LoginSucceeded.Raise(login);
        const auto names = Names(GetStaticNotifications(Player.get(), UtcNow()));
        EXPECT_EQ(std::ranges::count(names, "NewRecruits"), lesson != std::string("5_2ndRecruit")) << lesson;
    }
}

TEST_F(NotificationsTest, ADailyBossIsOnlyAnnouncedIfHeComesAlone) {
    const auto dto = networking::WirePlayer();
    base::AddRooms(*dto);
    Server.StoreMissions(*dto);
    for (const char* boss : {"BossDailyGoody", "BossDailySmiley"}) {
        dto->DailyBossProgress->NextBosses[boss] = TimeSpan::Hours(5);
        model::LoginSucceededEventArgs login;
        login.ProfileData = ToEntity(*dto);
        Authorization.LoginSucceeded.Raise(login);
        const auto names = Names(GetStaticNotifications(Player.get(), UtcNow()));
        EXPECT_EQ(std::ranges::count(names, "Boss"), dto->DailyBossProgress->NextBosses.size() == 1);
    }
}

/// The player leaves while the game loads.
TEST_F(NotificationsTest, BeforeTheLoginTheChoiceOfTheLastPlayerCounts) {
    CreateObject("Notifications")->Add<NotificationsController>();
    const auto leave = [&](const char* player) {
        model::AuthorizedPlayerPrefs::SetPlayer(player);
        Game.FocusChanged.Raise(false);
        return ThePhone().Waiting.size();
    };
    model::AuthorizedPlayerPrefs::SetPlayer("anna");
    NotificationsController::SetNotificationsEnabled(false);
    EXPECT_EQ(leave(""), 0u);
    EXPECT_EQ(leave("boris"), 4u);
    EXPECT_EQ(leave(""), 4u);
    EXPECT_EQ(leave("anna"), 0u);
    EXPECT_EQ(leave(""), 0u);
    model::AuthorizedPlayerPrefs::SetPlayer("");
}

TEST_F(NotificationsTest, DisabledNotificationsAreNotScheduled) {
    CreateObject("Notifications")->Add<NotificationsController>();
    Game.FocusChanged.Raise(false);
    NotificationsController::SetNotificationsEnabled(false);
    EXPECT_THAT(ThePhone().Waiting, IsEmpty());
    Game.FocusChanged.Raise(false);
    EXPECT_THAT(ThePhone().Waiting, IsEmpty());
    NotificationsController::SetNotificationsEnabled(true);
    Game.FocusChanged.Raise(false);
    EXPECT_EQ(ThePhone().Waiting.size(), 4u);
}

}  // namespace
}  // namespace kestrova::ui
