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

/// Skills of enemies and bosses have a prefix in their names, but use the sprites of the player's skills.
std::string GetSpriteName(SkillName skill) {
    std::string name = EnumName(skill);
    for (const std::string_view owner :
         {Constants::Common::ENEMY_WEAPON_NAME_PREFIX, Constants::Common::BOSS_SKILL_NAME_PREFIX})
        if (const auto at = name.find(owner); at != std::string::npos) name.erase(at, owner.size());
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
