#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "foundation/battle/disposition.h"
#include "foundation/collections.h"
#include "foundation/constants.h"
#include "foundation/game/soldier_classes.h"
#include "local_server/army.h"
#include "local_server/battle/simulation.h"
#include "local_server/new_player.h"
#include "local_server/soldiers.h"

#include <gtest/gtest.h>

namespace kestrova::local_server {
namespace {

using namespace networking;
using configuration::ClientConfig;

const Ref<ClientConfig>& Document() {
    static const Ref<ClientConfig> document = configuration::ReadAuthoredDocument();
    return document;
}
const GameConfigProvider& Rules() {
    static const GameConfigProvider rules(Document());
    return rules;
}

/// Two soldiers for the same place: one with the card, class or hero that is judged, one without.
struct Rivals {
    Ref<SoldierDTO> With, Without;
};
using DrawRivals = std::function<Rivals(int level, int id, Random& random)>;

/// Measures what a card, a better weapon, another class, a hero or an order is worth. Six soldiers fight the same six,
/// but in one squad three of them have it: with 50 of 100 victories it is worth nothing. Each test prints the victories
/// and fails for anything that makes a squad weaker.
class WorthHaving : public testing::Test {
protected:
    ~WorthHaving() override { EXPECT_TRUE(weaker_.empty()) << "These make a squad weaker:" << weaker_; }

