#include "base/military_base_room_presenter.h"

#include "base/recruitment/recruitment_field_screen.h"
#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "engine/ui/layout.h"
#include "foundation/constants.h"
#include "missions/new_missions_storage.h"
#include "model/army/soldier_utils.h"
#include "model/features/feature_state_receiver.h"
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
using model::Player, model::SoldierUtils::CanBuyNextLevel;
using ui::ShopProductType;

REGISTER_COMPONENT(MilitaryBaseRoomPresenter)

/// Soldiers whose next level the player can pay for.
static int CountReadyToRise(const Player& player) {
    return int(std::ranges::count_if(player.Army.Soldiers(),
                                     [](const auto& each) { return CanBuyNextLevel(each->Data()); }));
}

/// Somebody is missing in the squad, and waits on the field or comes for free.
static bool CanFillSquad(const Player& player) {
    const int soldiers = int(player.Army.Soldiers().size());
    const auto recruits = player.RecruitmentField.GetSoldiersCreationData();
    const auto canPay = [&](const auto& each) { return player.Resources.CanCoverPrice(each.RecruitPrice); };
    const bool canCallOthers =
        CanCallOtherRecruits(player) && player.RecruitmentField.FreeRookiesGenerationAttempts() > 0;
    return soldiers < Constants::Common::MAX_SOLDIERS_IN_FIGHTING_SQUAD &&
           soldiers < player.MilitaryBase.GetCapacity(RoomName::Warehouse) &&
           (std::ranges::any_of(recruits, canPay) || (recruits.empty() && canCallOthers));
}

static int CountChests(const Player& player) {
    return player.Inventory.GetItemsCount() +
           int(std::ranges::count_if(player.ChestProgress.Providers(), &model::ChestProvider::IsFree));
}

static int CountGifts(const model::IngameTimeTracking& playTime) {
    return int(std::ranges::count_if(playTime.PossibleRewards(),
                                     [&](const auto& each) { return playTime.CanCollect(each.Id); }));
}

void MilitaryBaseRoomPresenter::Created() {
    player_ = GameContext::Find<Player>();
    Open(AttackButton, &ui::GoToMap);
    Open(RecruitButton, &ui::GoToRecruits);
    Open(TroopersListButton, &ui::ShowTroopersList);
    Open(ShopButton, [] { ui::ShowShop(); });
    Open(ChestsButton, [] { ui::ShowShop(ShopProductType::Chest); });
    Open(ImprovementsButton, [] { ui::ShowShop(ShopProductType::Upgrade); });
    Open(ArsenalButton, &ui::ShowArsenal);
    Open(IngameTimeRewardsButton, &ui::ShowIngameTimeRewardsPopup);
    Open(InboxButton, &ui::ShowInbox);
    Open(ReserveButton, &ui::ShowTemporaryStorage);
    Open(BattleReportsButton, &ui::ShowBattleReports);
    Open(TrooperAdvertButton, [this] { ui::ShowTrooperAdvert([this] { Refresh(); }); });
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
              player.Resources.MoneyUpdated, player.Resources.SoldierExperienceUpdated,
              player.Army.SoldierRecruited, player.IngameTimeTracking.RewardsUpdated);
    if (auto* const history = GameContext::Find<model::BattlesHistory>())
        refreshOn(history->NewAttacksCountUpdated);
    Refresh();
}

void MilitaryBaseRoomPresenter::FirstFrame() {
    if (player_ && player_->Profile().ShouldBeAskedForReset) AskToBeginAnew();
}

void MilitaryBaseRoomPresenter::Refresh() {
    ShowBottomRow();
    ShowColumn();
    AttractToNextStep();
}

void MilitaryBaseRoomPresenter::ShowBottomRow() const {
    const model::FeatureStateReceiver features;
    const bool areChestsKnown = ui::IsWorkbenchUnlocked();
    Show(ChestsButton, areChestsKnown);
    Show(RecruitButton, features.GetRecruitSoldiersState() == Available);
    Show(TroopersListButton, features.GetTrooperListState() == Available);
    Show(ImprovementsButton, features.GetRoomUpgradesState() == Available);
    ChestsButton->UpdateCounter(CountChests(*player_));
    RecruitButton->UpdateMarker(CanFillSquad(*player_));
    TroopersListButton->UpdateCounter(CountReadyToRise(*player_));
    ImprovementsButton->UpdateMarker(ui::CanAcquireAny(ShopProductType::Upgrade));
    AttackButton->UpdateMarker(missions::IsNewMissionsAvailable(*player_));
    ShopButton->Object().Parent()->Get<Layout>()->Reposition();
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
    IngameTimeRewardsButton->UpdateCounter(CountGifts(player_->IngameTimeTracking));
    InboxButton->UpdateCounter(player_->Inbox.NewMessagesCount());
    const auto* const history = GameContext::Find<model::BattlesHistory>();
    BattleReportsButton->UpdateCounter(history ? history->NewAttacksCount() : 0);
    ArsenalButton->UpdateCounter(int(army.Arsenal.NewSkills().size()));
    ReserveButton->UpdateCounter(int(army.SkillTemporaryStorage.Skills().size()));
    TempStorageTimer->Show(army.SkillTemporaryStorage.GetFirstExpiringItem(),
                           ui::TimeSpanStringFormat::ShortCoupleTimeComponent);
    IngameTimeRewardsButton->Object().Parent()->Get<Layout>()->Reposition();
}

/// One thing moves: what brings the player on.
void MilitaryBaseRoomPresenter::AttractToNextStep() const {
    const bool hasSquad = player_->Army.HasFighters();
    const auto attract = [](const SceneObject& button, bool isNext) {
        button.Get<ui::UIPeriodicalScaling>()->SetEnabled(isNext);
    };
    attract(AttackButton->Object(), hasSquad);
    attract(RecruitButton->Object(), !hasSquad);
}

/// The lessons have changed since he had them.
void MilitaryBaseRoomPresenter::AskToBeginAnew() {
    const auto text = [](const char* key) { return ui::Loc::GetTranslation("PopupConfirm", key); };
    const auto makeSure = [this, text] {
        ui::ShowOptions(text("ResetTutorialConfirmationTitle"), text("ResetTutorialConfirmationDescription"),
                        {.Shorthand = text("NoButton"), .Action = [this] { AskToBeginAnew(); }},
                        {.Shorthand = text("YesButton"),
                         .Action =
                             [this] {
                                 player_->ResetGameProgress();
                                 ui::WaitForAnswer();
                             }},
                        {}, "ResetSign");
    };
    ui::ShowOptions(
        text("NewTutorialConfirmationTitle"), text("NewTutorialConfirmationDescription"),
        {.Shorthand = text("NoButton"), .Action = [this] { player_->DeclineGameProgressReset(); }},
        {.Shorthand = text("YesButton"), .Action = makeSure}, {}, "ResetSign");
}

}  // namespace kestrova::base
