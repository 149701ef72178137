// Lives a player's months in some minutes: is there always something to win, and something to save for?
#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "foundation/assets.h"
#include "foundation/constants.h"
#include "foundation/json/json.h"
#include "local_server/balance.h"
#include "local_server/profile.h"
#include "local_server/server.h"
#include "local_server/soldiers.h"
#include "networking/dto/account_dto.h"
#include "networking/dto/inbox_dto.h"
#include "networking/dto/response_ok.h"

#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <map>
#include <set>

using namespace kestrova;
using namespace kestrova::networking;
using namespace kestrova::local_server;

namespace {

constexpr const char* help =
    "career HABIT [DAYS [PEOPLE [FIRST]]]: plays the game, and writes what happens\n"
    "  HABIT    regular (four visits of ten minutes a day), seldom (two), eager (six of twenty), or\n"
    "           spender (regular, with five purchases in 22 days)\n"
    "  DAYS     how long (30)\n"
    "  PEOPLE   how many, each with another luck (1)\n"
    "  FIRST    the first one's number (1), where several programs share the work\n"
    "career campaign: weighs the enemies of the campaign's missions, whenever cards, classes or levels have "
    "changed,\n"
    "  and writes assets/configuration/CampaignHealth.json\n";

/// When somebody plays, and what he buys for money.
struct Habit {
    std::string Name;
    std::vector<int> Hours;
    int Minutes;                                              // each time
    std::vector<std::pair<int, const char*>> Purchases = {};  // on which day
};
const std::vector<std::pair<int, const char*>> fivePurchases = {
    {1, "starterpack"}, {4, "bunchofcoins"}, {8, "bunchofcoins"}, {15, "officerpack"}, {22, "bunchofcoins"}};
const Habit habits[] = {
    {"seldom", {8, 19}, 10},
    {"regular", {8, 12, 17, 21}, 10},
    {"spender", {8, 12, 17, 21}, 10, fivePurchases},
    {"eager", {7, 12, 16, 19, 21, 22}, 20},
};

constexpr int monthDays = 30;
constexpr double worthATry = 0.5;                    // a chance
const DateTime firstDay = DateTime::Of(2026, 3, 2);  // a Monday

/// Something that can be fought now.
struct Target {
    std::string Kind;  // as in the path of its requests
    std::string Start;
    std::string Id;
    PlayerReward Reward;
    local_server::Waves Waves;
};

class Person {
public:
    Person(Server& server, DateTime& now, const Ref<ClientConfig>& document, const Habit& habit, int number)
        : server_(server), now_(now), rules_(document), habit_(habit), number_(number) {
        RegisterRequestDTO request;
        request.DeviceId = Device();
        request.ArmyName = "Army";
        request.Country = "DE";
        const auto answer =
            Ask<RegistrationResponseDTO>("POST", "/api/account/device/register", ToJson(request));
        version_ = answer->Config->Version;
        me_ = answer->Player;
        token_ = me_->AuthToken;
        // He has had his lessons.
        for (const auto& each : rules_.GetTutorialConfig())
            Try("PUT", "/api/players/tutorial/updateprogress/" + each.Name);
    }

    void Play(int day) {
        const DateTime morning = now_.Date();
        for (const auto& [when, product] : habit_.Purchases)
            if (when == day) Buy(product);
        for (std::size_t i = 0; i < habit_.Hours.size(); ++i) {
            now_ = std::max(now_, morning + TimeSpan::Hours(habit_.Hours[i]));
            const int next = i + 1 < habit_.Hours.size() ? habit_.Hours[i + 1] : habit_.Hours[0] + 24;
            PlayFor(day, TimeSpan::Minutes(habit_.Minutes), TimeSpan::Hours(next - habit_.Hours[i]));
        }
        WriteDay(day);
        now_ = morning + TimeSpan::Days(1);
    }

    /// Whether the game was good to him.
    void WriteCareer() const {
        constexpr double longStand = 1.5;  // days
        std::printf("%s %d: %d missions, the last one on day %d.", habit_.Name.c_str(), number_,
                    int(missionsWon_.size()), 1 + int((missionsWon_.back() - firstDay).TotalDays()));
        for (std::size_t i = 1; i < missionsWon_.size(); ++i)
            if (const double days = (missionsWon_[i] - missionsWon_[i - 1]).TotalDays(); days > longStand)
                std::printf(" %d held him for %.1f days.", int(i) + 1, days);
        for (const auto& [kind, score] : later_)
            std::printf(" %s: %d of %d won.", kind.c_str(), score.Won, score.Fought);
        for (const auto& [kind, days] : hopeless_)
            std::printf(" %s: hopeless on %d days.", kind.c_str(), days);
        std::printf("\n");
    }

private:
    std::string Device() const { return habit_.Name + std::to_string(number_); }

