#include "networking/components/test_battles.h"

#include "configuration/document/soldier_config.h"
#include "foundation/logger.h"

namespace kestrova::networking {

namespace {

/// The operation keeps a reference to Access. So this is a base class and not a member: it is constructed before the
/// operation.
struct OwnAccess {
    ServerAccess Access;
};

class SimulateBattleOperation : OwnAccess, public AuthorizedOperation<SimulationInfo, SimulationInfo> {
public:
    SimulateBattleOperation(const ServerAccess& game, const std::string& address, RequestType verb,
                            const RequestPath& path, const std::string& authToken, std::string body = {})
        // Leave out the player's token and offers, because no player takes part in these battles.
        : OwnAccess{{.Client = game.Client,
                     .FailureHandler = game.FailureHandler,
                     .ClientVersion = game.ClientVersion,
                     .ServerUrl = address.empty() ? game.ServerUrl : address}},
          AuthorizedOperationOf(
              Access, verb, path, [](const SimulationInfo& simulation) { return simulation; },
              std::move(body)) {
        AddHeader("InternalAuthentication", authToken);
    }

protected:
    void ProcessResponseError(const HttpResponse& response, const ResponseError*) override {
        Logger::LogWarning(Format("The battle could not be simulated. {0}", ToText(response)),
                           DebugGroup::NETWORKING);
    }
};

}  // namespace

Request<SimulationInfo> SimulateRandomBattle(const ServerAccess& game, const std::string& address,
                                             const std::string& authToken) {
    return std::make_shared<SimulateBattleOperation>(game, address, RequestType::GET,
                                                     "/api/tests/battle/random", authToken);
}

Request<SimulationInfo> SimulateTestBattle(const ServerAccess& game, const std::string& address,
                                           const std::string& authToken,
                                           const configuration::TestBattleConfig& battleConfig) {
    return std::make_shared<SimulateBattleOperation>(
        game, address, RequestType::POST, "/api/tests/battle/test", authToken, ToJson(battleConfig));
}

}  // namespace kestrova::networking
