#include "networking/rest_client.h"

#include "foundation/gzip.h"
#include "foundation/server_time.h"
#include "networking/component_container.h"
#include "networking/components/army_component.h"
#include "networking/components/shop_component.h"
#include "networking/game_operation.h"
#include "networking/server_discovery.h"
#include "tests/engine/core_fixture.h"
#include "tests/networking/settle.h"
#include "tests/platform/scripted_http.h"

#include <gmock/gmock.h>

#include <thread>

namespace kestrova::networking {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// Records the error messages that the player would see.
struct Failures : IKestrovaOperationsFailureHandler {
    void HandleInternalServerError() override { Story += "internal "; }
    void HandleServiceUnavailable(const std::shared_ptr<Operation>& operation,
                                  const ResponseError*) override {
        Story += "unavailable ";
        Unavailable = operation;
    }
    void HandleInvalidResponseDataFormat() override { Story += "invalid "; }
    void HandleNewClientVersionIsAvailable() override {
        Story += "update ";
        Client->BeginLogin();
    }
    void HandleUnauthorizedError() override { Story += "unauthorized "; }
    void SendAfterLogin(std::function<void()> send) override { Waiting.push_back(std::move(send)); }
    void HandleUnkownApiError() override {
        Story += "unknown ";
        Client->BeginLogin();
    }
    RestClient* Client = nullptr;
    std::string Story;
    std::shared_ptr<Operation> Unavailable;
    std::vector<std::function<void()>> Waiting;  // for the next login
};

class RestClientTest : public CoreTest {
protected:
    RestClientTest() {
        Handler.Client = &Client;
        Client.HandleLostConnection = [this](const std::shared_ptr<Operation>& operation) {
            Lost.push_back(operation);
        };
    }
    ~RestClientTest() override { ServerTime::UpdateServerDeltaTime(UtcNow(), {}); }

    std::shared_ptr<IAsyncOperation<int>> Ask(const std::string& path, std::string body = {}) {
        auto operation = MakeOperation<int>(
            Server, RequestType::POST, path, [](int content) { return content * 2; }, body);
        links_ += operation->Succeeded.Connect([this](int result) { Results.push_back(result); });
        return operation;
    }
    /// Runs frames until all answers have been parsed, which happens on another thread.
    void Settle() {
        SettleAnswers(Client, Http, [this](double step) { Step(step); });
    }
    static std::string Ok(int content) {
        return R"({"ServerTime":"2026-01-01T12:00:10Z","Content":)" + std::to_string(content) + "}";
    }

    platform::ScriptedHttp Http;
    RestClient Client{Http};
    Failures Handler;
    ServerAccess Server{
        .Client = Client, .FailureHandler = Handler, .ClientVersion = "1.2", .ServerUrl = "http://game"};
    std::vector<int> Results;
    std::vector<std::shared_ptr<Operation>> Lost;

private:
    Connection links_;
};

TEST_F(RestClientTest, RequestsLeaveOneAfterTheOther) {
    Server.AuthToken = "secret";
    Ask("/a")->Send(), Ask("/b")->Send();
    EXPECT_EQ(Http.Requests.size(), 0u) << "never inside Send";
    Settle();
    ASSERT_EQ(Http.Requests.size(), 1u);
    std::vector<std::string> headers;
    for (const Header& each : Http.Requests[0].Headers) headers.push_back(each.Name + ":" + each.Value);
    EXPECT_THAT(headers, ElementsAre("ClientVersion:1.2", "ApiVersion:1",
                                     "Content-Type:application/json; charset=utf-8",
                                     "Authorization:Bearer secret", testing::StartsWith("Request-Id:")));
    Http.Answer(200, Ok(21));
    Settle();
    EXPECT_THAT(Results, ElementsAre(42));
    EXPECT_EQ(Http.Requests.back().Url, "http://game/b");
    EXPECT_THAT(Log, testing::Contains(HasSubstr(" operation response.")));
}

TEST_F(RestClientTest, TheLogDescribesARequestAndItsAnswer) {
    ShopComponent shop(Server);
    const auto purchase = shop.BuyResource(50, ResourceType::Cash);
    purchase->Send();
    Settle();
    Http.Answer(200, R"({"ServerTime":"2026-01-01T12:00:10Z","Content":
                         {"Balance":{"Real":5,"Virtual":1200},"SkillPoints":3,"SoldierXP":9}})");
    Settle();
    EXPECT_THAT(Log, testing::Contains(HasSubstr("Create BUY RESOURCE operation. Buy 50 of Cash.")));
    EXPECT_THAT(Log, testing::Contains(HasSubstr("Process PLAYER BUY RESOURCE operation response. Money: "
                                                 "5, 1200, SkillPoints: 3, SoldierExperience: 9.")));
}

