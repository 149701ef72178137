#include "foundation/game/chest_qualities.h"
#include "shop/chests/workbench_environment_manager.h"

#include "scene/cameras/military_base_camera_manager.h"
#include "shop/chests/workbench_chest.h"
#include "tests/base/base_scene_fixture.h"
#include "ui/show/attention.h"

namespace kestrova::shop {
namespace {

class WorkbenchPlaceTest : public base::BaseSceneTest {
protected:
    std::string Furniture() const {
        const auto place = WorkbenchEnvironmentManager::Instance();
        return std::string(place->Desk->IsActive() ? "desk" : "") +
               (place->Workbench->Object().IsActive() ? "workbench" : "");
    }
    /// The camera's position, to see whether it moves.
    glm::vec3 Eye() const {
        return scene::MilitaryBaseCameraManager::Instance()->Camera().Object().World().Position;
    }
};

TEST_F(WorkbenchPlaceTest, TheFirstChestAddsTheWorkbenchAndTheCameraShowsIt) {
    Open(1);
    EXPECT_EQ(Furniture(), "desk");
    const glm::vec3 eye = Eye();
    Player->Inventory.PutItem(ChestQuality::XmasPack);
    Wait(2);
    EXPECT_EQ(Furniture(), "workbench");
    EXPECT_GT(Eye().x, eye.x + 0.1f);
    EXPECT_TRUE(Player->Inventory.TakeItem(ChestQuality::XmasPack));
    EXPECT_EQ(Furniture(), "workbench");  // stays when the chests are gone
}

TEST_F(WorkbenchPlaceTest, ThePlayerIsBusyUntilTheCameraHasShownTheWorkbench) {
    Template{"progress_hud"}.Create();
    Open(1);
    Wait(1);
    ASSERT_FALSE(ui::IsPlayerBusy());
    Player->Inventory.PutItem(ChestQuality::XmasPack);
    for (int i = 0; i < 20; ++i) {
        EXPECT_TRUE(ui::IsPlayerBusy()) << i;
        Step(0.05);
    }
}

TEST_F(WorkbenchPlaceTest, OnANewDeviceTheCameraDoesNotMoveToAnOwnedWorkbench) {
    Open(1, 0, [](networking::PlayerDTO& player) {
        const auto chests = New<networking::ChestSlotItemDTO>();
        chests->ItemsCount = 1;
        chests->ChestQuality = ChestQuality::XmasPack;
        player.Inventory = New<networking::InventoryDTO>();
        player.Inventory->SlotItems.push_back(chests);
    });
    const glm::vec3 eye = Eye();
    Wait(2);
    EXPECT_EQ(Furniture(), "workbench");
    EXPECT_EQ(Eye(), eye);
    const auto chest = Game.FindAll<WorkbenchChest>().at(0);
    EXPECT_TRUE(chest->Object().FindChild("ChristmasChest")->IsActive());
    EXPECT_FALSE(chest->Object().FindChild("Chest")->IsActive());
}

}  // namespace
}  // namespace kestrova::shop
