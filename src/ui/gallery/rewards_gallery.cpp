#include "ui/gallery/rewards_gallery.h"

#include "engine/templates/register_component.h"
#include "foundation/game/skill_names.h"
#include "foundation/game/soldier_classes.h"
#include "ui/show/dialogs.h"

namespace kestrova::ui {

REGISTER_COMPONENT(RewardsGallery)

static PlayerReward LargeReward() {
    const SkillData pan{.Name = SkillName::Wok, .Grade = SkillGrade::Rare, .Value = 60};
    const SkillData star{.Name = SkillName::SheriffStar, .Grade = SkillGrade::Uncommon, .Value = 20};
    return {.GameRating = 12,
            .Money = {25, 3400},
            .SkillPoints = 8,
            .SoldierXP = 150,
            .VipSubscriptionId = "vip",
            .Skills = {{pan}, {star, pan}}};
}

void RewardsGallery::FirstFrame() {
    const auto show = [this] {
        Large->Show(LargeReward(), {.IsAnimated = true,
                                    .NewAvailableMissionTypes = {MissionType::Boss, MissionType::Pvp},
                                    .NewAvailableSoldierClasses = {SoldierClass::Sniper}});
    };
    Listen(AgainButton->Click, show);
    show();
    Small->Show({.GameRating = -5, .Money = {0, 250}});
    Listen(QuestionButton->Click, [] {
        ShowActionConfirmationForRewardDialog(
            {.Title = "Retire Mara Holt?",
             .Message = "She will leave your army for ever and pay back a part of "
                        "what her trainings cost.",
             .ButtonText = "Retire",
             .IsCaution = true},
            {.Money = {0, 12500}, .SoldierXP = 40}, [](DialogResult) {});
    });
}

}  // namespace kestrova::ui
