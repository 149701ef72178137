#pragma once

#include "engine/ui/controls.h"
#include "engine/ui/scroll_view.h"
#include "model/player/applicable_reward.h"
#include "shop/chests/cards_deck.h"
#include "ui/screens/menu_screen.h"
#include "ui/show/places.h"

namespace kestrova::shop {

/// A button for one kind of chest, with the number of chests that the player owns.
class WorkbenchItemView : public Component {
    COMPONENT(WorkbenchItemView, Component)
    FIELD(Handle<Sprite>, Icon)
    FIELD(Handle<Label>, Count)

    Event<ChestQuality> Selected;
    ChestQuality Quality{};

    void Created() override;
};

/// The screen of the workbench: it lists the player's chests and shows how one is opened. Taps speed up the opening.
class WorkbenchScreen : public ui::MenuScreen {
    COMPONENT(WorkbenchScreen, MenuScreen)
    FIELD(Handle<SceneObject>, Controls)  // hidden while a chest is opened
    FIELD(Handle<SceneObject>, Items)
    FIELD(Handle<ScrollView>, ItemsStrip)
    FIELD(Handle<Widget>, Invitation)  // the background of InvitationText
    FIELD(Handle<Label>, InvitationText)
    FIELD(Handle<Button>, HomeButton)
    FIELD(Handle<Button>, GetMoreButton)
    FIELD(Handle<SceneObject>, SkipHint)
    FIELD(Handle<CardsDeck>, Deck)
    FIELD(Template, Item, "workbench_item")

    void Created() override;
    void Setup(std::optional<ChestQuality> chestToOpen, std::function<void()> takeBack);
    void Show() override;
    void Hide() override;
    void Back() override;  // does nothing while a chest is opened
    void OpenChestOnBench();

private:
    void ShowItems();
    void OpenChest(ChestQuality quality);
    Routine Unpack(ChestQuality quality);
    void Deck_CardsRevealed(ChestQuality quality);
    void FinishCardsView(bool isCollected);
    Routine OpenShopForChests();
    void Activate();
    void ResetWorkbench(bool isStart = false);
    void SetBusy(bool isBusy);
    void ApplyRewards();
    void ReportAppliedRewards();

    std::optional<ChestQuality> chestToOpen_;
    /// Returns to where the player was before he opened this screen.
    std::function<void()> takeBack_ = ui::GoToRoom;
    std::optional<ChestCardsSequenceProvider> sequences_;
    model::ApplicableRewards contents_;
    bool isOpening_ = false;  // whether a chest is being opened; then taps only speed it up
    bool hasOpened_ = false;  // whether a chest was opened since the last Activate
    RoutineHandle unpacking_;
    Connection shown_, revealed_;
};

}  // namespace kestrova::shop