    Answer Send(const std::string& verb, const std::string& path, const std::string& body) {
        Answer answer = server_.Handle({.Verb = verb, .Path = path, .Token = token_, .Body = body});
        if (answer.Status >= 500) throw InvalidOperationError(path + ": " + answer.Body);
        return answer;
    }
    /// What the server answers; none: it refused.
    template <class T>
    std::optional<T> Ask(const std::string& verb, const std::string& path, const std::string& body = {}) {
        const Answer answer = Send(verb, path, body);
        if (answer.Status != 200) return {};
        return FromJson<ResponseOk<T>>(answer.Body).Content;
    }
    bool Try(const std::string& verb, const std::string& path, const std::string& body = {}) {
        return Send(verb, path, body).Status == 200;
    }
    bool Do(const std::string& verb, const std::string& path, const std::string& body = {}) {
        const bool isDone = Try(verb, path, body);
        if (isDone) Look();
        return isDone;
    }
    void LogIn() {
        LoginRequestDTO request;
        request.DeviceId = Device();
        request.ClientConfigVersion = version_;
        token_ = Ask<LoginResponseDTO>("POST", "/api/account/device/login", ToJson(request))
                     .value()
                     .Player->AuthToken;
        Look();
    }
    /// As the server has it stored, which is quicker than to ask for it.
    void Look() {
        const auto profile = FromJson<ServerProfile>(
            server_.Handle({.Verb = "GET", .Path = "/local/profile", .Query = me_->Id}).Body);
        me_ = profile.Player;
        missionOpenedAt_ = profile.MissionOpenedAt;
        dailyBossLevel_ = profile.DailyBossLevel;
    }
    int Improvement(RoomImprovementName name, RoomImprovementParameterName parameter) const {
        for (const RoomDTO& room : me_->MilitaryBase->Rooms)
            for (const RoomImprovementDTO& each : room.Improvements)
                if (each.Name == name)
                    return int(rules_.GetImprovementParameter(name, parameter, each.Level));
        return 0;
    }
    int DayIncome() const {
        return 24 * Improvement(RoomImprovementName::StrongBox, RoomImprovementParameterName::SpeedFactor);
    }
    std::vector<Ref<SoldierDTO>> Best() const {  // those who can fight first
        std::vector<Ref<SoldierDTO>> all = me_->Army->Soldiers;
        std::ranges::stable_sort(all, std::greater(), [](const Ref<SoldierDTO>& each) {
            return 1'000 * (each->Status == SoldierStatus::Ready) + 10 * each->Level + 5 * int(each->Grade);
        });
        return all;
    }

    void PlayFor(int day, TimeSpan time, TimeSpan untilNext) {
        const DateTime end = now_ + time;
        refused_.clear();
        chances_.clear();
        LogIn();
        bool hasLooked = false;
        for (int fights = 0; now_ < end; ++fights) {
            constexpr int betweenRounds = 4;  // through the base, which take a minute
            if (fights % betweenRounds == 0) {
                now_ = now_ + TimeSpan::Minutes(1);
                Collect();
                CareForArmy();
            }
            if (!std::exchange(hasLooked, true)) LookForHope();
            const auto target = Choose();
            if (!target) {  // nobody to fight, or nobody who can
                now_ = now_ + TimeSpan::Minutes(1);
                ++idle_;
                fights = -1;
                LogIn();
                continue;
            }
            Fight(day, *target);
            Heal();
            ChooseSquad();
        }
        Train(untilNext);
    }

    void Buy(const std::string& product) {
        PurchaseRequestDTO request;
        request.PurchaseProperties.Add(
            Constants::PurchaseRequestKeyReceiptData,
            Format(
                R"({{"Store":"Emulated","TransactionID":"{0}-{1}","Payload":"com.lumbrook.kestrova.{2}"}})",
                Device(), ++transactions_, product));
        Do("POST", "/api/shop/purchase", ToJson(request));
    }

