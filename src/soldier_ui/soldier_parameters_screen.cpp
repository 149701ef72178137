#include "soldier_ui/soldier_parameters_screen.h"

#include "base/slots/growth_effects.h"
#include "base/slots/soldier_slots_navigation_controller.h"
#include "engine/input/skippable_pauses.h"
#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "model/army/army_news.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "soldier_ui/soldier_actions.h"
#include "soldier_ui/troopers/troopers_list_screen.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/popups/open_popups.h"
#include "ui/rewards/name_ribbon.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/attention.h"
#include "ui/show/places.h"
#include "ui/show/soldiers.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"

namespace kestrova::soldier_ui {

using ui::MenuScreensController;
namespace ArmyNews = model::ArmyNews;

REGISTER_COMPONENT(SoldierParametersScreen)

static bool IsCameraUnderWay() {
    return scene::MilitaryBaseCameraManager::Instance()->IsCameraInTransition();
}

void SoldierParametersScreen::Created() {
    MenuScreen::Created();
    Listen(BackButton->Click, &SoldierParametersScreen::Back);
    Listen(AttackButton->Click, [] {
        if (!IsCameraUnderWay()) ui::GoToMap();
    });
    Listen(StatsTabs->Changed, [](int tab) {
        if (StatsTab(tab) == StatsTab::Arsenal) PlayersArmy().Arsenal.ResetNewSkills();
    });
}

void SoldierParametersScreen::FirstFrame() {
    if (GameContext::Find<model::Player>()) StartRoutine(ShowEvolutionHints());
}

void SoldierParametersScreen::Show() {
    MenuScreen::Show();
    RectOf(*Root)->Alpha = 1;  // an interrupted promotion may have left the panel hidden
    StatsTabs->Tabs.at(std::size_t(StatsTab::Arsenal))->Object().SetActive(!PlayersArmy().Arsenal.IsLocked());
    StatsTabs->SetActiveTab(int(StatsTab::Stats), true);
    SkillsTabs->SetActiveTab(int(SkillsTab::Inventory), true);
    RefreshSoldier();
}

void SoldierParametersScreen::Hide() {
    promotion_.Stop();
    EndPromotion();
    army_.Disconnect();
    ShowOthers(true);
    Grids->Clear();
    Grids->ArsenalGrid->List->ResetPosition();
    InfoPresenter->ResetSoldier();
    StatsPresenter->ResetSoldier();
    SettingsPresenter->ResetSoldier();
    soldier_.reset();
    MenuScreen::Hide();
}

void SoldierParametersScreen::SetSoldier(int soldierId) {
    if (std::exchange(soldierId_, soldierId) != soldierId && IsActive()) {
        promotion_.Stop();
        EndPromotion();
    }
    if (IsActive()) RefreshSoldier();
}

void SoldierParametersScreen::RefreshSoldier() {
    const auto soldier = PlayersArmy().GetSoldier(soldierId_);
    if (!soldier) return Leave();
    soldier_ = soldier;
    // The soldier's number in the army, from 001 on.
    FileTitle->Text =
        ui::Loc::GetFormattedTranslation("MilitaryBase", "SETTINGS", Format("{0:000}", soldierId_ + 1));
    InfoPresenter->SetSoldier(soldier_);
    StatsPresenter->SetSoldier(soldier_);
    SettingsPresenter->SetSoldier(soldier_);
    Grids->Setup(soldier_);
    Progress->Setup(soldier_->Data().Class, soldier_->Data().Level);
    army_ = PlayersArmy().LevelUpSucceded.Connect([this] { RefreshSoldier(); });
    army_ += PlayersArmy().Updated.Connect(this, &SoldierParametersScreen::Army_Updated);
    army_ += soldier_->Updated.Connect([this] { Soldier_Updated(); });
    if (const auto soldiers = base::PlayerSoldierSlotsController::Instance())
        army_ += soldiers->SlotsUpdated.Connect([this] { ShowOthers(false); });
    ShowOthers(false);
    Soldier_Updated();
}

/// Shows or hides all soldiers except the one whom this screen shows. Otherwise the panel would cover parts of his
/// neighbours.
void SoldierParametersScreen::ShowOthers(bool areShown) const {
    const auto soldiers = base::PlayerSoldierSlotsController::Instance();
    if (!soldiers || !soldier_) return;
    for (const RoomName room : EnumValues<RoomName>())
        for (const auto& slot : soldiers->GetSlotsInRoom(room))
            if (slot->Avatar()) slot->Avatar()->SetActive(areShown || slot->Holds(soldier_->Id()));
}

/// Presents the soldier's promotion if the player hasn't seen his new grade yet. The panel is hidden until then, since
/// it already shows the new stars and numbers.
void SoldierParametersScreen::Soldier_Updated() {
    if (promotion_.IsRunning()) return;
    if (ArmyNews::GetSeenGrade(*soldier_) == soldier_->Data().Grade)
        return ArmyNews::MarkGradeSeen(PlayersArmy(), *soldier_);
    Tweens::Stop(*Root);  // the panel may still be fading in after another soldier's promotion
    RectOf(*Root)->Alpha = 0;
    promotion_ = StartRoutine(ShowPromotion());
}

/// Shows a hint when a soldier or a card has evolved, with the text of the device's notification. Shows none if the
/// player sees the soldier or the card on the screen.
Routine SoldierParametersScreen::ShowEvolutionHints() {
    const auto tell = [](const char* key, const std::string& name) {
        ui::UIHintController::ShowHint(ui::Loc::GetFormattedTranslation("Notifications", key, name));
    };
    const auto isSeen = [](const model::SkillPointer& card) {
        return std::ranges::any_of(Engine::Get().FindAll<SkillsGridsManager>(),
                                   [&](const auto& grids) { return grids->IsCardVisible(card); });
    };
    for (;;) {
        Raised evolution(PlayersArmy().EvolutionUpdated);
        co_await Until([] { return !ui::IsPlayerBusy() && !ui::IsTutorialMessageShown(); });
        if (const auto soldier = ArmyNews::TakePromotedSoldier(PlayersArmy()); soldier && soldier != soldier_)
            tell("PushUpgradeTrooperCompleted", ToText(soldier->Data().FullName));
        if (const auto card = ArmyNews::TakeEvolvedCard(PlayersArmy()); card && !isSeen(card))
            tell("PushUpgradeSkillCompleted", ui::GetSkillName(card->Name()));
        co_await evolution;
    }
}

/// Moves the camera until the soldier is in the middle, then plays an effect and shows his new grade.
Routine SoldierParametersScreen::ShowPromotion() {
    constexpr float turns = 0.4f, whiteAt = 0.14f, ribbonAt = 0.31f, lasts = 1.95f;  // seconds
    co_await NextFrame();
    // Waits for the camera: an interrupted movement would never call its callback.
    co_await Until([] { return !ui::IsAnyPopupOpen() && !IsCameraUnderWay(); });
    base::PlayerSoldierSlotsController& soldiers = *base::PlayerSoldierSlotsController::Instance();
    const auto slot = soldiers.GetSlotWithSoldier(soldier_->Id());
    if (!slot) co_return EndPromotion();
    const auto places = soldiers.KeepPlaces();
    const ui::Attention attention = ui::KeepAttention();
    SceneObject& rig = scene::MilitaryBaseCameraManager::Instance()->CameraRig->Object();
    const Transform before = rig.World();
    const glm::vec3 right = before.Rotation * glm::vec3(1, 0, 0);
    const float aside = glm::dot(slot->Object().World().Position - before.Position, right);
    Tweens::Move(rig, before.Position + right * aside, {.Name = "CAM_MOVE_TO", .Time = turns});
    co_await Seconds(turns);
    AudioController::PlayUISfx(AudioKeys::UISfx::LevelUp);
    base::PlayGrowthEffect(*slot, "promotion");
    co_await Seconds(whiteAt);
    ArmyNews::MarkGradeSeen(PlayersArmy(), *soldier_);
    slot->RemoveSoldier();  // removes the soldier to show him again in the clothes of his new grade
    slot->SetSoldier(soldier_->Data());
    slot->PlaySoldierAnimation("levelUp");
    // In the gym soldiers turn their backs to the camera. So the soldier faces the player only during the effect.
    if (slot->Room == RoomName::Gym) {
        const Handle<SceneObject> figure = slot->Avatar();
        const glm::quat atWork = figure->World().Rotation;
        figure->SetRotation(base::RotationTowardsCamera(*figure));
        slot->CallAfter(ribbonAt + lasts, [figure, atWork] {
            if (figure) Tweens::Turn(*figure, atWork, {.Time = turns});
        });
    }
    co_await Seconds(ribbonAt);
    ribbon_ = ui::ShowNameRibbon(Object(), ToText(soldier_->Data().FullName),
                                 ui::GetSoldierGradeName(soldier_->Data().Grade));
    SkippablePauses patience;
    co_await patience.Pause(lasts);
    if (!IsCameraUnderWay() && slot->Holds(soldier_->Id()))
        Tweens::Move(rig, before.Position, {.Name = "CAM_MOVE_TO", .Time = turns});
    EndPromotion();
}

void SoldierParametersScreen::EndPromotion() {
    if (const auto ribbon = std::exchange(ribbon_, {})) ribbon->Destroy();
    FadeTo(*RectOf(*Root), 1, {.Time = 0.2f});
}

void SoldierParametersScreen::ShowExample() {
    SetSoldier(PlayersArmy().Soldiers().front()->Id());
    Show();
}

/// Updates the screen if a login has replaced all soldiers.
void SoldierParametersScreen::Army_Updated() {
    if (PlayersArmy().GetSoldier(soldierId_) != soldier_) RefreshSoldier();
}

void SoldierParametersScreen::Back() {
    if (!IsCameraUnderWay()) Leave();
}

/// Returns to where the player came from: the list of soldiers, or the room in which the camera was, even if the
/// soldier has moved to another room since.
void SoldierParametersScreen::Leave() const {
    scene::MilitaryBaseCameraManager& cameras = *scene::MilitaryBaseCameraManager::Instance();
    const auto navigation = base::SoldierSlotsNavigationController::Instance();
    const Handle<scene::CameraAnchor> met = navigation->PreviousAnchor(),
                                      place = met ? met : cameras.CurrentAnchor();
    if (MenuScreensController::IsPrevious<TroopersListScreen>()) {
        MenuScreensController::Back();
        return cameras.SetAnchor(*place);
    }
    const Handle<SceneObject> soldier = navigation->GetCurrentSoldierPivot();
    if (soldier && scene::ToAnchorId(soldier->Get<base::SoldierSlot>()->Room) == place->Id)
        place->ArriveNear({soldier->World().Position, place->DefaultPivot().Rotation});
    cameras.TravelTo(place->Id);
}

}  // namespace kestrova::soldier_ui

namespace kestrova::ui {

void ShowSoldier(int soldierId) {
    using Screen = soldier_ui::SoldierParametersScreen;
    MenuScreensController::GetScreen<Screen>().SetSoldier(soldierId);
    if (!MenuScreensController::IsCurrent<Screen>()) MenuScreensController::ShowScreen<Screen>();
}

bool IsSoldierScreenOpen() { return MenuScreensController::IsCurrent<soldier_ui::SoldierParametersScreen>(); }

}  // namespace kestrova::ui
