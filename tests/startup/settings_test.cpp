#include "configuration/document/price_config.h"
#include "configuration/game_config_provider.h"
#include "platform/emulated.h"
#include "shop/shop.h"
#include "tests/startup/startup_fixture.h"
#include "ui/controls/ui_tab_control.h"
#include "ui/popups/dialogs.h"
#include "ui/popups/popup_confirm.h"
#include "ui/popups/popup_manager.h"
#include "ui/settings/general_settings_tab.h"
#include "ui/settings/player_rename_view.h"
#include "ui/settings/popup_settings.h"
#include "ui/settings/settings_login_item_view.h"
#include "ui/settings/support_settings_tab.h"
#include "ui/show/settings.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"

namespace kestrova::startup {
namespace {

using model::ThePlayer, ui::PopupManager;

/// A player in the base with the settings open.
class SettingsEndToEnd : public StartupTest {
protected:
    ~SettingsEndToEnd() override { ui::Loc::SetLanguage("en"); }

    void Enter() {
        Open();
        ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
        ui::ShowSettings();
        Step();
    }
    template <class T>
    static T& Find() {
        return *PopupManager::GetPopup<ui::PopupSettings>()->Object().GetBelow<T>(Inactive::Included);
    }
};

TEST_F(SettingsEndToEnd, SwitchesActAtOnceAndAreKept) {
    Enter();
    auto& tab = Find<ui::GeneralSettingsTab>();
    EXPECT_TRUE(tab.MusicCheckbox->Value);
    tab.MusicCheckbox->Set(false);
    tab.NotificationsCheckbox->Set(false);
    EXPECT_FALSE(AudioController::MusicEnabled());
    EXPECT_TRUE(AudioController::SoundEnabled());
    EXPECT_EQ(ThisPlatform.Preferences->GetInt("Music", -1), 0);
    EXPECT_TRUE(ThisPlatform.Preferences->GetBool("NotificationsDisabled_" + ThePlayer().Id()));
    PopupManager::HideActivePopups();
    ui::ShowSettings();
    EXPECT_FALSE(tab.MusicCheckbox->Value);
    EXPECT_FALSE(tab.NotificationsCheckbox->Value);
    AudioController::SetMusicEnabled(true);
}

TEST_F(SettingsEndToEnd, AChosenLanguageAppliesToTheWholeGameAndIsSaved) {
    Enter();
    Tap(*Find<ui::GeneralSettingsTab>().LanguageButton);
    const auto cells = Find<ui::LanguagesView>().Object().GetAllBelow<ui::LanguageCell>();
    ASSERT_EQ(cells.size(), ui::Loc::Languages.size());
    const Handle<PopupManager> before = PopupManager::Instance();
    Tap(*cells[2]->Object().Get<Button>());
    EXPECT_EQ(ui::Loc::Language(), "de");
    EXPECT_EQ(ThisPlatform.Preferences->GetString("CurrentLanguage"), "de");
    ASSERT_TRUE(RunsUntil([&] { return !before; })) << "the base is built anew";
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(Login) == 2 && IsInputFree(); }));
    EXPECT_FALSE(PopupManager::IsActiveAtLeastOne());
    EXPECT_TRUE(ThePlayer().IsLoggedIn());
}

TEST_F(SettingsEndToEnd, TheChangeOfLanguageWaitsForPendingRequests) {
    Enter();
    Find<ui::LanguagesView>().Show();
    Http->Delay = 1;
    ThePlayer().Offers.Synchronize();
    ThePlayer().StrongBox.Collect();
    Http->RequestLog.clear();
    Tap(*Find<ui::LanguagesView>().Object().GetAllBelow<ui::LanguageCell>()[2]->Object().Get<Button>());
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(Login) == 1; }));
    EXPECT_EQ(RequestCount("PUT /api/players/strongbox/clean"), 1);
}

/// If the player left the settings before the base is reloaded, the base would have two languages.
TEST_F(SettingsEndToEnd, ThePlayerCannotLeaveTheSettingsWhileTheLanguageChanges) {
    constexpr const char* collect = "PUT /api/players/strongbox/clean";
    Enter();
    Find<ui::LanguagesView>().Show();
    Server.AddFault({.Match = collect, .Kind = local_server::FaultKind::Status, .Value = 503});
    Http->Delay = 1;
    ThePlayer().StrongBox.Collect();
    Tap(*Find<ui::LanguagesView>().Object().GetAllBelow<ui::LanguageCell>()[2]->Object().Get<Button>());
    ASSERT_TRUE(Shows(*Popups().Notification)) << "the error message is shown";
    Http->RequestLog.clear();
    Tap(*Popups().Notification->AcceptButton);
    ThePlayer().Offers.Synchronize();  // as the game does by itself
    ASSERT_TRUE(RunsUntil([&] { return IsInputFree() || RequestCount(Login) == 1; }));
    EXPECT_EQ(RequestCount(Login), 1);
    EXPECT_EQ(RequestCount(collect), 1);
}

