#include "battle/field/battle_grid.h"

#include "engine/render/particles.h"
#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "foundation/logger.h"

namespace kestrova::battle {

REGISTER_COMPONENT(BattleGrid)

glm::vec3 BattleGrid::GetCellPosition(Position position) const {
    if (position.X < 0 || position.X >= ColumnsCount || position.Y < 0 || position.Y >= RowsCount)
        throw ArgumentOutOfRangeError("The battlefield has no cell " + ToText(position) + ".", "position");
    const glm::vec2 cell(position.X, position.Y), middle(ColumnsCount - 1, RowsCount - 1);
    const glm::vec2 place = (cell - middle * 0.5f) * CellSize;
    const float shift = RowShifts.empty() ? 0 : RowShifts[std::size_t(position.Y) % RowShifts.size()];
    return Object().World().TransformPoint({place.x + shift, 0, place.y});
}

void BattleGrid::AddSoldier(BattleSoldierView& soldier) {
    alive_.emplace_back(&soldier);
    SoldierAdded.Raise(soldier.Identity());
}

void BattleGrid::RemoveSoldier(BattleSoldierView& soldier, Body body) {
    std::erase(alive_, Handle<BattleSoldierView>(&soldier));
    if (body == Body::Goes) return soldier.Object().Destroy();
    dead_.emplace_back(&soldier);
    soldier.Object().Name += "_Dead";
}

void BattleGrid::ClearDead() {
    constexpr float sinkDepth = 0.8f;
    for (const Handle<BattleSoldierView>& each : std::exchange(dead_, {})) {
        if (!each) continue;
        each->ReleaseSoul();
        SceneObject& body = each->Object();
        Tweens::Move(body, body.World().Position - glm::vec3(0, sinkDepth, 0),
                     {.Name = "Sink", .Time = SoldierDestroyDuration, .Ease = Ease::Linear, .Done = [&body] {
                          body.Destroy();
                      }});
    }
}

Handle<BattleSoldierView> BattleGrid::Find(const Soldiers& soldiers, SoldierIdentity id) {
    for (const Handle<BattleSoldierView>& each : soldiers)
        if (each && each->Identity() == id) return each;
    return {};
}

bool BattleGrid::IsConfrontationInProgress() const {
    const auto stands = [this](Camp camp) {
        return std::ranges::any_of(alive_, [&](const auto& each) { return each->Identity().Camp == camp; });
    };
    return stands(Camp::Attacker) && stands(Camp::Defender);
}

void BattleGrid::ShowPoisonCloud(const PoisonCloudLogItem& cloud) {
    const auto within = [this](Position cell) {
        return Position{std::clamp(cell.X, 0, ColumnsCount - 1), std::clamp(cell.Y, 0, RowsCount - 1)};
    };
    const Position from = within(cloud.CloudAreaRect.LeftBottom), to = within(cloud.CloudAreaRect.RightTop);
    const glm::vec3 middle = (GetCellPosition(from) + GetCellPosition(to)) * 0.5f;
    const Handle<SceneObject> shown = PoisonCloud.CreateAt({middle}, Object());
    const glm::vec3 size(std::abs(to.X - from.X) + 1, 1, std::abs(to.Y - from.Y) + 1);
    for (const Handle<ParticleSystem>& each : shown->GetAllBelow<ParticleSystem>()) each->SourceScale *= size;
    clouds_[cloud.CloudId] = shown;
}

void BattleGrid::HidePoisonCloud(const std::string& id) {
    constexpr double fadeSeconds = 2;
    const auto found = clouds_.find(id);
    if (found == clouds_.end()) return;
    for (const Handle<ParticleSystem>& each : found->second->GetAllBelow<ParticleSystem>()) each->Stop();
    found->second->DestroyAfter(fadeSeconds);
    clouds_.erase(found);
}

void BattleGrid::HideAllBattlefieldEffects() {
    while (!clouds_.empty()) HidePoisonCloud(std::string(clouds_.begin()->first));
}

}  // namespace kestrova::battle
