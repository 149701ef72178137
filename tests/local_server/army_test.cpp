#include "configuration/skill_merge.h"
#include "foundation/game/skill_names.h"
#include "local_server/soldiers.h"
#include "tests/local_server/stored_player.h"
#include "tests/local_server/direct_client.h"

#include <gmock/gmock.h>

#include <set>

namespace kestrova::local_server {
namespace {

using namespace networking;
using testing::ElementsAre;
using testing::SizeIs;

SoldierDTO Ask(DirectClient& visitor, const std::string& verb, const std::string& path,
               const std::string& body = {}) {
    return *visitor.Get<SoldierOperationDTO>(verb, path, body).Soldier;
}

std::vector<int> Squad(DirectClient& visitor) {
    std::vector<int> ids(6, 0);
    const Ref<PlayerDTO> player = visitor.Player();
    for (const Ref<SoldierDTO>& each : player->Army->Soldiers)
        if (each->IsFighter) ids.at(std::size_t(each->FightingSquadIndex)) = each->Id;
    return ids;
}

TEST(LocalServerArmy, TheFirstSoldierCanBeRecruitedWithoutMoney) {
    DirectClient visitor;
    for (const char* room : {"6", "3", "1", "2", "4", "5"})
        while (visitor.Ask("PUT", Format("/api/players/improvements/{0}/upgrade", room)).Status == 200) {}
    const auto recruited = visitor.Get<SoldierOperationDTO>("POST", "/api/army/recruit/1");
    EXPECT_EQ(recruited.Balance.Virtual, 0);
    EXPECT_TRUE(recruited.Soldier->IsFighter);
    EXPECT_THAT(visitor.Player()->RecruitingField->Rookies, SizeIs(2));
    EXPECT_EQ(visitor.ErrorCodeOf("POST", "/api/army/recruit/0"), 70) << "only the first soldier is free";
}

TEST(LocalServerArmy, ABeginnerChoosesBetweenThreeClasses) {
    for (int beginner = 0; beginner < 10; ++beginner) {
        DirectClient visitor;
        const Ref<PlayerDTO> player = visitor.Player();
        std::set<SoldierClass> classes;
        for (const auto& each : player->RecruitingField->Rookies) classes.insert(each->InitialProfile.Class);
        EXPECT_THAT(classes, SizeIs(3));
    }
}

TEST(LocalServerArmy, PlayersMeetTheSameRecruitsInTheFirstHourAndOthersLater) {
    const auto nameOfTheFirst = [](int draws, TimeSpan later) {
        DirectClient visitor;
        EditProfile(visitor.Host, [&](ServerProfile& profile) {
            profile.Draws = draws;
            profile.Player->RegistrationDate = visitor.Now + later;
        });
        return visitor.Get<RecruitingFieldOperationDTO>("POST", "/api/players/rookies/generate/Paid")
            .RecruitingField->Rookies.at(0)
            ->InitialProfile.FullName;
    };
    EXPECT_EQ(nameOfTheFirst(100, {}), nameOfTheFirst(100, TimeSpan::Seconds(1)));
    EXPECT_NE(nameOfTheFirst(1'000, {}), nameOfTheFirst(1'000, TimeSpan::Seconds(1)));
}

TEST(LocalServerArmy, NoTwoSoldiersOrRecruitsShareAName) {
    DirectClient visitor(StartPreset::Late);
    for (int day = 0; day < 30; ++day) {
        visitor.Now = visitor.Now + TimeSpan::Days(1);  // a new day brings new recruits
        const Ref<PlayerDTO> player = visitor.Player();
        std::vector<std::string> names;
        for (const auto& each : player->Army->Soldiers) names.push_back(ToText(each->FullName));
        for (const auto& each : player->RecruitingField->Rookies)
            names.push_back(ToText(each->InitialProfile.FullName));
        std::ranges::sort(names);
        EXPECT_TRUE(std::ranges::adjacent_find(names) == names.end()) << "day " << day;
        visitor.Token = player->AuthToken;
        visitor.Get<IAPPurchaseDTO>("POST", "/api/shop/purchase", Receipt("offer.veteranoffer", day));
        visitor.Ask("POST", Format("/api/army/recruit/{0}", player->RecruitingField->Rookies.front()->Index));
    }
}

/// The first of three recruits never costs gold, which free players have little of.
TEST(LocalServerArmy, RecruitsFollowTheBestSoldierAndAdvancedOnesAreClearlyBetter) {
    DirectClient visitor(StartPreset::Late);
    const GameConfigProvider rules = DirectClient::Rules();
    struct Summary {
        int HighestLevel = 0;
        double MeanLevel = 0;
        double MeanAttackOfFirst = 0;
    };
    for (const int best : {8, 20, 21, 25, 31, 35, 41, 50}) {
        const auto generate = [&](RookiesGenerationType type) {
            EditProfile(visitor.Host, [&](ServerProfile& profile) {
                for (const auto& each : profile.Player->Army->Soldiers) each->Level = best;
                *profile.Player->Money = {10'000, 10'000'000};
            });
            constexpr int tries = 50;
            Summary summary;
            int count = 0;
            for (int number = 0; number < tries; ++number) {
                const auto field = visitor
                                       .Get<RecruitingFieldOperationDTO>(
                                           "POST", Format("/api/players/rookies/generate/{0}", type))
                                       .RecruitingField;
                for (const Ref<Rookie>& each : field->Rookies) {
                    const configuration::InitialSoldierStats& stats = each->InitialProfile.InitialStats;
                    if (IsLegendarySoldier(each->InitialProfile.Class)) continue;
                    const int level = rules.GetLevel(stats.Experience);
                    EXPECT_LE(level, rules.GetMaxLevelForGrade(stats.Grade));
                    EXPECT_LE(stats.TrainingsCount, rules.GetMaxTrainingNumber(level));
                    if (each == field->Rookies.front()) {
                        EXPECT_EQ(
                            rules.GetSoldierRecruitPrice(stats.Grade, level, stats.TrainingsCount, 100).Real,
                            0);
                        summary.MeanAttackOfFirst += double(stats.Attack) / tries;
                    }
                    summary.HighestLevel = std::max(summary.HighestLevel, level);
                    summary.MeanLevel += level;
                    ++count;
                }
            }
            summary.MeanLevel /= count;
            return summary;
        };
        const Summary usual = generate(RookiesGenerationType::Paid);
        const Summary advanced = generate(RookiesGenerationType::PaidAdvanced);
        EXPECT_GE(usual.HighestLevel, best * 3 / 4);
        EXPECT_EQ(advanced.HighestLevel, best);
        EXPECT_GT(advanced.MeanLevel, 1.05 * usual.MeanLevel) << best;
        EXPECT_GT(advanced.MeanAttackOfFirst, 1.1 * usual.MeanAttackOfFirst) << best;
    }
}

TEST(LocalServerArmy, TrainingTakesTimeAndRaisesTheChosenParameters) {
    DirectClient visitor(StartPreset::Army);
    const Ref<SoldierDTO> before = visitor.Player()->Army->Soldiers[0];
    EXPECT_EQ(visitor.ErrorCodeOf("PUT", "/api/soldiers/1/training/start", R"({"Attack":4})"), 125)
        << "ten points";
    const SoldierDTO training =
        Ask(visitor, "PUT", "/api/soldiers/1/training/start", R"({"Attack":2,"Defense":2})");
    EXPECT_EQ(training.Status, SoldierStatus::Training);
    EXPECT_EQ(training.Attack, before->Attack);
    EXPECT_EQ(visitor.Ask("PUT", "/api/soldiers/2/training/start", R"({"Attack":1})").Status, 200);
    EXPECT_EQ(visitor.ErrorCodeOf("PUT", "/api/soldiers/3/training/start", R"({"Attack":1})"), 125)
        << "two places";
    visitor.Now = training.Training->Timer->CompleteTime();
    const SoldierDTO after = Ask(visitor, "PUT", "/api/soldiers/1/training/synchronize");
    EXPECT_EQ(after.Status, SoldierStatus::Ready);
    EXPECT_EQ(after.Attack, before->Attack + 2);
    EXPECT_EQ(after.Training->Number, 1);
    EXPECT_FALSE(after.Training->Timer->IsStarted()) << "the client would ask every second";

    const auto reset = visitor.Get<ResetTrainingsResponseDTO>("PUT", "/api/soldiers/1/training/reset");
    EXPECT_EQ(reset.Soldier->Attack, before->Attack);
    EXPECT_EQ(reset.ArmyFreeTrainingResetsCount, 0);
    EXPECT_EQ(Ask(visitor, "PUT", "/api/soldiers/1/training/free", R"({"Attack":1})").Attack,
              before->Attack + 1);
    EXPECT_EQ(visitor.ErrorCodeOf("PUT", "/api/soldiers/1/training/free", R"({"Attack":1})"), 130);
}

TEST(LocalServerArmy, LevelsCostExperienceUpToTheGradesLastLevel) {
    DirectClient visitor(StartPreset::Army);
    const Ref<SoldierDTO> before = visitor.Player()->Army->Soldiers[0];
    const auto answer = visitor.Get<SoldierOperationDTO>("POST", "/api/army/soldiers/1/levelup");
    const GameConfigProvider rules = DirectClient::Rules();
    EXPECT_EQ(answer.SoldierXP, 500 - (rules.GetExperience(6) - rules.GetExperience(5)));
    EXPECT_EQ(answer.Soldier->Attack, before->Attack + 2);
    while (visitor.Ask("POST", "/api/army/soldiers/1/levelup").Status == 200) {}
    EXPECT_EQ(visitor.ErrorCodeOf("POST", "/api/army/soldiers/1/levelup"), 70);
    EXPECT_EQ(visitor.ErrorCodeOf("POST", "/api/army/soldiers/1/gradeup"), 118);
}

TEST(LocalServerArmy, AnEvolutionEndsWithTimeOrForGold) {
    DirectClient visitor(StartPreset::Late);
    const Ref<PlayerDTO> player = visitor.Player();
    const auto evolution = player->Army->Evolution.As<SoldierEvolutionDTO>();
    ASSERT_TRUE(evolution) << "it names itself";
    EXPECT_EQ(visitor.ErrorCodeOf("POST", "/api/army/soldiers/2/gradeup/start"), 134) << "one at a time";
    const auto army = visitor.Get<ArmyOperationDTO>("POST", "/api/army/evolution/complete").Army;
    EXPECT_EQ(army->Soldiers[0]->Grade, SoldierGrade::Rare);
    EXPECT_FALSE(army->Evolution->Timer->IsStarted());
    visitor.Get<Ref<EvolutionDTO>>("POST", "/api/army/soldiers/2/gradeup/start");
    visitor.Now = visitor.Now + TimeSpan::Hours(12);
    EXPECT_EQ(
        visitor.Get<ArmyOperationDTO>("PUT", "/api/army/evolution/synchronize").Army->Soldiers[1]->Grade,
        SoldierGrade::Rare);
}

TEST(LocalServerArmy, EndingATimerThatHasJustRunOutCostsNothing) {
    DirectClient visitor(StartPreset::Late);
    visitor.Now = visitor.Now + TimeSpan::Days(7);
    visitor.Token = visitor.LogIn().Player->AuthToken;
    const Money before = *visitor.Player()->Money;
    for (const auto& [verb, path] : {std::pair("PUT", "/api/soldiers/7/training/complete"),
                                     std::pair("PUT", "/api/soldiers/8/healing/complete"),
                                     std::pair("POST", "/api/army/evolution/complete")})
        EXPECT_EQ(visitor.Ask(verb, path).Status, 200) << path;
    EXPECT_EQ(*visitor.Player()->Money, before);
}

TEST(LocalServerArmy, TheSquadKeepsItsOrder) {
    DirectClient visitor(StartPreset::Army);
    EXPECT_THAT(Squad(visitor), ElementsAre(1, 2, 3, 4, 5, 6));
    visitor.Ask("POST", "/api/army/squad/synchronize", "[6,1,2,3,4,5]");
    EXPECT_THAT(Squad(visitor), ElementsAre(6, 1, 2, 3, 4, 5));
    visitor.Ask("PUT", "/api/soldiers/1/fighterstatus/False");
    EXPECT_THAT(Squad(visitor), ElementsAre(6, 2, 3, 4, 5, 0));
    EXPECT_EQ(visitor.ErrorCodeOf("POST", "/api/army/squad/synchronize", "[6,1,2,3,4,5]"), 185);
    visitor.Ask("PUT", "/api/soldiers/1/fighterstatus/True");
    EXPECT_THAT(Squad(visitor), ElementsAre(6, 2, 3, 4, 5, 1));
    EXPECT_EQ(visitor.ErrorCodeOf("POST", "/api/army/squad/synchronize", "[6,6,3,4,5,1]"), 185);
    EXPECT_EQ(visitor.ErrorCodeOf("POST", "/api/army/squad/synchronize", "[6,3,4,5,1]"), 0)
        << "2 has just come";
    EXPECT_THAT(Squad(visitor), ElementsAre(6, 3, 4, 5, 1, 2));
    visitor.Ask("POST", "/api/army/squad/synchronize", "[6,2,3,4,5,1]");
    const auto sold = visitor.Get<ArmyOperationDTO>("POST", "/api/army/soldiers/2/sell");
    EXPECT_GT(sold.Balance.Virtual, 20'000);
    EXPECT_THAT(Squad(visitor), ElementsAre(6, 3, 4, 5, 1, 0));
}

TEST(LocalServerArmy, TheIdOfASoldSoldierIsNotUsedAgain) {
    DirectClient visitor(StartPreset::Army);
    const int last = visitor.Player()->Army->Soldiers.back()->Id;
    visitor.Get<ArmyOperationDTO>("POST", Format("/api/army/soldiers/{0}/sell", last));
    const auto recruited = visitor.Get<SoldierOperationDTO>("POST", "/api/army/recruit/0");
    EXPECT_GT(recruited.Soldier->Id, last) << "another device may still use the sold soldier's id";
}

TEST(LocalServerArmy, ASoldierReturnsFromTrainingToTheEndOfTheSquad) {
    DirectClient visitor(StartPreset::Army);
    const SoldierDTO training = Ask(visitor, "PUT", "/api/soldiers/2/training/start", R"({"Attack":1})");
    visitor.Now = training.Training->Timer->CompleteTime();
    EXPECT_THAT(Squad(visitor), ElementsAre(1, 3, 4, 5, 6, 2));
    visitor.Ask("POST", "/api/army/squad/synchronize", "[2,1,3,4,5,6]");
    Ask(visitor, "PUT", "/api/soldiers/2/training/reset");
    Ask(visitor, "PUT", "/api/soldiers/2/training/free", R"({"Attack":1})");
    EXPECT_THAT(Squad(visitor), ElementsAre(2, 1, 3, 4, 5, 6))
        << "the free training takes no time, so the soldier keeps his place";
}

TEST(LocalServerArmy, SoldiersInTrainingHealingOrEvolutionCanBeSold) {
    DirectClient visitor(StartPreset::Late);
    const std::string evolve = "/api/army/soldiers/2/gradeup/start";
    EXPECT_NE(visitor.ErrorCodeOf("POST", evolve), 0) << "the first one evolves";
    for (const int id : {7, 8, 1}) {
        const int cash = visitor.Player()->Money->Virtual;
        const auto sold = visitor.Get<ArmyOperationDTO>("POST", Format("/api/army/soldiers/{0}/sell", id));
        EXPECT_GT(sold.Balance.Virtual, cash) << id;
    }
    EXPECT_EQ(visitor.ErrorCodeOf("POST", evolve), 0) << "the evolution ended with the sale";
}

TEST(LocalServerArmy, OthersMayTakeTheSquadPlacesOfBusySoldiers) {
    DirectClient visitor(StartPreset::Late);
    const auto isFighter = [&](int id) {
        return visitor.Player()->Army->Soldiers.at(std::size_t(id - 1))->IsFighter;
    };
    const std::string join = "/api/soldiers/9/fighterstatus/True";
    EXPECT_EQ(visitor.ErrorCodeOf("PUT", join), 121) << "six are ready";
    const SoldierDTO training = Ask(visitor, "PUT", "/api/soldiers/1/training/start", R"({"Attack":1})");
    EXPECT_EQ(visitor.ErrorCodeOf("PUT", join), 0);
    EXPECT_TRUE(isFighter(1)) << "the soldier's place may be free again when he returns";
    visitor.Now = training.Training->Timer->CompleteTime();
    EXPECT_FALSE(isFighter(1)) << "the squad is full when the soldier returns";
    EXPECT_TRUE(isFighter(9));

    const SoldierDTO next = Ask(visitor, "PUT", "/api/soldiers/2/training/start", R"({"Attack":1})");
    visitor.Now = next.Training->Timer->CompleteTime();
    EXPECT_EQ(visitor.ErrorCodeOf("PUT", "/api/soldiers/1/fighterstatus/True"), 0)
        << "the player sees a free place";
    EXPECT_FALSE(isFighter(2));
}

TEST(LocalServerArmy, CardsCanBeMovedButNotAddedOrChanged) {
    DirectClient visitor(StartPreset::Army);
    const auto bought = visitor.Get<SkillSlotOperationDTO>("POST", "/api/soldiers/1/slots/0/buyskill");
    ASSERT_TRUE(bought.Slot.Entity);
    EXPECT_EQ(visitor.ErrorCodeOf("POST", "/api/soldiers/1/slots/0/buyskill"), 86);
    std::vector<SkillSlotDTO> filled;
    const Ref<SoldierDTO> soldier = visitor.Player()->Army->Soldiers[0];
    for (const SkillSlotDTO& each : soldier->SkillSlots)
        if (each.Entity) filled.push_back(each);
    const auto moved = std::ranges::find(filled, 0, &SkillSlotDTO::Index);
    moved->Index = 5;
    const std::string path = "/api/soldiers/1/skills/synchronize";
    EXPECT_EQ(visitor.Ask("POST", path, ToJson(filled)).Status, 200);
    EXPECT_EQ(visitor.ErrorCodeOf("POST", "/api/soldiers/1/slots/0/sellskill"), 87);
    moved->Entity->Grade = SkillGrade::Legendary;
    EXPECT_EQ(visitor.ErrorCodeOf("POST", path, ToJson(filled)), 160);
    moved->Entity->Value += 100;
    EXPECT_EQ(visitor.ErrorCodeOf("POST", path, ToJson(filled)), 161);
    EXPECT_EQ(visitor.ErrorCodeOf("POST", path, "[]"), 161);
    const int stars = visitor.Player()->SkillPoints;
    EXPECT_GT(visitor.Get<SkillSlotOperationDTO>("POST", "/api/soldiers/1/slots/5/sellskill").SkillPoints,
              stars);
}

/// A player whose arsenal holds nothing but these cards.
struct Collector : DirectClient {
    using Cards = std::vector<SkillData>;
    explicit Collector(const Cards& cards) : DirectClient(StartPreset::Army) { Own(cards); }

    void Own(const Cards& cards) {
        EditProfile(Host, [&](ServerProfile& profile) {
            profile.Player->Arsenal->OccupiedSlots = SlotsWith(cards);
            profile.Player->Arsenal->FreeSlotsCount = 50;
        });
    }
    static std::vector<SkillSlotDTO> SlotsWith(const Cards& cards) {
        std::vector<SkillSlotDTO> slots;
        for (const SkillData& each : cards)
            slots.push_back({.Index = 200 + int(slots.size()), .Entity = each, .State = SlotState::Unlocked});
        return slots;
    }
    /// Tells the server that these cards lie in the arsenal now, beside those of the first soldier.
    int TellCards(const Cards& cards, const std::vector<SkillSlotDTO>& given = {}) {
        std::vector<SkillSlotDTO> filled = SlotsWith(cards);
        filled.insert(filled.end(), given.begin(), given.end());
        const Ref<PlayerDTO> player = Player();
        for (const SkillSlotDTO& each : player->Army->Soldiers[0]->SkillSlots)
            if (each.Entity) filled.push_back(each);
        const Answer answer = Ask("POST", "/api/soldiers/1/skills/synchronize", ToJson(filled));
        return answer.Status == 200 ? 0 : int(FromJson<ResponseError>(answer.Body).Code);
    }
};

TEST(LocalServerArmy, OnlyMergesChangeCards) {
    using enum SkillGrade;
    const auto card = [](SkillGrade grade, int points, bool isInEvolution = false) {
        return SkillData{SkillName::Hardy, grade, points, isInEvolution};
    };
    constexpr int most = std::numeric_limits<int>::max();
    const Collector::Cards before{card(Common, 5), card(Common, 2), card(Common, 8), card(Uncommon, 12)};
    const std::vector<std::tuple<const char*, Collector::Cards, int>> requests{
        {"nothing", before, 0},
        {"moved", {before[3], before[0], before[2], before[1]}, 0},
        {"merged", {card(Common, 7), before[2], before[3]}, 0},
        {"merged all", {card(Uncommon, 27)}, 0},
        {"points moved", {card(Common, 6), card(Common, 1), before[2], before[3]}, 160},
        {"split", {card(Common, 5), card(Common, 1), card(Common, 1), before[2], before[3]}, 160},
        {"risen", {card(Uncommon, 15), card(Uncommon, 12)}, 160},
        {"merged beyond the grade", {card(Common, 15), before[3]}, 160},
        {"made", {before[0], before[1], before[2], before[3], card(Common, 1)}, 161},
        {"risen with an evolution that never was", {card(Common, 8, true), card(Common, 8, true)}, 161},
        {"more points than numbers", {card(Common, most), card(Common, most), card(Common, 29)}, 161},
    };
    Collector player(before);
    for (const auto& [what, cards, refusal] : requests) {
        player.Own(before);
        EXPECT_EQ(player.TellCards(cards), refusal) << what;
        const auto now = player.Player()->Arsenal->OccupiedSlots;
        EXPECT_EQ(ToJson(now), ToJson(Collector::SlotsWith(refusal == 0 ? cards : before))) << what;
    }
}

/// Several, if the game could not tell the server of each one.
TEST(LocalServerArmy, EveryMergeOfTheGameIsAccepted) {
    const GameConfigProvider rules = DirectClient::Rules();
    Random random(7);
    Collector player({});
    for (int number = 0; number < 300; ++number) {
        Collector::Cards cards;
        for (int count = random.Range(2, 12); count > 0; --count) {
            const SkillName name = random.CheckChance(0.7) ? SkillName::Hardy : SkillName::Rage;
            cards.push_back(MakeCard(name, random.Range(1, rules.MaxLevel() + 1), rules));
            cards.back().Value = std::min(cards.back().Value + random.Range(0, 4),
                                          rules.GetMaxPointsForGrade(cards.back().Grade));
        }
        player.Own(cards);
        for (int merges = random.Range(1, 5); merges > 0; --merges) {
            const auto place = [&] { return std::size_t(random.Range(0, int(cards.size()))); };
            const std::size_t first = place(), second = place();
            if (first == second) continue;
            SkillData &card = cards[first], &other = cards[second];
            const bool isHeavier = std::pair(card.Value, card.Grade) >= std::pair(other.Value, other.Grade);
            if (configuration::CheckMerge(isHeavier ? card : other, isHeavier ? other : card, rules) !=
                configuration::SkillMerge::Possible)
                continue;
            if (configuration::MergeCards(card, other, rules))
                cards.erase(cards.begin() + std::ptrdiff_t(second));
        }
        EXPECT_EQ(player.TellCards(cards), 0) << number << ": " << ToJson(cards);
    }
}

TEST(LocalServerArmy, ASoldierCarriesOnlyWhatHisClassAllows) {
    const GameConfigProvider rules = DirectClient::Rules();
    Collector player({});
    const Ref<SoldierDTO> soldier = player.Player()->Army->Soldiers[0];
    const auto find = [&](bool isAllowed) {
        for (const SkillName each : EnumValues<SkillName>())
            if (IsWeapon(each) && rules.CanAssignSkill(soldier->Class, soldier->Level, each) == isAllowed)
                return MakeCard(each, 1, rules);
        throw InvalidOperationError("There is no such weapon.");
    };
    const auto inBag = [](const SkillData& card) {
        return std::vector<SkillSlotDTO>{{.Index = 3, .Entity = card, .State = SlotState::Unlocked}};
    };
    const SkillData allowed = find(true), forbidden = find(false);
    player.Own({allowed, forbidden});
    EXPECT_EQ(player.TellCards({allowed}, inBag(forbidden)), 160);
    EXPECT_EQ(player.TellCards({forbidden}, inBag(allowed)), 0);
    EditProfile(player.Host, [&](ServerProfile& profile) {  // from the time when he could use it
        FindSlot(profile.Player->Army->Soldiers[0]->SkillSlots, 4)->Entity = forbidden;
    });
    EXPECT_EQ(player.TellCards({forbidden}), 0) << "the soldier keeps a card that he already carries";
}

TEST(LocalServerArmy, ACardCanBeMovedBeforeTheClientHearsThatItsEvolutionEnded) {
    DirectClient visitor(StartPreset::Late);
    visitor.Ask("POST", "/api/army/evolution/complete");
    const auto begun =
        visitor.Get<ArmyOperationDTO>("POST", "/api/army/arsenal/slots/204/gradeup/start").Arsenal;
    std::vector<SkillSlotDTO> filled = begun->OccupiedSlots;
    const Ref<PlayerDTO> player = visitor.Player();
    for (const SkillSlotDTO& each : player->Army->Soldiers[0]->SkillSlots)
        if (each.Entity) filled.push_back(each);
    const auto moved = std::ranges::find(filled, 204, &SkillSlotDTO::Index);
    moved->Index = 240;
    visitor.Now = visitor.Now + TimeSpan::Days(1);
    ASSERT_EQ(visitor.Ask("POST", "/api/soldiers/1/skills/synchronize", ToJson(filled)).Status, 200);
    const std::vector<SkillSlotDTO> now = visitor.Player()->Arsenal->OccupiedSlots;
    const auto risen = std::ranges::find(now, 240, &SkillSlotDTO::Index);
    ASSERT_NE(risen, now.end());
    EXPECT_EQ(risen->Entity->Grade, Next(moved->Entity->Grade));
    EXPECT_FALSE(risen->Entity->IsInEvolution);
}

/// A weapon in evolution still counts in the soldier's parameters and in battle.
TEST(LocalServerArmy, AWeaponInEvolutionCanBeUsedInBattle) {
    DirectClient visitor(StartPreset::Late);
    visitor.Ask("POST", "/api/army/evolution/complete");
    const std::string slot = "/api/soldiers/1/slots/100/";
    while (visitor.Ask("POST", slot + "upskilllevel").Status == 200) {}
    const auto infoOf = [&] {
        return ToSoldierInfo(*visitor.Player()->Army->Soldiers[0], Camp::Attacker, DirectClient::Rules());
    };
    const Ref<SoldierInfo> before = infoOf();
    ASSERT_NE(before->StartWeapon, noWeapon);
    ASSERT_EQ(visitor.Ask("POST", slot + "gradeup/start").Status, 200);
    EXPECT_EQ(ToJson(infoOf()), ToJson(before));
}

TEST(LocalServerArmy, CardsGrowLevelByLevelAndGradeByGrade) {
    DirectClient visitor(StartPreset::Late);
    const std::string slot = "/api/army/arsenal/slots/200/";
    const SkillData before = *visitor.Player()->Arsenal->OccupiedSlots[0].Entity;
    while (visitor.Ask("POST", slot + "upskilllevel").Status == 200) {}
    EXPECT_EQ(visitor.ErrorCodeOf("POST", slot + "upskilllevel"), 212) << "the grade is over";
    const auto evolved = visitor.Get<SkillSlotOperationDTO>("POST", slot + "gradeup");
    EXPECT_EQ(evolved.Slot.Entity->Grade, Next(before.Grade));
    EXPECT_EQ(visitor.ErrorCodeOf("POST", slot + "gradeup"), 209);
    const int free = visitor.Player()->Arsenal->FreeSlotsCount;
    visitor.Get<SkillSlotOperationDTO>("POST", slot + "sellskill");
    EXPECT_EQ(visitor.Get<SkillSlotDTO>("POST", "/api/army/arsenal/temporary/0/collect").Index, 200);
    EXPECT_EQ(visitor.Player()->Arsenal->FreeSlotsCount, free);
}

}  // namespace
}  // namespace kestrova::local_server
