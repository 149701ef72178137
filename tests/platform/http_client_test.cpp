#include "platform/http_client.h"

#include "foundation/device_clock.h"
#include "foundation/gzip.h"
#include "foundation/json/json.h"
#include "platform/log/datadog_log_writer.h"
#include "tests/engine/core_fixture.h"
#include "tests/environment.h"
#include "tests/temp_folder.h"

#include <httplib.h>

#include <future>
#include <thread>

namespace kestrova::platform {
namespace {

constexpr std::chrono::minutes timeout(1);  // long enough for a busy machine

/// An HTTP server and a client that calls it.
class HttpClientTest : public CoreTest {
protected:
    HttpClientTest() {
        port_ = Server.bind_to_any_port("127.0.0.1");
        thread_ = std::thread([this] { Server.listen_after_bind(); });
        while (!Server.is_running()) std::this_thread::yield();
    }
    ~HttpClientTest() override {
        Client.reset();  // open connections would delay the server's end by seconds
        Server.stop();
        thread_.join();
    }

    std::string Address() const { return "http://127.0.0.1:" + std::to_string(port_); }
    HttpAnswer Ask(HttpRequest request) {
        if (request.Url.starts_with("/")) request.Url = Address() + request.Url;
        std::optional<HttpAnswer> answer;
        Client->Send(std::move(request), [&](const HttpAnswer& each) { answer = each; });
        EXPECT_FALSE(answer) << "never inside the call";
        const auto end = std::chrono::steady_clock::now() + timeout;
        while (!answer && std::chrono::steady_clock::now() < end) {
            Game.RunFrame(0.01);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return answer.value_or(HttpAnswer{.End = HttpEnd::Aborted, .Problem = "No answer came."});
    }

    httplib::Server Server;
    std::unique_ptr<IHttpClient> Client = MakeHttpClient();

private:
    int port_ = 0;
    std::thread thread_;
};

TEST_F(HttpClientTest, SendsVerbHeadersAndBodyAsTheyAre) {
    const auto echo = [](const httplib::Request& request, httplib::Response& answer) {
        answer.status = 409;
        answer.set_content(request.method + "|" + request.get_header_value("First") + "|" +
                               request.get_header_value("Content-Length") + "|" + request.body + "|" +
                               std::to_string(request.has_header("Expect")),
                           "text/plain");
    };
    Server.Put("/echo", echo);
    Server.Post("/echo", echo);
    const std::string body = std::string("half\0whole", 10);
    const HttpAnswer put = Ask({.Verb = "PUT", .Url = "/echo", .Headers = {{"First", "1"}}, .Body = body});
    EXPECT_EQ(put.End, HttpEnd::Finished);
    EXPECT_EQ(put.Status, 409);
    EXPECT_EQ(put.Body, "PUT|1|10|" + body + "|0");
    EXPECT_EQ(Ask({.Verb = "POST", .Url = "/echo"}).Body, "POST||0||0") << "no body says its length, too";
}

/// The next frame may take seconds, after which the server has closed the connection.
TEST_F(HttpClientTest, ARequestLeavesBeforeTheNextFrame) {
    const auto arrived = std::make_shared<std::promise<void>>();
    Server.Get("/", [=](const httplib::Request&, httplib::Response&) { arrived->set_value(); });
    Client->Send({.Url = Address()}, [](const HttpAnswer&) {});
    EXPECT_EQ(arrived->get_future().wait_for(timeout), std::future_status::ready);
}

TEST_F(HttpClientTest, ReportsTimeoutsAndRefusedConnections) {
    Server.Get("/slow", [](const httplib::Request&, httplib::Response&) {
        std::this_thread::sleep_for(std::chrono::milliseconds(400));
    });
    EXPECT_EQ(Ask({.Url = "/slow", .TotalSeconds = 0.1}).End, HttpEnd::TimedOut);
    const HttpAnswer refused = Ask({.Url = "http://127.0.0.1:1/"});
    EXPECT_EQ(refused.End, HttpEnd::Error);
    EXPECT_FALSE(refused.Problem.empty());
}

/// The client only sees that the next frame lasts as long as the sleep.
TEST_F(HttpClientTest, AfterTheDeviceWasAsleepRequestsAreSentAgainWithNewConnections) {
    std::promise<void> end;
    std::atomic<int> count = 0;
    const auto echo = [](const httplib::Request& request, httplib::Response& answer) {
        answer.set_content(request.body, "text/plain");
    };
    Server.Post("/silent", [&, over = end.get_future().share()](const auto& request, auto& answer) {
        if (++count == 1) over.wait();
        echo(request, answer);
    });
    Server.Post("/broken", [&](const auto& request, auto& answer) {
        if (++count > 1) return echo(request, answer);
        answer.set_content_provider(100, "text/plain", [](std::size_t, std::size_t, httplib::DataSink& sink) {
            sink.write("half", 4);
            return false;
        });
    });
    Server.Get("/port", [](const httplib::Request& request, httplib::Response& answer) {
        answer.set_content(std::to_string(request.remote_port), "text/plain");
    });
    const std::string port = Ask({.Url = "/port"}).Body;
    EXPECT_EQ(Ask({.Url = "/port"}).Body, port) << "the connection is used again";
    for (const char* const path : {"/silent", "/broken"}) {
        count = 0;
        std::optional<HttpAnswer> lost;
        Client->Send({.Verb = "POST", .Url = Address() + path, .Body = "order"},
                     [&](const HttpAnswer& answer) { lost = answer; });
        while (!count) std::this_thread::yield();
        std::this_thread::sleep_for(std::chrono::milliseconds(50));  // the broken answer arrives
        Step(3600);
        EXPECT_FALSE(lost) << path;
        EXPECT_NE(Ask({.Url = "/port"}).Body, port);
        const auto latest = std::chrono::steady_clock::now() + timeout;
        while (!lost && std::chrono::steady_clock::now() < latest) Step(0.01);
        ASSERT_TRUE(lost) << path;
        EXPECT_EQ(lost->Body, "order") << lost->Problem;
    }
    count = 0;
    Client->Send({.Verb = "POST", .Url = Address() + "/silent", .IsNeeded = [] { return false; }},
                 [](const HttpAnswer&) { ADD_FAILURE() << "a login has dropped the request"; });
    while (!count) std::this_thread::yield();
    Step(3600);
    Ask({.Url = "/port"});
    EXPECT_EQ(count, 1);
    end.set_value();
}

TEST_F(HttpClientTest, AnAnswerThatUnpacksToAHugeSizeIsAnError) {
    Server.Get("/huge", [](const httplib::Request&, httplib::Response& answer) {
        answer.set_header("Content-Encoding", "gzip");
        answer.set_content(GzipCompress(std::string(33 << 20, ' ')), "text/plain");
    });
    const HttpAnswer answer = Ask({.Url = "/huge"});
    EXPECT_EQ(answer.End, HttpEnd::Error);
    EXPECT_TRUE(answer.Body.empty());
}

TEST_F(HttpClientTest, OnlyOtherMachinesAreReachedThroughTheProxy) {
    Server.Get(".*", [](const httplib::Request& request, httplib::Response& answer) {
        answer.set_content(request.target, "text/plain");
    });
    const Environment proxy({{"http_proxy", Address()}, {"no_proxy", "elsewhere.example"}});
    EXPECT_EQ(Ask({.Url = "/here"}).Body, "/here");
    const std::string port = Address().substr(Address().rfind(':'));
    EXPECT_EQ(Ask({.Url = "http://localhost" + port + "/here"}).Body, "/here");
    EXPECT_EQ(Ask({.Url = "http://game.example/there"}).Body, "http://game.example/there");
    for (const char* const exceptions : {"game.example,0.0.0.0", "*"}) {
        const Environment own({{"no_proxy", exceptions}});
        EXPECT_EQ(Ask({.Url = "http://0.0.0.0" + port + "/own"}).Body, "/own") << exceptions;
    }
}

TEST_F(HttpClientTest, RedirectsAreFollowedOnlyOnRequestAndOnlyToWebServers) {
    const std::string other = "http://localhost" + Address().substr(Address().rfind(':'));  // another name
    const std::map<std::string, std::string> ways{{"/moved", other + "/new"},
                                                  {"/file", "file:///etc/hostname"},
                                                  {"/ftp", "ftp://127.0.0.1:1/"},
                                                  {"/circle", "/circle"}};
    for (const auto& [from, to] : ways)
        Server.Get(from,
                   [to](const httplib::Request&, httplib::Response& answer) { answer.set_redirect(to); });
    Server.Get("/new", [](const httplib::Request& request, httplib::Response& answer) {
        answer.set_content("new " + request.get_header_value("Authorization"), "text/plain");
    });
    const auto follow = [&](const std::string& url) {
        return Ask({.Url = url, .Headers = {{"Authorization", "secret"}}, .FollowsRedirects = true});
    };
    EXPECT_EQ(Ask({.Url = "/moved"}).Status, 302);
    EXPECT_EQ(follow("/moved").Body, "new ") << "another server must not see the login";
    for (const char* const wrong : {"/file", "/ftp", "/circle"})
        EXPECT_EQ(follow(wrong).End, HttpEnd::Error) << wrong;
}

TEST_F(HttpClientTest, TheLogWriterSendsItsBatches) {
    std::mutex guard;  // two batches may arrive at the same time
    std::vector<std::size_t> batches;
    Server.Post("/v1/input/k/ey", [&](const httplib::Request& request, httplib::Response&) {
        EXPECT_EQ(request.get_header_value("Content-Type"), "application/json;charset=UTF-8");
        const std::lock_guard lock(guard);
        batches.push_back(FromJson<std::vector<RawJson>>(request.body).size());
    });
    const TempFolder folder;
    const Files files(folder.Path);
    DatadogLogWriter writer({.Host = Address(), .ApiKey = "k/ey", .ClientVersion = "1"}, files, *Client);
    for (int i = 0; i < 7; ++i) {
        LogObject log(UtcNow(), LogLevel::Errors, "Problem " + std::to_string(i));
        log.AddDataObject("clientVersion", "1");
        writer.WriteLog(log);
    }
    const auto end = std::chrono::steady_clock::now() + timeout;
    const auto isThrough = [&] {
        const std::lock_guard lock(guard);
        return batches.size() == 2;
    };
    while (!isThrough() && std::chrono::steady_clock::now() < end) {
        Game.RunFrame(0.1);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    const std::lock_guard lock(guard);
    std::ranges::sort(batches);
    EXPECT_EQ(batches, (std::vector<std::size_t>{2, 5}));
}

TEST_F(HttpClientTest, RefusesFileUrlsAndLineBreaksInHeaders) {
    EXPECT_THROW(Client->Send({.Url = "file:///etc/passwd"}, {}), ArgumentError);
    EXPECT_THROW(Client->Send({.Url = "http://127.0.0.1/", .Headers = {{"A", "1\r\nB: 2"}}}, {}),
                 ArgumentError);
}

}  // namespace
}  // namespace kestrova::platform
