#include "startup/simulation_tests_runner.h"

#include "battle/battle_location.h"
#include "configuration/authored_file.h"
#include "configuration/document/soldier_config.h"
#include "configuration/security_helper.h"
#include "engine/templates/register_component.h"
#include "foundation/format.h"
#include "foundation/json/json.h"
#include "model/player/player.h"
#include "networking/mapping/entities_dto_mapper.h"
#include "startup/game_services.h"

namespace kestrova::startup {

REGISTER_COMPONENT(SimulationTestsRunner)

void SimulationTestsRunner::Created() {
    Listen(RandomBattle->Click, [this] {
        Start(1);
        StartRandomBattle();
    });
    Listen(TestBattle->Click, [this] {
        Start(1);
        StartTestBattle();
    });
    Listen(ManyBattles->Click, [this] {
        Start(IterationsCount);
        StartTestBattle();
    });
}

void SimulationTestsRunner::Start(int battles) {
    battlesLeft_ = battles;
    authToken_ = configuration::SecurityHelper::EncryptData(Format("{0};{1}", UserName, Credential));
}

void SimulationTestsRunner::StartTestBattle() {
    const auto squads = configuration::ReadAuthored<configuration::TestBattleConfig>("TestBattle");
    ReplayAnswer(networking::SimulateTestBattle(GameServices::Get().Server, Address, authToken_, squads));
}

void SimulationTestsRunner::StartRandomBattle() {
    ReplayAnswer(networking::SimulateRandomBattle(GameServices::Get().Server, Address, authToken_));
}

static std::shared_ptr<const model::BattleData> ReplayOf(const SimulationInfo& simulation) {
    auto data = std::make_shared<model::BattleData>();
    data->SimulationInfo = New(simulation);
    data->PlayerCamp = Camp::Attacker;
    data->BattleResult = BattleResult::Win;
    data->BattleLocationName = BattleLocationName::Mexico;
    for (const auto& soldier : data->PlayerSquadInfo().GetSoldiers())
        data->PlayerArmyResult.push_back(
            networking::CreateSoldierBattleResultData(*soldier, std::make_shared<model::Wound>()));
    return data;
}

void SimulationTestsRunner::ReplayAnswer(const networking::Request<SimulationInfo>& question) {
    answer_ = question->Succeeded.Once([this](const SimulationInfo& simulation) {
        EngineLog::Write(LogKind::Log, ToJson(simulation));
        model::ThePlayer().Battles.Show(ReplayOf(simulation), model::BattlePlaybackType::Replay);
        end_ = GameContext::Get<battle::BattleLocation>().BattleFinished.Once([this] {
            if (--battlesLeft_ > 0) StartRandomBattle();
        });
    });
    question->Send();
}

}  // namespace kestrova::startup
