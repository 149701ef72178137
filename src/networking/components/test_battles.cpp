#include "networking/components/test_battles.h"

#include "configuration/document/soldier_config.h"
#include "foundation/logger.h"

namespace kestrova::networking {

namespace {

class SimulateBattleOperation : public AuthorizedOperation<SimulationInfo, SimulationInfo> {
public:
    SimulateBattleOperation(ServerAccess& server, RequestType verb, const RequestPath& path,
                            const std::string& authToken, std::string body = {})
        : AuthorizedOperationOf(
              server, verb, path, [](const SimulationInfo& simulation) { return simulation; },
              std::move(body)) {
        DropHeader("Authorization");  // these requests need no player's session
        AddHeader("InternalAuthentication", authToken);
    }

protected:
    void ProcessResponseError(const HttpResponse& response, const ResponseError*) override {
        Logger::LogWarning(Format("The battle could not be simulated. {0}", ToText(response)),
                           DebugGroup::NETWORKING);
    }
};

}  // namespace

Request<SimulationInfo> SimulateRandomBattle(ServerAccess& server, const std::string& authToken) {
    return std::make_shared<SimulateBattleOperation>(server, RequestType::GET, "/api/tests/battle/random",
                                                     authToken);
}

Request<SimulationInfo> SimulateTestBattle(ServerAccess& server, const std::string& authToken,
                                           const configuration::TestBattleConfig& battleConfig) {
    return std::make_shared<SimulateBattleOperation>(server, RequestType::POST, "/api/tests/battle/test",
                                                     authToken, ToJson(battleConfig));
}

}  // namespace kestrova::networking
