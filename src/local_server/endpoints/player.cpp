#include "local_server/endpoint.h"

namespace kestrova::local_server {

using namespace networking;

namespace {

void AcceptDataProtection(Call& call) { call.Player.IsGDPRAccepted = true; }

std::vector<Ref<RaidOpponentDTO>> ShowOpponents(Call&) { return {}; }

const EndpointTable table = {
    Row("POST", "/api/players/acceptgdpr", AcceptDataProtection),
    Row("GET", "/api/players/opponents", ShowOpponents),
};

}  // namespace

}  // namespace kestrova::local_server
