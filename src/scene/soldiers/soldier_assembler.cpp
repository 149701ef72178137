#include "scene/soldiers/soldier_assembler.h"

#include "configuration/weapon.h"
#include "engine/animation/animator.h"
#include "engine/render/renderers.h"
#include "engine/tween/tween.h"
#include "engine/utilities.h"
#include "foundation/assets.h"
#include "foundation/game/skill_names.h"
#include "foundation/game/weapon_names.h"
#include "foundation/known_value.h"
#include "foundation/logger.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "scene/soldiers/idle_variation_controller.h"
#include "scene/soldiers/minigun_rotation_controller.h"
#include "scene/soldiers/soldier_look.h"

namespace kestrova::scene::SoldierAssembler {

namespace {

constexpr int facesPerRow = 4;
constexpr glm::vec2 faceStep{0.25f, -0.5f};
constexpr float easeSeconds = 1;  // seconds to skip, so that a new soldier is in his pose at once

template <class T>
const T& Choose(const std::vector<T>& from, int number) {
    return from[std::size_t(std::abs(number)) % from.size()];
}

std::string FaceMaterialName(const model::AbstractSoldierData& soldier, const SoldierLook& look) {
    if (!look.Faces.empty()) return look.Faces;
    const char* const sex = IsPlayerSoldierGirl(soldier.Class) ? "Girl" : "";
    return "Faces" + EnumName(KnownOr(soldier.Genome.FaceIdentity.Race, Race::Caucasoid)) + sex;
}

std::string ClothMaterialName(const model::AbstractSoldierData& soldier, const SoldierLook& look) {
    if (look.Cloths.empty()) return "Cloth" + EnumName(KnownOr(soldier.Grade, SoldierGrade::Legendary));
    return Choose(look.Cloths, int(soldier.Genome.BodyColorOffset));
}

/// A copy of the face's material with scars.
std::shared_ptr<Material> Scarred(const std::shared_ptr<Material>& face) {
    auto scarred = std::make_shared<Material>(*Assets::Load<Material>("Soldiers/Scarred"));
    scarred->Set("_MainTex", face->Get<std::shared_ptr<Texture>>("_MainTex"));
    return scarred;
}

/// Creates the figure as a child of an inactive object. Its components start only in WakeUp, when the figure is
/// complete.
Handle<SceneObject> CreateInactive(const Template& figure, SceneObject& pivot) {
    const Handle<SceneObject> bed = CreateObject("Bed", pivot);
    bed->SetActive(false);
    return figure.Create(*bed);
}

void WakeUp(SceneObject& figure, SceneObject& pivot) {
    const Handle<SceneObject> bed = figure.Parent();
    figure.SetParent(pivot, Keep::Local);
    bed->Destroy();
}

bool Smokes(const model::AbstractSoldierData& soldier) {
    return SoldierLook::Of(soldier.Class).Smokes ||
           std::ranges::any_of(soldier.ActiveSkills(), [](const model::SkillPointer& card) {
               return card && card->Name() == SkillName::Cigar;
           });
}

/// Shows or hides the soldier's cigar. Creates it if it is missing.
void ShowCigar(const SceneObject& body, bool isShown) {
    for (const Handle<MeshRenderer>& each : body.GetAllBelow<MeshRenderer>(Inactive::Included)) {
        if (each->Object().Name != "Helmet") continue;
        SceneObject& head = *each->Object().Parent();
        if (const auto cigar = head.FindChild("Cigar")) cigar->SetActive(isShown);
        else if (isShown) SetLayerRecursively(*Template{"cigar"}.Create(head), head.Layer);
    }
}

}  // namespace

void BuildAvatar(SceneObject& body, const model::AbstractSoldierData& soldier, AvatarState state) {
    const SoldierLook& look = SoldierLook::Of(soldier.Class);
    const auto cloth = Assets::Load<Material>("Soldiers/" + ClothMaterialName(soldier, look));
    const auto face = Assets::Load<Material>("Soldiers/" + FaceMaterialName(soldier, look));
    const Handle<SkinnedMeshRenderer> skin = body.Get<SkinnedMeshRenderer>();
    skin->Shape = Assets::Load<Mesh>("Soldiers/" + look.Body);
    skin->Materials = {cloth, state == AvatarState::Wounded ? Scarred(face) : face};
    skin->TextureShift = faceStep * glm::vec2(look.Face % facesPerRow, look.Face / facesPerRow);
    body.SetLocalScale(glm::vec3(look.Size));
    ShowCigar(body, Smokes(soldier) && state != AvatarState::Wounded);
    const int hat = look.Cloths.empty() ? soldier.Genome.HatId : int(soldier.Genome.BodyColorOffset);
    for (const Handle<MeshRenderer>& each : body.GetAllBelow<MeshRenderer>(Inactive::Included)) {
        if (each->Object().Name != "Helmet") continue;
        if (look.Hats.empty()) {
            each->Object().SetActive(false);
            continue;
        }
        each->Shape = Assets::Load<Mesh>("Soldiers/" + Choose(look.Hats, hat));
        each->Materials = {cloth};
    }
}

void BuildActor(SceneObject& body, const model::AbstractSoldierData& soldier) {
    BuildAvatar(body, soldier);
    body.SetLocalScale(glm::vec3(1));
}

void DressAsOpponent(SceneObject& body, SoldierClass type) {
    if (!IsPlayerSoldier(type)) return;
    const auto cloth = Assets::Load<Material>("Soldiers/ClothRed");
    body.Get<SkinnedMeshRenderer>()->Materials.at(0) = cloth;
    for (const Handle<MeshRenderer>& each : body.GetAllBelow<MeshRenderer>())
        if (each->Object().Name == "Helmet") each->Materials = {cloth};
}

static Handle<MeshRenderer> HeldWeapon(const SceneObject& body) {
    for (const Handle<MeshRenderer>& each : body.GetAllBelow<MeshRenderer>(Inactive::Included))
        if (each->Object().Name == "Weapon") return each;
    return {};
}

Handle<SceneObject> WeaponObject(const SceneObject& body) {
    const Handle<MeshRenderer> held = HeldWeapon(body);
    return held && held->Object().IsActiveSelf() ? held->Object() : Handle<SceneObject>();
}

static void AddBarrels(SceneObject& place, const std::vector<std::shared_ptr<Material>>& materials) {
    place.Add<MeshRenderer>([&](MeshRenderer& barrels) {
        barrels.Shape = Assets::Load<Mesh>("Weapons/Parts/Barrels");
        barrels.Materials = materials;
    });
    place.Add<MinigunRotationController>();
}

void ShowWeapon(MeshRenderer& shown, WeaponName weapon) {
    SceneObject& object = shown.Object();
    const WeaponName known = KnownOr(weapon, WeaponName::AssaultRifle1);
    if (known != weapon)
        Logger::LogError(
            Format("Cannot find avatar with weapon {0}, load default avatar with assault rifle", weapon));
    shown.Shape = Assets::Load<Mesh>("Weapons/" + EnumName(known));
    object.DestroyChildren();  // the muzzles of the previous weapon
    for (const Mesh::Point& point : shown.Shape->Points) {
        const Handle<SceneObject> place = CreateObject(point.Name, object);
        place->SetLocal({point.Position, point.Rotation, glm::vec3(1)});
        if (point.Name == "Barrels") AddBarrels(*place, shown.Materials);
        if (point.Name == "Muzzle" && Weapon::Of(weapon).Animation == "Katana")
            Template{"blade_trail"}.Create(place);
    }
}

void Arm(SceneObject& body, WeaponName weapon) {
    if (const Handle<MeshRenderer> held = HeldWeapon(body)) {
        held->Object().SetActive(weapon != noWeapon);
        if (weapon != noWeapon) ShowWeapon(*held, weapon);
    }
    const std::string& animation = Weapon::Of(weapon).Animation;
    const Handle<Animator> former = body.Get<Animator>();
    if (former->File == animation) return;
    former->Remove();
    body.Add<Animator>([&](Animator& animator) { animator.File = animation; });
}

/// The animation trigger that returns a soldier to his present stance after he has changed his weapon.
static NameHash StanceOf(const Animator& animator) {
    const NameHash state = animator.CurrentState(0);
    if (state == NameHash("Stances.Sleep")) return "sleep";
    return state == NameHash("Stances.Weakness") ? "weakness" : "ready";
}

Routine ChangeWeapon(SceneObject& body, WeaponName weapon) {
    constexpr float seconds = 0.1f, thin = 0.01f;
    const NameHash stance = StanceOf(*body.Get<Animator>());
    if (const Handle<SceneObject> former = WeaponObject(body))
        Tweens::Resize(*former, glm::vec3(thin), {.Time = seconds});
    co_await Seconds(seconds);
    Arm(body, weapon);
    body.Get<Animator>()->SetTrigger(stance);
    // Skips the transition, because the soldier was already lying or sitting.
    if (stance != NameHash("ready")) body.Get<Animator>()->Advance(easeSeconds);
    if (const Handle<SceneObject> taken = WeaponObject(body)) {
        taken->SetLocalScale(glm::vec3(thin));
        Tweens::Resize(*taken, glm::vec3(1), {.Time = seconds});
    }
}

/// Updates the weapon and the cigar of a soldier of the player's army when the player changes his cards.
static void UpdateOnChanges(SceneObject& body, const model::AbstractSoldierData& shown, AvatarState state) {
    const auto* const player = GameContext::Find<model::Player>();
    const auto soldier = player ? player->Army.GetSoldier(shown.Id) : nullptr;
    if (!soldier || &soldier->Data() != &shown) return;  // a friend's soldier may have the same id
    const Handle<SkinnedMeshRenderer> skin = body.Get<SkinnedMeshRenderer>();
    skin->Listen(soldier->WeaponEquipped,
                 [&body, skin](WeaponName weapon) { skin->StartRoutine(ChangeWeapon(body, weapon)); });
    if (state == AvatarState::Normal)
        skin->Listen(soldier->SkillsCollection.Changed, [&body, &shown] { ShowCigar(body, Smokes(shown)); });
}

Handle<SceneObject> CreateAnimatedSoldier(const model::AbstractSoldierData& soldier, SceneObject& pivot,
                                          const Appearance& appearance) {
    const Handle<SceneObject> body = CreateInactive(appearance.Figure, pivot);
    body->Name = ToText(soldier.FullName) + " #" + std::to_string(soldier.Id);
    const bool hasFreeHands = body->Get<Animator>()->File == "soldier";
    if (hasFreeHands) {
        Arm(*body, soldier.EquippedWeapon());
        body->Add<IdleVariationController>();
    }
    BuildAvatar(*body, soldier, appearance.State);
    SetLayerRecursively(*body, int(appearance.Layer));
    WakeUp(*body, pivot);
    if (hasFreeHands) UpdateOnChanges(*body, soldier, appearance.State);
    const Handle<Animator> animator = body->Get<Animator>();
    animator->SetTrigger("ready");
    animator->Advance(easeSeconds);
    return body;
}

}  // namespace kestrova::scene::SoldierAssembler