    /// Everything that waits to be picked up.
    void Collect() {
        Try("PUT", "/api/players/strongbox/clean");
        Try("PUT", "/api/notifications/collectAll");
        Try("PUT", "/api/battles/campaign/stagereward/collect");
        for (const IngameTimeReward& each : me_->IngameTimeProgress->PossibleRewards)
            if (each.TimeSpent <= me_->IngameTimeProgress->OverallTime)
                Try("GET", "/api/ingameTime/rewards/" + each.Id + "/collect");
        for (const Ref<VipCampaignDTO>& campaign : me_->VipCampaignProgress->VipCampaigns)
            for (const Ref<VipCampaignStageDTO>& stage : campaign->Stages)
                if (!stage->Missions.empty() && !stage->IsRewardCollected)
                    Try("PUT", "/api/battles/vipcampaign/" + campaign->Id + "/collect/" + stage->Id);
        for (const Ref<ChestProviderDTO>& each : me_->ChestProgress->ChestProviders)
            if (const auto free = each.As<LimitedFreeChestProviderDTO>()) {
                const auto daily = each.As<DailyLimitedFreeChestProviderDTO>();
                if (free->LastFreeCollectedAt + rules_.GetLimitedFreeChestPaidTimeout(each->Id) <= now_ &&
                    (!daily || daily->FreeCollectedToday < rules_.GetDailyLimitForFreeChest(each->Id)))
                    Try("POST", "/api/chests/supply/" + each->Id);
            }
        Look();
        if (me_->Money->Real >= 300) Do("POST", "/api/chests/supply/WeeklyEliteChest");
        while (me_->Money->Real >= 500 && Do("POST", "/api/chests/supply/FiveGoldChests")) {}
        for (const Ref<InventorySlotItemDTO>& each : me_->Inventory->SlotItems)
            if (const auto chests = each.As<ChestSlotItemDTO>())
                for (int count = chests->ItemsCount; count > 0; --count)
                    Try("POST", Format("/api/chests/open/{0}", int(chests->ChestQuality)));
        Look();
    }

    void CareForArmy() {
        Heal();
        Recruit();
        ChooseSquad();
        Improve();
        Promote();
        for (const Ref<SoldierDTO>& each : Best())
            if (each->IsFighter) CareForCards(each->Id);
    }

    void Heal() {  // what costs next to nothing
        for (const Ref<SoldierDTO>& each : Best()) {
            if (each->Status != SoldierStatus::Healing) continue;
            const int price =
                rules_.GetTimerPriceToComplete(each->Wound->Timer->RemainingTime(now_)).GetMoneyPrice().Real;
            if (price <= me_->Money->Real / 30)
                Do("PUT", Format("/api/soldiers/{0}/healing/complete", each->Id));
        }
    }

    void Recruit() {
        const auto isBetter = [](const Ref<Rookie>& a, const Ref<Rookie>& b) {
            return a->InitialProfile.InitialStats.Experience < b->InitialProfile.InitialStats.Experience;
        };
        for (int tries = 0; tries < 3; ++tries) {
            const auto& rookies = me_->RecruitingField->Rookies;
            if (rookies.empty()) return;
            const Ref<Rookie> best = *std::ranges::max_element(rookies, isBetter);
            const int level = rules_.GetLevel(best->InitialProfile.InitialStats.Experience);
            const auto army = Best();
            if (int(army.size()) >=
                Improvement(RoomImprovementName::LivingSpace, RoomImprovementParameterName::Capacity)) {
                const auto worst =
                    std::ranges::min_element(army, {}, [](const auto& each) { return each->Level; });
                if ((*worst)->Level + 3 > level || (*worst)->Status != SoldierStatus::Ready) return;
                Do("POST", Format("/api/army/soldiers/{0}/sell", (*worst)->Id));
            }
            if (!Do("POST", Format("/api/army/recruit/{0}", best->Index))) return;
        }
    }

    void ChooseSquad() {
        const auto best = Best();
        const auto limit = std::size_t(rules_.FightingSquadLimit());
        bool hasChanged = false;
        const auto set = [&](std::size_t from, std::size_t to, bool isFighter) {
            for (std::size_t i = from; i < std::min(to, best.size()); ++i)
                if (best[i]->IsFighter != isFighter)
                    hasChanged |= Try("PUT", Format("/api/soldiers/{0}/fighterstatus/{1}", best[i]->Id,
                                                    isFighter ? "True" : "False"));
        };
        set(limit, best.size(), false);
        set(0, limit, true);
        if (hasChanged) Look();
    }

