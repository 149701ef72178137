#include "tutorial/room_for_words.h"

#include "base/room_screen.h"
#include "battle/battle_location.h"
#include "battle/screens/battle_end_screen.h"
#include "missions/map/mission_button.h"
#include "scene/scene_object_tag.h"
#include "shop/offers/offers_banner.h"
#include "soldier_ui/soldier_parameters_screen.h"
#include "tutorial/spot.h"
#include "tutorial/tutorial_location.h"
#include "ui/screens/menu_screens_controller.h"

namespace kestrova::tutorial {

using Things = std::vector<Handle<SceneObject>>;
using ui::MenuScreensController;

static Things InBattle() {
    if (IsAt("EndBattle"))
        return {MenuScreensController::GetScreen<battle::BattleEndScreen>().Banner->Object()};
    return {scene::SceneObjectTag::GetObject(scene::SceneObjectTagName::WaveNumberView)};
}

/// Words below the soldier are about his cards, those above about what he does.
static Things InFile(const soldier_ui::SoldierParametersScreen& file, bool isBelow) {
    const soldier_ui::SoldierStatsPresenter& stats = *file.StatsPresenter;
    if (isBelow) return {file.BackButton->Object(), stats.Employment->Object(), stats.ClassPlate};
    return {file.AttackButton->Object(), file.FileTitle->Object(),
            file.StatsTabs->Object().FindChild("TabRow"), stats.Experience->Object(),
            file.SkillsTabs->Object().Parent()};
}

static Things AroundBase() {
    Things things;
    if (MenuScreensController::IsCurrent<base::RoomScreen>())
        things.push_back(MenuScreensController::GetScreen<base::RoomScreen>().Marks);
    for (const auto& each : Engine::Get().FindAll<shop::OfferBannerView>())
        things.emplace_back(each->Object());
    for (const auto& each : Engine::Get().FindAll<missions::MissionButton>())
        things.emplace_back(each->Plate->Object());
    return things;
}

static Things Dispensable(bool isBelow) {
    using soldier_ui::SoldierParametersScreen;
    if (GameContext::Find<battle::BattleLocation>()) return InBattle();
    if (MenuScreensController::IsCurrent<SoldierParametersScreen>())
        return InFile(MenuScreensController::GetScreen<SoldierParametersScreen>(), isBelow);
    return AroundBase();
}

static Spot SpotOf(const Rect& rect) {
    const Box box = rect.LocalBox();
    const Affine place(rect.Object().World());
    return {place(box.Center()), glm::abs(place(box.Max) - place(box.Min)) * 0.5f};
}

void RoomForWords::Make(const Rect& words) {
    const Spot room = SpotOf(words);
    for (const Handle<SceneObject>& each : Dispensable(room.Center.y < 0)) {
        const Handle<Rect> rect = each ? RectOf(*each) : nullptr;
        if (!rect || !room.Touches(SpotOf(*rect))) continue;
        hidden_.push_back({rect, std::exchange(rect->Alpha, 0.f)});
    }
}

void RoomForWords::GiveBack() {
    for (const Hidden& each : std::exchange(hidden_, {}))
        if (each.What) each.What->Alpha = each.Alpha;
}

}  // namespace kestrova::tutorial
