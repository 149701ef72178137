// The local server: costs of a request, of each stage on its way, and of a battle.
#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "engine/engine.h"
#include "foundation/battle/disposition.h"
#include "foundation/collections.h"
#include "foundation/json/json.h"
#include "local_server/battle/simulation.h"
#include "local_server/socket_server.h"
#include "local_server/soldiers.h"
#include "networking/dto/account_dto.h"
#include "networking/game_operation.h"
#include "networking/rest_client.h"
#include "tests/local_server/log_check.h"
#include "tests/local_server/stored_player.h"

#include <benchmark/benchmark.h>
#include <curl/curl.h>

namespace kestrova {
namespace {

using namespace networking;
using local_server::StartPreset;

const GameConfigProvider& Rules() {
    static const GameConfigProvider rules(configuration::ReadAuthoredDocument());
    return rules;
}

using local_server::ServerProfile;

/// A profile with a large number of letters, soldiers, cards or missions.
struct Plenty {
    const char* Name;
    void (*Give)(ServerProfile&);
};

template <class T>
void Repeat(std::vector<T>& list, std::size_t count) {
    const std::vector<T> some = list;
    for (std::size_t i = 0; list.size() < count; ++i) list.push_back(some[i % some.size()]);
}
void GiveLetters(ServerProfile& profile) { Repeat(profile.Inbox, 1'000); }
void GiveSoldiers(ServerProfile& profile) { Repeat(profile.Player->Army->Soldiers, 200); }
void GiveCards(ServerProfile& profile) { Repeat(profile.Player->Arsenal->OccupiedSlots, 5'000); }
void GiveMissions(ServerProfile& profile) { Repeat(*profile.Player->CampaignProgress->Missions, 2'000); }

constexpr Plenty plenties[] = {{"as given", [](ServerProfile&) {}},
                               {"1,000 letters", GiveLetters},
                               {"200 soldiers", GiveSoldiers},
                               {"5,000 cards", GiveCards},
                               {"2,000 missions", GiveMissions},
                               {"all of these", [](ServerProfile& profile) {
                                    GiveLetters(profile);
                                    GiveSoldiers(profile);
                                    GiveCards(profile);
                                    GiveMissions(profile);
                                }}};

/// A registered player, and the smallest request to measure.
struct Player {
    explicit Player(const Plenty& plenty = plenties[0]) {
        RegisterRequestDTO request;
        request.DeviceId = "device";
        request.ArmyName = "Alpha";
        request.Country = "DE";
        const local_server::Answer answer =
            Host.Handle({.Verb = "POST", .Path = "/api/account/device/register", .Body = ToJson(request)});
        Token = FromJson<ResponseOk<RegistrationResponseDTO>>(answer.Body).Content.Player->AuthToken;
        local_server::EditProfile(Host, plenty.Give);
    }
    static constexpr const char* Path = "/api/players/recruitingField/synchronize";

    local_server::Server Host{{.Start = StartPreset::Late, .AcceptsDeveloperRequests = true}};
    std::string Token;
};

void RequestIsAnswered(benchmark::State& state) {
    const Plenty& plenty = plenties[state.range(0)];
    Player player(plenty);
    state.SetLabel(plenty.Name);
    for ([[maybe_unused]] auto _ : state)
        benchmark::DoNotOptimize(
            player.Host.Handle({.Verb = "PUT", .Path = Player::Path, .Token = player.Token}));
}
BENCHMARK(RequestIsAnswered)->DenseRange(0, std::size(plenties) - 1)->Unit(benchmark::kMicrosecond);

/// The answer rates every mission for the squad that has returned.
void BattleEnds(benchmark::State& state) {
    Player player;
    const auto ask = [&](const char* path) {
        return player.Host.Handle({.Verb = "POST", .Path = path, .Token = player.Token}).Status;
    };
    for ([[maybe_unused]] auto _ : state) {
        state.PauseTiming();
        const int begun = ask("/api/battles/campaign/initiate");
        state.ResumeTiming();
        if (begun != 200 || ask("/api/battles/leave") != 200) state.SkipWithError("There was no battle.");
    }
}
BENCHMARK(BattleEnds)->Unit(benchmark::kMillisecond);

/// New opponents of all kinds are generated.
void LoginInTheMorning(benchmark::State& state) {
    Player player;
    LoginRequestDTO request;
    request.DeviceId = "device";
    for ([[maybe_unused]] auto _ : state) {
        player.Host.AdvanceClock(TimeSpan::Days(1));
        const local_server::Answer answer = player.Host.Handle(
            {.Verb = "POST", .Path = "/api/account/device/login", .Body = ToJson(request)});
        if (answer.Status != 200) state.SkipWithError(answer.Body.c_str());
    }
}
BENCHMARK(LoginInTheMorning)->Unit(benchmark::kMillisecond);

std::size_t Swallow(const char*, std::size_t size, std::size_t count, void*) { return size * count; }

/// For comparison: libcurl alone, with a new connection for each request, as in the game.
void RequestOfBareCurl(benchmark::State& state) {
    Player player;
    const local_server::SocketServer sockets(player.Host);
    CURL* curl = curl_easy_init();
    curl_slist* headers = curl_slist_append(nullptr, ("Authorization: Bearer " + player.Token).c_str());
    headers = curl_slist_append(headers, "Content-Length: 0");
    curl_easy_setopt(curl, CURLOPT_URL, (sockets.Url() + Player::Path).c_str());
    curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, "PUT");
    curl_easy_setopt(curl, CURLOPT_HTTPHEADER, headers);
    curl_easy_setopt(curl, CURLOPT_FRESH_CONNECT, 1L);
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, Swallow);
    for ([[maybe_unused]] auto _ : state) curl_easy_perform(curl);
    curl_slist_free_all(headers);
    curl_easy_cleanup(curl);
}
BENCHMARK(RequestOfBareCurl)->Unit(benchmark::kMicrosecond)->UseRealTime();

struct Silent : IKestrovaOperationsFailureHandler {
    void HandleInternalServerError() override {}
    void HandleServiceUnavailable(const std::shared_ptr<Operation>&, const ResponseError*) override {}
    void HandleInvalidResponseDataFormat() override {}
    void HandleNewClientVersionIsAvailable() override {}
    void HandleUnauthorizedError() override {}
    void HandleUnkownApiError() override {}
};

/// A request through the game's queue, worker thread and conversion, with otherwise empty frames.
void RequestOfTheGame(benchmark::State& state) {
    Player player;
    const local_server::SocketServer sockets(player.Host);
    EngineLog::SetCapture([](std::string_view, std::string_view, LogKind) {});
    Engine engine;
    const auto http = platform::MakeHttpClient();
    RestClient client(*http);
    Silent handler;
    ServerAccess server{
        .Client = client, .FailureHandler = handler, .ServerUrl = sockets.Url(), .AuthToken = player.Token};
    for ([[maybe_unused]] auto _ : state) {
        const auto operation = MakeOperation(server, RequestType::PUT, Player::Path);
        bool isAnswered = false;
        const Connection link = operation->Succeeded.Connect([&] { isAnswered = true; });
        operation->Send();
        while (!isAnswered) engine.RunFrame(0);
    }
    EngineLog::SetCapture({});
}
BENCHMARK(RequestOfTheGame)->Unit(benchmark::kMicrosecond)->UseRealTime();

BattleInfo DrawBattle(Random& random) {
    BattleInfo info;
    for (const Camp camp : {Camp::Attacker, Camp::Defender}) {
        SquadInfo::Soldiers soldiers;
        const int count = random.Range(1, SquadInfo::SoldiersLimit + 1), level = random.Range(1, 41);
        for (int id = 1; id <= count; ++id) {
            const SoldierClass any = *SelectRandom(GetPlayerSoldierClasses(), random);
            soldiers.push_back(local_server::ToSoldierInfo(
                *local_server::MakeRandomSoldier(any, SoldierGrade::Common, level, id, random, Rules()), camp,
                Rules()));
        }
        info.PlaceSquad(SquadInfo::Make("", camp, 0, 0), soldiers, DefaultDispositionManager());
    }
    return info;
}

/// Also checks every log; the counter `illegal` must stay 0.
void BattleIsFought(benchmark::State& state) {
    Random random(1);
    int number = 0, rounds = 0, illegal = 0;
    std::size_t bytes = 0;
    for ([[maybe_unused]] auto _ : state) {
        state.PauseTiming();
        BattleInfo info = DrawBattle(random);
        const auto before = FromJson<BattleInfo>(ToJson(info));
        state.ResumeTiming();
        local_server::WaveResult wave = local_server::FightWave(info, Rules(), std::uint32_t(++number));
        state.PauseTiming();
        rounds += int(std::ranges::count(wave.Log, ActionName::StartRound, &ActionLog::ActionName));
        const SimulationInfo played{number, New(info), std::move(wave.Log)};
        bytes += ToJson(played).size();
        illegal += !local_server::CheckBattleLog(before, played).empty();
        state.ResumeTiming();
    }
    state.counters["rounds"] = double(rounds) / number;
    state.counters["bytes"] = double(bytes) / number;
    state.counters["illegal"] = illegal;
}
BENCHMARK(BattleIsFought)->Unit(benchmark::kMicrosecond)->Iterations(20'000);

}  // namespace
}  // namespace kestrova