    /// With their prices, the cheapest first.
    std::vector<std::pair<int, RoomImprovementName>> ImprovementsLeft() const {
        std::vector<std::pair<int, RoomImprovementName>> offers;
        for (const RoomDTO& room : me_->MilitaryBase->Rooms)
            for (const RoomImprovementDTO& each : room.Improvements)
                if (each.Level < rules_.GetImprovementMaxLevel(each.Name))
                    offers.push_back(
                        {rules_.GetImprovementUpgradeCost(each.Name, each.Level).Virtual, each.Name});
        std::ranges::sort(offers);
        return offers;
    }

    /// The cheapest improvements, as long as there is cash.
    void Improve() {
        for (bool isDone = true; isDone;)
            isDone = std::ranges::any_of(ImprovementsLeft(), [&](const auto& each) {
                return each.first <= me_->Money->Virtual &&
                       Do("PUT", Format("/api/players/improvements/{0}/upgrade", int(each.second)));
            });
    }

    /// Levels for the weakest of the squad first, and a grade for whoever has reached the end of his.
    void Promote() {
        const auto path = [](const Ref<SoldierDTO>& each) {
            return Format("/api/army/soldiers/{0}", each->Id);
        };
        const auto isAtItsEnd = [&](const Ref<SoldierDTO>& each) {
            return each->Level >= rules_.GetMaxLevelForGrade(each->Grade);
        };
        for (bool isDone = true; isDone;) {
            auto squad = Best();
            squad.resize(std::min(squad.size(), std::size_t(rules_.FightingSquadLimit())));
            std::ranges::stable_sort(squad, {}, [](const auto& each) { return each->Level; });
            isDone = std::ranges::any_of(squad, [&](const Ref<SoldierDTO>& each) {
                return !isAtItsEnd(each) &&
                       rules_.GetExperience(each->Level + 1) - each->Experience <= me_->SoldierXP &&
                       Do("POST", path(each) + "/levelup");
            });
        }
        for (const Ref<SoldierDTO>& each : Best())
            if (!isAtItsEnd(each)) continue;
            else if (10 * rules_.GetGradeUpPrice(each->Grade).Real > me_->Money->Real ||
                     !Do("POST", path(each) + "/gradeup"))  // what costs little gold doesn't take its time
                Try("POST", path(each) + "/gradeup/start");
        Look();
    }

    double Worth(const SkillData& card) const {
        const int level = rules_.GetLevel(card.Grade, card.Value);
        const auto& config = rules_.GetSkillPresentationConfig(card.Name);
        if (!IsWeapon(card.Name)) return level + 5 * int(card.Grade);
        return 0.01 * config.GetDamage(level) * config.GetAmmo(level) * config.GetAccuracy(level) *
               (1 + 0.08 * config.GetRange(level));
    }

    Ref<SoldierDTO> Find(int id) const {
        return *std::ranges::find_if(me_->Army->Soldiers, [&](const auto& each) { return each->Id == id; });
    }

    /// Half of the stars buy new cards, the others make the weakest card in use stronger.
    void CareForCards(int id) {
        Arrange(Find(id));
        constexpr int most = 40;
        bool isWeakestReady = false;  // for his next grade, while another card gets its own
        for (int number = 0; number < most && me_->SkillPoints >= rules_.NewSkillPrice(); ++number) {
            const bool isNew = number % 2 == 0;
            if (!isNew && isWeakestReady) continue;
            const Ref<SoldierDTO> soldier = Find(id);  // held: each request brings new ones
            const SkillSlotDTO* chosen = nullptr;
            for (const SkillSlotDTO& each : soldier->SkillSlots) {
                if (each.State == SlotState::Locked || each.Entity.has_value() == isNew) continue;
                if (isNew || (each.ForActive && (!chosen || each.Entity->Value < chosen->Entity->Value)))
                    chosen = &each;
            }
            if (!chosen) continue;
            const std::string path = Format("/api/soldiers/{0}/slots/{1}/", id, chosen->Index);
            if (isNew && Do("POST", path + "buyskill")) Arrange(Find(id));
            else if (!isNew && !Do("POST", path + "upskilllevel"))
                isWeakestReady = !Do("POST", path + "gradeup/start");
        }
    }

    void JoinEqual(std::vector<SkillData>& cards) const {
        std::ranges::stable_sort(cards, std::greater(), &SkillData::Value);
        for (std::size_t i = 0; i < cards.size(); ++i)
            for (std::size_t j = i + 1; j < cards.size();)
                if (cards[j].Name == cards[i].Name &&
                    cards[i].Value + cards[j].Value <= rules_.GetMaxPointsForGrade(cards[i].Grade)) {
                    cards[i].Value += cards[j].Value;
                    cards.erase(cards.begin() + std::ptrdiff_t(j));
                } else ++j;
    }