TEST_F(RestClientTest, TheQueueRefusesARequestWhenTwentyAreWaiting) {
    Ask("/first")->Send();
    Step();
    for (int i = 0; i < 20; ++i) EXPECT_TRUE(Ask("/more")->Send());
    EXPECT_FALSE(Ask("/toomuch")->Send());
}

TEST_F(RestClientTest, AnErrorReachesItsHandlerAndClearsTheQueue) {
    struct Case {
        int Status;
        std::string Body, Story;
    };
    for (const auto& [status, body, story] :
         {Case{409, R"({"Code":70,"Message":"Poor"})", "unknown "}, Case{409, R"({"Code":104})", "update "},
          Case{500, R"({"Code":0})", "internal "}, Case{500, "<HTML></HTML>", "internal "},
          Case{502, "<html></HTML>", "invalid "}, Case{401, "", "unauthorized "},
          Case{404, R"({"Code":5})", "invalid "}, Case{502, R"({"message":"bad gateway"})", "invalid "},
          Case{404, "rubbish", "invalid "}, Case{200, "rubbish", "invalid "}, Case{200, "{}", "invalid "},
          Case{503, "", "unavailable "}}) {
        Handler.Story.clear();
        Ask("/a")->Send(), Ask("/b")->Send();
        Step();
        Http.Answer(status, body);
        Settle();
        EXPECT_EQ(Handler.Story, story) << status << body;
        EXPECT_THAT(Results, IsEmpty());
        EXPECT_EQ(Http.Waiting(), status == 200 ? 1u : 0u);
        if (Http.Waiting()) Http.Answer(409, "{}");
        Client.ClearOperationsQueue();
    }
}

TEST_F(RestClientTest, ALostConnectionOrABusyServerPausesUntilTheRetry) {
    for (const bool isBusy : {false, true}) {
        Results.clear();
        Http.Requests.clear();
        Ask("/a")->Send(), Ask("/b")->Send();
        Step();
        if (isBusy) Http.Answer(503, "");
        else Http.Answer({.End = platform::HttpEnd::TimedOut, .Problem = "late"});
        Settle();
        if (!isBusy) EXPECT_THAT(Log, testing::Contains(HasSubstr("No answer from http://game/a: late")));
        EXPECT_EQ(Http.Requests.size(), 1u);
        Client.ForceSendRequest(isBusy ? Handler.Unavailable : Lost.at(0));
        Http.Answer(200, Ok(1));
        Settle();
        EXPECT_THAT(Results, ElementsAre(2));
        EXPECT_EQ(Http.Requests.back().Url, "http://game/b");
        Http.Answer(200, Ok(1));
        Settle();
    }
}

