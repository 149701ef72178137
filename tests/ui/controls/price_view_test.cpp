#include "battle/screens/battle_setup_button.h"
#include "soldier_ui/skills/skills_grid_view.h"
#include "tests/engine/ui_fixture.h"

namespace kestrova::ui {
namespace {

class PriceViewTest : public UiTest {
protected:
    /// Taps the price before and after it is shown anew. Returns whether its text was enlarged after each tap. The
    /// first tap counts, because the last one was elsewhere.
    std::pair<bool, bool> LeapsAt(const std::string& name, const std::function<void(SceneObject&)>& prepare) {
        const Handle<SceneObject> thing = Template{name}.Create(Root);
        prepare(*thing);
        Step(1);
        const auto leaps = [&] {
            Hand.Tap(ToWindowPixels(glm::vec2(thing->GetBelow<Hitbox>()->Object().World().Position)));
            return std::ranges::any_of(thing->GetAllBelow<Label>(), [](const Handle<Label>& each) {
                return each->Object().World().Scale.x > 1;
            });
        };
        const bool atOnce = leaps();
        thing->SetActive(false);
        thing->SetActive(true);
        Step();
        const bool later = leaps();
        thing->Destroy();
        Hand.Tap(ToWindowPixels({600, 300}));
        return {atOnce, later};
    }
};

/// Without a reaction the button would seem broken.
TEST_F(PriceViewTest, APriceGrowsForAMomentWhenATapCameTooEarly) {
    const std::pair onlyTheSecondTime(false, true);
    EXPECT_EQ(LeapsAt("price_button",
                      [](SceneObject& button) { button.Get<PriceView>()->Show({PriceType::Gold, 5}); }),
              onlyTheSecondTime);
    EXPECT_EQ(LeapsAt("time_button", [](SceneObject& button) { button.Get<Hitbox>()->SetPrice("Time"); }),
              onlyTheSecondTime);
    EXPECT_EQ(LeapsAt("battle_setup_button",
                      [](SceneObject& button) {
                          button.Get<battle::BattleSetupButton>()->Show({.RefillPrice = {5, 0}},
                                                                        battle::Supply::ForMoney);
                      }),
              onlyTheSecondTime);
    EXPECT_EQ(LeapsAt("skills_grid", [](SceneObject&) {}), onlyTheSecondTime) << "an empty slot";
}

}  // namespace
}  // namespace kestrova::ui
