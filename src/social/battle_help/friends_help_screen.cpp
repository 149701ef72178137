#include "social/battle_help/friends_help_screen.h"

#include "battle/field/battle_visualizer.h"
#include "battle/screens/preparation_modes.h"
#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "model/game_context.h"
#include "model/lost_request.h"
#include "model/player/player.h"
#include "social/friends/connecting.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/lists/scrolling.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/friends.h"
#include "ui/show/progress.h"
#include "ui/show/skills.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"

namespace kestrova::social {

REGISTER_COMPONENT(FriendsHelpScreen)

using model::FriendSoldierHelpData;

static std::string KeyOf(const FriendSoldierHelpData& offer) {
    return Format("{0}/{1}", offer.FriendGameId, offer.SoldierData.Id);
}

void FriendsHelpScreen::Created() {
    MenuScreen::Created();
    Listen(BackButton->Click, [this] { Back(); });
    Listen(InviteButton->Click, [] { ui::ShowInviteFriendsDialog(); });
    Listen(SelectButton->Click, &FriendsHelpScreen::UseSelectedSoldier);
    Listen(ActiveSkills->SkillSelected, [](const model::SkillPointer& skill) { ui::ShowSkillInfo(skill); });
    Listen(Switcher->Moved, [this](const std::string& key) {
        for (const FriendSoldierHelpData& offer : battle_->FriendsHelp()->AvailableSoldiers())
            if (KeyOf(offer) == key) return ShowDetails(offer);
    });
}

void FriendsHelpScreen::Show() {
    MenuScreen::Show();
    const auto visualizer = battle::BattleVisualizer::Instance();
    battle_ = visualizer ? visualizer->CurrentBattle() : nullptr;
    ShowList();
    if (!battle_ || !battle_->FriendsHelp()) return;
    if (const auto timer = battle_->Preparation()->Timer())
        Timer->Show(timer, ui::TimeSpanStringFormat::ShortCoupleTimeComponent);
    else Timer->Hide();
    battle::FriendsBattleHelpManager& help = *battle_->FriendsHelp();
    const auto refresh = [this] {
        if (!offer_) ShowList();
    };
    whileShown_ = help.FriendsSoldiersReceived.Connect(refresh);
    if (auto* const player = GameContext::Find<model::Player>()) {
        whileShown_ += player->SocialConnections.FriendsUpdated.Connect(refresh);
        // A login has dropped the request. Goes back, since opening this screen again repeats it.
        whileShown_ += model::WhenRequestLost(*player, [&help] {
            if (!help.AreSoldiersKnown()) ui::MenuScreensController::Back();
        });
    }
    whileShown_ += help.HelpApplied.Connect([] { ui::MenuScreensController::Back(); });
    help.RequestFriendsSoldiers();
    ui::BlockInputUntilAnswer();
}

/// Connects a social network first, since only that can load friends.
void FriendsHelpScreen::ShowExample() {
    model::SocialConnections& connections = model::ThePlayer().SocialConnections;
    if (connections.HasConnectedSocialNetworks()) return Show();
    Listen(connections.ConnectSucceeded, [this] { Show(); });
    LogInTo(SocialNetworkName::Facebook);
}

void FriendsHelpScreen::Hide() {
    Timer->Hide();
    Showcase->Hide();
    offer_.reset();
    MenuScreen::Hide();
}

void FriendsHelpScreen::Back() {
    if (offer_) ShowList();
    else MenuScreen::Back();
}

std::vector<FriendSoldierHelpData> FriendsHelpScreen::Offers() const {
    const battle::FriendsBattleHelpManager* const help = battle_ ? battle_->FriendsHelp() : nullptr;
    return help ? help->AvailableSoldiers() : std::vector<FriendSoldierHelpData>();
}

void FriendsHelpScreen::ShowList() {
    const std::string lookedAt = offer_ ? KeyOf(*offer_) : "";
    offer_.reset();
    DetailsView->SetActive(false);
    ListView->SetActive(true);
    Showcase->Hide();
    const auto* const player = GameContext::Find<model::Player>();
    const battle::FriendsBattleHelpManager* const help = battle_ ? battle_->FriendsHelp() : nullptr;
    const std::vector<FriendSoldierHelpData> offers = Offers();
    const bool isNobodyThere = help && help->AreSoldiersKnown() && offers.empty();
    // Tells the player that his squad is full before he chooses a soldier, since the time is limited.
    const bool isSquadFull = help && !help->CanUseHelp();
    Advice->Text = isSquadFull ? ui::Loc::GetTranslation("Hints", "NoPlaceInSquadHint")
                               : ui::Loc::GetTranslation(
                                     "Battle", isNobodyThere ? "NoFriendsForHelp" : "SelectTrooperHelp");
    ui::FillWhenSeen(*this, *Cards, Cell, int(offers.size()),
                     [this](ui::VisibleChecker& cell, int place) { ShowCard(cell, place); });
    std::vector<std::string> keys;
    for (const FriendSoldierHelpData& offer : offers) keys.push_back(KeyOf(offer));
    Ui::Get().Arrange();  // computes the new cards' positions
    const auto place = std::ranges::find(keys, lookedAt);
    if (place == keys.end()) List->ResetPosition();
    else ui::ScrollItemToCenter(*List, Cards->Child(int(place - keys.begin())), ScrollView::AtOnce);
    Switcher->Initialize(std::move(keys));
    InviteButton->Object().SetActive(player && !player->SocialConnections.GetNetworksForInvites().empty());
}

void FriendsHelpScreen::ShowCard(ui::VisibleChecker& cell, int place) {
    if (!cell.Child) {
        const Handle<FriendSoldierItemView> made = Card.Create<FriendSoldierItemView>(cell.Object());
        Listen(made->Clicked, &FriendsHelpScreen::ShowDetails);
        cell.Child = made->Object();
    }
    cell.Child->SetActive(true);  // must be active before Setup, since inactive soldiers can't take a pose
    cell.Child->Get<FriendSoldierItemView>()->Setup(Offers().at(std::size_t(place)));
}

void FriendsHelpScreen::ShowDetails(const FriendSoldierHelpData& offer) {
    const FriendSoldierHelpData shown = offer;  // a copy: the card that owns `offer` may be destroyed
    offer_ = shown;
    ListView->SetActive(false);
    DetailsView->SetActive(true);
    Switcher->SetCurrentObject(KeyOf(shown));
    const auto* const user = model::ThePlayer().SocialConnections.GetSocialUser(shown.FriendSocialIdentity);
    Avatar->Clear();
    if (user) Avatar->Initialize(user->Picture);
    FriendName->Text = user ? user->FullName() : "";
    SoldierName->Text = ui::GetSoldierClassName(shown.SoldierData.Class);
    Stats->UpdateStats(shown.SoldierData);
    ActiveSkills->Initialize(shown.SoldierData.ActiveSkillSlots());
    SelectButton->Object().Get<Sprite>()->IsGrey = !battle_->FriendsHelp()->CanUseHelp();
    Showcase->Show(shown.SoldierData);
}

void FriendsHelpScreen::UseSelectedSoldier() {
    battle::FriendsBattleHelpManager& help = *battle_->FriendsHelp();
    constexpr float fontSize = 20;
    // Shows the hint at the button, since it would cover the soldier at its usual place.
    if (!help.CanUseHelp())
        return ui::UIHintController::ShowHint(SelectButton->Object(),
                                              ui::Loc::GetTranslation("Hints", "NoPlaceInSquadHint"),
                                              Color::Named("amber"), fontSize);
    help.UseHelp(*offer_);
    ui::BlockInputUntilAnswer();
}

}  // namespace kestrova::social

/// Without a connected social network, the player connects one first. Meanwhile the battle may have begun or ended, so
/// `show` checks that its preparation is still open.
void kestrova::ui::ShowFriendsHelp() {
    const model::SocialConnections& connections = model::ThePlayer().SocialConnections;
    const auto show = [] {
        const auto preparation = battle::PreparationModes::Instance();
        if (preparation && preparation->IsActive())
            MenuScreensController::ShowScreen<social::FriendsHelpScreen>();
    };
    const auto networks = connections.GetAvailableNetworks();
    if (connections.HasConnectedSocialNetworks()) return show();
    if (networks.size() == 1) return social::LogInTo(networks[0], show);
    ShowNetworkSelection([show](bool isConnected) {
        if (isConnected) show();
    });
}