TEST_F(RestClientTest, ARequestIsOverWhenItAndAllBeforeItAreAnsweredOrDropped) {
    const auto twice = Ask("/a");
    EXPECT_TRUE(Client.AreDoneUpTo(Client.NewestRequest())) << "nothing was asked";
    twice->Send(), twice->Send();
    const std::uint64_t awaited = Client.NewestRequest();
    Ask("/later")->Send();
    Settle();
    Http.Answer(200, Ok(1));
    Settle();
    EXPECT_FALSE(Client.AreDoneUpTo(awaited)) << "it was sent twice";
    Http.Answer(500, "{}");  // drops the waiting requests
    EXPECT_TRUE(Client.AreDoneUpTo(Client.NewestRequest()));
    twice->Send();
    Settle();
    Http.Answer(503, "");
    Settle();
    EXPECT_TRUE(Client.AreDoneUpTo(awaited));
    Client.ForceSendRequest(Handler.Unavailable);
    EXPECT_FALSE(Client.AreDoneUpTo(Client.NewestRequest()));
    Http.Answer(200, Ok(1));
    Settle();
    EXPECT_TRUE(Client.AreDoneUpTo(Client.NewestRequest()));
}

TEST_F(RestClientTest, RequestsAreCalledLikeTheFunctionThatMakesThem) {
    SoldierComponent soldiers(Server);
    soldiers.LevelUpSoldierSkill(1, 2)->Send(), soldiers.CompleteSoldierHealing(3)->Send();
    ArmyComponent(Server).SellSoldier(4)->Send();
    Log.clear();
    for (int i = 0; i < 3; ++i) {
        Step();
        Http.Answer({.End = platform::HttpEnd::Error});
        Http.Requests.clear();
        Client.ForceSendRequest(Lost.back());
        Http.Answer(200, "rubbish");
        Settle();
    }
    std::vector<std::string> names;
    for (const auto& each : Lost) names.push_back(each->Name());
    EXPECT_THAT(names, ElementsAre("LevelUpSoldierSkill", "CompleteSoldierHealing", "SellSoldier"));
}

TEST_F(RestClientTest, AnswersToAnEarlierLoginAreDropped) {
    Ask("/old")->Send();
    Step();
    Client.BeginLogin();
    Ask("/new")->Send();
    Step();
    Http.Answer(409, R"({"Code":70})");
    Settle();
    EXPECT_EQ(Handler.Story, "");
    Http.Answer(200, Ok(3));
    Settle();
    EXPECT_THAT(Results, ElementsAre(6));
}

/// The server recognises a repeated request by its Request-Id. The answer to the first one may still arrive, and is
/// ignored.
TEST_F(RestClientTest, TheClaimForAVideoIsRepeatedAfterALoginWithItsOldId) {
    AdWatchingRewardComponent(Server).ReceiveVipSubscriptionReward(0)->Send();
    Ask("/other")->Send();
    Step();
    Client.BeginLogin();
    ASSERT_EQ(Handler.Waiting.size(), 1u);
    Handler.Waiting[0]();
    Step();
    ASSERT_EQ(Http.Requests.size(), 2u);
    const auto idOf = [](const platform::HttpRequest& request) {
        return std::ranges::find(request.Headers, "Request-Id", &Header::Name)->Value;
    };
    EXPECT_EQ(idOf(Http.Requests[0]), idOf(Http.Requests[1]));
    Http.Answer(409, R"({"Code":70})");
    EXPECT_EQ(Handler.Story, "");
    Http.Answer(409, R"({"Code":70})");
    EXPECT_EQ(Handler.Story, "unknown ");
}

TEST_F(RestClientTest, TheClaimForAVideoBehindARefusedRequestIsSentAfterTheLogin) {
    Ask("/refused")->Send();
    AdWatchingRewardComponent(Server).ReceiveVipSubscriptionReward(0)->Send();
    Step();
    Http.Answer(409, R"({"Code":70})");
    EXPECT_EQ(Handler.Waiting.size(), 1u);
}

TEST_F(RestClientTest, LargeBodiesAreCompressed) {
    Client.CompressRequestContentSizeThreshold = 100;
    for (const std::size_t size : {100u, 101u}) {
        const std::string body(size, 'x');
        Ask("/a", body)->Send();
        Step();
        const platform::HttpRequest& request = Http.Requests.back();
        const bool isPacked = size > 100;
        EXPECT_EQ(request.Headers.back().Name == "Content-Encoding", isPacked);
        EXPECT_EQ(isPacked ? GzipDecompress(request.Body) : request.Body, body);
        Http.Answer(200, Ok(0));
        Settle();
    }
    EXPECT_THROW(GzipDecompress("no gzip"), FormatError);
    EXPECT_THROW(GzipDecompress(GzipCompress(std::string(1000, 'x')), 100), FormatError);
}

