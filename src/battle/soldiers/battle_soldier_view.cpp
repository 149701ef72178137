#include "battle/soldiers/battle_soldier_view.h"

#include "battle/field/battle_visualizer.h"
#include "battle/field/resting_place.h"
#include "battle/soldiers/battle_marks.h"
#include "configuration/weapon.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "engine/ui/ui.h"
#include "engine/utilities.h"
#include "foundation/asset_names.h"
#include "foundation/game/weapon_names.h"
#include "foundation/text_utils.h"
#include "scene/layers.h"
#include "scene/soldiers/soldier_assembler.h"
#include "scene/soldiers/soldier_look.h"

namespace kestrova::battle {

REGISTER_COMPONENT(BattleSoldierView)

constexpr float chestHeight = 0.6f;

static int LayerOf(Camp camp) { return int(camp == Camp::Attacker ? Layer::Attacker : Layer::Defender); }

void BattleSoldierView::Initialize(std::shared_ptr<BattleSoldier> shown) {
    soldier_ = std::move(shown);
    BattleSoldier& soldier = *soldier_;
    Object().Name = ToText(soldier.Info().FullName) + ' ' + ToText(soldier.Identity);
    Object().Layer = LayerOf(soldier.Identity.Camp);
    AnimatedSoldier::Initialize(soldier.Looks(), soldier.CurrentWeapon());
    soldierEvents_ = soldier.HealthChanged.Connect(this, &BattleSoldierView::ShowHealthChange);
    soldierEvents_ +=
        soldier.WeaponChanged.Connect([this] { AnimatedSoldier::ChangeWeapon(soldier_->CurrentWeapon()); });
    soldierEvents_ += soldier.Updated.Connect([this] { Effects.DiscardAll(); });
    bar_ = BattleMarks::AddHealthBar(*this);
    if (const Handle<BoxCollider> box = Object().Get<BoxCollider>()) {
        box->Centre *= Size();
        box->Size *= Size();
        box->Reshape();
    }
}

/// Without a battle, the defenders are the opponents.
bool BattleSoldierView::IsOpponent() const {
    const auto visualizer = BattleVisualizer::Instance();
    return Identity().Camp ==
           (visualizer ? visualizer->CurrentBattle()->OpponentSquad().Camp : Camp::Defender);
}

void BattleSoldierView::BodyChanged() {
    if (IsOpponent()) scene::SoldierAssembler::DressAsOpponent(Body()->Child(0), soldier_->Class);
    Effects.BodyChanged();
}

float BattleSoldierView::HealthShare() const {
    return float(Health()) / float(std::max(soldier_->MaxHealth(), 1));
}

glm::vec3 BattleSoldierView::ReservePlace(Position cell) {
    constexpr float near = 0.13f, far = 0.26f;
    const glm::vec3 middle = BattleGrid::Instance()->GetCellPosition(cell);
    std::vector<glm::vec3> places{middle};
    for (const float way : {near, far})
        for (int angle = 0; angle < 360; angle += 30)
            places.push_back(middle + FromEuler({0, float(angle), 0}) * glm::vec3(0, 0, way));
    home_ = FindStandingPlace(*BattleGrid::Instance(), *this, places, Stay::Long);
    return *home_;
}

glm::vec3 BattleSoldierView::HomePosition() const {
    return home_ ? *home_ : BattleGrid::Instance()->GetCellPosition(InitialPositionOnGrid());
}

glm::vec3 BattleSoldierView::ReturnToStart() {
    SetPositionOnGrid(InitialPositionOnGrid());
    home_.reset();
    return HomePosition();
}

/// Steps aside if a fallen soldier lies at this place, or if another one stands exactly in front or behind: the camera
/// moves during the fight. False if there is no reason or no free place.
bool BattleSoldierView::StepAside() {
    constexpr float slightest = 0.05f;
    const glm::vec3 from = Object().World().Position;
    const BattleGrid& grid = *BattleGrid::Instance();
    if (!IsFallenSoldierAt(grid, from) && !IsInLineWithOthers(grid, *this)) return false;
    const glm::vec3 to = ReservePlace(PositionOnGrid());
    if (glm::distance(from, to) < slightest) return false;
    Run({from, to}, Way::Backward);
    return true;
}

void BattleSoldierView::FaceNearestEnemy() {
    constexpr float seenCosine = 0.8f, quickest = 0.35f, slowest = 0.7f;
    if (IsLying() || Effects.Has(EffectType::Sleep) || Effects.Has(EffectType::Deafen)) return;
    const Transform& eye = Object().World();
    if (StepAside()) return;
    std::optional<glm::vec3> nearest;
    for (const Handle<BattleSoldierView>& each : BattleGrid::Instance()->AliveSoldiers()) {
        if (each->Identity().Camp == Identity().Camp) continue;
        const glm::vec3 way = each->HomePosition() - eye.Position;
        if (glm::dot(way, eye.Forward()) > seenCosine * glm::length(way)) return;
        if (!nearest || glm::length(way) < glm::length(*nearest)) nearest = way;
    }
    if (nearest) LookAt(eye.Position + *nearest, Random.Range(quickest, slowest));
}

glm::vec3 BattleSoldierView::Chest() const {
    return Body()->World().Position + glm::vec3(0, chestHeight * Size(), 0);
}

float BattleSoldierView::Size() const { return scene::SoldierLook::Of(soldier_->Class).Size; }

void BattleSoldierView::ChangeWeapon(WeaponName weapon) { soldier_->SetWeapon(weapon); }

void BattleSoldierView::ShowHealthChange(int delta) {
    if (delta != 0) ShowHealthBar(HealthBar::Time::Brief);
    if (delta > 0)
        BattleMarks::ShowHint(*this, "+" + InGroupsOfThree(delta), {.Color = Color::Named("#8CE04A")});
}

void BattleSoldierView::PlayHitReaction(const WeaponAttackInfo& attack, bool isCritical) {
    const WeaponImpact impact = WeaponProperties::Of(attack).Impact;
    if (impact == WeaponImpact::Shock) Effects.Apply(EffectType::Shocker);
    if (impact == WeaponImpact::Rocket && IsAlive()) TurnInTheAir(Object().World().Position);
    Suffer(attack, isCritical);
}

/// Turns a thrown soldier during his flight so that his body is on the screen when he lands, even at the edge of the
/// battlefield.
void BattleSoldierView::TurnInTheAir(glm::vec3 landing) {
    const Transform& stands = Object().World();
    const glm::quat turned = FindLandingRotation(*this, {landing, stands.Rotation});
    LookAt(stands.Position + turned * glm::vec3(0, 0, 1), Constants::Animation::SOLDIER_THROW_TIME);
}

Routine BattleSoldierView::BeThrownTo(Position cell) {
    SetPositionOnGrid(cell);
    const glm::vec3 place = ReservePlace(cell);
    TurnInTheAir(place);
    ++flights_;
    co_await Knockback(place);
    --flights_;
}

/// Moves a dying soldier to a free place while he falls, so that he doesn't lie on other soldiers.
void BattleSoldierView::Fall(std::string_view manner, float delay, float seconds) {
    const Handle<BattleGrid> grid = BattleGrid::Instance();
    if (restingPlace_ || !grid) return;
    const bool fallsOnHisFace = manner == "instantKarmaLie";
    const glm::quat back = FromEuler({0, fallsOnHisFace ? 180.f : 0.f, 0});
    const Transform& stands = Object().World();
    restingPlace_ = FindRestingPlace(*grid, *this, {stands.Position, stands.Rotation * back});
    Tweens::Stop(Object(), "LookAt");
    const Tween how{.Name = "Fall", .Time = seconds, .Delay = delay, .Ease = Ease::OutSine};
    Tweens::Move(Object(), restingPlace_->Position, how);
    Tweens::Turn(Object(), restingPlace_->Rotation * back, how);
}

void BattleSoldierView::Die(std::string_view manner) {
    PlayDeathSound();
    Collapse(manner);
}

void BattleSoldierView::Collapse(std::string_view manner) {
    constexpr float delay = 0.2f, seconds = 0.6f;
    Fall(manner, delay, seconds);
    SetLayerRecursively(Object(), int(Layer::WalkingDead));
    if (const Handle<Collider> collider = Object().Get<Collider>()) collider->SetEnabled(false);
    Effects.DiscardAll();
    LoseCigar();
    SetState(manner);
}

void BattleSoldierView::SufferFromFatalAttack(WeaponName weapon) {
    constexpr float seconds = 0.6f, heldByKnife = 1.1f, heldByShock = 2.1f;
    const bool isShock = WeaponProperties::Of({weapon}).Impact == WeaponImpact::Shock;
    const char* const manner = weapon == WeaponName::Knife ? "killedWithFatalKnife" : "dead";
    if (isShock) Fall(manner, heldByShock, seconds);
    if (weapon == WeaponName::Knife) Fall(manner, heldByKnife, seconds);
    Die(manner);
    if (!isShock) return;
    Effects.Apply(EffectType::Shocker);
    TriggerAction("defenseless");
}

static const char* MannerOfDeath(const WeaponAttackInfo& attack, DamageEffectName effect) {
    if (effect == DamageEffectName::InstantKarma) return "instantKarmaLie";
    const bool isBlownUp = WeaponProperties::Of(attack).Impact == WeaponImpact::Rocket;
    return isBlownUp && effect == DamageEffectName::None ? "lie" : "dead";
}

Routine BattleSoldierView::SufferingDeath(WeaponAttackInfo attack, DamageEffectName effect, bool isCritical) {
    constexpr float sufferedShare = 0.6f, liftSeconds = 0.05f, flightSeconds = 0.5f;
    constexpr float cryDelay = 0.15f;     // until the explosion no longer covers the cry
    constexpr float karmaSeconds = 0.3f;  // until the heavy object has fallen on his head
    constexpr float beyondHead = -2;      // so that the weapon doesn't land between the legs of the fallen
    const WeaponImpact impact = WeaponProperties::Of(attack).Impact;
    const bool isBlownUp = impact == WeaponImpact::Rocket || impact == WeaponImpact::Blast;
    if (isBlownUp && effect == DamageEffectName::None) {
        attack = {WeaponName::RocketLauncher1};  // other explosions throw the soldier as high as a rocket
        Fall("lie", liftSeconds, flightSeconds);
    }
    if (effect == DamageEffectName::InstantKarma) {
        // SoldierEffects lets a survivor duck under the object, but no soldier on this layer.
        SetLayerRecursively(Object(), int(Layer::WalkingDead));
        co_await Seconds(karmaSeconds);
    }
    if (isBlownUp) PlayDeathSound(cryDelay);  // while he flies
    if (const float seconds = GetSufferingDuration(attack); seconds > 0 && effect == DamageEffectName::None) {
        PlayHitReaction(attack, isCritical && !isBlownUp);  // a critical hit has a groan of its own
        co_await Seconds(seconds * sufferedShare);
    }
    const char* const manner = MannerOfDeath(attack, effect);
    if (!isBlownUp) {
        Die(manner);
        co_return;
    }
    Collapse(manner);
    LoseHat();
    DropWeapon(beyondHead);
}

void BattleSoldierView::Celebrate() {
    Effects.DiscardAll();
    CallAfter(Random.Range(0.2f, 1.f), [this] { SetState("victory"); });
}

void BattleSoldierView::ReleaseSoul() { soldierEvents_ = {}; }

void BattleSoldierView::OnTapped() {
    if (IsIngameInteractionEnabled) ShowHealthBar(HealthBar::Time::Brief);
    Tapped.Raise(Identity());
}

}  // namespace kestrova::battle
