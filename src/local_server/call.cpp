#include "local_server/call.h"

#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "foundation/assets.h"
#include "foundation/collections.h"
#include "foundation/constants.h"
#include "foundation/game/gold_multiplier.h"
#include "foundation/json/json.h"
#include "foundation/rounding.h"
#include "local_server/army.h"
#include "local_server/briefings.h"
#include "local_server/growth.h"
#include "local_server/missions.h"

namespace kestrova::local_server {

using namespace networking;

namespace {

constexpr TimeSpan temporaryStorageTime = TimeSpan::Days(7);

ServerOptions Complete(ServerOptions options) {
    if (!options.Clock) options.Clock = [] { return UtcNow(); };
    if (!options.Document) options.Document = configuration::ReadAuthoredDocument();
    // The authored document has no valid version, neither here nor in the client. The server's copy gets one, so that
    // the client loads it at the first login.
    options.Document = New(*options.Document);
    options.Document->Version = fmt::format("{:08x}", HashText(ToJson(options.Document)));
    return options;
}

}  // namespace

Refusal::Refusal(ApiErrorCode code, const std::string& message)
    : Error(message.empty() ? EnumName(code) : message), Answer{.Code = code, .Message = what()} {}

void CheckLength(const std::string& text, ApiErrorCode refusal) {
    constexpr std::size_t longest = 200;  // bytes; ids of devices, accounts and purchases have up to 64
    if (text.size() > longest) throw Refusal(refusal, "A text is too long.");
}

Realm::Realm(ServerOptions options)
    : Options(Complete(std::move(options))),
      Document(Options.Document),
      Rules(Document),
      Growth(GrowthOf(*Document, Rules)),
      Storage(Options.Store, Options.IsStandalone) {
    // A missing mission must be noticed now, not when it is offered to a player.
    for (const std::string& id : CampaignMissionIds(Rules)) MissionDesign::Of(id);
    for (const auto& boss : Document->DailyBossMissionsConfig->OpponentsConfig)
        for (const auto& stage : boss.StagesConfig) MissionDesign::Of(stage.MissionId);
}

std::uint32_t HashText(std::string_view text) {
    std::uint32_t hash = 2'166'136'261;
    for (const char each : text) hash = (hash ^ std::uint8_t(each)) * 16'777'619;
    return hash;
}

Ref<QuickTimer> StartedTimer(TimeSpan duration, DateTime now) {
    const Ref<QuickTimer> timer = New<QuickTimer>();
    timer->Start(duration, now);
    return timer;
}

/// The player's time. It never runs backward, even if the server's clock was set back. Otherwise his soldiers would
/// need far too long for healing and training.
static DateTime PlayerTime(Visit& visit, ServerProfile& profile) {
    const TimeSpan behind = profile.SettledAt - visit.Now;
    // The clock was only wrong for a while, as after an empty battery. Otherwise the player's time would leap ahead with
    // it, and his subscription would end.
    if (behind <= TimeSpan() && profile.ClockAhead > TimeSpan::Days(1)) profile.ClockAhead = {};
    profile.ClockAhead = std::max(profile.ClockAhead, behind);
    visit.ClockAhead = profile.ClockAhead;
    return visit.Now + profile.ClockAhead;
}

Call::Call(local_server::Visit& visit, ServerProfile& profile)
    : Visit(visit),
      Profile(profile),
      Player(*profile.Player),
      Rules(visit.Realm.Rules),
      Now(PlayerTime(visit, profile)) {}

Random Call::NewRandom() {
    // The id is 1 on all phones. About fifty fights are drawn as they were balanced for beginners; from then on, the moment
    // of the registration gives each player his own luck.
    constexpr int sameForAll = 150;
    std::string seed = Format("{0}/{1}", Player.Id, ++Profile.Draws);
    if (Profile.Draws > sameForAll) seed += Format("/{0}", Player.RegistrationDate.Ticks);
    return Random(HashText(seed));
}

void Call::Subtract(int& balance, int price, const char* what) const {
    if (price < 0) throw InvalidOperationError(Format("A price of {0} {1} is none.", price, what));
    const std::string& earlier = Visit.Question.EarlierToken;
    if (price > 0 && !earlier.empty() && !earlier.starts_with(Visit.Realm.Document->Version))
        throw Refusal(ApiErrorCode::RequestNotAuthorized, "The player may have seen another price.");
    if (balance < price)
        throw Refusal(ApiErrorCode::NotEnoughMoney,
                      Format("{0} {1} are needed, {2} are there.", price, what, balance));
    balance -= price;
}

void Call::Pay(Money price) {
    Subtract(Player.Money->Real, price.Real, "gold");
    Subtract(Player.Money->Virtual, price.Virtual, "cash");
}
void Call::PayStars(int stars) { Subtract(Player.SkillPoints, stars, "stars"); }
void Call::PayExperience(int experience) { Subtract(Player.SoldierXP, experience, "experience"); }
void Call::Pay(const PlayerResource& price) {
    Pay(price.Money);
    PayStars(price.SkillPoints);
    PayExperience(price.SoldierXP);
}
void Call::PayForTime(TimeSpan remaining) {
    Pay(Money{Rules.BasicPricesConfig().GetTimePriceInGold(std::max(remaining, TimeSpan{})), 0});
}

PlayerReward Call::ApplyGoldMultiplier(PlayerReward reward) const {
    const int more = MultiplyGold(reward.Money.Real, Player.GoldMultiplier) - reward.Money.Real;
    if (more <= 0) return reward;
    reward.Money.Real += more;
    const Ref<GoldMultiplierRewardBonus> bonus = New<GoldMultiplierRewardBonus>();
    bonus->GoldMultiplier = Player.GoldMultiplier;
    bonus->BonusAmount = New<PlayerReward>();
    bonus->BonusAmount->Money.Real = more;
    reward.Metadata.RewardBonuses.push_back(bonus);
    return reward;
}

void Call::StoreCard(const SkillData& card) {
    ArsenalDTO& arsenal = *Player.Arsenal;
    if (arsenal.FreeSlotsCount == 0) {
        arsenal.TemporarySkills.push_back({card, temporaryStorageTime});
        return;
    }
    PutIntoArsenal(arsenal, card);
}

void Call::Extend(const std::string& subscriptionId) {
    ExtendSubscription(Player, subscriptionId, Rules.GetVipSudscriptionDuration(subscriptionId), Now);
}

void Call::Reward(const PlayerReward& reward) {
    *Player.Money = *Player.Money + reward.Money;
    Player.SkillPoints += reward.SkillPoints;
    Player.SoldierXP += reward.SoldierXP;
    Player.GameRating = std::max(0, Player.GameRating + reward.GameRating);
    for (const std::vector<SkillData>& group : reward.Skills)
        if (!group.empty()) StoreCard(group.front());
    for (const ChestQuality quality : reward.Chests) AddChest(*Player.Inventory, quality);
    if (reward.VipSubscriptionId) Extend(*reward.VipSubscriptionId);
    if (reward.SoldierClass) AddSoldier(*this, *reward.SoldierClass, reward.SoldierCustomParams);
}

void Call::GainResource(ResourceType type, int amount) {
    PlayerReward reward;
    AddResource(reward, type, amount);
    Reward(reward);
}

CollectRewardOperationDTO Call::RewardAll(std::vector<PlayerReward> rewards) {
    for (PlayerReward& each : rewards) Reward(each = ApplyGoldMultiplier(each));
    auto answer = AnswerWithBalance<CollectRewardOperationDTO>();
    answer.Rewards = std::move(rewards);
    answer.Arsenal = Player.Arsenal;
    answer.VipSubscription = Player.VipSubscription;
    return answer;
}

void Call::AddToInbox(const Ref<NotificationDTO>& message) {
    message->Id = Format("{0}-{1}", Player.Id, ++Profile.Draws);
    message->CreatedAt = Now;
    Profile.Inbox.push_back(message);
}

void Call::SendLetter(const std::string& text) {
    using Texts = Dictionary<std::string, std::string>;
    const Ref<TextNotificationDTO> letter = New<TextNotificationDTO>();
    for (const std::filesystem::path& file : Assets::FilesBelow("texts", ".json"))
        if (file.stem() == "Notifications") {
            const auto texts = FromJson<Texts>(ReadTextFile(file));
            if (const std::string* own = texts.Find(text))  // null: not translated yet
                letter->LocalizedText[file.parent_path().filename().string()] = *own;
        }
    letter->LocalizedText["en-US"] = letter->LocalizedText.At("en");
    AddToInbox(letter);
}

Ref<SoldierDTO> Call::FindSoldier(int id) const {
    for (const Ref<SoldierDTO>& each : Player.Army->Soldiers)
        if (each->Id == id) return each;
    throw Refusal(ApiErrorCode::SoldierNotFound, Format("There is no soldier {0}.", id));
}

std::vector<Ref<SoldierDTO>> Call::FightingSquad() const {
    std::vector<Ref<SoldierDTO>> squad;
    for (const Ref<SoldierDTO>& each : Player.Army->Soldiers)
        if (each->IsFighter && each->Status == SoldierStatus::Ready) squad.push_back(each);
    std::ranges::stable_sort(squad, {}, [](const Ref<SoldierDTO>& each) { return each->FightingSquadIndex; });
    return squad;
}

int Call::BestLevel() const {
    int best = 1;
    for (const Ref<SoldierDTO>& each : Player.Army->Soldiers) best = std::max(best, each->Level);
    return best;
}

int Call::MostTrainings() const {
    int most = 0;
    for (const Ref<SoldierDTO>& each : Player.Army->Soldiers) most = std::max(most, each->Training->Number);
    return most;
}

RoomImprovementDTO& Call::FindImprovement(RoomImprovementName name) const {
    for (RoomDTO& room : Player.MilitaryBase->Rooms)
        for (RoomImprovementDTO& each : room.Improvements)
            if (each.Name == name) return each;
    throw Refusal(ApiErrorCode::CannotUpgradeRoomImprovement, "There is no such improvement.");
}

double Call::Improvement(RoomImprovementName name, RoomImprovementParameterName parameter) const {
    return Rules.GetImprovementParameter(name, parameter, Improvement(name));
}

int Call::DayIncome() const {
    constexpr int hours = 24;
    return hours *
           int(Improvement(RoomImprovementName::StrongBox, RoomImprovementParameterName::SpeedFactor));
}

void AddResource(PlayerReward& reward, ResourceType type, int amount) {
    switch (type) {
        case ResourceType::Gold: reward.Money.Real += amount; break;
        case ResourceType::Cash: reward.Money.Virtual += amount; break;
        case ResourceType::SkillPoints: reward.SkillPoints += amount; break;
        case ResourceType::SoldierXP: reward.SoldierXP += amount; break;
    }
}

void AddChest(InventoryDTO& inventory, ChestQuality quality) {
    for (const Ref<InventorySlotItemDTO>& each : inventory.SlotItems)
        if (const auto chests = each.As<ChestSlotItemDTO>(); chests && chests->ChestQuality == quality) {
            ++chests->ItemsCount;
            return;
        }
    const Ref<ChestSlotItemDTO> chests = New<ChestSlotItemDTO>();
    int index = 0;
    for (const Ref<InventorySlotItemDTO>& each : inventory.SlotItems)
        index = std::max(index, each->SlotIndex + 1);
    chests->SlotIndex = index;
    chests->ItemsCount = 1;
    chests->ChestQuality = quality;
    inventory.SlotItems.push_back(chests);
}

void ExtendSubscription(PlayerDTO& player, const std::string& id, TimeSpan time, DateTime now) {
    const TimeSpan left =
        player.VipSubscription ? player.VipSubscription->Timer->RemainingTime(now) : TimeSpan{};
    const Ref<VipSubscriptionDTO> subscription = New<VipSubscriptionDTO>();
    subscription->Id = id;
    subscription->Timer = StartedTimer(std::max(left, TimeSpan{}) + time, now);
    player.VipSubscription = subscription;
}

namespace {

/// A copy of the progress for the client. The mission list is left out if the client already has its present version
/// (`held`).
template <class Progress>
Ref<Progress> CopyForClient(const Ref<Progress>& progress, std::int64_t& held, std::int64_t firstVersion) {
    const Ref<Progress> shown = New(*progress);
    using Version = decltype(shown->MissionsVersion);  // int for the campaign, std::int64_t for the others
    shown->MissionsVersion = Version(progress->MissionsVersion + firstVersion);
    if (std::exchange(held, shown->MissionsVersion) == shown->MissionsVersion) shown->Missions.reset();
    return shown;
}

/// The number from which a player's mission lists count their versions. It differs for each player: after a login as
/// another player, the client must not take the old player's lists for the new ones.
std::int64_t FirstVersionOf(const PlayerDTO& player) {
    constexpr int changes = 16;  // bits that are left for counting
    return std::int64_t(HashText(Format("{0}/{1}", player.Id, player.RegistrationDate.Ticks))) << changes;
}

}  // namespace

Ref<PlayerDTO> Call::MakePlayerAnswer() {
    UpdateMissionLevels(*this);
    MissionVersions& held = Profile.Held;
    const Ref<PlayerDTO> shown = New(Player);
    const std::int64_t first = FirstVersionOf(Player);
    shown->CampaignProgress = CopyForClient(Player.CampaignProgress, held.Campaign, first);
    shown->FarmProgress = CopyForClient(Player.FarmProgress, held.Farm, first);
    shown->BossProgress = CopyForClient(Player.BossProgress, held.Boss, first);
    shown->LadderProgress = CopyForClient(Player.LadderProgress, held.Ladder, first);
    shown->DailyBossProgress = CopyForClient(Player.DailyBossProgress, held.DailyBoss, first);
    shown->VipCampaignProgress = New(*Player.VipCampaignProgress);
    Ref<VipCampaignMissionsInfoDTO>& vip = shown->VipCampaignProgress->MissionsInfo;
    vip = New(*vip);
    vip->MissionsVersion += first;
    if (std::exchange(held.VipCampaign, vip->MissionsVersion) == vip->MissionsVersion) vip = nullptr;
    return shown;
}

}  // namespace kestrova::local_server