TEST_F(RestClientTest, AReceiverThatThrowsDoesNotStopTheQueue) {
    const auto operation = Ask("/a");
    const Connection link = operation->Succeeded.Connect([] { throw InvalidOperationError("No place."); });
    operation->Send();
    Ask("/b")->Send();
    Step();
    Http.Answer(200, Ok(1));
    Settle();
    EXPECT_EQ(Http.Requests.size(), 2u);
    EXPECT_EQ(Handler.Story, "internal ") << "the player does not wait for ever";
}

TEST_F(RestClientTest, AnAnswerWithoutContentIsAnError) {
    const auto operation = MakeOperation<Envelope>(Server, RequestType::POST, "/a", [](const Envelope&) {
        ADD_FAILURE() << "an empty record";
        return 0;
    });
    operation->Send();
    Step();
    Http.Answer(200, R"({"ServerTime":"2026-01-01T12:00:10Z","Content":null})");
    Settle();
    EXPECT_EQ(Handler.Story, "invalid ");
    EXPECT_THAT(Log,
                testing::Contains(HasSubstr("No answer from http://game/a: The answer has no content.")));
}

TEST_F(RestClientTest, EachAnswerUpdatesTheServersTimeAndNewOffersAreRequested) {
    ManualClock clock(DateTime::Of(2026, 1, 1, 12));
    int synchronizations = 0;
    Server.SynchronizeOffers = [&] { ++synchronizations; };
    Ask("/a")->Send();
    Step();
    clock.Now = clock.Now + TimeSpan::Seconds(2);
    Http.Answer(200, R"({"ServerTime":"2026-01-01T12:00:12Z","HasNewOffers":true,"Content":1})");
    Settle();
    EXPECT_EQ(ServerTime::UtcNow() - UtcNow(), TimeSpan::Seconds(10));
    EXPECT_EQ(synchronizations, 1);
}

/// Otherwise a battle's countdown would jump with each slow answer.
TEST_F(RestClientTest, ASlowAnswerChangesTheServersTimeAsLittleAsPossible) {
    ManualClock clock(DateTime::Of(2026, 1, 1, 12));
    const auto difference = [&](int ahead, int there, int back) {
        Ask("/a")->Send();
        Step();
        clock.Now = clock.Now + TimeSpan::Seconds(there);
        const std::string told = ToText(clock.Now + TimeSpan::Seconds(ahead));
        clock.Now = clock.Now + TimeSpan::Seconds(back);
        Http.Answer(200, R"({"ServerTime":")" + told + R"(","Content":1})");
        Settle();
        return int((ServerTime::UtcNow() - UtcNow()).TotalSeconds());
    };
    EXPECT_EQ(difference(0, 0, 15), 0) << "the first answer of all, to a device that is right";
    EXPECT_EQ(difference(0, 15, 0), 0);
    constexpr int hours = 3600;
    for (const int ahead : {-5 * hours, 3 * hours, 0}) {
        SCOPED_TRACE(ahead);
        EXPECT_NEAR(difference(ahead, 5, 5), ahead, 5);
        EXPECT_EQ(difference(ahead, 0, 0), ahead);
        for (int i = 0; i < 3; ++i) {
            EXPECT_EQ(difference(ahead, 0, 15), ahead);
            EXPECT_EQ(difference(ahead, 15, 0), ahead);
        }
    }
}

TEST_F(RestClientTest, CredentialsStayOutOfTheLog) {
    Ask("/a", R"({"AuthToken":"secret1"})")->Send();
    Step();
    Http.Answer(200, R"({"ServerTime":"2026-01-01T12:00:12Z","Content":1,"ClientAccessToken":"secret2"})");
    Settle();
    ASSERT_THAT(Log, testing::Not(IsEmpty()));
    for (const std::string& line : Log) EXPECT_THAT(line, testing::Not(HasSubstr("secret")));
}

