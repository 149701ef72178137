#include "ui/settings/support_settings_tab.h"

#include "configuration/issue_report.h"
#include "engine/templates/register_component.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "platform/identity.h"
#include "platform/platform.h"
#include "ui/screens/current_place.h"
#include "ui/settings/settings_social_group_item_view.h"
#include "ui/show/dialogs.h"
#include "ui/show/hints.h"
#include "ui/show/progress.h"
#include "ui/show/shop.h"
#include "ui/text/loc.h"

namespace kestrova::ui {

REGISTER_COMPONENT(SupportSettingsTab)

void SendIssueReport() {
    const model::Player* const player = GameContext::Find<model::Player>();
    const bool isOpen = configuration::SendEmailReport(
        player ? player->Id() : "", platform::ShortenDeviceId(Platform::Get().GetDeviceId()),
        Loc::GetTranslation("PopupSettings", "ReportReceiver"));
    if (!isOpen) ShowHint("NoMailProgram");
}

/// Asks whether to delete the player's whole progress. He must type a word to confirm.
static void AskToResetProgress() {
    constexpr const char* group = "PopupConfirm";
    const std::string word = Loc::GetTranslation(group, "ResetConfirmationKey");
    ShowActionConfirmationDialogWithCaptcha(
        {.Title = Loc::GetTranslation(group, "ResetConfirmationTitle"),
         .Message = Loc::GetFormattedTranslation(group, "ResetConfirmationText", word),
         .ButtonText = Loc::GetTranslation(group, "ResetConfirmationButtonText"),
         .Picture = "ResetSign"},
        word, [](DialogResult result) {
            if (result != DialogResult::Yes) return;
            model::ThePlayer().ResetGameProgress();
            // Blocks input: anything that the player does now would change the new army
            BlockInputUntilAnswer();
        });
}

void SupportSettingsTab::Created() {
    Listen(SendReportButton->Click, SendIssueReport);
    Listen(ResetGameProgressButton->Click, AskToResetProgress);
    Listen(RestorePurchasesButton->Click, RestorePurchases);
    if (auto* const player = GameContext::Find<model::Player>())
        Listen(player->SocialConnections.GroupsChanged, &SupportSettingsTab::InitializeView);
}

void SupportSettingsTab::InitializeView() {
    const model::Player* const player = GameContext::Find<model::Player>();
    RestorePurchasesGroup->SetActive(player && player->IsLoggedIn() && CanRestorePurchases());
    std::vector<model::SocialNetworkGroup> groups;
    if (player && IsInMilitaryBase()) groups = player->SocialConnections.Groups();
    FillRows<SettingsSocialGroupItemView>(
        *Groups, Group, groups, [](SettingsSocialGroupItemView& row, const model::SocialNetworkGroup& group) {
            row.Initialize(group);
        });
}

}  // namespace kestrova::ui
