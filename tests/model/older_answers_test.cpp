#include "foundation/game/chest_qualities.h"
#include "foundation/game/skill_names.h"
#include "tests/model/player_fixture.h"

#include "networking/dto/inbox_dto.h"
#include "networking/dto/shop_dto.h"
#include "tests/base/wire_rooms.h"

namespace kestrova::model {
namespace {

using namespace networking;

constexpr int fighter = 1, idler = 3;

/// An action of the player that the game shows at once, before the server has answered.
struct Deed {
    const char* Name;
    std::function<void(Player&)> Do;
    friend void PrintTo(const Deed& deed, std::ostream* out) { *out << deed.Name; }
};

class OlderAnswers : public PlayerTest, public testing::WithParamInterface<Deed> {
protected:
    OlderAnswers() { Hear(); }

    /// Receives the server's profile from before the action.
    void Hear() {
        Receive(Profile());
        Player->Inbox.SetInboxMessagesCount(1, 0);  // only the letter with a gift
    }
    static std::vector<Ref<NotificationDTO>> Letters() {
        const auto gift = New<SupplyPackPartNotificationDTO>();
        gift->Id = "gift";
        gift->PartReward.Money.Real = 5;
        const auto words = New<TextNotificationDTO>();
        words->Id = "words";
        return {gift, words};
    }
    std::string Describe() const;

private:
    static Ref<PlayerDTO> Profile();
};

Ref<PlayerDTO> OlderAnswers::Profile() {
    const auto player = WirePlayer();
    *player->Money = {1000, 1000};
    player->SkillPoints = 100;
    base::AddRooms(*player);
    for (auto& room : player->MilitaryBase->Rooms)
        for (auto& improvement : room.Improvements)
            if (improvement.Name == RoomImprovementName::Arsenal) improvement.Level = 1;
    player->StrongBox->LastCollect = UtcNow() - TimeSpan::Hours(3);
    for (int i = 0; i < 3; ++i) {
        const auto& soldier = player->Army->Soldiers.emplace_back(WireSoldier(i + 1));
        soldier->IsFighter = soldier->Id != idler;
        soldier->FightingSquadIndex = soldier->IsFighter ? i : -1;
        soldier->FreeTrainingsCount = 1;
        soldier->SkillSlots = {{.Index = 0}, {.Index = 1, .Entity = SkillData{.Name = SkillName::Rage}}};
    }
    player->Arsenal->FreeSlotsCount = 2;
    player->Arsenal->TemporarySkills = {{SkillData{.Name = SkillName::Sadist}, TimeSpan::Days(7)}};
    const auto chests = New<ChestSlotItemDTO>();
    chests->ItemsCount = 2;
    chests->ChestQuality = ChestQuality::Basic;
    player->Inventory->SlotItems = {chests};
    player->IngameTimeProgress->OverallTime = TimeSpan::Minutes(6);
    player->IngameTimeProgress->PossibleRewards = {
        {.Id = "stars", .Reward = {.SkillPoints = 10}},
        {.Id = "chests", .Reward = {.Chests = {ChestQuality::Basic, ChestQuality::Basic}}},
        {.Id = "subscription", .Reward = {.VipSubscriptionId = "VipSubscription1"}}};
    const auto battle = New<BattlePreparingStateDTO>();
    battle->BattleInfo = New<BattleInfo>();
    battle->PreparingTimer = New<QuickTimer>();
    player->BattlePreparingState = battle;
    return player;
}

std::string OlderAnswers::Describe() const {
    const model::Player& player = *Player;
    const PlayerResources& owned = player.Resources;
    std::string text = Format(
        "gold {0} cash {1} stars {2} chests {3} letters {4} of {5} subscribed {6} in battle {7}\n",
        owned.Money().Real, owned.Money().Virtual, owned.SkillPoints(), player.Inventory.GetItemsCount(),
        player.Inbox.Messages().size(), player.Inbox.NewMessagesCount(), player.VipSubscription().IsActive(),
        player.PendingBattle() != nullptr);
    text += player.StrongBox.HasMoney() ? "the machine is full" : "the machine is empty";
    for (const IngameTimeReward& each : player.IngameTimeTracking.PossibleRewards())
        if (player.IngameTimeTracking.IsCollected(each.Id)) text += ", has had " + each.Id;
    const auto addCards = [&text](const SkillsCollection& cards) {
        for (const auto& slot : cards.SkillSlots())
            text += Format(" {0}:{1}", slot->Index, slot->IsEmpty() ? "-" : EnumName(slot->Skill()->Name()));
        for (const int slot : cards.SlotsWaitingForSkill()) text += Format(" waits for {0}", slot);
        text += '\n';
    };
    text += "\nsquad";
    for (const auto& each : player.Army.ReadyFighters())
        text += Format(" {0}:{1}", each->Id(), each->Data().FightingSquadIndex);
    for (const auto& each : player.Army.Soldiers()) {
        text += Format("\n{0} attack {1} after {2} trainings", each->Id(), each->Data().Attack,
                       each->Data().Training->CurrentTrainingLevel);
        addCards(each->SkillsCollection);
    }
    addCards(player.Army.Arsenal.SkillsCollection);
    return text + Format("{0} cards wait", player.Army.SkillTemporaryStorage.Skills().size());
}

TEST_P(OlderAnswers, DoNotUndoAnActionThatTheServerHasNotAnsweredYet) {
    Player->Inbox.LoadMessages();
    Answer(Letters());
    const std::string before = Describe();
    Player->Inbox.LoadMessages();  // a second request, sent before the action
    GetParam().Do(*Player);
    const std::string shown = Describe();
    EXPECT_NE(shown, before);
    Answer(Letters());
    Hear();
    EXPECT_EQ(Describe(), shown);

    Client.BeginLogin();  // a login drops the waiting request, so the action is lost
    Hear();
    Player->Inbox.LoadMessages();
    Answer();  // arrives after the login
    Answer(Letters());
    EXPECT_EQ(Describe(), before);
}

INSTANTIATE_TEST_SUITE_P(
    All, OlderAnswers,
    testing::Values(
        Deed{"EmptyTheCashMachine", [](Player& player) { player.StrongBox.Collect(); }},
        Deed{"SendForOtherRecruits",
             [](Player& player) {
                 player.RecruitmentField.GenerateRookies(RookiesGenerationType::PaidAdvanced);
             }},
        Deed{"BuyACard", [](Player& player) { player.Army.GetSoldier(idler)->TrySendBuySkillRequest(0); }},
        Deed{"OpenAChest", [](Player& player) { player.Workbench.OpenChest(ChestQuality::Basic); }},
        Deed{"TakeStarsForPlaying",
             [](Player& player) { player.IngameTimeTracking.CollectIngameTimeReward("stars"); }},
        Deed{"TakeChestsForPlaying",
             [](Player& player) { player.IngameTimeTracking.CollectIngameTimeReward("chests"); }},
        Deed{"TakeASubscriptionForPlaying",
             [](Player& player) { player.IngameTimeTracking.CollectIngameTimeReward("subscription"); }},
        Deed{"AnswerALetter", [](Player& player) { player.Inbox.ApplyAction("gift"); }},
        Deed{"LeaveTheSquad",
             [](Player& player) { player.Army.GetSoldier(fighter)->SendChangeFighterStatusRequest(); }},
        Deed{"ComeBackAsTheLast",
             [](Player& player) {
                 for (int i = 0; i < 2; ++i)
                     player.Army.GetSoldier(fighter)->SendChangeFighterStatusRequest();
             }},
        Deed{"TrainForFree",
             [](Player& player) {
                 player.Army.GetSoldier(idler)->TrainSoldier({{BaseParameter::Attack, 2},
                                                              {BaseParameter::Accuracy, 0},
                                                              {BaseParameter::Defense, 0},
                                                              {BaseParameter::HealthPoints, 0}});
             }},
        Deed{"MoveACard",
             [](Player& player) {
                 SkillsCollection& cards = player.Army.GetSoldier(idler)->SkillsCollection;
                 cards.TryMoveSkill(cards.GetSlot(1), player.Army.Arsenal.SkillsCollection.GetSlot(201));
                 player.Army.SynchronizeSkills(idler);
             }},
        Deed{"TakeACardOutOfTheStore",
             [](Player& player) {
                 SkillTemporaryStorage& store = player.Army.SkillTemporaryStorage;
                 store.TryCollectSkill(store.Skills().front());
             }},
        Deed{"LeaveABattle", [](Player& player) { player.Farm.LeaveBattle(); }}),
    [](const auto& info) { return std::string(info.param.Name); });

TEST_F(PlayerTest, AnAnsweredLetterIsNoLongerCountedAsNew) {
    const auto words = New<TextNotificationDTO>();
    words->Id = "words";
    for (const int social : {0, 1}) {
        Player->Inbox.SetInboxMessagesCount(social, social);
        Player->Inbox.LoadMessages();
        Answer(std::vector<Ref<NotificationDTO>>{words});
        EXPECT_TRUE(Player->Inbox.ApplyAction("words"));
        EXPECT_EQ(Player->Inbox.NewMessagesCount(), 0);
        Answer(CollectNotificationResponseDTO());
    }
}

/// The profile of the other change arrives before the answer to the order.
TEST_F(PlayerTest, ASoldierWhoLeftTheSquadOnAnotherDeviceStaysOutDespiteAPendingOrder) {
    const auto profile = WirePlayer();
    for (int id = 1; id <= 3; ++id) {
        const auto& soldier = profile->Army->Soldiers.emplace_back(WireSoldier(id));
        soldier->IsFighter = true;
        soldier->FightingSquadIndex = id - 1;
    }
    Receive(profile);
    Player->Army.GetSoldier(1)->SendChangeFighterStatusRequest();
    profile->Army->Soldiers[1]->IsFighter = false;
    Receive(profile);
    Answer();
    const auto squad = Player->Army.ReadyFighters();
    ASSERT_EQ(squad.size(), 1u);
    EXPECT_EQ(squad.front()->Id(), 3);
}

TEST_F(PlayerTest, ARecruitGetsAFreePlaceInTheSquad) {
    const auto profile = WirePlayer();
    profile->Army->Soldiers = {WireSoldier(1), WireSoldier(2)};
    profile->Army->Soldiers.front()->IsFighter = true;
    Receive(profile);
    Player->Army.GetSoldier(2)->SendChangeFighterStatusRequest();
    const auto recruit = WireSoldier(3);
    recruit->IsFighter = true;
    recruit->FightingSquadIndex = 1;
    EXPECT_EQ(Player->Army.RecruitSoldier(ToEntity(*recruit))->Data().FightingSquadIndex, 2);
}

}  // namespace
}  // namespace kestrova::model
