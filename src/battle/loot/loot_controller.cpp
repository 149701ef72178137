#include "battle/loot/loot_controller.h"

#include "battle/camera/battle_camera_manager.h"
#include "battle/field/battle_visualizer.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/renderers.h"
#include "engine/templates/register_component.h"
#include "foundation/text_utils.h"
#include "scene/soldiers/soldier_assembler.h"
#include "ui/text/names.h"

namespace kestrova::battle {

REGISTER_COMPONENT(LootController)

void LootController::FirstFrame() {
    BattleVisualizer& visualizer = *BattleVisualizer::Instance();
    const auto follow = [this, battle = visualizer.CurrentBattle()] { ListenTo(battle->OpponentSquad()); };
    Listen(visualizer.NextWaveBegins, follow);
    follow();
}

void LootController::ListenTo(BattleSquad& opponents) {
    kills_ = opponents.SoldierKilled.Connect(
        [this, &opponents](const BattleSoldier& killed) { Drop(killed, opponents); });
}

/// Chooses a random direction in which loot lands well inside the picture, because the camera moves while it lies there.
/// The opposite direction is suitable, too. If there is none, returns the best of those tried.
glm::vec3 LootController::ChooseDirection(glm::vec3 place) {
    constexpr float flight = 2.4f, wellInside = 0.17f;
    constexpr int tries = 40;
    glm::vec3 best{0, 0, 1};
    float farthest = -std::numeric_limits<float>::max();
    for (int i = 0; i < tries && farthest < wellInside; ++i) {
        const glm::vec3 way{Random.Range(-1.f, 1.f), 0, Random.Range(-1.f, 1.f)};
        const glm::vec3 flown = way * (flight / glm::length(way + glm::vec3(0, 1, 0)));
        const float distance = std::min(DistanceToEdge(place + flown), DistanceToEdge(place - flown));
        if (distance > farthest) farthest = distance, best = way;
    }
    return best;
}

/// Drops the soldier's loot. After the last enemy, all loot on the battlefield is collected soon.
void LootController::Drop(const BattleSoldier& soldier, const BattleSquad& squad) {
    constexpr double TIME_BEFORE_DESTROY = 5, TIME_BEFORE_DESTROY_WITHOUT_SOLDIERS = 1;
    const bool isLast = squad.IsDefeated();
    lifetime_ = isLast ? TIME_BEFORE_DESTROY_WITHOUT_SOLDIERS : TIME_BEFORE_DESTROY;
    const LootReward loot =
        BattleVisualizer::Instance()->CurrentBattle()->CurrentLoot.CollectLootForKilledSoldier(soldier,
                                                                                               isLast);
    const glm::vec3 place = BattleGrid::Instance()->GetCellPosition(soldier.CurrentPosition);
    const glm::vec3 direction = ChooseDirection(place);
    const auto amount = [](int value) { return "+" + InGroupsOfThree(value); };
    if (loot.MoneyReward.Virtual > 0)
        CreateLootView(Briefcase, place, direction, amount(loot.MoneyReward.Virtual));
    if (loot.SkillPointsReward > 0)
        CreateLootView(StarBox, place, -direction, amount(loot.SkillPointsReward));
    for (const SkillData& each : loot.SkillsReward) DropCard(each.Name, place, ChooseDirection(place));
    if (!isLast) return;
    for (const Handle<LootView>& each : std::exchange(lying_, {}))
        if (each) each->SetTimeBeforeDestroy(TIME_BEFORE_DESTROY_WITHOUT_SOLDIERS);
}

void LootController::DropCard(SkillName card, glm::vec3 place, glm::vec3 direction) {
    const WeaponName weapon = GetSkillWeapon(card);
    const bool isWeapon = weapon != noWeapon;
    const LootView& view =
        CreateLootView(isWeapon ? WeaponCard : AbilityCard, place, direction, ui::GetSkillName(card));
    if (isWeapon) SoldierAssembler::ShowWeapon(*view.View->Get<MeshRenderer>(), weapon);
}

LootView& LootController::CreateLootView(const Template& kind, glm::vec3 place, glm::vec3 direction,
                                         const std::string& hint) {
    constexpr float INITIAL_Y_OFFSET = 1, SPEED = 3;
    const Handle<LootView> view =
        kind.CreateAt({place + glm::vec3(0, INITIAL_Y_OFFSET, 0)}, Object())->Get<LootView>();
    view->Initialize(hint, lifetime_);
    view->Object().Get<RigidBody>()->SetVelocity(glm::normalize(direction + glm::vec3(0, 1, 0)) * SPEED);
    lying_.push_back(view);
    return *view;
}

}  // namespace kestrova::battle
