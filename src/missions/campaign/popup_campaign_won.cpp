#include "missions/campaign/popup_campaign_won.h"

#include "engine/templates/register_component.h"
#include "model/player/authorized_player_prefs.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "ui/popups/popup_manager.h"
#include "ui/rewards/card_effects.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"

namespace kestrova::missions {

REGISTER_COMPONENT(PopupCampaignWon)

/// Whether all missions are won. The last chest may not be taken yet.
static bool IsWon(const model::Campaign& campaign) {
    return campaign.IsCompleted() ||
           (campaign.IsStageCompleted() && campaign.CurrentMissionIndex() == campaign.MissionsCount() - 1);
}

static std::string NewsKey() { return model::AuthorizedPlayerPrefs::Key("IsCampaignSeenWon"); }

void PopupCampaignWon::Created() {
    Popup::Created();
    Listen(ContinueButton->Click, [this] { Hide(); });
}

/// Places the player's squad in a row, with Drovask behind a gap in its middle. `Squad` itself can only show one soldier,
/// so the others are created beside him.
void PopupCampaignWon::LineUp(const model::Army::SoldierPointers& squad) const {
    // `betweenCheers`: seconds between the soldiers' animations, so that they don't jump in unison.
    constexpr float spacing = 0.5f, betweenCheers = 0.13f;
    Squad->Object().SetActive(!squad.empty());
    if (squad.empty()) return;
    SceneObject& row = *Squad->SoldierPivot;
    Squad->Show(squad.front()->Data());
    for (const auto& each : squad | std::views::drop(1))
        scene::SoldierAssembler::CreateAnimatedSoldier(each->Data(), row);
    const int count = int(squad.size()), gap = count / 2;
    const auto stand = [&](SceneObject& man, int place, float behind = 0) {
        man.SetLocalPosition({spacing * (float(place) - float(count) / 2), 0, -behind});
    };
    stand(Drovask->Object(), gap, 1.4f);
    int index = 0;
    for (SceneObject* each : row.Children()) {
        stand(*each, index < gap ? index : index + 1);
        Animator& animator = *each->Get<Animator>();
        animator.SetTrigger("victory");
        animator.Advance(betweenCheers * float(index++));
    }
}

void PopupCampaignWon::Show() {
    Popup::Show();
    const model::Player& player = model::ThePlayer();
    CampaignName->Text = ui::Loc::GetTranslation("OpponentSelectionScreen", player.Campaign.NameKey());
    LineUp(player.Army.GetSoldiers([](const model::Soldier& each) { return each.Data().IsFighter; }));
    constexpr double untilHeDrinks = 2;
    Drovask->SetTrigger("holdCup");
    ContinueButton->Object().SetActive(false);  // quick taps after the battle must not close the popup
    CallAfter(untilHeDrinks, [this] {
        Drovask->SetTrigger("sip");
        ContinueButton->Object().SetActive(true);
    });
    ui::PlayBurst(*Banner, {.Flash = ui::CardEffects::Size::Epic});
    AudioController::PlayUISfx(AudioKeys::UISfx::Victory);
}

/// Stores whether the player knows that he has won the campaign.
static void StoreNews() {
    Platform::Get().Preferences->SetBool(NewsKey(), IsWon(model::ThePlayer().Campaign));
}

void PopupCampaignWon::HideWithoutCancelling() {
    Popup::Hide();
    Squad->Hide();
}

void PopupCampaignWon::Hide() {
    if (IsActive()) StoreNews();
    HideWithoutCancelling();
}

void CelebrateWonCampaign() {
    const platform::Preferences& preferences = *Platform::Get().Preferences;
    const bool wasOpen = preferences.HasKey(NewsKey()) && !preferences.GetBool(NewsKey());
    if (wasOpen && IsWon(model::ThePlayer().Campaign)) ui::PopupManager::GetPopup<PopupCampaignWon>()->Show();
    else StoreNews();
}

}  // namespace kestrova::missions