    /// Equal cards are joined, and the best ones go to work.
    void Arrange(const Ref<SoldierDTO>& soldier) {
        std::vector<SkillData> cards;
        std::vector<SkillSlotDTO> filled;  // who evolves stays where he is
        const auto take = [&](const std::vector<SkillSlotDTO>& slots) {
            for (const SkillSlotDTO& each : slots)
                if (each.Entity && each.Entity->IsInEvolution) filled.push_back(each);
                else if (each.Entity) cards.push_back(*each.Entity);
        };
        take(soldier->SkillSlots);
        take(me_->Arsenal->OccupiedSlots);
        JoinEqual(cards);
        std::ranges::stable_sort(cards, std::greater(), [&](const SkillData& each) { return Worth(each); });

        const auto isTaken = [&](int index) { return FindSlot(filled, index) != nullptr; };
        const auto put = [&](int index, std::size_t card) {
            filled.push_back({.Index = index, .Entity = cards[card], .State = SlotState::Unlocked});
            cards.erase(cards.begin() + std::ptrdiff_t(card));
        };
        const auto putBest = [&](int index, bool isWeapon) {
            for (std::size_t i = 0; i < cards.size(); ++i)
                if (IsWeapon(cards[i].Name) == isWeapon &&
                    rules_.CanAssignSkill(soldier->Class, soldier->Level, cards[i].Name))
                    return put(index, i);
        };
        bool hasWeapon = std::ranges::any_of(
            filled, [](const SkillSlotDTO& each) { return each.ForActive && IsWeapon(each.Entity->Name); });
        for (const SkillSlotDTO& slot : soldier->SkillSlots)
            if (slot.ForActive && slot.State == SlotState::Unlocked && !isTaken(slot.Index))
                putBest(slot.Index, !std::exchange(hasWeapon, true));
        int arsenal = me_->Arsenal->FreeSlotsCount + int(me_->Arsenal->OccupiedSlots.size());
        for (int index = Constants::ArsenalSlotsStartIndex; !cards.empty() && arsenal > 0; ++index, --arsenal)
            if (!isTaken(index)) put(index, 0);
        for (const SkillSlotDTO& slot : soldier->SkillSlots)
            if (!slot.ForActive && !cards.empty() && !isTaken(slot.Index)) put(slot.Index, 0);
        const auto isThere = [&](const SkillSlotDTO& card) {
            const auto& slots = card.Index < Constants::ArsenalSlotsStartIndex ? soldier->SkillSlots
                                                                               : me_->Arsenal->OccupiedSlots;
            return std::ranges::any_of(slots, [&](const SkillSlotDTO& each) {
                return each.Index == card.Index && each.Entity == card.Entity;
            });
        };
        if (!std::ranges::all_of(filled, isThere))
            Do("POST", Format("/api/soldiers/{0}/skills/synchronize", soldier->Id), ToJson(filled));
        for (int i = int(me_->Arsenal->TemporarySkills.size()); i > 0 && me_->Arsenal->FreeSlotsCount > 0;
             --i)
            Do("POST", "/api/army/arsenal/temporary/0/collect");
    }

    /// Whoever is ready again before the next visit.
    void Train(TimeSpan untilNext) {
        for (const Ref<SoldierDTO>& each : Best()) {
            const int number = each->Training->Number + 1;
            if (each->Status != SoldierStatus::Ready || number > rules_.GetMaxTrainingNumber(each->Level) ||
                rules_.GetTrainingTimeBase(number) > untilNext)
                continue;
            const auto raises = SpreadTraining(rules_.GetTrainingPointAvailable(number));
            if (!Do("PUT", Format("/api/soldiers/{0}/training/start", each->Id), ToJson(raises))) return;
        }
    }

    void AddMission(std::vector<Target>& targets, const std::string& kind, const std::string& start,
                    const std::string& id) const {
        Mission mission =
            kind == "dailyBoss" ? PlanDailyBoss(id, dailyBossLevel_, rules_) : PlanMission(id, rules_);
        if (kind == "campaign") mission.Health *= EaseAfter(now_ - missionOpenedAt_);
        targets.push_back({kind, start, id, RewardOf(mission, rules_), DrawWaves(mission, rules_)});
    }

