#pragma once

#include "configuration/game_config_provider.h"
#include "foundation/json/json.h"
#include "local_server/profile.h"
#include "local_server/server.h"
#include "networking/dto/account_dto.h"
#include "networking/dto/response_ok.h"

namespace kestrova::career {

/// A player's account on a server. The server's clock stands still until the player moves `Now`.
class Account {
public:
    Account(local_server::Server& server, DateTime& now, const Ref<configuration::ClientConfig>& document,
            std::string device);
    void LogIn();

    /// The content of the answer; empty if the server refused.
    template <class T>
    std::optional<T> Ask(const std::string& verb, const std::string& path, const std::string& body = {}) {
        const local_server::Answer answer = Send(verb, path, body);
        if (answer.Status != 200) return {};
        return FromJson<networking::ResponseOk<T>>(answer.Body).Content;
    }
    /// Sends a request without reading the profile again. False: the server refused.
    bool Try(const std::string& verb, const std::string& path, const std::string& body = {});
    /// Sends a request and reads the profile again.
    bool TryAndReload(const std::string& verb, const std::string& path, const std::string& body = {});
    void ReloadProfile();
    void SetFighter(int soldier, bool isFighter);  // does not read the profile again

    /// The current value of an improvement's parameter, for example the damage of an air strike.
    int Improvement(RoomImprovementName name, RoomImprovementParameterName parameter) const;
    /// All improvements that can still rise, with the price of the next level, the cheapest first.
    std::vector<std::pair<int, RoomImprovementName>> ImprovementsLeft() const;
    /// All soldiers: healthy ones first, then by strength.
    std::vector<Ref<networking::SoldierDTO>> Army() const;
    std::vector<Ref<networking::SoldierDTO>> Squad() const;  // the first soldiers of `Army`
    /// Healthy soldiers in the squad.
    std::vector<Ref<networking::SoldierDTO>> Fighters() const;
    Ref<networking::SoldierDTO> Find(int soldier) const;

    DateTime& Now;
    const GameConfigProvider Rules;
    Ref<networking::PlayerDTO> Player;  // replaced by each `ReloadProfile`
    local_server::ServerProfile Profile;

private:
    local_server::Answer Send(const std::string& verb, const std::string& path, const std::string& body);

    local_server::Server& server_;
    std::string device_, version_, token_;
};

}  // namespace kestrova::career
