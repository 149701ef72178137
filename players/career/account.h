#pragma once

#include "configuration/game_config_provider.h"
#include "foundation/json/json.h"
#include "local_server/profile.h"
#include "local_server/server.h"
#include "networking/dto/account_dto.h"
#include "networking/dto/response_ok.h"

namespace kestrova::career {

/// What a player owns, and what he asks of the server. Its clock stands still until he moves it.
class Account {
public:
    Account(local_server::Server& server, DateTime& now, const Ref<configuration::ClientConfig>& document,
            std::string device);
    void LogIn();

    /// What the server answers; none: it refused.
    template <class T>
    std::optional<T> Ask(const std::string& verb, const std::string& path, const std::string& body = {}) {
        const local_server::Answer answer = Send(verb, path, body);
        if (answer.Status != 200) return {};
        return FromJson<networking::ResponseOk<T>>(answer.Body).Content;
    }
    /// Whether the server grants it. What has changed is seen with the next look.
    bool Try(const std::string& verb, const std::string& path, const std::string& body = {});
    /// The same with a look.
    bool Do(const std::string& verb, const std::string& path, const std::string& body = {});
    void Look();
    void SetFighter(int soldier, bool isFighter);  // without a look

    /// What a room of the base is good for.
    int Improvement(RoomImprovementName name, RoomImprovementParameterName parameter) const;
    /// The improvements that can still be had, with their prices, the cheapest first.
    std::vector<std::pair<int, RoomImprovementName>> ImprovementsLeft() const;
    /// All soldiers: those who can fight first, the strongest before the others.
    std::vector<Ref<networking::SoldierDTO>> Army() const;
    std::vector<Ref<networking::SoldierDTO>> Squad() const;  // the first ones of them
    /// Who would go now.
    std::vector<Ref<networking::SoldierDTO>> Fighters() const;
    Ref<networking::SoldierDTO> Find(int soldier) const;

    DateTime& Now;
    const GameConfigProvider Rules;
    Ref<networking::PlayerDTO> Player;  // another one after each look
    local_server::ServerProfile Profile;

private:
    local_server::Answer Send(const std::string& verb, const std::string& path, const std::string& body);

    local_server::Server& server_;
    std::string device_, version_, token_;
};

}  // namespace kestrova::career
