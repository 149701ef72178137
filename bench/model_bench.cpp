// Applying a login's profile on the main thread, and merging two cards compared with the request that merging spares.
#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "engine/core.h"
#include "foundation/game/skill_names.h"
#include "model/player/player.h"
#include "networking/component_container.h"
#include "networking/components/army_component.h"
#include "networking/components/register_components.h"
#include "networking/mapping/entities_dto_mapper.h"
#include "networking/rest_client.h"
#include "platform/platform.h"
#include "tests/networking/wire_player.h"

#include <benchmark/benchmark.h>

namespace kestrova::model {
namespace {

struct SilentHttp : platform::IHttpClient {
    void Send(platform::HttpRequest, Receiver) override {}
};
struct SilentFailures : networking::IKestrovaOperationsFailureHandler {
    void HandleInternalServerError() override {}
    void HandleServiceUnavailable(const std::shared_ptr<networking::Operation>&,
                                  const networking::ResponseError*) override {}
    void HandleInvalidResponseDataFormat() override {}
    void HandleNewClientVersionIsAvailable() override {}
    void HandleUnauthorizedError() override {}
    void HandleUnkownApiError() override {}
};
struct SilentMetronome : IMetronome {
    float TickIntervalSeconds() const override { return 1; }
};

struct World {
    World() {
        configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
        networking::RegisterComponents(Components, Server);
        Missions = std::make_unique<MissionStorageContainer>(Components.Get<networking::LadderComponent>());
        Missions->LoadConfiguration();
        Player = std::make_unique<model::Player>(PlayerServices{.Components = Components,
                                                                .Authorization = Authorization,
                                                                .MissionStorages = *Missions,
                                                                .Metronome = Metronome});
    }
    Engine Game;
    platform::Platform Machine{std::filesystem::temp_directory_path() / "kestrova-bench"};
    SilentHttp Http;
    networking::RestClient Client{Http};
    SilentFailures Failures;
    networking::ServerAccess Server{.Client = Client, .FailureHandler = Failures};
    networking::ComponentContainer Components;
    AuthorizationEvents Authorization;
    SilentMetronome Metronome;
    std::unique_ptr<MissionStorageContainer> Missions;
    std::unique_ptr<model::Player> Player;
};

/// 200 soldiers with five cards each, and 500 cards in the arsenal.
Ref<networking::PlayerDTO> LargePlayer() {
    const auto player = networking::WirePlayer();
    const networking::SkillSlotDTO card{
        .Index = 0, .Entity = SkillData{.Name = SkillName::WeaponKnife, .Value = 3}, .ForActive = false};
    for (int id = 0; id < 200; ++id) {
        player->Army->Soldiers.push_back(networking::WireSoldier(id));
        for (int slot = 0; slot < 5; ++slot) {
            player->Army->Soldiers.back()->SkillSlots.push_back(card);
            player->Army->Soldiers.back()->SkillSlots.back().Index = slot;
        }
    }
    for (int slot = 0; slot < 500; ++slot) {
        player->Arsenal->OccupiedSlots.push_back(card);
        player->Arsenal->OccupiedSlots.back().Index = 200 + slot;
    }
    return player;
}

void ProfileOf200SoldiersAnd1500Cards(benchmark::State& state) {
    const World world;
    const auto player = LargePlayer();
    for ([[maybe_unused]] auto _ : state) world.Player->Update(*ToEntity(*player));
}
BENCHMARK(ProfileOf200SoldiersAnd1500Cards)->Unit(benchmark::kMillisecond);

void MergeOfTwoCards(benchmark::State& state) {
    const World world;
    const SkillData knife{.Name = SkillName::WeaponKnife};
    Skill target(knife), source(knife);
    for ([[maybe_unused]] auto _ : state) {
        target.Update(1, SkillGrade::Common);
        source.Update(1, SkillGrade::Common);
        benchmark::DoNotOptimize(target.Merge(source));
    }
}
BENCHMARK(MergeOfTwoCards);

void TheRequestForOne(benchmark::State& state) {
    const World world;
    auto& component = world.Components.Get<networking::ArmyComponent>();
    for ([[maybe_unused]] auto _ : state) benchmark::DoNotOptimize(component.LevelUpArsenalSkill(200));
}
BENCHMARK(TheRequestForOne);

}  // namespace
}  // namespace kestrova::model
