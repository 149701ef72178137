#include "tests/model/player_fixture.h"

#include "base/slots/player_soldier_slots_controller.h"
#include "engine/templates/templates.h"
#include "model/game_context.h"

#include <gmock/gmock.h>

namespace kestrova::base {
namespace {

using networking::WirePlayer;
using networking::WireSoldier;
using testing::ElementsAre;

/// Six slots for the squad, three in the warehouse, two in the gym and three in the hospital, two of them beds.
class SoldierSlots : public model::PlayerTest {
protected:
    void Open() {
        const Handle<SceneObject> all = CreateObject("Soldiers"), squad = CreateObject("Squad", all);
        all->SetActive(false);
        const Handle<SceneObject> even = CreateObject("Even", all), odd = CreateObject("Odd", all);
        odd->SetPosition({1, 0, 0});
        for (int i = 0; i < 6; ++i) Add(RoomName::Headquarters, *squad).SlotIndex = i;
        for (int i = 0; i < 3; ++i) Add(RoomName::Warehouse, *all).IsPriority = i > 0;
        for (int i = 0; i < 2; ++i) Add(RoomName::Gym, *all);
        for (int i = 0; i < 3; ++i) Add(RoomName::Hospital, *all).IsPriority = i > 0;
        Slots = &all->Add<PlayerSoldierSlotsController>([&](PlayerSoldierSlotsController& controller) {
            controller.SquadPivot = squad;
            controller.EvenSquadPivot = even;
            controller.OddSquadPivot = odd;
            controller.Random = kestrova::Random(1);
        });
        all->SetActive(true);
        Step();
    }
    static SoldierSlot& Add(RoomName room, SceneObject& parent) {
        const Handle<SceneObject> object = Template{"soldier_slot"}.Create(parent);
        object->Get<SoldierSlot>()->Room = room;
        return *object->Get<SoldierSlot>();
    }
    void ReceiveArmy(int fighters, int others, int inTraining = 0) {
        const auto dto = WirePlayer();
        for (int id = 1; id <= fighters + others + inTraining; ++id) {
            const auto soldier = WireSoldier(id);
            soldier->IsFighter = id <= fighters;
            if (soldier->IsFighter) soldier->FightingSquadIndex = id - 1;
            if (id > fighters + others) {
                soldier->Status = SoldierStatus::Training;
                soldier->Training->Timer->Start(TimeSpan::Hours(1));
            }
            dto->Army->Soldiers.push_back(soldier);
        }
        Receive(dto);
    }
    /// An army of wounded soldiers, each with the hours that his healing takes.
    void ReceiveWounded(const std::vector<int>& hours) {
        const auto dto = WirePlayer();
        for (const int each : hours) {
            const auto soldier =
                dto->Army->Soldiers.emplace_back(WireSoldier(int(dto->Army->Soldiers.size()) + 1));
            soldier->Status = SoldierStatus::Healing;
            soldier->Wound->Name = WoundName::Serious;
            soldier->Wound->Timer->Start(TimeSpan::Hours(each));
        }
        Receive(dto);
    }
    /// Ids of the soldiers in the room's slots; 0 is an empty slot.
    std::vector<int> In(RoomName room) const {
        std::vector<int> ids;
        for (const auto& slot : Slots->GetSlotsInRoom(room))
            ids.push_back(slot->IsEmpty() ? 0 : slot->Soldier()->Id);
        return ids;
    }

    Templates All;
    GameContext::Entry<model::Player> Entry{*Player};
    Handle<PlayerSoldierSlotsController> Slots;
};

TEST_F(SoldierSlots, TheSquadStandsInACentredLine) {
    ReceiveArmy(3, 0);
    Open();
    EXPECT_THAT(In(RoomName::Headquarters), ElementsAre(0, 1, 2, 3, 0, 0));
    EXPECT_EQ(Slots->SquadPivot->World().Position.x, 1);
    ReceiveArmy(6, 0);
    EXPECT_THAT(In(RoomName::Headquarters), ElementsAre(1, 2, 3, 4, 5, 6));
    EXPECT_EQ(Slots->SquadPivot->World().Position.x, 0);
}

TEST_F(SoldierSlots, BedsAreTakenFirstAndAskingForASoldierGivesHimASlot) {
    ReceiveArmy(0, 2);
    Open();
    EXPECT_EQ(In(RoomName::Warehouse)[0], 0);
    ReceiveArmy(0, 4);
    const std::vector<int> before = In(RoomName::Warehouse);
    EXPECT_EQ(before[0], 3) << "the others have stayed where they were";
    Slots->GetSlotWithSoldier(before[0]);
    Slots->GetSlotWithSoldier(before[1]);
    const Handle<SoldierSlot> slot = Slots->GetSlotWithSoldier(4);
    EXPECT_THAT(In(RoomName::Warehouse), ElementsAre(before[0], before[1], 4));
    EXPECT_TRUE(slot->Avatar());
    EXPECT_FALSE(Slots->GetSlotWithSoldier(99));
}

TEST_F(SoldierSlots, SoldiersMoveToTheRoomOfTheirState) {
    ReceiveArmy(1, 1);
    Open();
    ReceiveArmy(0, 1, 1);
    EXPECT_THAT(In(RoomName::Headquarters), ElementsAre(0, 0, 0, 0, 0, 0));
    EXPECT_THAT(In(RoomName::Gym), testing::UnorderedElementsAre(0, 2));
    EXPECT_THAT(In(RoomName::Warehouse), testing::Contains(1));
}

TEST_F(SoldierSlots, TheWorstWoundedLieInTheBeds) {
    ReceiveWounded({1, 3, 2});
    Open();
    EXPECT_EQ(In(RoomName::Hospital)[0], 1);
    ReceiveWounded({5, 3, 2});
    EXPECT_EQ(In(RoomName::Hospital)[0], 3);
}

TEST_F(SoldierSlots, AnOccupiedSlotRefusesAnotherSoldier) {
    ReceiveArmy(1, 0);
    Open();
    const Handle<SoldierSlot> slot = Slots->GetSlotWithSoldier(1);
    EXPECT_THROW(slot->SetSoldier({}), InvalidOperationError);
    EXPECT_TRUE(slot->Holds(1));
}

}  // namespace
}  // namespace kestrova::base
