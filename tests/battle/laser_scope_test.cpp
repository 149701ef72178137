#include "battle/soldiers/laser_scope.h"

#include "engine/render/lines.h"
#include "foundation/assets.h"
#include "tests/engine/core_fixture.h"

namespace kestrova::battle {
namespace {

class LaserScopeTest : public CoreTest {};

TEST_F(LaserScopeTest, EachLaserMovesItsOwnTextureOnly) {
    const auto shared = Assets::Load<Material>("Effects/Laser");
    SceneObject& object = *CreateObject("Beam");
    const Handle<LineRenderer> beam = object.Add<LineRenderer>();
    beam->Materials = {shared};
    beam->Points = {{0, 1, 0}, {5, 1, 0}};
    const Handle<LaserScope> scope = object.Add<LaserScope>();
    float before = 0;
    for (int i = 0; i < 20; ++i) {
        Step();
        const glm::vec4 place = beam->OwnMaterial().TextureTransform("_MainTex");
        EXPECT_FLOAT_EQ(place.x, 0.5f);
        EXPECT_GT(place.z, std::exchange(before, place.z));
        EXPECT_LE(beam->Width.x, scope->MaxWidth);
        EXPECT_GT(beam->Width.x, 0);
    }
    EXPECT_EQ(shared->TextureTransform("_MainTex").z, 0) << "other lasers have their own";
}

}  // namespace
}  // namespace kestrova::battle
