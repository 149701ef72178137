#include "tests/startup/startup_fixture.h"

namespace kestrova::startup {
namespace {

using local_server::FaultKind;
using model::Player;

/// What the player does with his army. Each asks the server once.
struct Order {
    const char* Name;
    std::function<void(Player&)> Give;
    std::function<void(Player&)> Prepare = {};  // what must have happened before
    TimeSpan Later = {};                        // and how long ago
    friend void PrintTo(const Order& order, std::ostream* out) { *out << order.Name; }
};
/// What happens to the answer.
struct Fate {
    const char* Name;
    std::optional<local_server::Fault> Fault;
    bool IsCarriedOut = true;  // in the end
    friend void PrintTo(const Fate& fate, std::ostream* out) { *out << fate.Name; }
};

/// Whatever happens to an answer: when it is over, the game knows exactly what the server knows, and nothing was paid
/// twice.
class ArmyOrdersEndToEnd : public StartupTest, public testing::WithParamInterface<std::tuple<Order, Fate>> {
protected:
    ArmyOrdersEndToEnd() : StartupTest(local_server::StartPreset::Late) {}
    ~ArmyOrdersEndToEnd() override;

    static inline std::map<std::string, std::string> Outcomes;  // of each order when nothing went wrong

    static Player& ThePlayer() { return GameContext::Get<Player>(); }

    /// Everything that an order may change, as text.
    static std::string Describe() {
        const Player& player = ThePlayer();
        std::string text = Format("gold {0} cash {1} stars {2} experience {3}\n",
                                  player.Resources.Money().Real, player.Resources.Money().Virtual,
                                  player.Resources.SkillPoints(), player.Resources.SoldierExperience());
        const auto addCards = [&](const model::SkillsCollection& cards) {
            for (const auto& slot : cards.SkillSlots())
                if (!slot->IsEmpty())
                    text += Format(" {0}:{1}/{2}/{3}", slot->Index, slot->Skill()->Name(),
                                   slot->Skill()->Grade(), slot->Skill()->Weight());
        };
        for (const auto& soldier : player.Army.Soldiers()) {
            const model::SoldierData& data = soldier->Data();
            text += Format("{0} {1} grade {2} level {3} {4}", data.Id, data.Class, data.Grade, data.Level,
                           soldier->State());
            for (const int value : {data.Attack, data.Defense, data.Accuracy, data.HealthPoints, data.Speed})
                text += Format(" {0}", value);
            text += Format(" trained {0}", data.Training->CurrentTrainingLevel);
            addCards(soldier->SkillsCollection);
            text += '\n';
        }
        addCards(player.Army.Arsenal.SkillsCollection);
        return text;
    }

    /// Taps away whatever the game tells, until for a while nobody waits for anybody.
    void ComeToRest() {
        int quietSteps = 0;
        ASSERT_TRUE(Runs([&] {
            const bool isTold = Popups().Notification->IsActive();
            if (isTold) Tap(*Popups().Notification->AcceptButton);
            const bool isQuiet = !isTold && !Services->RestClient.IsWaiting() && ThePlayer().IsLoggedIn() &&
                                 !ui::ProgressHUD::Instance()->IsInputBlocked();
            quietSteps = isQuiet ? quietSteps + 1 : 0;
            return quietSteps > 10;
        }));
    }
};

TEST_P(ArmyOrdersEndToEnd, LeaveGameAndServerOfOneMind) {
    const auto& [order, fate] = GetParam();
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    if (order.Prepare) {
        order.Prepare(ThePlayer());
        ComeToRest();
        Server.Advance(order.Later);
        GameContext::Get<startup::Game>().RefreshState();
        ComeToRest();
    }
    const std::string before = Describe();
    Http->Asked.clear();
    if (fate.Fault) Server.Add(*fate.Fault);
    order.Give(ThePlayer());
    ComeToRest();
    const std::string shown = Describe();
    ASSERT_FALSE(Http->Asked.empty());
    if (!fate.Fault) EXPECT_NE(shown, before) << Http->Asked.front();
    if (!fate.Fault) Outcomes[order.Name] = shown;
    else if (fate.IsCarriedOut) EXPECT_EQ(shown, Outcomes[order.Name]) << "once, and not twice";
    GameContext::Get<startup::Game>().RefreshState();
    ComeToRest();
    EXPECT_EQ(shown, Describe()) << Http->Asked.front();
}

constexpr int fighter = 1, idler = 9, grownCard = 204;  // of the preset

void Train(Player& player) { player.Army.GetSoldier(idler)->TrainSoldier({{BaseParameter::Attack, 1}}); }

/// The soldier's cards and the arsenal, as the screens hold them while somebody looks.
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
ArmyOrdersEndToEnd::~ArmyOrdersEndToEnd() { cards.reset(); }

const std::vector<Order> orders{
    {"Recruit", [](Player& player) { player.RecruitmentField.RecruitForMoney(0); }},
    {"OtherRecruits",
     [](Player& player) { player.RecruitmentField.GenerateRookies(RookiesGenerationType::PaidAdvanced); }},
    {"LevelUp", [](Player& player) { player.Army.LevelUpSoldier(idler); }},
    {"Sell", [](Player& player) { player.Army.SellSoldier(idler); }},
    {"Train", Train},
    {"EndTrainingForGold",
     [](Player& player) { player.Army.GetSoldier(idler)->SendCompleteTrainingRequest(); }, Train,
     TimeSpan::Seconds(1)},
    {"LeaveSquad", [](Player& player) { player.Army.GetSoldier(fighter)->SendChangeFighterStatusRequest(); }},
    {"BuyCard", [](Player& player) { player.Army.GetSoldier(idler)->TrySendBuySkillRequest(0); }},
    {"MoveCard",
     [](Player& player) {
         ASSERT_EQ(OpenCards(player).TryMoveSkill(101, player.Army.Arsenal.GetFirstEmptySlotIndex()),
                   model::SkillMoveResult::Moved);
         player.Army.SynchronizeSkills(idler);
     }},
    {"LevelUpCard", [](Player& player) { OpenCards(player).LevelUpSkill(201); }},
    {"EvolveCard", [](Player& player) { OpenCards(player).SkillInstantEvolutionRequest(grownCard); }},
    {"SellCard", [](Player& player) { player.Army.Arsenal.SendSellSkillRequest(205); }},
};
const std::vector<Fate> fates{
    {"Answered", {}},
    {"Lost", local_server::Fault{.Match = "POST /api", .Kind = FaultKind::Drop}},
    {"ServerError", local_server::Fault{.Match = "POST /api", .Kind = FaultKind::Status, .Value = 500},
     false},
};

INSTANTIATE_TEST_SUITE_P(All, ArmyOrdersEndToEnd,
                         testing::Combine(testing::ValuesIn(orders), testing::ValuesIn(fates)),
                         [](const auto& info) {
                             return std::string(std::get<0>(info.param).Name) + std::get<1>(info.param).Name;
                         });

}  // namespace
}  // namespace kestrova::startup