    /// Victories of 100. A few fights are enough for a good result; bad results are repeated until chance is excluded.
    double Judge(const std::string& what, int firstLevel, const DrawRivals& draw) {
        constexpr double good = 46, notWeaker = 39;
        double victories = 0;
        // With 300 pairs the standard error is 2 victories: a new card that changes all draws could fail a class.
        for (const auto& [pairs, enough] :
             {std::pair(20, good), {60, good}, {300, notWeaker}, {3'000, notWeaker}}) {
            victories = CountVictories(pairs, firstLevel, draw);
            if (victories >= enough) return victories;
        }
        weaker_ += Format("\n{0} wins {1} of 100", what, int(victories));
        return victories;
    }

    static Ref<SoldierDTO> Draw(const std::vector<SoldierClass>& classes, int level, int id, Random& random) {
        return MakeRandomSoldier(*SelectRandom(classes, random), SoldierGrade::Common, level, id, random,
                                 Rules());
    }
    /// All regular classes without the scout girl, who fights like any scout.
    static std::vector<SoldierClass> Classes() {
        std::vector<SoldierClass> classes = GetPlayerRegularSoldierClasses();
        std::erase(classes, SoldierClass::ScoutGirl);
        return classes;
    }

    int Men = SquadInfo::SoldiersLimit;  // soldiers in each squad, an even number
    bool HasOrders = false;              // in one squad, each soldier is ordered to attack the one opposite

private:
    /// Victories of 100. Each pair of squads fights twice, with exchanged sides.
    double CountVictories(int pairs, int firstLevel, const DrawRivals& draw) const {
        constexpr int lastLevel = 45;
        int won = 0;
        for (int number = 0; number < pairs; ++number) {
            Random random{std::uint32_t(1'000 * pairs + number)};
            const int level = random.Range(std::max(5, firstLevel), lastLevel + 1);
            std::vector<Rivals> places;
            for (int id = 1; id <= Men; id += 2) {
                places.push_back(draw(level, id, random));
                const Ref<SoldierDTO> any = Draw(Classes(), level, id + 1, random);
                places.push_back({any, any});
            }
            for (const Camp having : EnumValues<Camp>()) {
                BattleInfo info;
                for (const Camp camp : EnumValues<Camp>()) {
                    SquadInfo::Soldiers squad;
                    for (const Rivals& each : places)
                        squad.push_back(
                            ToSoldierInfo(camp == having ? *each.With : *each.Without, camp, Rules()));
                    info.PlaceSquad(SquadInfo::Make("", camp, 0, 0), squad, DefaultDispositionManager());
                }
                for (std::size_t place = 0; HasOrders && place < places.size(); ++place)
                    info.GetSquad(having)->AllSoldiers[place]->DefaultTarget =
                        info.GetSquad(GetOpponentCamp(having))->AllSoldiers[place]->Identity;
                won += FightWave(info, Rules(), random.Seed()).Winner == having;
            }
        }
        return won * 50.0 / pairs;
    }

    std::string weaker_;
};

/// The soldier with `card` in the slot, and with `other` or nothing.
Rivals Equip(const Ref<SoldierDTO>& soldier, int slot, SkillName card, std::optional<SkillName> other) {
    const auto make = [&](SkillName name) {
        return MakeCard(name, std::min(1 + soldier->Level * 2 / 5, Rules().MaxLevel()), Rules());
    };
    for (SkillSlotDTO& each : soldier->SkillSlots)
        if (each.Index == slot || (each.Entity && each.Entity->Name == card)) each.Entity.reset();
    const Rivals rivals{New(*soldier), soldier};
    FindSlot(rivals.With->SkillSlots, slot)->Entity = make(card);
    if (other) FindSlot(rivals.Without->SkillSlots, slot)->Entity = make(*other);
    return rivals;
}

/// A weapon replaces the class's initial weapon.
TEST_F(WorthHaving, NoCardMakesASquadWeaker) {
    constexpr int weaponSlot = Constants::SoldierActiveSlotsStartIndex;
    constexpr int lastSlot = weaponSlot + Constants::SoldierActiveSlotsCount - 1;
    for (const SoldierClass bearer : Classes()) {
        const auto& config = Rules().GetSoldierClassConfig(bearer);
        const SkillName first = config.InitialSkills.front().Skill;
        for (const auto& [card, grade, dropWeight, firstLevel] : config.AvailableSkills) {
            if (dropWeight == 0 || card == first) continue;
            const double victories = Judge(
                Format("{0} of a {1}", card, bearer), firstLevel, [&](int level, int id, Random& random) {
                    const Ref<SoldierDTO> soldier = Draw({bearer}, level, id, random);
                    return IsWeapon(card) ? Equip(soldier, weaponSlot, card, first)
                                          : Equip(soldier, lastSlot, card, {});
                });
            fmt::print("{:10} {:24}{:4.0f}\n", EnumName(bearer), EnumName(card), victories);
        }
    }
}

TEST_F(WorthHaving, NoClassMakesASquadWeaker) {
    for (const SoldierClass soldierClass : Classes()) {
        std::vector<SoldierClass> others = Classes();
        std::erase(others, soldierClass);
        const double victories = Judge(EnumName(soldierClass), 1, [&](int level, int id, Random& random) {
            return Rivals{Draw({soldierClass}, level, id, random), Draw(others, level, id, random)};
        });
        fmt::print("{:35}{:4.0f}\n", EnumName(soldierClass), victories);
    }
}

TEST_F(WorthHaving, NoHeroIsWorseThanTheArmysBestSoldier) {
    Realm realm({.Clock = [] { return DateTime::Of(2026, 3, 2, 12); }, .Document = Document()});
    const Question question;
    Visit visit{realm, question, realm.Now()};
    ServerProfile profile = MakePlayer(visit, "1", "Alpha", "DE");
    Call call(visit, profile);
    for (const SoldierClass hero : GetLegendarySoldierClasses()) {
        const double victories = Judge(EnumName(hero), 1, [&](int level, int id, Random& random) {
            const Ref<SoldierDTO> best = Draw(Classes(), level, id, random);
            call.Player.Army->Soldiers = {best};
            AddSoldier(call, hero, {});
            const Ref<SoldierDTO> hired = call.Player.Army->Soldiers.back();
            hired->Id = id;
            return Rivals{hired, best};
        });
        fmt::print("{:35}{:4.0f}\n", EnumName(hero), victories);
    }
}

/// Without an order, a soldier attacks the enemy whom he hits best.
TEST_F(WorthHaving, AttackOrdersDoNotMakeASquadWeaker) {
    HasOrders = true;
    for (Men = 2; Men <= SquadInfo::SoldiersLimit; Men += 2) {
        const std::string what = Format("An order for each of {0} men", Men);
        const double victories = Judge(what, 1, [](int level, int id, Random& random) {
            const Ref<SoldierDTO> any = Draw(Classes(), level, id, random);
            return Rivals{any, any};
        });
        fmt::print("{:35}{:4.0f}\n", what, victories);
    }
}

}  // namespace
}  // namespace kestrova::local_server
