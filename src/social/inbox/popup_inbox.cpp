#include "social/inbox/popup_inbox.h"

#include "engine/templates/register_component.h"
#include "foundation/constants.h"
#include "model/features/feature_state_receiver.h"
#include "model/player/player.h"
#include "social/inbox/letters.h"
#include "ui/lists/scrolling.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/inbox.h"
#include "ui/show/progress.h"

namespace kestrova::social {

REGISTER_COMPONENT(PopupInbox)

/// The number of new letters that the player has seen in the inbox, or was offered. Kept for the whole run: the game must
/// not offer the same letters again after each return to the start screen.
static int knownLetters = 0;

static void Load() {
    model::ThePlayer().Inbox.LoadMessages();
    // Blocks input: if the player answered a letter now, the loaded list would show it again.
    ui::BlockInputUntilAnswer();
}

static PlayerReward Owned() {
    const model::PlayerResources& all = model::ThePlayer().Resources;
    return {.Money = all.Money(), .SkillPoints = all.SkillPoints(), .SoldierXP = all.SoldierExperience()};
}

void PopupInbox::ShowCollected() const {
    PlayerReward gained = Owned();
    gained.Money = gained.Money - ownedBefore_.Money;
    gained.SkillPoints -= ownedBefore_.SkillPoints;
    gained.SoldierXP -= ownedBefore_.SoldierXP;
    Fly(gained, GetAllButton->Object().World().Position);
}

void PopupInbox::Created() {
    PopupList::Created();
    frameHeight_ = Frame->Height;
    Listen(GetAllButton->Click, [this] {
        ownedBefore_ = Owned();
        model::ThePlayer().Inbox.CollectRewards();
        ui::BlockInputUntilAnswer();
    });
}

void PopupInbox::Begin() {
    isLoaded_ = false;
    model::Player& player = model::ThePlayer();
    ListenWhileShown(player.Inbox.MessagesLoaded, [this] {
        again_.MarkAnswered();
        isLoaded_ = true;
        Refresh();
    });
    RefreshOn(player.Inbox.MessagesCountChanged);
    RefreshOn(player.SocialConnections.FriendsUpdated);
    RefreshOn(player.SocialConnections.GroupsChanged);
    ListenWhileShown(player.SocialConnections.ConnectSucceeded,
                     &Load);  // there may be letters from friends now
    ListenWhileShown(player.Inbox.RewardsCollected, [this] {
        ShowCollected();
        Load();
    });
    whileShown_ += again_.AtLogin(&Load, [this] { Hide(); });
    Load();
}

void PopupInbox::Refresh() {
    PopupList::Refresh();
    knownLetters = model::ThePlayer().Inbox.NewMessagesCount();
    const bool hasLetters = !model::ThePlayer().Inbox.Messages().empty();
    GetAllButton->Object().SetActive(hasLetters);
    constexpr float buttonHeight = 72;
    // The frame becomes taller only after loading. Otherwise it would shrink when letters arrive, and hide the first
    // line.
    const float height = frameHeight_ + (isLoaded_ && !hasLetters ? buttonHeight : 0);
    // Otherwise the lines would leap down with the frame's middle, and slide back.
    if (std::exchange(Frame->Height, height) != height) ui::ResetLists(*View);
    constexpr std::size_t linesAboveText = 3;
    NoLetters->SetActive(isLoaded_ && !hasLetters && Lines().size() <= linesAboveText);
}

std::vector<ui::ListLine> PopupInbox::Lines() { return GetLetters(model::ThePlayer()); }

}  // namespace kestrova::social

void kestrova::ui::ShowInbox() { ShowPopup<social::PopupInbox>(); }

bool kestrova::ui::QueueInboxIfNew() {
    if (model::FeatureStateReceiver().GetInboxState() != model::FeatureState::Available) return false;
    const int letters = model::ThePlayer().Inbox.NewMessagesCount();
    const Handle<social::PopupInbox> popup = PopupManager::GetPopup<social::PopupInbox>();
    if (letters <= std::exchange(social::knownLetters, letters) || !popup) return false;
    PopupManager::QueuePopup(Constants::PopupsPriorities::INBOX_POPUP, *popup);
    return true;
}