    void AddRaids(std::vector<Target>& targets) {
        const auto rivals = Ask<std::vector<Ref<RaidOpponentDTO>>>("GET", "/api/players/opponents");
        for (const Ref<RaidOpponentDTO>& rival : *rivals) {
            if (rival->HasShield) continue;
            Target& raid = targets.emplace_back(
                Target{"battle", "/initiate/" + rival->Id + "/3", rival->Id, rival->PossibleReward, {}});
            raid.Waves.emplace_back();
            for (const auto& each : rival->Soldiers)
                raid.Waves[0].push_back(ToSoldierInfo(*each, Camp::Defender, rules_));
        }
    }

    std::vector<Target> Targets() {
        std::vector<Target> all;
        const CampaignProgressDTO& campaign = *me_->CampaignProgress;
        if (!campaign.IsCompleted && !campaign.IsStageCompleted)
            AddMission(all, "campaign", "/initiate", campaign.MissionId);
        for (const Ref<DailyBossOpponentDTO>& boss : me_->DailyBossProgress->ScheduledBosses)
            if (!boss->IsCompleted)
                AddMission(all, "dailyBoss",
                           Format("/{0}/stage/{1}/initiate", boss->Id, boss->ActiveStageIndex),
                           rules_.GetDailyBossMissionId(boss->Id, boss->ActiveStageIndex));
        for (const Ref<BossOpponentDTO>& each : *me_->BossProgress->Missions)
            AddMission(all, "boss", "/initiate/" + each->Mission->Id, each->Mission->Id);
        for (const Ref<LadderOpponentDTO>& each : *me_->LadderProgress->Missions)
            AddMission(all, "ladder", "/initiate/" + each->LadderId, each->LadderId);
        const auto isOpen = [&](const VipCampaignStageDTO& stage) {  // a second mission on a day is for VIPs
            return !stage.IsRewardCollected &&
                   (me_->VipSubscription ||
                    std::ranges::none_of(stage.Missions, [](const auto& each) { return each->IsCompleted; }));
        };
        for (const Ref<VipCampaignDTO>& chain : me_->VipCampaignProgress->VipCampaigns)
            for (const Ref<VipCampaignStageDTO>& stage : chain->Stages)
                for (const Ref<VipCampaignMissionDTO>& each : stage->Missions)
                    if (isOpen(*stage) && !each->IsCompleted)
                        AddMission(all, "vipcampaign", "/initiate/" + each->Id, each->Id);
        for (const Ref<MissionSummaryDTO>& each : *me_->FarmProgress->Missions)
            AddMission(all, "farm", "/initiate/" + each->Id, each->Id);
        if (!me_->RaidProgress->Opponents.empty()) AddRaids(all);
        return all;
    }

    /// How often the squad would win.
    double ChanceAgainst(const std::string& id, const Waves& waves) {
        std::string key = id;  // the same squad has the same chance
        for (const Ref<SoldierDTO>& each : me_->Army->Soldiers) {
            if (!each->IsFighter || each->Status != SoldierStatus::Ready) continue;
            int strength = each->Attack + each->Defense + each->HealthPoints;
            for (const SkillSlotDTO& slot : each->SkillSlots)
                if (slot.ForActive && slot.Entity) strength += slot.Entity->Value;
            key += Format("/{0}-{1}", each->Id, strength);
        }
        if (const auto known = chances_.find(key); known != chances_.end()) return known->second;
        return chances_[key] = Estimate(waves);
    }
    double Estimate(const Waves& waves) const {
        constexpr std::uint32_t tries = 12;
        using enum RoomImprovementParameterName;
        const AirStrikeInfo strike{.Target = {},
                                   .Damage = Improvement(RoomImprovementName::AirStrike, Damage),
                                   .DamageArea = Improvement(RoomImprovementName::AirStrike, Area)};
        const BattleConsumableActionsData kits{
            .HealingsCount = Improvement(RoomImprovementName::BattleHealing, Count),
            .ResurrectionsCount = Improvement(RoomImprovementName::BattleResurrection, Count),
            .AirStrikesCount = Improvement(RoomImprovementName::AirStrike, Count)};
        int won = 0;
        for (std::uint32_t number = 0; number < tries; ++number) {
            const Ref<SquadInfo> squad = SquadInfo::Make("", Camp::Attacker, 0, 0, kits);
            for (const Ref<SoldierDTO>& each : me_->Army->Soldiers)
                if (each->IsFighter && each->Status == SoldierStatus::Ready)
                    squad->AddSoldier(ToSoldierInfo(*each, Camp::Attacker, rules_));
            if (squad->AllSoldiers.empty()) return 0;
            won += Survives(squad, waves, number, rules_, strike);
        }
        return double(won) / tries;
    }

