#include "configuration/game_config_provider.h"
#include "foundation/device_clock.h"
#include "tests/startup/startup_fixture.h"

namespace kestrova::startup {
namespace {

using local_server::FaultKind;
using model::Player, model::ThePlayer;

/// An action of the player with the army. Each sends one request.
struct Order {
    const char* Name;
    std::function<void(Player&)> Give;
    std::function<Price()> Cost = {};           // the price that the game shows; negative for a sale
    std::function<void(Player&)> Prepare = {};  // runs before the action
    TimeSpan Later = {};                        // time between Prepare and the action
    friend void PrintTo(const Order& order, std::ostream* out) { *out << order.Name; }
};
constexpr int fighter = 1, wounded = 8, idler = 9, grownCard = 204;  // ids of the preset

/// The soldier's cards and the arsenal, as the screens keep them while they are open.
std::unique_ptr<model::SkillsCollectionsFacade> cards;
model::SkillsCollectionsFacade& OpenCards(Player& player) {
    model::Soldier& soldier = *player.Army.GetSoldier(idler);
    cards = std::make_unique<model::SkillsCollectionsFacade>(
        soldier,
        model::SkillsCollectionsFacade::SoldierFacts{idler, soldier.Data().Class, soldier.Data().Level},
        player.Army.Arsenal, player.Resources,
        [&player](int soldierId) { player.Army.SynchronizeSkills(soldierId); });
    return *cards;
}
enum class OlderAnswer { None, StillOnItsWay };

/// A player with a large army who gives one order, while something happens to the answer.
class Campaigner : public StartupTest {
public:
    Campaigner(const Order& order, const std::optional<local_server::Fault>& fault,
               OlderAnswer older = OlderAnswer::None)
        : StartupTest(local_server::StartPreset::Late) {
        Open();
        EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
        if (order.Prepare) {
            order.Prepare(ThePlayer());
            ComeToRest();
            Server.AdvanceClock(order.Later);
            LogInAgain();
        }
        Before = Describe();
        if (fault) Server.AddFault(*fault);
        if (older == OlderAnswer::StillOnItsWay) AskForTheArmy();
        Expected = Balances();
        if (order.Cost) {
            const Price cost = order.Cost();
            Expected[EnumName(cost.Type)] -= cost.Amount.ToInt32();
        }
        order.Give(ThePlayer());
        ComeToRest();
        Shown = Describe();
        LogInAgain();
        Known = Describe();
        Left = Balances();
    }
    ~Campaigner() override { cards.reset(); }

    std::string Before, Shown;                  // the state that the game showed
    std::string Known;                          // the state after a new login
    std::map<std::string, int> Expected, Left;  // of all currencies

private:
    const ManualClock clock_{UtcNow()};  // holds the time, so that the price of a training does not change
    void TestBody() override {}
    static std::string Describe();
    static std::map<std::string, int> Balances() {
        std::map<std::string, int> all;
        for (const PriceType each : EnumValues<PriceType>())
            all[EnumName(each)] = ThePlayer().Resources.BalanceOf(each);
        return all;
    }

