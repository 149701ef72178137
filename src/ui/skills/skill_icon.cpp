#include "ui/skills/skill_icon.h"

#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "foundation/constants.h"
#include "foundation/format.h"
#include "foundation/logger.h"

namespace kestrova::ui {

REGISTER_COMPONENT(SkillIcon)

std::string FindSkillSprite(const std::string& name) {
    if (Ui::Get().Sprites.Find(name)) return name;
    Logger::LogWarning(Format("Sprite with name {0} was not found.", name), DebugGroup::UI);
    return "SkillNotFound";
}

/// An enemy's card has the picture of the player's card with the same weapon, a boss's card that of the card without
/// the prefix.
std::string GetSpriteName(SkillName skill) {
    if (IsEnemySkill(skill) && IsWeapon(skill)) skill = GetWeaponSkill(GetSkillWeapon(skill));
    std::string name = EnumName(skill);
    const std::string_view boss = Constants::Common::BOSS_SKILL_NAME_PREFIX;
    if (const auto at = name.find(boss); at != std::string::npos) name.erase(at, boss.size());
    return FindSkillSprite(name);
}

void SkillIcon::Initialize(const model::SkillPointer& skill) {
    skill_ = skill;
    UpdateView();
}

void SkillIcon::InitializeUnknown(kestrova::SkillGrade grade) {
    skill_ = nullptr;
    unknownSkillGrade_ = grade;
    UpdateView();
}

void SkillIcon::UpdateView() {
    Icon->Image = skill_ ? GetSpriteName(skill_->Name()) : "SkillUnknown";
    if (Background) Background->Image = GameConfigProvider::GetSkillBackgroundSpriteName(SkillGrade());
}

}  // namespace kestrova::ui