    double InGold(const PlayerReward& reward) const {
        return reward.Money.Real + 60.0 * reward.Money.Virtual / DayIncome() + 0.25 * reward.SkillPoints +
               rules_.BasicPricesConfig().GetSoldierXPPriceInGold(reward.SoldierXP) +
               5.0 * double(reward.Skills.size()) + 0.2 * reward.GameRating;
    }

    /// He fights what pays best. Whether there would also have been something of each other kind, is asked here.
    void LookForHope() {
        for (const Target& each : Targets()) {
            open_.insert(each.Kind);
            if (!winnable_.contains(each.Kind) && ChanceAgainst(each.Id, each.Waves) >= worthATry)
                winnable_.insert(each.Kind);
        }
    }

    /// The campaign when it can be won, else what pays best for its time, and is not the same all day.
    std::optional<Target> Choose() {
        std::vector<Target> targets = Targets();
        std::ranges::stable_sort(targets, std::greater(), [&](const Target& each) {
            return each.Kind == "campaign"
                       ? 1e9
                       : InGold(each.Reward) / double(each.Waves.size()) / (1 + today_[each.Kind].Fought);
        });
        for (Target& each : targets)
            if (std::ranges::count(refused_, each.Id)) continue;
            else if (ChanceAgainst(each.Id, each.Waves) >= worthATry) {
                winnable_.insert(each.Kind);
                return each;
            }
        return {};
    }

    /// Some supply runs want a sniper, or none.
    void FitSquad(const std::string& id) {
        const bool isWanted = !ConditionOf(PlanMission(id, rules_)).RequiredClasses.empty();
        const auto set = [&](const Ref<SoldierDTO>& soldier, bool isFighter) {
            Try("PUT",
                Format("/api/soldiers/{0}/fighterstatus/{1}", soldier->Id, isFighter ? "True" : "False"));
        };
        const auto army = Best();
        const auto isSniper = [](const auto& each) { return each->Class == SoldierClass::Sniper; };
        if (isWanted) set(*std::ranges::find_if_not(army, isSniper), false);  // makes room
        for (const Ref<SoldierDTO>& each : army)
            if (isSniper(each)) set(each, isWanted);
    }

    void Fight(int day, const Target& target) {
        const std::string path = "/api/battles/" + target.Kind;
        auto state = Ask<Ref<BattlePreparingStateDTO>>("POST", path + target.Start);
        if (!state && target.Kind == "farm") {
            FitSquad(target.Id);
            state = Ask<Ref<BattlePreparingStateDTO>>("POST", path + target.Start);
        }
        bool isWon = false;
        for (Ref<BattlePreparingStateDTO> wave = state.value_or(nullptr); wave;) {
            Prepare(*wave->BattleInfo);
            const auto battle =
                Ask<PlayerBattleDTO>("POST", path + "/continue", R"({"DefaultTargets":[]})").value();
            const auto rounds = std::ranges::count(battle.SimulationInfo->ActionLogs, ActionName::StartRound,
                                                   &ActionLog::ActionName);
            for (int seconds = 20 + 4 * int(rounds); seconds > 0; seconds -= 60) {  // to prepare, to watch
                now_ = now_ + TimeSpan::Seconds(std::min(seconds, 60));
                Try("GET", "/api/ingameTime/track");
            }
            isWon =
                battle.SimulationInfo->BattleInfo->GetSquad(battle.Camp)->BattleResult == BattleResult::Win;
            wave = battle.Player->BattlePreparingState;
        }
        if (!isWon) refused_.push_back(target.Id);  // not again during this visit
        Look();
        if (!state) return;
        if (isWon && target.Kind == "campaign") missionsWon_.push_back(now_);
        Add(today_[target.Kind], isWon);
        if (day > monthDays) Add(later_[target.Kind], isWon);
    }

    /// Everything that the base gives for a battle.
    void Prepare(const BattleInfo& info) {
        for (const Ref<SoldierInfo>& each : info.AttackerSquad().AllSoldiers) {
            if (each->IsDead) Try("PUT", Format("/api/battles/soldier/{0}/resurrect", each->Identity.Id));
            else if (2 * each->Health < each->MaxHealth)
                Try("PUT", Format("/api/battles/soldier/{0}/heal", each->Identity.Id));
        }
        Try("PUT", Format("/api/battles/target/{0}/airstrike",
                          info.DefenderSquad().AllSoldiers.back()->Identity.Id));
    }

    struct Score {
        int Fought = 0, Won = 0;
    };
    static void Add(Score& score, bool isWon) {
        ++score.Fought;
        score.Won += isWon;
    }

