#include "battle/squads/battle_soldier.h"
#include "foundation/game/soldier_classes.h"
#include "tests/model/player_fixture.h"
#include "tutorial/story/cutscene_squad.h"

#include <gmock/gmock.h>

namespace kestrova::tutorial {
namespace {

using testing::ElementsAre;

/// Chooses the soldiers of a cutscene. Returns their ids; 0 is a soldier who is not in the army.
class CutsceneSquadTest : public model::PlayerTest {
protected:
    void Enlist(int id, SoldierClass type, int experience) {
        const auto& soldier = Dto->Army->Soldiers.emplace_back(networking::WireSoldier(id));
        soldier->Class = type;
        soldier->Experience = experience;
    }
    static std::shared_ptr<battle::BattleSoldier> Fighter(int id, bool isFriend = false) {
        const auto info = New<SoldierInfo>();
        info->Identity = {id, Camp::Attacker};
        if (isFriend) info->FriendSoldierHelp = New<FriendSoldierHelpInfo>();
        return std::make_shared<battle::BattleSoldier>(info, battle::BattleSoldier::FullHealth::AsRecorded);
    }
    std::vector<int> Choose(const ui::StorySquad& fighters, std::size_t count,
                            const std::vector<SoldierClass>& banned = {}) {
        Receive(Dto);
        Random random(1);
        const CutsceneSquad squad(fighters, Player->Army.Soldiers(), count, banned, random);
        std::vector<int> ids;
        for (const auto& each : squad.Soldiers()) ids.push_back(each.Id);
        return ids;
    }
    Ref<networking::PlayerDTO> Dto = networking::WirePlayer();
};

TEST_F(CutsceneSquadTest, SoldiersOfTheLastBattleComeFirstThenTheMostExperienced) {
    Enlist(1, SoldierClass::Trooper, 10);
    Enlist(2, SoldierClass::Sniper, 500);
    Enlist(3, SoldierClass::Scout, 20);
    Enlist(4, SoldierClass::Trooper, 900);
    EXPECT_THAT(Choose({Fighter(1), Fighter(3)}, 3), ElementsAre(3, 1, 4));
    EXPECT_THAT(Choose({}, 2), ElementsAre(4, 2));
}

TEST_F(CutsceneSquadTest, BannedSoldiersAreReplacedByOthersOrStrangers) {
    Enlist(1, SoldierClass::ScoutGirl, 900);
    Enlist(2, SoldierClass::Ravolt, 800);
    Enlist(3, SoldierClass::Trooper, 10);
    Enlist(4, SoldierClass::Trooper, 20);
    // A friend's soldier may have the same id as one of the army.
    EXPECT_THAT(Choose({Fighter(3, true)}, 3, {SoldierClass::Ravolt}), ElementsAre(4, 3, 0));
}

}  // namespace
}  // namespace kestrova::tutorial