TEST_F(SettingsEndToEnd, PurchasesOfAnotherDeviceAreRestored) {
    ThisPlatform.Store = platform::MakeEmulatedStore(*ThisPlatform.Files);
    Enter();
    PopupManager::HideActivePopups();
    ASSERT_TRUE(RunsUntil([] { return shop::TheShop().Purchases.ArePurchasesSupported(); }));
    ui::ShowSettings();
    auto& tab = Find<ui::SupportSettingsTab>();
    ASSERT_TRUE(tab.RestorePurchasesGroup->IsActiveSelf());
    Tap(*tab.RestorePurchasesButton);
    EXPECT_FALSE(IsInputFree());
    ASSERT_TRUE(RunsUntil([] { return PopupManager::IsPopupActive<ui::PopupConfirm>(); }));
    EXPECT_TRUE(IsInputFree());
}

TEST_F(SettingsEndToEnd, TheFirstConnectionIsRewarded) {
    Enter();
    auto& row = Find<ui::SettingsLoginItemView>();
    const int gold = ThePlayer().Resources.Money().Real;
    const auto isConnected = [&] { return IsInputFree() && row.LogoutGroup->IsActiveSelf(); };
    EXPECT_TRUE(row.LoginRewardRoot->IsActiveSelf());
    Tap(*row.LoginButton);
    Tap(*row.LoginButton);
    ASSERT_TRUE(RunsUntil(isConnected));
    EXPECT_EQ(RequestCount("POST /api/account/facebook/connect"), 1);
    EXPECT_EQ(ThePlayer().Resources.Money().Real,
              gold + ThePlayer().SocialConnections.FirstConnectReward().Real);
    EXPECT_FALSE(row.LoginRewardRoot->IsActiveSelf());

    Tap(*row.LogoutButton);
    Tap(*PopupManager::GetPopup<ui::PopupConfirm>()->YesButton);
    EXPECT_TRUE(row.LoginGroup->IsActiveSelf());
    EXPECT_FALSE(row.LoginRewardRoot->IsActiveSelf()) << "there was a first time";
}

TEST_F(SettingsEndToEnd, AResetBlocksTheScreenUntilTheNewGameStarts) {
    Enter();
    Tap(*Find<ui::SupportSettingsTab>().ResetGameProgressButton);
    const auto word = PopupManager::GetPopup<ui::PopupConfirmWithCaptcha>();
    ASSERT_TRUE(Shows(*word));
    word->CaptchaInput->Value = ui::Loc::GetTranslation("PopupConfirm", "ResetConfirmationKey");
    Tap(*word->YesButton);
    EXPECT_FALSE(IsInputFree());
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(Login) == 1; }));
    EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
}

TEST_F(SettingsEndToEnd, TheArmyIsRenamedWhenThePlayerAgrees) {
    Enter();
    Find<ui::UITabControl>().SetTabSelectedState(1, true);
    auto& view = Find<ui::PlayerRenameView>();
    const auto input = PopupManager::GetPopup<ui::PopupInput>();
    const auto question = PopupManager::GetPopup<ui::PopupConfirm>();
    Tap(*view.StartRenameButton);
    input->Input->Value = " Night  Owls ";  // with blanks that must be removed
    Tap(*input->SubmitButton);
    ASSERT_TRUE(Shows(*question));
    const auto asks = [](const char* text, const char* name) {
        return ui::Loc::GetFormattedTranslation("PopupConfirm", text, name);
    };
    EXPECT_EQ(question->Message->Text, asks("FirstChangeArmyNameText", "Night Owls"));
    Tap(*question->YesButton);
    ASSERT_TRUE(RunsUntil([&] { return ThePlayer().Name.Value() == "Night Owls" && IsInputFree(); }));
    EXPECT_EQ(view.NameLabel->Text, "Night Owls");
    Tap(*view.StartRenameButton);
    input->Input->Value = "Barn Owls";
    Tap(*input->SubmitButton);
    ASSERT_TRUE(Shows(*question));
    EXPECT_TRUE(question->PriceButton->IsActive()) << "only the first one is free";
    EXPECT_EQ(question->Message->Text, asks("ChangeArmyNameText", "Barn Owls"));
}

TEST_F(SettingsEndToEnd, ADoubleTapOnTheNewNameDoesNotPayForIt) {
    Enter();
    EditProfile([](networking::PlayerDTO& player) {
        player.RenamesCount = configuration::GameConfigProvider().BasicPricesConfig().FreePlayerRenamesCount;
        player.Money->Real = 1'000;
    });
    ASSERT_TRUE(LogsInAgain());
    ui::ShowSettings();
    Find<ui::UITabControl>().SetTabSelectedState(1, true);
    Tap(*Find<ui::PlayerRenameView>().StartRenameButton);
    const auto input = PopupManager::GetPopup<ui::PopupInput>();
    const auto question = PopupManager::GetPopup<ui::PopupConfirm>();
    input->Input->Value = "Barn Owls";
    Step(1);
    const glm::vec2 place = ToWindowPixels(input->SubmitButton->Object().World().Position);
    Hand.Tap(place);
    ASSERT_TRUE(Shows(*question));
    Step(0.4);
    Hand.Tap(place);
    EXPECT_TRUE(question->IsActive());
    Step(1);
    Hand.Tap(ToWindowPixels(question->PriceButton->World().Position));
    EXPECT_FALSE(question->IsActive());
}

}  // namespace
}  // namespace kestrova::startup
