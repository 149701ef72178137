#pragma once

#include "engine/core.h"
#include "engine/ui/controls.h"
#include "networking/components/test_battles.h"

namespace kestrova::startup {

/// For developers: lets the server compute test battles, which are then shown as replays. Runs one battle, or many in a
/// row.
class SimulationTestsRunner : public Component {
    COMPONENT(SimulationTestsRunner, Component)
    FIELD(int, IterationsCount, 20)  // number of battles in a row
    FIELD(std::string, Address)      // URL of the server that simulates the battles; empty: the game's server
    FIELD(std::string, UserName, "kestrova_tester")
    FIELD(std::string, Credential)       // password for a server that needs one
    FIELD(Handle<Button>, RandomBattle)  // between random squads
    FIELD(Handle<Button>, TestBattle)    // the squads of assets/configuration/TestBattle.json
    /// First between the squads of TestBattle.json, then between random squads
    FIELD(Handle<Button>, ManyBattles)

    void Created() override;

private:
    void Start(int battles);
    void StartTestBattle();
    void StartRandomBattle();
    void ReplayAnswer(const networking::Request<SimulationInfo>& question);

    int battlesLeft_ = 0;
    std::string authToken_;  // for the current run
    Connection answer_, end_;
};

}  // namespace kestrova::startup
