#pragma once

#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "foundation/json/json.h"
#include "foundation/server_time.h"
#include "model/player/player.h"
#include "networking/component_container.h"
#include "networking/components/register_components.h"
#include "networking/dto/response_ok.h"
#include "networking/mapping/entities_dto_mapper.h"
#include "networking/rest_client.h"
#include "platform/platform.h"
#include "tests/engine/core_fixture.h"
#include "tests/networking/settle.h"
#include "tests/networking/wire_player.h"
#include "tests/platform/scripted_http.h"
#include "tests/temp_folder.h"

#include <thread>

namespace kestrova::model {

/// A player whose server sends the answers that the test states.
class PlayerTest : public CoreTest {
protected:
    PlayerTest() {
        ServerTime::UpdateServerDeltaTime(UtcNow(), {});  // an earlier test may have set a time difference
        static const Ref<configuration::ClientConfig> document = configuration::ReadAuthoredDocument();
        configuration::ClientConfig::SetCurrent(document);
        networking::RegisterComponents(Components, Server);
        Missions = std::make_unique<MissionStorageContainer>(Components.Get<networking::LadderComponent>());
        Missions->LoadConfiguration();
        Server.StoreMissions = [this](const networking::PlayerDTO& dto) { Missions->Receive(dto); };
        Player = std::make_unique<model::Player>(PlayerServices{.Components = Components,
                                                                .Authorization = Authorization,
                                                                .MissionStorages = *Missions,
                                                                .Metronome = Metronome});
    }

    ~PlayerTest() override {
        const ManualClock clock;  // holds the time: between two calls of UtcNow a difference would remain
        ServerTime::UpdateServerDeltaTime(UtcNow(), {});
    }

    /// Receives a profile from the server.
    void Receive(const Ref<networking::PlayerDTO>& dto) {
        Server.StoreMissions(*dto);
        Player->Update(*ToEntity(*dto));
    }
    void Settle() {
        SettleAnswers(Client, Http, [this](double step) { Step(step); });
    }
    /// Answers the oldest waiting request with this content. Returns the request: "POST /api/army/squad/synchronize
    /// [1]".
    template <class Content>
    std::string Answer(const Content& content) {
        return AnswerWith(
            200, R"({"ServerTime":")" + ToText(UtcNow()) + R"(","Content":)" + ToJson(content) + "}");
    }
    std::string Answer() { return Answer(RawJson()); }
    std::string Refuse(int code) { return AnswerWith(409, R"({"Code":)" + std::to_string(code) + "}"); }

    struct TestMetronome : IMetronome {
        float TickIntervalSeconds() const override { return 1; }
    };
    struct SilentFailures : networking::IKestrovaOperationsFailureHandler {
        void HandleInternalServerError() override {}
        void HandleServiceUnavailable(const std::shared_ptr<networking::Operation>&,
                                      const networking::ResponseError*) override {}
        void HandleInvalidResponseDataFormat() override { ADD_FAILURE() << "unreadable answer"; }
        void HandleNewClientVersionIsAvailable() override {}
        void HandleUnauthorizedError() override {}
        void HandleUnkownApiError() override { ++Refusals; }
        int Refusals = 0;
    };

    TempFolder Folder;
    platform::Platform Platform{Folder.Path};
    platform::ScriptedHttp Http;
    networking::RestClient Client{Http};
    SilentFailures Failures;
    networking::ServerAccess Server{.Client = Client, .FailureHandler = Failures, .ServerUrl = "http://game"};
    networking::ComponentContainer Components;
    AuthorizationEvents Authorization;
    TestMetronome Metronome;
    std::unique_ptr<MissionStorageContainer> Missions;
    std::unique_ptr<model::Player> Player;

private:
    std::string AnswerWith(int status, const std::string& body) {
        Settle();
        if (!Http.Waiting()) return "nothing was asked";
        const platform::HttpRequest& request = Http.Requests[Http.Requests.size() - Http.Waiting()];
        std::string asked = request.Verb + request.Url.substr(Server.ServerUrl.size()).insert(0, " ");
        if (!request.Body.empty()) asked += " " + request.Body;
        Http.Answer(status, body);
        Settle();
        return asked;
    }
};

}  // namespace kestrova::model