TEST_F(RestClientTest, TheLogNamesAddressAndStatusOfAForeignAnswer) {
    const auto hasLogged = [&](const std::string& line) {
        return std::ranges::any_of(Log, [&](const std::string& each) { return each.ends_with(line); });
    };
    Server.AuthToken = "secret";
    for (const int status : {302, 404, 429, 502}) {
        Ask("/a?key=secret")->Send();
        Settle();
        Http.Answer(status, "<html></html>");
        Settle();
        EXPECT_TRUE(hasLogged(Format("No answer from http://game/a: HTTP status {0}", status)));
    }
    EXPECT_EQ(Handler.Story, "invalid invalid invalid invalid ");
    const auto discovery = GetServerUrl(Client, Handler, "http://find", "1.2.3", "a b");
    discovery->Send();
    Settle();
    Http.Answer(404, "");
    Settle();
    EXPECT_TRUE(hasLogged("No answer from http://find/services/serverurl/1.2.3: HTTP status 404"));
}

TEST_F(RestClientTest, TheServersUrlIsRequestedForTheClientsVersion) {
    const auto operation = GetServerUrl(Client, Handler, "http://find", "1.2.3", "a b");
    std::string uri;
    const Connection link = operation->Succeeded.Connect([&](const ServerUrlData& data) { uri = data.Uri; });
    operation->Send();
    Step();
    EXPECT_EQ(Http.Requests[0].Url,
              "http://find/services/serverurl/1.2.3?checkProduction=true&deviceId=a%20b");
    EXPECT_THAT(Http.Requests[0].Headers, IsEmpty());
    Http.Answer(200, R"({"Uri":"http://game","AdvertisingProviderType":1})");
    Settle();
    EXPECT_EQ(uri, "http://game");
    operation->Send();
    Step();
    Http.Answer(409, "");
    EXPECT_EQ(Handler.Story, "update ");
}

/// The game appends the path of each request to this address. With "?" or "#", the answer would choose the whole
/// address instead, for example one that restarts a router in the player's network.
TEST_F(RestClientTest, TheServersUrlIsOnlyHostPortAndPath) {
    const auto isTaken = [&](const std::string& uri) {
        const auto operation = GetServerUrl(Client, Handler, "http://find", "1.2.3", "a");
        bool isTaken = false;
        const Connection link = operation->Succeeded.Connect([&] { isTaken = true; });
        operation->Send();
        Step();
        Http.Answer(200, ToJson(ServerUrlData{.Uri = uri}));
        Settle();
        return isTaken;
    };
    for (const char* uri : {"https://game.example", "http://game_1:8080/v2/~me", "http://[::1]:80"})
        EXPECT_TRUE(isTaken(uri)) << uri;
    for (const char* uri :
         {"", "http://a/restart?now=1&rest=", "http://a/restart#", "http://admin:admin@a", "http://a/x y",
          "http://a/\r\nHost: b", "http://a/%3F", "http://a\\b", "file:///etc", "a"})
        EXPECT_FALSE(isTaken(uri)) << uri;
}

TEST(ComponentContainer, ComponentsAreFoundByTypeAndKey) {
    struct IService {
        int Number;
    };
    ComponentContainer components;
    components.RegisterComponent(std::make_shared<IService>(1), "DEVICE");
    EXPECT_EQ(components.Get<IService>("DEVICE").Number, 1);
    EXPECT_THROW(components.Get<IService>(), InvalidComponentException);
    EXPECT_THROW(components.Get<IService>("device"), InvalidComponentException);
}

TEST(MakePath, EscapesItsArguments) {
    EXPECT_EQ(MakePath("/a/{0}/{1}/{2}/{3}", 7, false, "x/../y?z", RequestType::PUT).Text,
              "/a/7/False/x%2F..%2Fy%3Fz/2");
}

}  // namespace
}  // namespace kestrova::networking
