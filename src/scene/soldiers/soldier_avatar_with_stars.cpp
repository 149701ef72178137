#include "scene/soldiers/soldier_avatar_with_stars.h"

#include "engine/templates/register_component.h"
#include "scene/soldiers/avatar_image_creator.h"
#include "ui/controls/game_colors.h"

namespace kestrova::scene {

REGISTER_COMPONENT(SoldierAvatarWithStars)

void SoldierAvatarWithStars::Setup(int soldierId, SoldierGrade grade) {
    AvatarBackground->Color = ui::GameColors::Of(grade);
    if (Stars) Stars->Set(int(grade) + 1);
    const auto portraits = AvatarImageCreator::Instance();
    if (!portraits) return;
    Avatar->Texture = portraits->GetAvatarImage(soldierId, grade);
}

}  // namespace kestrova::scene