    /// The server answers this request before it receives the order, but the answer arrives after the order.
    void AskForTheArmy() {
        Http->Delay = 0.5;
        ThePlayer().Army.Synchronize();
        for (int i = 0; i < 3; ++i) Step(0.01);
        Http->Delay = 0;
    }
    void LogInAgain() {
        GameContext::Get<startup::Game>().RefreshState();
        ComeToRest();
    }
    /// Confirms all messages until no request has been waiting for a while.
    void ComeToRest() {
        int quietSteps = 0;
        EXPECT_TRUE(RunsUntil([&] {
            const bool isTold = Popups().Notification->IsActive();
            if (isTold) Tap(*Popups().Notification->AcceptButton);
            const bool isQuiet =
                !isTold && !Services->RestClient.IsWaiting() && ThePlayer().IsLoggedIn() && IsInputFree();
            quietSteps = isQuiet ? quietSteps + 1 : 0;
            return quietSteps > 10;
        }));
    }
};

/// Everything that an order may change, as text.
std::string Campaigner::Describe() {
    const Player& player = ThePlayer();
    std::string text = Format("gold {0} cash {1} stars {2} experience {3}\n", player.Resources.Money().Real,
                              player.Resources.Money().Virtual, player.Resources.SkillPoints(),
                              player.Resources.SoldierExperience());
    const auto addCards = [&](const model::SkillsCollection& all) {
        for (const auto& slot : all.SkillSlots())
            if (!slot->IsEmpty())
                text += Format(" {0}:{1}/{2}/{3}", slot->Index, slot->Skill()->Name(), slot->Skill()->Grade(),
                               slot->Skill()->Weight());
        text += '\n';
    };
    for (const auto& soldier : player.Army.Soldiers()) {
        const model::SoldierData& data = soldier->Data();
        text += Format("{0} {1} grade {2} level {3} {4}", data.Id, data.Class, data.Grade, data.Level,
                       soldier->State());
        for (const int value : {data.Attack, data.Defense, data.Accuracy, data.HealthPoints, data.Speed,
                                data.Training->CurrentTrainingLevel})
            text += Format(" {0}", value);
        text += Format(" reset {0}", player.Army.GetTrainingsResetPrice(data.Id).Amount.ToInt32());
        addCards(soldier->SkillsCollection);
    }
    addCards(player.Army.Arsenal.SkillsCollection);
    for (const auto& item : player.Army.SkillTemporaryStorage.Skills())
        text += Format(" waiting {0}", item->Item->Name());
    for (const auto& each : player.Army.ReadyFighters()) text += Format(" {0}", each->Id());
    for (const auto& each : player.RecruitmentField.GetSoldiersCreationData())
        text += Format(" recruit {0}", each.Rookie.Id);
    return text;
}

void Train(Player& player, int soldier = idler) {
    player.Army.GetSoldier(soldier)->TrainSoldier({{BaseParameter::Attack, 1},
                                                   {BaseParameter::Accuracy, 0},
                                                   {BaseParameter::Defense, 0},
                                                   {BaseParameter::HealthPoints, 0}});
}
void StandIn(Player& player) { player.Army.GetSoldier(idler)->SendChangeFighterStatusRequest(true); }
void LeaveSquad(Player& player) { player.Army.GetSoldier(fighter)->SendChangeFighterStatusRequest(); }
void MoveCard(Player& player) {
    ASSERT_EQ(OpenCards(player).TryMoveSkill(101, player.Army.Arsenal.GetFirstEmptySlotIndex()),
              model::SkillMoveResult::Moved);
    player.Army.SynchronizeSkills(idler);
}

const model::SoldierData& DataOf(int soldier) { return ThePlayer().Army.GetSoldier(soldier)->Data(); }
const model::Skill& CardAt(int slot) {
    return *ThePlayer().Army.Arsenal.SkillsCollection.GetSlot(slot).Skill();
}

const std::vector<Order> orders{
    {"Recruit", [](Player& player) { player.RecruitmentField.RecruitForMoney(1); },
     [] { return ThePlayer().RecruitmentField.GetSoldiersCreationData().at(1).RecruitPrice; }},
    {"OtherRecruits",
     [](Player& player) { player.RecruitmentField.GenerateRookies(RookiesGenerationType::PaidAdvanced); },
     [] {
         const GameConfigProvider rules;
         return Price::FromMoney(rules.GetRookieGenerationCost(RookiesGenerationType::PaidAdvanced));
     }},
    {"LevelUp", [](Player& player) { player.Army.LevelUpSoldier(idler); },
     [] {
         const int next = GameConfigProvider().GetExperience(DataOf(idler).Level + 1);
         return Price(PriceType::SoldierExperience, next - DataOf(idler).Experience);
     }},
    {"Sell", [](Player& player) { player.Army.SellSoldier(idler); },
     [] {
         const Money refund = GameConfigProvider().GetSoldierSellRefund(
             DataOf(idler).Grade, DataOf(idler).Level, DataOf(idler).Training->CurrentTrainingLevel,
             int(ThePlayer().StrongBox.DayIncomeCash()));
         return Price(PriceType::Cash, -refund.Virtual);
     }},
    {"Train", [](Player& player) { Train(player); },
     [] { return GameConfigProvider().GetTrainingPrice(DataOf(idler).Training->NextTrainingLevel()); }},
    {"EndTrainingForGold",
     [](Player& player) { player.Army.GetSoldier(idler)->SendCompleteTrainingRequest(); },
     [] { return DataOf(idler).Training->PriceToComplete(); }, [](Player& player) { Train(player); },
     TimeSpan::Seconds(1)},
    {"ResetTrainings", [](Player& player) { player.Army.ResetSoldiersTraining(idler); }},
    {"Heal", [](Player& player) { player.Army.GetSoldier(wounded)->SendCompleteHealingRequest(); },
     [] { return DataOf(wounded).Wound->PriceToComplete(); }},
    {"StandInForSomebodyWhoTrains", StandIn, {}, [](Player& player) { Train(player, fighter); }},
    {"ReturnToAFullSquad",
     [](Player& player) { player.Army.GetSoldier(fighter)->SendCompleteTrainingRequest(); },
     [] { return DataOf(fighter).Training->PriceToComplete(); },
     [](Player& player) {
         Train(player, fighter);
         StandIn(player);
     }},
    {"LeaveSquad", LeaveSquad},
    {"BuyCard", [](Player& player) { player.Army.GetSoldier(idler)->TrySendBuySkillRequest(0); },
     [] { return Price(PriceType::Stars, GameConfigProvider().NewSkillPrice()); }},
    {"MoveCard", MoveCard},
    {"LevelUpCard", [](Player& player) { OpenCards(player).LevelUpSkill(201); },
     [] {
         const model::Skill& card = CardAt(201);
         return Price(PriceType::Stars, GameConfigProvider().GetLevelUpPrice(card.Grade(), card.Weight()));
     }},
    {"EvolveCard", [](Player& player) { OpenCards(player).SkillInstantEvolutionRequest(grownCard); },
     [] { return Price::FromMoney(GameConfigProvider().GetGradeUpPrice(CardAt(grownCard).Grade())); }},
    {"SellCard", [](Player& player) { player.Army.Arsenal.SendSellSkillRequest(205); },
     [] { return Price(PriceType::Stars, -CardAt(205).GetSellPrice()); }},
};
class ArmyOrdersEndToEnd : public testing::TestWithParam<Order> {};

/// Whatever happens to an answer, afterwards the game and the server agree, and nothing was paid twice.
TEST_P(ArmyOrdersEndToEnd, AreCarriedOutOnce) {
    const std::string outcome = [] {
        const Campaigner answered(GetParam(), {});
        EXPECT_NE(answered.Shown, answered.Before);
        EXPECT_EQ(answered.Shown, answered.Known);
        EXPECT_EQ(answered.Left, answered.Expected) << "the player must pay the price that was shown";
        return answered.Known;
    }();
    // "P" matches POST and PUT, the methods of all orders.
    {
        const Campaigner lost(GetParam(), local_server::Fault{.Match = "P", .Kind = FaultKind::Drop});
        EXPECT_EQ(lost.Shown, lost.Known);
        EXPECT_EQ(lost.Known, outcome);
    }
    // The first request fails; the ones behind it wait for the new session, too.
    const Campaigner expired(GetParam(),
                             local_server::Fault{.Match = "P", .Kind = FaultKind::Status, .Value = 401});
    EXPECT_EQ(expired.Shown, expired.Known);
    EXPECT_EQ(expired.Known, outcome);
}

TEST_P(ArmyOrdersEndToEnd, ChangeNothingIfTheServerFails) {
    const Campaigner refused(GetParam(),
                             local_server::Fault{.Match = "P", .Kind = FaultKind::Status, .Value = 500});
    EXPECT_EQ(refused.Shown, refused.Known);
    EXPECT_EQ(refused.Known, refused.Before);
}

TEST(ArmyEndToEnd, CardsTakenOffASoldierJustBeforeHisSaleStayInTheArsenal) {
    const auto cardsInArsenal = [] { return ThePlayer().Army.Arsenal.SkillsCollection.Skills().size(); };
    std::size_t before = 0;
    const Campaigner seller(
        {"Sell",
         [&](Player& player) {
             before = cardsInArsenal();
             model::SkillsCollection& own = player.Army.GetSoldier(idler)->SkillsCollection;
             model::Arsenal& arsenal = player.Army.Arsenal;
             ASSERT_TRUE(own.TryMoveSkill(
                 own.GetSlot(101), arsenal.SkillsCollection.GetSlot(arsenal.GetFirstEmptySlotIndex())));
             player.Army.SellSoldier(idler);
         }},
        {});
    EXPECT_EQ(ThePlayer().Army.GetSoldier(idler), nullptr);
    EXPECT_EQ(cardsInArsenal(), before + 1);
}

/// The game shows the result of these orders before the server answers. Answers to earlier requests must not undo it.
class QuickArmyOrdersEndToEnd : public testing::TestWithParam<Order> {};

TEST_P(QuickArmyOrdersEndToEnd, AreNotUndoneByAnOlderAnswer) {
    const Campaigner quick(GetParam(), {}, OlderAnswer::StillOnItsWay);
    EXPECT_NE(quick.Known, quick.Before);
    EXPECT_EQ(quick.Shown, quick.Known);
}

const std::vector<Order> quickOrders{
    {"LeaveSquad", LeaveSquad},
    {"MoveCard", MoveCard},
    {"TrainForFree",
     [](Player& player) { Train(player); },
     {},
     [](Player& player) { player.Army.ResetSoldiersTraining(idler); }},
    {"ChangePlaces",
     [](Player& player) {
         const auto squad = player.Army.ReadyFighters();
         squad[0]->SetFightingSquadIndex(1);
         squad[1]->SetFightingSquadIndex(0);
         player.Army.SynchronizeSoldiersIndices();
     }},
    {"TakeCardOutOfStore",
     [](Player& player) {
         model::SkillTemporaryStorage& store = player.Army.SkillTemporaryStorage;
         ASSERT_EQ(store.TryCollectSkill(store.Skills().front()), model::CollectTemporarySkillResult::Ok);
     }},
};
INSTANTIATE_TEST_SUITE_P(All, QuickArmyOrdersEndToEnd, testing::ValuesIn(quickOrders),
                         [](const auto& info) { return std::string(info.param.Name); });

INSTANTIATE_TEST_SUITE_P(All, ArmyOrdersEndToEnd, testing::ValuesIn(orders),
                         [](const auto& info) { return std::string(info.param.Name); });

}  // namespace
}  // namespace kestrova::startup
