#include "base/military_base_room_presenter.h"

#include "engine/templates/register_component.h"
#include "foundation/constants.h"
#include "missions/new_missions_storage.h"
#include "model/features/feature_state_receiver.h"
#include "model/features/next_step.h"
#include "model/game_context.h"
#include "model/missions/battles_history.h"
#include "model/player/authorized_player_prefs.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "ui/show/chests.h"
#include "ui/show/dialogs.h"
#include "ui/show/inbox.h"
#include "ui/show/missions.h"
#include "ui/show/offers.h"
#include "ui/show/places.h"
#include "ui/show/play_time.h"
#include "ui/show/progress.h"
#include "ui/show/shop.h"
#include "ui/show/skills.h"
#include "ui/show/soldiers.h"
#include "ui/text/loc.h"

namespace kestrova::base {

using enum model::FeatureState;
using model::Player;
using ui::ShopProductType;

REGISTER_COMPONENT(MilitaryBaseRoomPresenter)

static int CountChests(const Player& player) {
    return player.Inventory.GetItemsCount() +
           int(std::ranges::count_if(player.ChestProgress.Providers(), &model::ChestProvider::IsFree));
}

void MilitaryBaseRoomPresenter::Created() {
    player_ = GameContext::Find<Player>();
    SetAction(AttackButton, &ui::GoToMap);
    SetAction(RecruitButton, &ui::GoToRecruits);
    SetAction(TroopersListButton, &ui::ShowTroopersList);
    SetAction(ShopButton, [] { ui::ShowShop(); });
    SetAction(ChestsButton, [] { ui::ShowShop(ShopProductType::Chest); });
    SetAction(ImprovementsButton, [] { ui::ShowShop(ShopProductType::Upgrade); });
    SetAction(ArsenalButton, &ui::ShowArsenal);
    SetAction(IngameTimeRewardsButton, &ui::ShowIngameTimeRewardsPopup);
    SetAction(InboxButton, &ui::ShowInbox);
    SetAction(ReserveButton, &ui::ShowTemporaryStorage);
    SetAction(BattleReportsButton, &ui::ShowBattleReports);
    SetAction(TrooperAdvertButton, [this] { ui::ShowTrooperAdvert([this] { Refresh(); }); });
}

void MilitaryBaseRoomPresenter::Enabled() {
    if (!player_) return;
    Player& player = *player_;
    const auto refreshOn = [this](auto&... events) {
        (ListenWhileEnabled(events, &MilitaryBaseRoomPresenter::Refresh), ...);
    };
    refreshOn(player.Updated, player.TutrialProgressUpdated, player.Inbox.MessagesCountChanged,
              player.SocialConnections.ConnectSucceeded, player.SocialConnections.DisconnectSucceeded,
              player.Army.SkillTemporaryStorage.ItemExpired, player.Army.SkillTemporaryStorage.SkillCollected,
              player.Army.SkillTemporaryStorage.StorageUpdated, player.Army.Arsenal.Updated,
              player.Army.Arsenal.NewSkillsCountChanged, player.Inventory.Changed,
              player.Resources.MoneyUpdated);
    if (auto* const history = GameContext::Find<model::BattlesHistory>())
        refreshOn(history->NewAttacksCountUpdated);
    Refresh();
    StartRoutine(RefreshEachSecond());
}

void MilitaryBaseRoomPresenter::FirstFrame() {
    if (player_ && player_->Profile().ShouldBeAskedForReset) AskToResetProgress();
}

/// Updates the buttons each second, since no event says when a chest becomes free or a soldier has recovered.
Routine MilitaryBaseRoomPresenter::RefreshEachSecond() {
    for (;; co_await Seconds(1)) {
        if (CountChests(*player_) != chests_) ShowBottomRow();
        AttractToNextStep();
    }
}

void MilitaryBaseRoomPresenter::Refresh() {
    ShowBottomRow();
    ShowColumn();
    AttractToNextStep();
}

void MilitaryBaseRoomPresenter::ShowBottomRow() {
    const model::FeatureStateReceiver features;
    const bool areChestsKnown = ui::IsWorkbenchUnlocked();
    Show(ChestsButton, areChestsKnown);
    Show(RecruitButton, features.GetRecruitSoldiersState() == Available);
    Show(TroopersListButton, features.GetTrooperListState() == Available);
    Show(ImprovementsButton, features.GetRoomUpgradesState() == Available);
    ChestsButton->UpdateCounter(chests_ = CountChests(*player_));
    ImprovementsButton->UpdateMarker(ui::CanAcquireAny(ShopProductType::Upgrade));
    AttackButton->UpdateMarker(missions::IsNewMissionsAvailable(*player_));
}

void MilitaryBaseRoomPresenter::ShowColumn() const {
    const model::FeatureStateReceiver features;
    const model::Army& army = player_->Army;
    Show(IngameTimeRewardsButton, features.GetIngameTimeRewardsState() == Available);
    Show(InboxButton, features.GetInboxState() == Available);
    Show(BattleReportsButton, features.GetBattleReportsState() == Available);
    Show(ArsenalButton, !army.Arsenal.IsLocked());
    Show(ReserveButton, !army.SkillTemporaryStorage.Skills().empty());
    Show(TrooperAdvertButton, player_->Profile().IsSarnethAdvertAvailable &&
                                  !Platform::Get().Preferences->GetBool(model::AuthorizedPlayerPrefs::Key(
                                      Constants::PlayerPrefsKeys::IS_SARNETH_STORE_PAGE_VIEWED)));
    InboxButton->UpdateCounter(player_->Inbox.NewMessagesCount());
    const auto* const history = GameContext::Find<model::BattlesHistory>();
    BattleReportsButton->UpdateCounter(history ? history->NewAttacksCount() : 0);
    ArsenalButton->UpdateCounter(int(army.Arsenal.NewSkills().size()));
    ReserveButton->UpdateCounter(int(army.SkillTemporaryStorage.Skills().size()));
    TempStorageTimer->Show(army.SkillTemporaryStorage.GetFirstExpiringItem(),
                           ui::TimeSpanStringFormat::ShortCoupleTimeComponent);
}

/// Animates only the button that the player needs next.
void MilitaryBaseRoomPresenter::AttractToNextStep() const {
    using enum model::NextStep;
    const model::NextStep next = model::GetNextStep();
    const auto attract = [](const SceneObject& button, bool isNext) {
        button.Get<ui::UIPeriodicalScaling>()->SetEnabled(isNext);
    };
    attract(TroopersListButton->Object(), next == Army);
    attract(RecruitButton->Object(), next == Recruits);
    attract(AttackButton->Object(), next == Battle);
}

/// Asks the player whether to reset his progress, because the tutorial has changed since he completed it.
void MilitaryBaseRoomPresenter::AskToResetProgress() {
    const auto text = [](const char* key) { return ui::Loc::GetTranslation("PopupConfirm", key); };
    // The No button is where the first popup had its Yes button, so a double tap doesn't delete the progress.
    const auto makeSure = [this, text] {
        ui::ShowOptions(text("ResetTutorialConfirmationTitle"), text("ResetTutorialConfirmationDescription"),
                        {.Shorthand = text("YesButton"),
                         .Action =
                             [this] {
                                 player_->ResetGameProgress();
                                 ui::BlockInputUntilAnswer();
                             },
                         .Button = "button_red"},
                        {.Shorthand = text("NoButton"), .Action = [this] { AskToResetProgress(); }}, {},
                        "ResetSign");
    };
    ui::ShowOptions(
        text("NewTutorialConfirmationTitle"), text("NewTutorialConfirmationDescription"),
        {.Shorthand = text("NoButton"), .Action = [this] { player_->DeclineGameProgressReset(); }},
        {.Shorthand = text("YesButton"), .Action = makeSure}, {}, "ResetSign");
}

}  // namespace kestrova::base
