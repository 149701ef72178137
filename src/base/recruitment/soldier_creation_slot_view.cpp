#include "base/recruitment/soldier_creation_slot_view.h"

#include "engine/animation/animator.h"
#include "engine/render/renderers.h"
#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "foundation/logger.h"
#include "scene/soldiers/soldier_assembler.h"
#include "scene/touch/tap_interactive_object.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::base {

REGISTER_COMPONENT(SoldierCreationSlotView)

namespace {

constexpr float rimPower = 2;
constexpr float stepSpeed = 0.5f;
constexpr float paceSize = 0.035f;     // the animator's "speed"
constexpr float strideLength = 0.37f;  // of two such paces

std::optional<Color> RimColorOf(SoldierGrade grade) {
    switch (grade) {
        case SoldierGrade::Common: return Color::Named("#59852F");
        case SoldierGrade::Uncommon: return Color::Named("#B0AC33");
        case SoldierGrade::Rare: return Color::Named("#FF8100");
        case SoldierGrade::Epic: return Color::Named("#8A208C");
        case SoldierGrade::Legendary: break;  // has an effect of its own
    }
    return {};
}

}  // namespace

bool IsSamePerson(const model::SoldierRecruitmentData& a, const model::SoldierRecruitmentData& b) {
    return a.Rookie.Id == b.Rookie.Id && a.IsOffer == b.IsOffer && a.Rookie.Class == b.Rookie.Class &&
           a.Rookie.FullName == b.Rookie.FullName;
}

void SoldierCreationSlotView::Created() {
    Listen(Touch->Tap, [this] { Selected.Raise(*this); });
    SetInteractive(false);
}

void SoldierCreationSlotView::SetSoldier(const model::SoldierRecruitmentData& data) {
    if (data_ && IsSamePerson(*data_, data)) {
        data_ = data;
        return;
    }
    Clear();
    Logger::Log("Setting soldier to creation window, soldier name: " + ToText(data.Rookie.FullName),
                DebugGroup::UI);
    data_ = data;
    avatar_ = SoldierAssembler::CreateAnimatedSoldier(data.Rookie, Object());
    Highlight();
    Template{EnumName(data.Rookie.Grade) + "Recruit"}.Create(avatar_);
    SetInteractive(true);
}

void SoldierCreationSlotView::Highlight() const {
    const std::optional<Color> rim = RimColorOf(data_->Rookie.Grade);
    if (!rim) return;
    std::shared_ptr<Material>& cloth = avatar_->Get<SkinnedMeshRenderer>()->Materials.at(0);
    const auto highlight = std::make_shared<Material>("Custom/TrooperHighlight");
    highlight->Name = "Highlight";
    highlight->Set("_MainTex", cloth->Get<std::shared_ptr<Texture>>("_MainTex"));
    highlight->Set("_RimPower", rimPower);
    highlight->Set("_RimColor", *rim);
    cloth = highlight;
}

void SoldierCreationSlotView::Clear() {
    data_.reset();
    isSelected_ = false;
    if (const Handle<SceneObject> avatar = std::exchange(avatar_, {})) avatar->Destroy();
    SetInteractive(false);
}

void SoldierCreationSlotView::Select() {
    if (!avatar_ || std::exchange(isSelected_, true)) return;
    Walk(SoldierSelectedPosition->World().Position, "moveForward");
    AudioController::PlayUISfx(AudioKeys::GetSoldierVoiceKey(data_->Rookie.Class));
}

void SoldierCreationSlotView::Deselect() {
    if (avatar_ && std::exchange(isSelected_, false)) Walk(Object().World().Position, "moveBackward");
}

void SoldierCreationSlotView::Walk(glm::vec3 to, const char* trigger) {
    const Handle<Animator> animator = avatar_->Get<Animator>();
    animator->SetFloat("speed", paceSize);
    animator->SetFloat("stride", stepSpeed / strideLength);
    animator->SetTrigger(trigger);
    Tweens::Move(*avatar_, to,
                 {.Name = "Walk", .Speed = stepSpeed, .Done = [animator] { animator->SetTrigger("ready"); }});
}

void SoldierCreationSlotView::SetInteractive(bool isInteractive) { Touch->SetInteractive(isInteractive); }

}  // namespace kestrova::base
