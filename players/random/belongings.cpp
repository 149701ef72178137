#include "players/random/belongings.h"

#include "foundation/json/json.h"
#include "local_server/profile.h"
#include "local_server/server.h"
#include "networking/mapping/entities_dto_mapper.h"

namespace kestrova::random_player {

static std::string CardsIn(const model::SkillSlots& slots) {
    std::map<int, std::string> cards;
    for (const auto& slot : slots)
        if (const model::SkillPointer& card = slot->Skill())
            cards[slot->Index] = Format(", {0} {1}:{2}", slot->Index, card->Name(), card->Weight());
    std::string all;
    for (const auto& [index, card] : cards) all += card;
    return all;
}

static void AddSoldier(Belongings& all, const model::SoldierData& soldier, const model::SkillSlots& slots) {
    all["soldier " + std::to_string(soldier.Id)] =
        Format("{0}, level {1}, {2}-{3}-{4}-{5}-{6}, {7}{8}", soldier.Grade, soldier.Level, soldier.Accuracy,
               soldier.Attack, soldier.Defense, soldier.HealthPoints, soldier.Speed,
               soldier.IsFighter ? "in the squad" : "at rest", CardsIn(slots));
}

static Belongings Count(Money money, int stars, int experience, int rating) {
    return {{"gold", std::to_string(money.Real)},
            {"cash", std::to_string(money.Virtual)},
            {"stars", std::to_string(stars)},
            {"experience", std::to_string(experience)},
            {"rating", std::to_string(rating)}};
}

Belongings AsTheGameSays() {
    const model::Player& player = model::ThePlayer();
    Belongings all = Count(player.Resources.Money(), player.Resources.SkillPoints(),
                           player.Resources.SoldierExperience(), player.GameRating());
    all["soldiers"] = std::to_string(player.Army.Soldiers().size());  // detects two soldiers with the same id
    for (const auto& soldier : player.Army.Soldiers())
        AddSoldier(all, soldier->Data(), soldier->SkillsCollection.SkillSlots());
    all["arsenal"] = CardsIn(player.Army.Arsenal.SkillsCollection.SkillSlots());
    for (const model::ItemQuantity& chests : player.Inventory.GetItemsQuantities())
        all["chests " + EnumName(chests.Item)] = std::to_string(chests.Count);
    for (const model::Room& room : player.MilitaryBase.Rooms())
        for (const model::RoomImprovement& each : room.RoomImprovements())
            all[EnumName(each.Name)] = std::to_string(each.Level);
    all["mission"] = player.Campaign.CurrentMissionId();
    all["gold counts"] = Format("{0:F2}", player.RevenueMultiplier.GoldMultiplierValue());
    return all;
}

Belongings AsTheServerSays(local_server::Server& server) {
    const local_server::Answer stored =
        server.Handle({.Verb = "GET", .Path = "/local/profile", .Query = model::ThePlayer().Id()});
    const auto profile = FromJson<local_server::ServerProfile>(stored.Body);
    const model::PlayerProfile player = networking::ToEntity(*profile.Player);
    Belongings all = Count(player->Money, player->SkillPoints, player->SoldierExperience, player->GameRating);
    all["soldiers"] = std::to_string(player->ArmyData.Soldiers.size());
    for (const model::SoldierData& soldier : player->ArmyData.Soldiers)
        AddSoldier(all, soldier, soldier.SkillSlots);
    all["arsenal"] = CardsIn(player->ArmyData.Arsenal.OccupiedSlots);
    for (const model::ChestSlotItemData& chests : player->Inventory.SlotItems)
        if (chests.ItemsCount > 0)
            all["chests " + EnumName(chests.ChestQuality)] = std::to_string(chests.ItemsCount);
    for (const model::RoomData& room : player->MilitaryBaseData.Rooms)
        for (const model::RoomImprovementData& each : room.Improvements)
            all[EnumName(each.Name)] = std::to_string(each.Level);
    all["mission"] = player->CampaignProgressData.MissionId;
    all["gold counts"] = Format("{0:F2}", player->GoldMultiplier);
    return all;
}

std::string FindDifference(const Belongings& game, const Belongings& server) {
    const auto say = [](const Belongings& all, const std::string& what) {
        const auto found = all.find(what);
        return found == all.end() ? "none" : found->second;
    };
    Belongings both = game;
    both.insert(server.begin(), server.end());
    for (const auto& [what, ignored] : both)
        if (say(game, what) != say(server, what))
            return Format("{0}: the game says {1}, the server {2}", what, say(game, what), say(server, what));
    return {};
}

static constexpr const char *soldiers = "soldiers", *cards = "cards";

bool Loss::IsForGood() const { return What == soldiers || What == cards; }

Losses::Losses() {
    if (!player_) return;
    purse_ += player_->Resources.MoneyUpdated.Connect([this] { Compare(); });
    purse_ += player_->Resources.SkillPointsUpdated.Connect([this] { Compare(); });
}

const std::vector<Loss>& Losses::All() {
    Compare();
    return all_;
}

Losses::Counts Losses::Count() const {
    if (!player_ || player_ != GameContext::Find<model::Player>() || !player_->IsLoggedIn()) return {};
    const model::PlayerResources& purse = player_->Resources;
    const model::Army& army = player_->Army;
    std::size_t held = army.Arsenal.SkillsCollection.Skills().size();
    for (const auto& soldier : army.Soldiers()) held += soldier->SkillsCollection.Skills().size();
    return {{"gold", purse.Money().Real},
            {"cash", purse.Money().Virtual},
            {"stars", purse.SkillPoints()},
            {soldiers, int(army.Soldiers().size())},
            {cards, int(held)}};
}

void Losses::Compare() {
    const Counts has = Count();
    // If a purchase empties the purse, the loss is not the price: the missing part was bought with gold.
    for (std::size_t i = 0; i < std::min(had_.size(), has.size()); ++i)
        if (has[i].second > had_[i].second / 100 && has[i].second < had_[i].second)
            all_.push_back({had_[i].first, had_[i].second, had_[i].second - has[i].second});
    had_ = has;
}

}  // namespace kestrova::random_player
