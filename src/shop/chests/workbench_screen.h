#pragma once

#include "engine/ui/controls.h"
#include "engine/ui/scroll_view.h"
#include "model/player/applicable_reward.h"
#include "shop/chests/cards_deck.h"
#include "ui/screens/menu_screen.h"
#include "ui/show/places.h"

namespace kestrova::shop {

/// A kind of chest that the player owns, and how many of them.
class WorkbenchItemView : public Component {
    COMPONENT(WorkbenchItemView, Component)
    FIELD(Handle<Sprite>, Icon)
    FIELD(Handle<Label>, Count)

    Event<ChestQuality> Selected;
    ChestQuality Quality{};

    void Created() override;
};

/// At the workbench: the player's chests, and what happens when he opens one. Taps make it go faster.
class WorkbenchScreen : public ui::MenuScreen {
    COMPONENT(WorkbenchScreen, MenuScreen)
    FIELD(Handle<SceneObject>, Controls)  // rest while a chest is opened
    FIELD(Handle<SceneObject>, Items)
    FIELD(Handle<ScrollView>, ItemsStrip)
    FIELD(Handle<Widget>, Invitation)  // the plate below its text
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
    void Back() override;  // not while a chest is opened
    void OpenChestOnBench();

private:
    void ShowItems();
    void OpenChest(ChestQuality quality);
    Routine Unpack(ChestQuality quality);
    void Deck_CardsRevealed(ChestQuality quality);
    void FinishCardsView(bool isCollected);
    Routine GetMore();
    void Activate();
    void Reset(bool isStart = false);
    void SetBusy(bool isBusy);
    void StoreContents();
    void TellWhatIsStored();

    std::optional<ChestQuality> chestToOpen_;
    std::function<void()> takeBack_ = ui::GoToRoom;  // to where he came from
    std::optional<ChestCardsSequenceProvider> sequences_;
    model::ApplicableRewards contents_;
    bool isOpening_ = false;  // nothing else can be tapped meanwhile
    bool hasOpened_ = false;  // a chest, and seen what was in it
    RoutineHandle unpacking_;
    Connection shown_, revealed_;
};

}  // namespace kestrova::shop
