#include "battle/field/victory_line.h"

#include "battle/camera/battle_camera_manager.h"
#include "battle/field/battle_visualizer.h"
#include "engine/animation/clip_player.h"
#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "scene/soldiers/soldier_assembler.h"

namespace kestrova::battle {

REGISTER_COMPONENT(VictoryLine)

// Each soldier stands this much further back than his neighbour on the side of the middle.
constexpr float curve = 0.28f;

/// Ends the fight and hides the living soldiers on the battlefield. Fallen soldiers stay visible. Returns the living.
static BattleGrid::Soldiers ClearField() {
    BattleVisualizer::Instance()->EndFight();
    const auto grid = BattleGrid::Instance();
    if (!grid) return {};
    const BattleGrid::Soldiers standing = grid->AliveSoldiers();
    for (const Handle<BattleSoldierView>& each : standing) {
        each->HideHealthBar();
        each->Object().SetActive(false);
    }
    grid->HideAllBattlefieldEffects();
    return standing;
}

glm::vec3 VictoryLine::PlaceOf(std::size_t index, float bend) const {
    const float fromMiddle = float(index) - float(count_ - 1) / 2;
    return {Spacing * fromMiddle, 0, Depth + bend * std::abs(fromMiddle)};
}

void VictoryLine::AddSoldier(const model::AbstractSoldierData& looks, WeaponName weapon, bool isDead) {
    constexpr double betweenCheers = 0.13;  // seconds, so that the soldiers don't jump in step
    const std::size_t index = soldiers_.size();
    const Handle<SceneObject> object = CreateObject("Soldier" + std::to_string(index), Object());
    object->SetLocal({PlaceOf(index, curve), LookAlong({0, 0, -1}), glm::vec3(1)});
    const Handle<AnimatedSoldier> soldier = object->Add<AnimatedSoldier>();
    soldiers_.push_back(soldier);
    soldier->Initialize(looks, weapon);
    if (isDead) BuildAvatar(soldier->Body()->Child(0), looks, SoldierAssembler::AvatarState::Wounded);
    if (result_ == BattleResult::Lost || isDead) soldier->SetState("weakness");
    else if (result_ == BattleResult::Win)
        CallAfter(double(index) * betweenCheers, [soldier] { soldier->SetState("victory"); });
}

void VictoryLine::Show(const std::vector<model::SoldierBattleResultData>& soldiers, BattleResult result) {
    for (const auto& each : soldiers_) each->Object().Destroy();
    soldiers_.clear();
    result_ = result;
    BattleGrid::Soldiers standing = ClearField();
    const Camp ours = BattleVisualizer::Instance()->CurrentBattle()->PlayerSquad().Camp;
    std::erase_if(standing, [&](const auto& each) {
        return !soldiers.empty() || each->Identity().Camp != ours || !each->IsAlive();
    });
    count_ = soldiers.size() + standing.size();
    for (const auto& each : soldiers) {
        AddSoldier(each, each.EquippedWeapon(), each.IsDead);
        const auto grid = BattleGrid::Instance();
        const auto fallen = grid ? grid->GetDeadSoldier({each.Id, ours}) : Handle<BattleSoldierView>();
        if (fallen) fallen->Object().SetActive(false);  // the fallen soldier stands in the row now
    }
    for (const auto& each : standing) AddSoldier(each->Looks(), each->ShownWeapon(), false);

    if (const auto manager = BattleCameraManager::Instance()) {
        Tweens::Stop(manager->Object());
        manager->SetCameraControllingState(CameraControllingState::Static);
    }
    constexpr float nearer = 0.7f, seconds = 2.5f;
    // The soldiers stand between the banner and the reward, from head to foot.
    const View view{0.74f, 5, 3.95f * Overlength()};
    Rig->SetLocalPosition({0, view.Height, Depth - view.Distance - nearer});
    Rig->SetLocalRotation(FromEuler({view.Angle, 0, 0}));
    MoveCamera(view, seconds);

    if (result != BattleResult::Win) return;
    const auto create = [this](const Template& effect, glm::vec3 place) {
        effect.CreateAt({Object().World().TransformPoint(place), LookAlong({0, 0, -1})}, Object());
    };
    create(Light, {0, 1, Depth + 2.2f});
    create(Confetti, {0, 1.9f, Depth + 1});
}

void VictoryLine::ShowCrossedRifles() {
    if (weapons_) weapons_->Destroy();
    weapons_ = Weapons.Create(Eye);
    weapons_->Get<ClipPlayer>()->Play(EnumName(result_));
}

void VictoryLine::Straighten() {
    constexpr float seconds = 0.3f, cameraSeconds = 0.4f;
    for (std::size_t i = 0; i < soldiers_.size(); ++i)
        Tweens::Move(soldiers_[i]->Object(), PlaceOf(i, 0),
                     {.Time = seconds, .Ease = Ease::OutCubic, .IsLocal = true});
    MoveCamera({0.42f, 1, 3.15f * Overlength()}, cameraSeconds);
    if (!weapons_) return;
    Tweens::Move(*weapons_, weapons_->Local().Position + glm::vec3(0, 1.5f, 0),
                 {.Time = seconds, .Ease = Ease::InCubic, .IsLocal = true});
    weapons_->DestroyAfter(seconds);
}

void VictoryLine::ShowHealed(std::size_t place) {
    if (place >= soldiers_.size()) return;
    AnimatedSoldier& soldier = *soldiers_[place];
    SoldierAssembler::BuildAvatar(soldier.Body()->Child(0), soldier.Looks());
    if (result_ != BattleResult::Lost) soldier.SetState(result_ == BattleResult::Win ? "victory" : "steady");
}

void VictoryLine::MoveCamera(View to, float seconds) {
    const Tween how{.Time = seconds, .Ease = Ease::OutCubic, .IsLocal = true};
    Tweens::Move(*Rig, {0, to.Height, Depth - to.Distance}, how);
    Tweens::Turn(*Rig, FromEuler({to.Angle, 0, 0}), how);
}

}  // namespace kestrova::battle
