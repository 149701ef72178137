#pragma once

#include "engine/core.h"
#include "engine/ui/controls.h"
#include "networking/components/test_battles.h"

namespace kestrova::startup {

/// For developers: nobody's battles, which the server works out and the player of this session sees as replays. One of
/// them, or many in a row.
class SimulationTestsRunner : public Component {
    COMPONENT(SimulationTestsRunner, Component)
    FIELD(int, IterationsCount, 20)  // of a run
    FIELD(std::string, Address)      // of the server that computes the battles; empty: the game's server
    FIELD(std::string, UserName, "kestrova_tester")
    FIELD(std::string, Credential)       // of a server that wants to know who asks
    FIELD(Handle<Button>, RandomBattle)  // somebody fights somebody
    FIELD(Handle<Button>, TestBattle)    // the squads of assets/configuration/TestBattle.json
    FIELD(Handle<Button>, ManyBattles)   // first those squads, then anybody

    void Created() override;

private:
    void Start(int battles);
    void StartTestBattle();
    void StartRandomBattle();
    void Watch(const networking::Request<SimulationInfo>& question);

    int battlesLeft_ = 0;
    std::string authToken_;  // of the run
    Connection answer_, end_;
};

}  // namespace kestrova::startup
