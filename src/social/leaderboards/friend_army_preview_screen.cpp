#include "social/leaderboards/friend_army_preview_screen.h"

#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "foundation/text_utils.h"
#include "missions/briefing/another_army_soldier_preview_screen.h"
#include "missions/briefing/another_army_soldier_slots_controller.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "model/social/leaderboards_storage.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/leaderboards.h"
#include "ui/show/progress.h"
#include "ui/text/loc.h"

namespace kestrova::social {

REGISTER_COMPONENT(FriendArmyPreviewScreen)

using missions::AnotherArmySoldierSlotsController;

void FriendArmyPreviewScreen::Created() {
    MenuScreen::Created();
    Listen(BackButton->Click, [this] { Back(); });
}

void FriendArmyPreviewScreen::Show() {
    MenuScreen::Show();
    ArmyName->Text = owner_.ArmyName;
    FriendName->Object().SetActive(!owner_.Name.empty());
    FriendName->Text = owner_.Name;
    Avatar->Clear();
    Avatar->Initialize(owner_.Picture);
    const std::string rank = EnumName(configuration::GameConfigProvider().GetPlayerRank(owner_.GameRating));
    RankIcon->Image = rank;
    RankName->Text = ui::Loc::GetTranslation("Ranks", rank);
    Rating->Text = InGroupsOfThree(owner_.GameRating);
    const Handle<AnotherArmySoldierSlotsController> line = AnotherArmySoldierSlotsController::Instance();
    auto* const player = GameContext::Find<model::Player>();
    if (!line || !player) return;
    line->Show({}, AnotherArmySoldierSlotsController::Relation::Friends);
    line->EmptyCamp->SetActive(false);  // hidden until the army is loaded
    Levels->Refresh();
    VisitHint->Text = "";
    whileShown_ = line->SoldierSelected.Connect([this](int place) {
        using missions::AnotherArmySoldierPreviewScreen;
        ui::MenuScreensController::GetScreen<AnotherArmySoldierPreviewScreen>().Setup(army_, place);
        ui::MenuScreensController::ShowScreen<AnotherArmySoldierPreviewScreen>();
    });
    whileShown_ += player->SocialConnections.FriendArmyLoaded.Connect(
        [this](const std::string& whose, const std::vector<model::SoldierData>& army) {
            if (whose != owner_.GameId) return;
            again_.MarkAnswered();
            ShowSoldiers(army);
        });
    whileShown_ += again_.AtLogin([this] { Load(); }, [this] { Back(); });
    Load();
}

/// Shows the first army of the global leaderboard.
void FriendArmyPreviewScreen::ShowExample() {
    auto& best = GameContext::Get<model::LeaderboardsStorage>();
    whileShown_ = best.Updated.Connect([this, &best] {
        const auto armies = best.LeaderboardsData().GlobalLeaderboard;
        if (armies.empty()) return;
        const model::PlayerStats& first = armies.front();
        Setup({.GameId = first.PlayerGameId, .ArmyName = first.PlayerName, .GameRating = first.GameRating});
        Show();
    });
    best.Update();
}

void FriendArmyPreviewScreen::Load() {
    if (owner_.GameId.empty()) return;
    if (auto* const player = GameContext::Find<model::Player>())
        player->SocialConnections.LoadFriendArmy(owner_.GameId);
    ui::BlockInputUntilAnswer();
}

void FriendArmyPreviewScreen::ShowSoldiers(const std::vector<model::SoldierData>& army) {
    army_.clear();
    for (const model::SoldierData& soldier : army) army_.push_back({.Soldier = soldier, .Count = 1});
    AnotherArmySoldierSlotsController::Instance()->Show(army_,
                                                        AnotherArmySoldierSlotsController::Relation::Friends);
    Levels->Refresh();
    VisitHint->Text = ui::Loc::GetTranslation("MilitaryBase", army.empty() ? "EmptyArmyHint" : "VisitHint");
}

void FriendArmyPreviewScreen::Hide() {
    if (const auto line = AnotherArmySoldierSlotsController::Instance()) line->Hide();
    MenuScreen::Hide();
}

}  // namespace kestrova::social

void kestrova::ui::ShowFriendArmy(const ArmyOwner& owner) {
    MenuScreensController::GetScreen<social::FriendArmyPreviewScreen>().Setup(owner);
    MenuScreensController::ShowInsteadOfWindows<social::FriendArmyPreviewScreen>();
}