    void WriteDay(int day) {
        auto squad = Best();
        squad.resize(std::min(squad.size(), std::size_t(rules_.FightingSquadLimit())));
        double levels = 0, cardLevels = 0;
        int cards = 0;
        for (const Ref<SoldierDTO>& each : squad) {
            levels += each->Level;
            for (const SkillSlotDTO& slot : each->SkillSlots) {
                if (!slot.ForActive || !slot.Entity) continue;
                cardLevels += rules_.GetLevel(slot.Entity->Grade, slot.Entity->Value);
                ++cards;
            }
        }
        int improvements = 0;
        for (const RoomDTO& room : me_->MilitaryBase->Rooms)
            for (const RoomImprovementDTO& each : room.Improvements) improvements += each.Level;
        const CampaignProgressDTO& campaign = *me_->CampaignProgress;
        const int missions = campaign.IsCompleted ? int(CampaignMissionIds(rules_).size())
                                                  : rules_.GetMissionIndex(campaign.MissionId);
        const std::set<std::string> winnable = std::exchange(winnable_, {});
        for (const std::string& kind : open_)
            if (!winnable.contains(kind)) ++hopeless_[kind];
        std::string fights;
        for (const auto& [kind, score] : std::exchange(today_, {}))
            fights += Format(" {0} {1}/{2}", kind, score.Won, score.Fought);
        const auto left = ImprovementsLeft();
        const std::string next =
            left.empty() ? "nothing" : Format("{0} for {1}", left.front().second, left.front().first);
        std::printf(
            "%s %d day %d: missions %d, level %.1f, cards %.1f, improvements %d, cash %d, next %s, gold %d, "
            "rating %d, idle %d min,%s\n",
            habit_.Name.c_str(), number_, day, missions, levels / double(squad.size()),
            cardLevels / std::max(1, cards), improvements, me_->Money->Virtual, next.c_str(),
            me_->Money->Real, me_->GameRating, std::exchange(idle_, 0), fights.c_str());
        std::fflush(stdout);
    }

    Server& server_;
    DateTime& now_;
    GameConfigProvider rules_;
    const Habit& habit_;
    int number_;
    std::string version_, token_;
    Ref<PlayerDTO> me_;
    int transactions_ = 0;
    std::vector<std::string> refused_;
    std::map<std::string, double> chances_;
    std::map<std::string, Score> today_, later_;  // by kind
    std::set<std::string> open_, winnable_;       // kinds: at all, and today
    std::map<std::string, int> hopeless_;         // days on which a kind had nothing to win
    std::vector<DateTime> missionsWon_;
    DateTime missionOpenedAt_;
    int dailyBossLevel_ = 0;
    int idle_ = 0;  // minutes of this day without anything to fight
};

void WriteCampaign(const GameConfigProvider& rules) {
    std::string text;
    for (const std::string& id : CampaignMissionIds(rules)) {
        const MissionPlan plan = PlanOf(rules.GetMissionIndex(id));
        const double health = WeighEnemies(PlanMission(id, rules), plan, rules);
        text += fmt::format("{}\n  \"{}\": {:.2f}", text.empty() ? "{" : ",", id, health);
    }
    std::ofstream(Assets::File("configuration/CampaignHealth.json")) << text << "\n}\n";
}

}  // namespace

int main(int count, char** words) try {
    const auto word = [&](int index) { return std::string(index < count ? words[index] : ""); };
    const auto number = [&](int index, int normal) {
        return index < count ? std::atoi(words[index]) : normal;
    };
    const Ref<ClientConfig> document = configuration::ReadAuthoredDocument();
    if (word(1) == "campaign") {
        WriteCampaign(GameConfigProvider(document));
        return EXIT_SUCCESS;
    }
    const auto habit = std::ranges::find(habits, word(1), &Habit::Name);
    if (habit == std::end(habits)) return std::fputs(help, stderr), EXIT_FAILURE;
    DateTime now;
    Server server(
        {.Store = "", .Clock = [&] { return now; }, .Document = document, .HasDeveloperDoor = true});
    const int first = number(4, 1), last = first + number(3, 1) - 1;
    for (int person = 1; person <= last; ++person) {
        now = firstDay + TimeSpan::Hours(7);
        Person player(server, now, document, *habit, person);
        for (int day = 1; person >= first && day <= number(2, 30); ++day) player.Play(day);
        if (person >= first) player.WriteCareer();
    }
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return EXIT_FAILURE;
}
