// What strangers may send to a server, beyond what the game does.
#include "foundation/gzip.h"
#include "local_server/socket_server.h"
#include "networking/dto/social_dto.h"
#include "tests/local_server/direct_client.h"
#include "tests/local_server/stored_player.h"

#include <gmock/gmock.h>
#include <httplib.h>

namespace kestrova::local_server {
namespace {

using namespace networking;

TEST(LocalServerAttacks, ARequestThatWouldFillTheMemoryIsRefused) {
    Server server({.Document = DirectClient::Document()});
    const SocketServer sockets(server);
    httplib::Client client(sockets.Url());
    const auto ask = [&](const char* method, const httplib::Headers& headers, const std::string& body = {}) {
        httplib::Request request;
        request.method = method;
        request.path = "/people/1.png";
        request.headers = headers;
        request.body = body;
        const httplib::Result answer = client.send(request);
        return answer ? answer->status : 0;
    };
    EXPECT_EQ(ask("GET", {}), 200);
    EXPECT_EQ(ask("GET", {{"Range", "bytes=0-"}}), 206);
    EXPECT_EQ(ask("GET", {{"Range", "bytes=0-,0-"}}), 416) << "the picture twice";
    const std::string bomb = GzipCompress(std::string(16 << 20, ' '));
    for (const char* const method : {"DELETE", "PATCH"})
        EXPECT_EQ(ask(method, {{"Content-Encoding", "gzip"}}, bomb), 405) << method;
}

TEST(LocalServerAttacks, RequestsThatCannotBeReadDoNotFillTheLog) {
    Server server({.Document = DirectClient::Document(), .IsStandalone = true});
    testing::internal::CaptureStderr();
    server.Handle({.Verb = "POST", .Path = "/api/account/device/login", .Body = std::string(1'000'000, '[')});
    EXPECT_LT(testing::internal::GetCapturedStderr().size(), 3'000u);
}

/// Otherwise a proxy sends the next player's request over it, and the server takes the rest of the body for a request.
TEST(LocalServerAttacks, AConnectionWhoseBodyWasNotReadIsNotUsedAgain) {
    Server server({.Document = DirectClient::Document()});
    const SocketServer sockets(server);
    httplib::Client client(sockets.Url());
    client.set_keep_alive(true);
    const std::string huge = GzipCompress(std::string(64 << 20, ' '));
    const httplib::Result answer = client.Post("/", {{"Content-Encoding", "gzip"}}, huge, "text/plain");
    ASSERT_TRUE(answer);
    EXPECT_EQ(answer->get_header_value("Connection"), "close");
}

TEST(LocalServerAttacks, TextsThatNoGameSendsAreNotStored) {
    DirectClient visitor;
    const std::string huge(201, 'x'), longest(200, 'x');
    const auto codes = [&](const std::string& text) {
        RegisterRequestDTO device, country;
        device.ArmyName = country.ArmyName = "Bravo";
        device.DeviceId = text;
        country.DeviceId = "second";
        country.Country = text;
        OAuthConnectRequestDTO friends;
        friends.SocialId = "Facebook-player";
        friends.ClientAccessToken = "Facebook-token";
        friends.Friends = {text};
        const std::string registration = "/api/account/device/register";
        const Answer cleaned = visitor.Host.Handle(
            {.Verb = "PUT", .Path = "/api/players/strongbox/clean", .Token = visitor.Token, .Id = text});
        return std::vector{visitor.ErrorCodeOf("POST", registration, ToJson(device)),
                           visitor.ErrorCodeOf("POST", registration, ToJson(country)),
                           visitor.ErrorCodeOf("POST", "/api/account/facebook/connect", ToJson(friends)),
                           cleaned.Status};
    };
    EXPECT_THAT(codes(huge), testing::ElementsAre(102, 100, 113, 409));
    EXPECT_THAT(codes(longest), testing::ElementsAre(0, 0, 0, 200));
}

TEST(LocalServerAttacks, APlayerWhoseProfileGrowsWithoutEndIsStoppedButNotAtHome) {
    const auto ask = [](bool isStandalone, std::size_t letters) {
        DirectClient visitor(StartPreset::Late, DirectClient::Document(), isStandalone);
        EditProfile(visitor.Host, [&](ServerProfile& profile) {
            const Ref<TextNotificationDTO> letter = New<TextNotificationDTO>();
            profile.Inbox.assign(letters, letter);
        });
        return visitor.Ask("PUT", "/api/players/strongbox/clean").Status;
    };
    EXPECT_EQ(ask(true, 1'000), 200);
    EXPECT_EQ(ask(true, 20'000), 409);
    EXPECT_EQ(ask(false, 20'000), 200);
}

TEST(LocalServerAttacks, APublicServerRefusesSharedAccountsAndTestBattles) {
    for (const bool isPublic : {false, true}) {
        Server server({.Document = DirectClient::Document(), .IsStandalone = isPublic});
        std::string token;
        const auto ask = [&](const std::string& path, const auto& request) {
            return server.Handle({.Verb = "POST", .Path = path, .Token = token, .Body = ToJson(request)});
        };
        RegisterRequestDTO player;
        player.DeviceId = "device";
        player.ArmyName = "Alpha";
        token =
            FromJson<ResponseOk<RegistrationResponseDTO>>(ask("/api/account/device/register", player).Body)
                .Content.Player->AuthToken;
        OAuthLoginRequestDTO account;
        account.SocialId = "Facebook-player";
        account.ClientAccessToken = "Facebook-token";
        for (const char* const action : {"connect", "relink", "login"})
            EXPECT_EQ(ask(std::string("/api/account/facebook/") + action, account).Status,
                      isPublic ? 409 : 200)
                << action;
        EXPECT_EQ(server.Handle({.Verb = "GET", .Path = "/api/tests/battle/random"}).Status,
                  isPublic ? 500 : 200);
    }
}

}  // namespace
}  // namespace kestrova::local_server
