#include "tests/base/base_scene_fixture.h"

#include "base/rooms/military_base_presenter.h"
#include "base/slots/player_soldier_slots_controller.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "ui/show/dialogs.h"

namespace kestrova::base {
namespace {

class Rooms : public BaseSceneTest {
protected:
    Handle<RoomImprovementPartView> Treadmill() const {
        for (const auto& each : Game.FindAll<RoomImprovementPartView>(Inactive::Included))
            if (each->Improvement == RoomImprovementName::TrainingSpace && each->PartId == 2) return each;
        return {};
    }
    static std::size_t OpenPlacesInTheGym() {
        return PlayerSoldierSlotsController::Instance()
            ->GetSlotsInRoom(RoomName::Gym, [](const SoldierSlot& slot) { return !slot.IsLocked(); })
            .size();
    }
    /// The server has sold the next level of the gym's training space.
    void Upgrade() {
        Player->MilitaryBase.UpgradeImprovement(RoomImprovementName::TrainingSpace);
        const auto dto = networking::WirePlayer();
        AddRooms(*dto);
        for (auto& room : dto->MilitaryBase->Rooms)
            for (auto& each : room.Improvements)
                if (each.Name == RoomImprovementName::TrainingSpace) each.Level = 2;
        Answer(dto);
    }
};

TEST_F(Rooms, ABoughtImprovementAppearsAndUnlocksItsSlot) {
    Open(1);
    EXPECT_FALSE(Treadmill()->Object().IsActive());
    EXPECT_EQ(OpenPlacesInTheGym(), 2u);
    Upgrade();
    EXPECT_FALSE(Treadmill()->Object().IsActive()) << "first the camera has to look";
    Wait(2);
    EXPECT_TRUE(Treadmill()->Object().IsActive());
    EXPECT_EQ(Treadmill()->Object().Local().Scale, glm::vec3(1));
    EXPECT_EQ(OpenPlacesInTheGym(), 3u);
    EXPECT_EQ(Screen(), "RoomScreen") << "the improvement was not bought in the shop, so none opens";
}

TEST_F(Rooms, EveryImprovementOnSaleHasAVisiblePart) {
    Open(1);
    const auto parts = Game.FindAll<RoomImprovementPartView>(Inactive::Included);
    for (const model::Room& room : Player->MilitaryBase.Rooms())
        for (const model::RoomImprovement& each : room.RoomImprovements())
            for (int level = each.Level + 1; each.IsVisibleInShop && level <= each.MaxLevel; ++level)
                EXPECT_TRUE(std::ranges::any_of(parts,
                                                [&](const Handle<RoomImprovementPartView>& part) {
                                                    return part->Improvement == each.Name &&
                                                           part->FromLevel == level;
                                                }))
                    << EnumName(each.Name) << ' ' << level;
}

TEST_F(Rooms, TheCameraDoesNotMoveForAnImprovementWithoutAVisiblePart) {
    Open(1);
    ui::ShowMessage("", "The player reads a message.", "");
    Player->MilitaryBase.RoomUpgraded.Raise({RoomImprovementName::LandingParachutes, 1});
    Wait(6);
    EXPECT_EQ(Screen(), "RoomScreen");
}

TEST_F(Rooms, TheArsenalsExtraSlotsAreShownWhenBoughtAndStayVisible) {
    Open(1);
    const SceneObject& annex = MilitaryBasePresenter::Instance()->ArsenalExtraSlots->Object();
    EXPECT_FALSE(annex.IsActive());
    Player->Army.Arsenal.ArsenalExtraSlotsUnlocked.Raise({1, 1});
    Wait(6);
    EXPECT_TRUE(annex.IsActive());
    EXPECT_EQ(Screen(), "RoomScreen");
    Player->MilitaryBase.RoomUpgraded.Raise({RoomImprovementName::Arsenal, 2});
    Wait(2);
    EXPECT_TRUE(annex.IsActive());
}

}  // namespace
}  // namespace kestrova::base
