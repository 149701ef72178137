#pragma once

#include "configuration/game_config_provider.h"
#include "foundation/game/threat.h"
#include "foundation/random.h"
#include "local_server/profiles.h"
#include "local_server/server.h"
#include "local_server/store.h"
#include "networking/dto/answer.h"

#include <string_view>
#include <unordered_map>

namespace kestrova::local_server {

/// Why a request is refused. Nothing of what it has done remains.
struct Refusal : Error {
    explicit Refusal(networking::ApiErrorCode code, const std::string& message = {});

    networking::ResponseError Answer;
};

/// The request belongs to no session.
struct Unauthorized : Error {
    using Error::Error;
};

/// What all players share.
struct Realm {
    explicit Realm(ServerOptions options);

    ServerOptions Options;
    Ref<configuration::ClientConfig> Document;
    GameConfigProvider Rules;
    local_server::Growth Growth;  // of its classes
    Store Storage;
    local_server::Profiles Profiles{Storage};
    std::unordered_map<std::string, Threat> Trials;  // what trial fights have said
    TimeSpan Ahead;                                  // of the clock
    DateTime MaintainedTill;                         // not set: it works

    DateTime Now() const { return Options.Clock() + Ahead; }
};

/// A request of which nobody knows yet who sent it.
struct Visit {
    local_server::Realm& Realm;
    const local_server::Question& Question;
    DateTime Now;
    // For the answer.
    TimeSpan ClockAhead = {};
    bool HasNewOffers = false;
};

/// A request of a player: what he has, what the rules say, and the only ways to his balances.
class Call {
public:
    Call(Visit& visit, ServerProfile& profile);

    local_server::Visit& Visit;
    ServerProfile& Profile;
    networking::PlayerDTO& Player;
    const GameConfigProvider& Rules;
    const DateTime Now;
    /// Into the squad, just before this request: its sender did not know it.
    networking::SoldierDTO* CameBack = nullptr;

    Random Draw();  // new dice, always the same for the same player and history

    // Whoever has too little is refused.
    void Pay(Money price);
    void PayStars(int stars);
    void PayExperience(int experience);
    void Pay(const PlayerResource& price);
    void PayForTime(TimeSpan remaining);  // in gold, to finish at once
    /// Cards go into free slots of the arsenal, else into the temporary storage.
    void Gain(const PlayerReward& reward);
    void GainResource(ResourceType type, int amount);
    /// The reward with the player's own gold multiplier.
    PlayerReward Multiply(PlayerReward reward) const;

    /// An answer with what he has now.
    template <class Answer>
    Answer Totals() const {
        Answer answer;
        answer.Balance = *Player.Money;
        answer.SkillPoints = Player.SkillPoints;
        answer.SoldierXP = Player.SoldierXP;
        return answer;
    }
    /// Gives rewards, and answers what they were.
    networking::CollectRewardOperationDTO Grant(std::vector<PlayerReward> rewards);
    /// The whole player as he is sent: without the mission lists that his client has.
    Ref<networking::PlayerDTO> ShowPlayer();

    void Notify(const Ref<networking::NotificationDTO>& message);  // into the inbox
    void Write(const std::string& text);  // a letter with these words of the texts "Notifications"
    int CountMessages() const;            // that wait there
    int CountSocialMessages() const;

    Ref<networking::SoldierDTO> FindSoldier(int id) const;  // none: refused
    std::vector<Ref<networking::SoldierDTO>> FightingSquad() const;
    int BestLevel() const;      // of his soldiers, at least 1
    int MostTrainings() const;  // that one of them has had
    networking::RoomImprovementDTO& FindImprovement(RoomImprovementName name) const;  // none: refused
    int Improvement(RoomImprovementName name) const { return FindImprovement(name).Level; }
    double Improvement(RoomImprovementName name, RoomImprovementParameterName parameter) const;
    int DayIncome() const;  // of the strongbox

private:
    void Store(const SkillData& card);
    void Extend(const std::string& subscriptionId);
};

void AddResource(PlayerReward& reward, ResourceType type, int amount);
void AddChest(networking::InventoryDTO& inventory, ChestQuality quality);
/// Longer by this time. A new subscription begins now.
void ExtendSubscription(networking::PlayerDTO& player, const std::string& id, TimeSpan time, DateTime now);
Ref<QuickTimer> StartedTimer(TimeSpan duration, DateTime now);
std::uint32_t SeedOf(std::string_view text);  // always the same

}  // namespace kestrova::local_server
