#include "missions/campaign/popup_campaign_won.h"

#include "engine/animation/animator.h"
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

void PopupCampaignWon::Created() {
    Popup::Created();
    Listen(ContinueButton->Click, [this] { Hide(); });
}

/// Places the player's squad in a row. `Squad` itself can only show one soldier, so the others are created beside him.
void PopupCampaignWon::LineUp(const model::Army::SoldierPointers& squad) const {
    // `betweenCheers`: seconds between the soldiers' animations, so that they don't jump in unison.
    constexpr float spacing = 0.53f, betweenCheers = 0.13f;
    Squad->Object().SetActive(!squad.empty());
    if (squad.empty()) return;
    SceneObject& row = *Squad->SoldierPivot;
    Squad->Show(squad.front()->Data());
    for (const auto& each : squad | std::views::drop(1))
        scene::SoldierAssembler::CreateAnimatedSoldier(each->Data(), row);
    int index = 0;
    for (SceneObject* each : row.Children()) {
        each->SetLocalPosition({spacing * (float(index) - float(squad.size() - 1) / 2), 0, 0});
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
    ui::PlayBurst(*Banner, {.Flash = ui::CardEffects::Size::Epic});
    AudioController::PlayUISfx(AudioKeys::UISfx::Victory);
}

void PopupCampaignWon::Hide() {
    Popup::Hide();
    Squad->Hide();
}

void CelebrateWonCampaign() {
    const std::string key = model::AuthorizedPlayerPrefs::Key("IsCampaignSeenWon");
    platform::Preferences& preferences = *Platform::Get().Preferences;
    const bool isWon = model::ThePlayer().Campaign.IsCompleted();
    const bool isNews = isWon && preferences.HasKey(key) && !preferences.GetBool(key);
    preferences.SetBool(key, isWon);
    if (isNews) ui::PopupManager::GetPopup<PopupCampaignWon>()->Show();
}

}  // namespace kestrova::missions
