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

/// Thrown to refuse a request with an error code. Nothing that the request has changed is stored.
struct Refusal : Error {
    explicit Refusal(networking::ApiErrorCode code, const std::string& message = {});

    networking::ResponseError Answer;
};

/// Throws a Refusal if the text is longer than any that the game sends. Call it for each text of a client that is stored.
void CheckLength(const std::string& text, networking::ApiErrorCode refusal);

/// Thrown if the request's session is unknown or has expired. The client gets the HTTP status 401.
struct Unauthorized : Error {
    using Error::Error;
};

/// What all players share: the server's options, rules, database and clock.
struct Realm {
    explicit Realm(ServerOptions options);

    ServerOptions Options;
    Ref<configuration::ClientConfig> Document;
    GameConfigProvider Rules;
    local_server::Growth Growth;  // what each soldier class gains with a level
    Store Storage;
    local_server::Profiles Profiles{Storage};
    std::unordered_map<std::string, Threat> Trials;  // cached results of simulated battles
    TimeSpan Ahead;                                  // how far Now() is ahead of Options.Clock
    DateTime MaintainedTill;  // the end of a simulated maintenance; not set if there was none

    DateTime Now() const { return Options.Clock() + Ahead; }
};

/// A request before its session is checked, so that its player is still unknown.
struct Visit {
    local_server::Realm& Realm;
    const local_server::Question& Question;
    DateTime Now;
    // Sent in the answer's envelope.
    TimeSpan ClockAhead = {};
    bool HasNewOffers = false;
};

/// A request of a player: his profile, the game's rules, and the functions that take and give resources.
class Call {
public:
    Call(Visit& visit, ServerProfile& profile);

    local_server::Visit& Visit;
    ServerProfile& Profile;
    networking::PlayerDTO& Player;
    const GameConfigProvider& Rules;
    const DateTime Now;
    /// A soldier who returned to the squad just before this request, or null. The client may not know about his return
    /// yet.
    networking::SoldierDTO* ReturnedSoldier = nullptr;

    Random NewRandom();  // a new generator; its seed follows from the player and a stored counter

    // The Pay functions throw a Refusal if the player can't pay, or if his client may show another price.
    void Pay(Money price);
    void PayStars(int stars);
    void PayExperience(int experience);
    void Pay(const PlayerResource& price);
    void PayForTime(TimeSpan remaining);  // pays the gold price for finishing a timer now
    /// Gives the player a reward. Cards go into the arsenal, or into the temporary storage if the arsenal is full.
    void Reward(const PlayerReward& reward);
    void GainResource(ResourceType type, int amount);
    /// The reward with its gold raised by the player's gold multiplier.
    PlayerReward ApplyGoldMultiplier(PlayerReward reward) const;

    /// An answer that contains the player's present money, stars and experience.
    template <class Answer>
    Answer AnswerWithBalance() const {
        Answer answer;
        answer.Balance = *Player.Money;
        answer.SkillPoints = Player.SkillPoints;
        answer.SoldierXP = Player.SoldierXP;
        return answer;
    }
    /// Gives the player the rewards and returns an answer that lists them.
    networking::CollectRewardOperationDTO RewardAll(std::vector<PlayerReward> rewards);
    /// The player's data for the client, without the mission lists that the client has already.
    Ref<networking::PlayerDTO> MakePlayerAnswer();

    void AddToInbox(const Ref<networking::NotificationDTO>& message);
    void SendLetter(const std::string& text);  // sends a message with this text of Notifications.json

    Ref<networking::SoldierDTO> FindSoldier(int id) const;  // throws a Refusal if there is none
    std::vector<Ref<networking::SoldierDTO>> FightingSquad() const;
    int BestLevel() const;      // the highest level of the player's soldiers, at least 1
    int MostTrainings() const;  // the most trainings that one soldier has had
    /// Throws a Refusal if the base has no such improvement.
    networking::RoomImprovementDTO& FindImprovement(RoomImprovementName name) const;
    int Improvement(RoomImprovementName name) const { return FindImprovement(name).Level; }
    double Improvement(RoomImprovementName name, RoomImprovementParameterName parameter) const;
    int DayIncome() const;  // the cash that the strongbox earns in 24 hours

private:
    void Subtract(int& balance, int price, const char* what) const;
    void StoreCard(const SkillData& card);
    void Extend(const std::string& subscriptionId);
};

void AddResource(PlayerReward& reward, ResourceType type, int amount);
void AddChest(networking::InventoryDTO& inventory, ChestQuality quality);
/// Extends the player's VIP subscription by `time`, or starts one.
void ExtendSubscription(networking::PlayerDTO& player, const std::string& id, TimeSpan time, DateTime now);
Ref<QuickTimer> StartedTimer(TimeSpan duration, DateTime now);
std::uint32_t HashText(std::string_view text);  // a hash that never changes for the same text

}  // namespace kestrova::local_server
