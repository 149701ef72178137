#include "local_server/endpoint.h"
#include "local_server/login.h"
#include "local_server/new_player.h"
#include "networking/dto/server_url.h"

namespace kestrova::local_server {

using namespace networking;

namespace {

WithoutEnvelope<ServerUrlData> FindServer(Visit& visit, std::string) {
    ServerUrlData data;
    data.Uri = visit.Question.Address;
    data.CompressRequestContentSizeThreshold = 1'024;
    data.ServerName = serverName;
    data.Maintenance = visit.Realm.MaintainedTill > visit.Now;
    data.MaintenanceFinishUtcTime = visit.Realm.MaintainedTill;
    if (const std::string& level = visit.Realm.Options.LogLevel; !level.empty()) {
        data.LoggingData = New<LoggerData>();
        data.LoggingData->FileLoggerLevelMin = data.LoggingData->RemoteLoggerLevelMin = level;
        data.LoggingData->CanSendLogReports = true;
    }
    return {data};
}

std::string DeviceAccount(const LoginRequestDTO& request) {
    if (request.DeviceId.empty())
        throw Refusal(ApiErrorCode::InvalidLoginRequestDTO, "The device has no id.");
    CheckLength(request.DeviceId, ApiErrorCode::InvalidLoginRequestDTO);
    return "Device:" + request.DeviceId;
}

LoginResponseDTO LogInDevice(Visit& visit, const LoginRequestDTO& request) {
    CheckSignature(visit, request.Data(), request.Signature, ApiErrorCode::InvalidLoginRequestSignature);
    const auto player = visit.Realm.Storage.FindPlayer(DeviceAccount(request));
    if (!player) throw Refusal(ApiErrorCode::PlayerNotFound);
    return LogIn(visit, request, *player);
}

RegistrationResponseDTO Register(Visit& visit, const RegisterRequestDTO& request) {
    CheckSignature(visit, request.Data(), request.Signature, ApiErrorCode::InvalidRegisterRequestSignature);
    Store& store = visit.Realm.Storage;
    const std::string account = DeviceAccount(request);
    if (store.FindPlayer(account)) throw Refusal(ApiErrorCode::DeviceAlreadyExist);
    if (!IsValidArmyName(request.ArmyName)) throw Refusal(ApiErrorCode::InvalidRegisterRequestDTO);
    CheckLength(request.Country, ApiErrorCode::InvalidRegisterRequestDTO);
    const std::string id = store.MakePlayerId(visit.Now);
    store.Link(account, id);
    ServerProfile profile = MakePlayer(visit, id, request.ArmyName, request.Country);
    Call call(visit, profile);
    RegistrationResponseDTO answer;
    FillLoginAnswer(call, request, answer);
    visit.Realm.Profiles.Save({.Profile = std::move(profile)});
    return answer;
}

const EndpointTable table = {
    Row("GET", "/services/serverurl/{version}", FindServer),
    Row("POST", "/api/account/device/login", LogInDevice),
    Row("POST", "/api/account/device/register", Register),
};

}  // namespace

}  // namespace kestrova::local_server
