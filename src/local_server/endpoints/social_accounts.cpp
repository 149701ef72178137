#include "configuration/document/client_config.h"
#include "local_server/endpoint.h"
#include "local_server/login.h"
#include "local_server/networks.h"
#include "local_server/other_players.h"

namespace kestrova::local_server {

using namespace networking;

bool IsConnected(const PlayerDTO& player, const Network& network) {
    const Ref<SocialConnectionDTO>& connection = (*player.SocialConnections).*network.Connection;
    return connection && !connection->InternalId.empty();
}

namespace {

/// Disconnects the player from the network. The connection's record stays, so that he gets the reward only once.
void Disconnect(const PlayerDTO& player, const Network& network) {
    if (const Ref<SocialConnectionDTO>& connection = (*player.SocialConnections).*network.Connection)
        connection->InternalId.clear();
}

std::string AccountOf(const Network& network, const std::string& socialId) {
    return Format("{0}:{1}", network.Name, socialId);
}

/// The network of an account. Apple accounts use the requests of Google and are recognised by their id.
const Network& NetworkOfAccount(const Network& road, const std::string& socialId) {
    return socialId.starts_with("AppleSignIn") ? apple : road;
}

const std::string& Proof(const OAuthLoginRequestDTO& request) { return request.ClientAccessToken; }
const std::string& Proof(const OAuthConnectRequestDTO& request) { return request.ClientAccessToken; }
const std::string& Proof(const GameCenterLoginRequestDTO& request) { return request.GameCenterSignature; }
const std::string& Proof(const GameCenterConnectRequestDTO& request) { return request.GameCenterSignature; }

/// Throws a Refusal for any account but those of this machine's emulated networks: the user "Facebook-player" with the
/// token "Facebook-token" and so on. A public server refuses these, too, since everybody knows their tokens. With these
/// codes the player reads that the login did not work, not that he should log in again.
template <class Request>
void CheckCredentials(const Visit& visit, const Request& request) {
    constexpr std::string_view user = "-player";
    const std::string& id = request.SocialId;
    if (visit.Realm.Options.IsPublic())
        throw Refusal(std::is_base_of_v<LoginRequestDTO, Request>
                          ? ApiErrorCode::InvalidLoginRequestDTO
                          : ApiErrorCode::InvalidSocialConnectRequestDTO,
                      "This server accepts no social accounts.");
    if (!id.ends_with(user) || Proof(request) != id.substr(0, id.size() - user.size()) + "-token")
        throw Refusal(ApiErrorCode::InvalidSocialCredentials);
}

template <const Network& Where, class Request>
LoginResponseDTO LogInSocially(Visit& visit, const Request& request) {
    CheckSignature(visit, request.Data(), request.Signature, ApiErrorCode::InvalidLoginRequestSignature);
    CheckCredentials(visit, request);
    Store& store = visit.Realm.Storage;
    const auto player =
        store.FindPlayer(AccountOf(NetworkOfAccount(Where, request.SocialId), request.SocialId));
    if (!player) throw Refusal(ApiErrorCode::PlayerNotFound);
    CheckLength(request.DeviceId, ApiErrorCode::InvalidLoginRequestDTO);
    // Don't link a device that already belongs to another player: it may be his only way to log in.
    const std::string device = "Device:" + request.DeviceId;
    const auto own = store.FindPlayer(device);
    if (!own) store.Link(device, *player);
    LoginResponseDTO answer = LogIn(visit, request, *player);
    answer.IsAccountChanged = own != player;
    return answer;
}

/// Links the account to the player. He gets a reward when he connects to a network for the first time.
template <class Request>
SocialConnectResponseDTO LinkAccount(Call& call, const Network& network, const Request& request) {
    CheckLength(request.SocialId, ApiErrorCode::InvalidSocialConnectRequestDTO);
    call.Visit.Realm.Storage.Link(AccountOf(network, request.SocialId), call.Player.Id);
    Ref<SocialConnectionDTO>& connection = (*call.Player.SocialConnections).*network.Connection;
    if (!connection) {
        connection = New<SocialConnectionDTO>();
        call.Reward(
            call.ApplyGoldMultiplier({.Money = call.Visit.Realm.Document->SocialConfig->ConnectReward}));
    }
    connection->InternalId = request.SocialId;
    // The invented friends have the ids of the first.
    std::vector<std::string> friends = request.Friends.value_or(std::vector<std::string>());
    friends.resize(std::min(friends.size(), Friends().size()));
    for (const std::string& id : friends) CheckLength(id, ApiErrorCode::InvalidSocialConnectRequestDTO);
    call.Profile.SocialFriends[network.Name] = std::move(friends);
    auto answer = call.AnswerWithBalance<SocialConnectResponseDTO>();
    answer.SocialConnection = connection;
    return answer;
}

Refusal Conflict(const Call& call, ApiErrorCode code, const ServerProfile& owner) {
    Refusal refusal(code);
    refusal.Answer.DeviceArmyName = call.Player.Name;
    refusal.Answer.SocialAccountArmyName = owner.Player->Name;
    return refusal;
}

/// The profile of the player to whom the account belongs. Empty if it has no owner or belongs to this player.
std::optional<StoredProfile> FindOtherOwner(const Call& call, const std::string& account) {
    const auto owner = call.Visit.Realm.Storage.FindPlayer(account);
    if (!owner || *owner == call.Player.Id) return {};
    return call.Visit.Realm.Profiles.Open(*owner);
}

template <const Network& Where, class Request>
SocialConnectResponseDTO Connect(Call& call, const Request& request) {
    CheckCredentials(call.Visit, request);
    const Network& network = NetworkOfAccount(Where, request.SocialId);
    if (const auto owner = FindOtherOwner(call, AccountOf(network, request.SocialId)))
        throw Conflict(call, ApiErrorCode::SocialAccountSwitchOrRelink, owner->Profile);
    return LinkAccount(call, network, request);
}

template <const Network& Where, class Request>
SocialConnectResponseDTO Relink(Call& call, const Request& request) {
    CheckCredentials(call.Visit, request);
    Store& store = call.Visit.Realm.Storage;
    const Network& network = NetworkOfAccount(Where, request.SocialId);
    if (auto owner = FindOtherOwner(call, AccountOf(network, request.SocialId))) {
        // The other player needs a second account, or he could never log in again.
        if (store.CountAccounts(owner->Profile.Player->Id) < 2)
            throw Conflict(call, ApiErrorCode::CannotDisconnectSocialAccount, owner->Profile);
        if (call.Profile.RelinksCount >= call.Visit.Realm.Document->SocialConfig->MaxRelinksCount)
            throw Refusal(ApiErrorCode::SocialAccountRelinkLimitExceeded);
        ++call.Profile.RelinksCount;
        Disconnect(*owner->Profile.Player, network);
        call.Visit.Realm.Profiles.Save(std::move(*owner));
    }
    return LinkAccount(call, network, request);
}

const EndpointTable table = {
    Row("POST", "/api/account/facebook/login", LogInSocially<facebook, OAuthLoginRequestDTO>),
    Row("POST", "/api/account/vk/login", LogInSocially<vk, OAuthLoginRequestDTO>),
    Row("POST", "/api/account/gamecenter/login", LogInSocially<gameCenter, GameCenterLoginRequestDTO>),
    Row("POST", "/api/account/google/login", LogInSocially<google, OAuthLoginRequestDTO>),
    Row("POST", "/api/account/facebook/connect", Connect<facebook, OAuthConnectRequestDTO>),
    Row("POST", "/api/account/vk/connect", Connect<vk, OAuthConnectRequestDTO>),
    Row("POST", "/api/account/gamecenter/connect", Connect<gameCenter, GameCenterConnectRequestDTO>),
    Row("POST", "/api/account/google/connect", Connect<google, OAuthConnectRequestDTO>),
    Row("POST", "/api/account/facebook/relink", Relink<facebook, OAuthConnectRequestDTO>),
    Row("POST", "/api/account/vk/relink", Relink<vk, OAuthConnectRequestDTO>),
    Row("POST", "/api/account/gamecenter/relink", Relink<gameCenter, GameCenterConnectRequestDTO>),
    Row("POST", "/api/account/google/relink", Relink<google, OAuthConnectRequestDTO>),
};

}  // namespace

}  // namespace kestrova::local_server
