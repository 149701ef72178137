#include "foundation/game/skill_names.h"
#include "tests/base/base_scene_fixture.h"

#include "base/slots/soldier_rearrangement_controller.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "scene/soldiers/soldier_assembler.h"
#include "scene/touch/hold_interactive_object.h"

#include <gmock/gmock.h>

namespace kestrova::base {
namespace {

class Rearrangement : public BaseSceneTest {
protected:
    static std::vector<Handle<SoldierSlot>> Line() {
        return PlayerSoldierSlotsController::Instance()->GetSlotsInRoom(
            RoomName::Headquarters, [](const SoldierSlot& slot) { return !slot.IsEmpty(); });
    }
    static glm::vec2 PixelsOf(const SoldierSlot& slot) {
        return scene::MilitaryBaseCameraManager::Instance()->Camera().WorldToScreen(
            slot.SoldierPivot->World().Position);
    }
    void Finger(InputEvent::Kind what, glm::vec2 place) {
        Input::QueueEvent({.What = what, .Position = place});
        Wait(0.1);
    }
    void Hold(const SoldierSlot& slot) {
        Finger(InputEvent::Kind::Down, PixelsOf(slot));
        slot.Object().Get<scene::HoldInteractiveObject>()->HoldStarted.Raise();
    }
    std::vector<int> Order() const {
        std::vector<int> ids;
        for (const auto& each : Player->Army.ReadyFighters()) ids.push_back(each->Id());
        return ids;
    }
    const SoldierRearrangementController& Hands() const {
        return *Game.FindAll<SoldierRearrangementController>().at(0);
    }
};

TEST_F(Rearrangement, ADraggedSoldierTakesANewPlaceAndTheOthersMakeRoom) {
    Open(4);
    const auto line = Line();
    Hold(*line[0]);
    ASSERT_TRUE(Hands().IsDragging());
    Finger(InputEvent::Kind::Move, PixelsOf(*line[2]));
    Wait(0.5);
    EXPECT_EQ(line[0]->Soldier()->Id, 2);
    Finger(InputEvent::Kind::Up, PixelsOf(*line[2]));
    Wait(0.5);
    EXPECT_EQ(Order(), (std::vector{2, 3, 1, 4}));
    EXPECT_FALSE(Hands().IsDragging());
    EXPECT_LT(glm::distance(line[2]->Avatar()->World().Position, line[2]->SoldierPivot->World().Position),
              0.01f);
    EXPECT_THAT(Answer(), testing::HasSubstr("squad/synchronize [2,3,1,4]"));
}

/// For example at the end of a healing.
TEST_F(Rearrangement, AnAnswerWithTheWholeArmyDoesNotInterruptADrag) {
    const auto profile = New<networking::PlayerDTO>();
    Open(4, 0, [&](const networking::PlayerDTO& opened) { *profile = opened; });
    const auto line = Line();
    Hold(*line[0]);
    Finger(InputEvent::Kind::Move, PixelsOf(*line[2]));
    Wait(0.5);
    Receive(profile);
    Wait(0.5);
    EXPECT_TRUE(Hands().IsDragging());
    Finger(InputEvent::Kind::Up, PixelsOf(*line[2]));
    EXPECT_THAT(Answer(), testing::HasSubstr("squad/synchronize [2,3,1,4]"));
}

TEST_F(Rearrangement, ASoldierWhoJoinsTheSquadOnAnotherDeviceDuringADragGetsAPlace) {
    const auto profile = New<networking::PlayerDTO>();
    Open(4, 1, [&](const networking::PlayerDTO& opened) { *profile = opened; });
    const auto line = Line();
    Hold(*line[0]);
    Finger(InputEvent::Kind::Move, PixelsOf(*line[2]));
    Wait(0.5);
    auto& army = profile->Army->Soldiers;
    army[4]->IsFighter = true;
    for (int place = 0; const int id : {1, 2, 5, 3, 4})
        army[std::size_t(id - 1)]->FightingSquadIndex = place++;
    Receive(profile);
    Finger(InputEvent::Kind::Up, PixelsOf(*line[2]));
    Wait(1);
    EXPECT_THAT(Order(), testing::UnorderedElementsAre(1, 2, 3, 4, 5));
    EXPECT_EQ(Line().size(), 5u);
}

TEST_F(Rearrangement, ADraggedSoldierHidesHisWeaponUntilHeIsDropped) {
    Open(2, 0, [](networking::PlayerDTO& player) {
        player.Army->Soldiers[0]->SkillSlots.push_back({.Index = 100,
                                                        .Entity = SkillData{.Name = SkillName::WeaponKnife},
                                                        .State = SlotState::Unlocked,
                                                        .ForActive = true});
    });
    const Handle<SceneObject> figure = Line()[0]->Avatar();
    EXPECT_TRUE(scene::SoldierAssembler::WeaponObject(*figure));
    Hold(*Line()[0]);
    Wait(0.4);
    EXPECT_FALSE(scene::SoldierAssembler::WeaponObject(*figure));
    Finger(InputEvent::Kind::Up, PixelsOf(*Line()[0]));
    Wait(0.6);
    EXPECT_TRUE(scene::SoldierAssembler::WeaponObject(*figure));
}

TEST_F(Rearrangement, TheBackKeyDoesNothingWhileASoldierIsDragged) {
    Open(4);
    Hold(*Line()[0]);
    ui::MenuScreensController::CurrentScreen()->Back();
    Wait(1);
    EXPECT_EQ(Screen(), "RoomScreen");
    EXPECT_TRUE(Hands().IsDragging());
}

TEST_F(Rearrangement, TheOnlySoldierOfASquadCannotBeDragged) {
    Open(1);
    Hold(*Line()[0]);
    EXPECT_FALSE(Hands().IsDragging());
}

}  // namespace
}  // namespace kestrova::base
