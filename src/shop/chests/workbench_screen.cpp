#include "shop/chests/workbench_screen.h"

#include "configuration/game_config_provider.h"
#include "engine/input/skippable_pauses.h"
#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "foundation/logger.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "shop/chests/popup_chest_reward.h"
#include "shop/chests/workbench_chest.h"
#include "shop/products/product_pictures.h"
#include "shop/products/resource_products.h"
#include "shop/shop.h"
#include "ui/motion/ui_control_animation.h"
#include "ui/popups/open_popups.h"
#include "ui/popups/popup_manager.h"
#include "ui/rewards/chest.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/chests.h"
#include "ui/show/dialogs.h"
#include "ui/show/places.h"
#include "ui/show/progress.h"
#include "ui/show/shop.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"
#include "ui/top_panel/top_panel_presenter.h"

namespace kestrova::shop {

REGISTER_COMPONENT(WorkbenchItemView)
REGISTER_COMPONENT(WorkbenchScreen)

constexpr float chestSetUp = 0.9f, beforeCards = 0.7f;  // seconds

static void Log(const std::string& message) { Logger::Log(message, DebugGroup::CONTROLLERS); }
static Handle<WorkbenchChest> Chest() { return Engine::Get().Find<WorkbenchChest>(); }

void WorkbenchItemView::Created() {
    Listen(Object().Get<Button>()->Click, [this] { Selected.Raise(Quality); });
}

void WorkbenchScreen::Created() {
    MenuScreen::Created();
    Listen(HomeButton->Click, &WorkbenchScreen::Back);
    Listen(GetMoreButton->Click, [this] { StartRoutine(OpenShopForChests()); });
    Listen(SingleFingerGestures::Tap, [this] {
        if (isOpening_) Deck->ShowNextCard();
    });
    sequences_.emplace([](ChestQuality quality) {
        const auto& multiplier = model::ThePlayer().RevenueMultiplier;
        return GameConfigProvider().GetPossiblePlayerRewardsForChest(
            quality, [&](int gold) { return multiplier.MultiplyGold(gold); }, DayIncomeCash());
    });
}

/// If a chest is to be opened at once, clears the bench for it.
void WorkbenchScreen::Setup(std::optional<ChestQuality> chestToOpen, std::function<void()> takeBack) {
    if (!IsActive()) takeBack_ = takeBack ? std::move(takeBack) : ui::GoToRoom;
    chestToOpen_ = chestToOpen;
    if (const auto chest = Chest(); chest && chestToOpen_) chest->RemoveChest();
}

void WorkbenchScreen::Show() {
    MenuScreen::Show();
    auto* const player = GameContext::Find<model::Player>();
    if (!player) return;
    shown_ = player->Workbench.ChestOpened.Connect([this](const model::ApplicableRewards& rewards) {
        ApplyRewards();
        contents_ = rewards;
        if (rewards.empty()) ResetWorkbench();
    });
    shown_ += player->Workbench.ChestOpenFailed.Connect([this] { Activate(); });
    shown_ += player->Authorization.LoginSucceeded.Connect([this] { ReportAppliedRewards(); });
    shown_ += player->Inventory.Changed.Connect([this] { ShowItems(); });
    if (chestToOpen_ && !player->Inventory.HasStackWithItem(*chestToOpen_)) chestToOpen_.reset();
    Activate();
    if (const auto chest = std::exchange(chestToOpen_, {})) OpenChest(*chest);
}

void WorkbenchScreen::Hide() {
    shown_.Disconnect();
    revealed_.Disconnect();
    ApplyRewards();  // the player also gets the rewards that weren't shown yet
    // If a chest was opened and none is being opened now, Reset was already called.
    if (isOpening_ || !hasOpened_) ResetWorkbench();
    MenuScreen::Hide();
}

/// Called when a login interrupts the opening of a chest. Applies the chest's rewards and tells the player that he has
/// received them.
void WorkbenchScreen::ReportAppliedRewards() {
    if (contents_.empty()) return;
    ApplyRewards();
    Activate();
    using ui::Loc::GetTranslation;
    ui::ShowMessage(GetTranslation("PopupConfirm", "ChestResourcesTitle"),
                    GetTranslation("PopupConfirm", "ChestResourcesText"), "StarChest");
}

void WorkbenchScreen::ApplyRewards() {
    for (const auto& each : std::exchange(contents_, {})) each->Apply();
}

/// While a chest is opened, the home button and the top panel are disabled: leaving or shopping would interrupt it.
void WorkbenchScreen::SetBusy(bool isBusy) {
    isOpening_ = isBusy;
    Controls->SetActive(!isBusy);
    if (const auto panel = ui::TopPanelPresenter::Instance()) panel->SetEnableInput(!isBusy);
}

void WorkbenchScreen::Back() {
    if (!isOpening_) ui::GoToRoom();
}

void WorkbenchScreen::Activate() {
    Log("Activate workbench.");
    ResetWorkbench(true);
}

/// Shows the player's chests again, so that he can choose one. `isStart`: false after a chest was opened.
void WorkbenchScreen::ResetWorkbench(bool isStart) {
    Log(Format("Reset workbench is start {0}.", isStart));
    hasOpened_ = !isStart;
    unpacking_.Stop();
    Deck->ClearCards();
    SetBusy(false);
    Platform::Get().KeepScreenOn(false);
    SkipHint->SetActive(false);
    if (const auto chest = Chest()) {
        using enum AudioKeys::EnvironmentSfx;
        AudioController::PlayEnvironmentSfx(isStart ? ChestStart : ChestStop, chest->Object());
        if (!chestToOpen_) chest->ShowFirstChest();
    }
    ShowItems();
    Ui::Get().Arrange();  // computes the new rows' positions and the text's size
    Invitation->Resize({InvitationText->PrintedSize().x + 32, Invitation->Height});
    ItemsStrip->ResetPosition();
}

void WorkbenchScreen::ShowItems() {
    FillRows<WorkbenchItemView>(
        *Items, Item, model::ThePlayer().Inventory.GetItemsQuantities(),
        [](WorkbenchItemView& view, const model::ItemQuantity& chests) {
            view.Quality = chests.Item;
            view.Icon->Image = ui::Chest::Of(chests.Item).Picture;
            view.Count->Text = std::to_string(chests.Count);
        },
        [this](WorkbenchItemView& view) { Listen(view.Selected, &WorkbenchScreen::OpenChest); });
    const SceneObject& getMore = GetMoreButton->Object();
    const bool isEmpty = model::ThePlayer().Inventory.GetItemsCount() == 0;
    InvitationText->Text = ui::Loc::GetTranslation("MilitaryBase", isEmpty ? "NoChests" : "ChooseChest");
    getMore.Get<Sprite>()->Image = isEmpty ? "button_red" : "button_amber";
    getMore.Get<ui::UIPeriodicalScaling>()->SetEnabled(isEmpty);
}

/// The chest on the bench is the first chest in the player's inventory.
void WorkbenchScreen::OpenChestOnBench() {
    const auto chests = model::ThePlayer().Inventory.GetItemsQuantities();
    if (!chests.empty()) OpenChest(chests.front().Item);
}

void WorkbenchScreen::OpenChest(ChestQuality quality) {
    if (isOpening_) return;
    Log("Setting chest with quality: " + EnumName(quality));
    ApplyRewards();
    ui::PopupManager::HideActivePopups();  // an open shop would cover the chest
    SetBusy(true);
    unpacking_ = StartRoutine(Unpack(quality));
    model::ThePlayer().Workbench.OpenChest(quality);  // may raise ChestOpenFailed at once
    ui::BlockInputUntilAnswer();
}

Routine WorkbenchScreen::Unpack(ChestQuality quality) {
    const Handle<WorkbenchChest> chest = Chest();
    if (chest) chest->Drop(quality);
    co_await Seconds(chestSetUp);
    co_await Until([this] { return !contents_.empty(); });
    Platform::Get().KeepScreenOn(true);
    SkipHint->SetActive(true);
    Log("Opening current chest.");
    if (chest) chest->Open();
    SkippablePauses patience;
    co_await patience.Pause(beforeCards);
    std::vector<PlayerReward> rewards;
    for (const auto& each : contents_) rewards.push_back(each->Value);
    revealed_ = Deck->CardsRevealed.Once([this, quality] { Deck_CardsRevealed(quality); });
    Deck->RevealCards(sequences_->GetChestSequenceData(quality, rewards));
    if (patience.IsSkipped()) Deck->ShowNextCard();  // the tap also skips the way to the first card
}

void WorkbenchScreen::Deck_CardsRevealed(ChestQuality quality) {
    SkipHint->SetActive(false);
    Deck->ClearCards();
    ui::ShowPopup<PopupChestReward>([&](PopupChestReward& popup) {
        popup.Setup(quality, std::exchange(contents_, {}),
                    [self = Handle<WorkbenchScreen>(this)](bool isCollected) {
                        if (self && self->IsActive()) self->FinishCardsView(isCollected);
                    });
    });
}

void WorkbenchScreen::FinishCardsView(bool isCollected) {
    ResetWorkbench();
    if (model::ThePlayer().Inventory.GetItemsCount() > 0) return;
    if (isCollected) StartRoutine(OpenShopForChests());
    else takeBack_();
}

/// Opens the shop. If the player returns without a chest, leads him back to the previous screen instead of an empty
/// bench.
Routine WorkbenchScreen::OpenShopForChests() {
    ui::ShowShop(ui::ShopProductType::Chest);
    co_await Until([] { return !ui::IsAnyPopupOpen(); });
    if (Root->IsActive() && !isOpening_ && model::ThePlayer().Inventory.GetItemsCount() == 0) takeBack_();
}

}  // namespace kestrova::shop

namespace kestrova::ui {

using shop::WorkbenchScreen;

void ShowWorkbench(std::optional<ChestQuality> chestToOpen, std::function<void()> takeBack) {
    const auto cameras = scene::MilitaryBaseCameraManager::Instance();
    const auto screen = Engine::Get().Find<WorkbenchScreen>(Inactive::Included);
    // A purchase may be delivered during a battle, where there is no workbench.
    if (!cameras || !screen) return;
    PopupManager::HideActivePopups();
    screen->Setup(chestToOpen, std::move(takeBack));
    if (screen->IsActive()) screen->Show();
    else cameras->TravelTo(scene::MilitaryBaseCameraAnchorId::Workbench);
}

}  // namespace kestrova::ui
