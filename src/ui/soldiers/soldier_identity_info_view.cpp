#include "ui/soldiers/soldier_identity_info_view.h"

#include "engine/templates/register_component.h"
#include "foundation/game/conversions.h"
#include "ui/controls/game_colors.h"
#include "ui/show/soldiers.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"

namespace kestrova::ui {

REGISTER_COMPONENT(SoldierIdentityInfoView)

void SoldierIdentityInfoView::Created() {
    if (ClassInfoButton)
        Listen(ClassInfoButton->Click, [this] { ShowSoldierClassDescription(soldierClass_); });
}

/// The icon of a class. Classes of enemies have no icon of their own, and get the icon of a mission type.
static std::string GetEmblem(SoldierClass soldierClass) {
    const std::string icon = GetIconName(soldierClass);
    if (!icon.empty()) return icon;
    return IsEnemyBossSoldier(soldierClass) ? "Boss" : "Pvp";
}

void SoldierIdentityInfoView::Show(const model::AbstractSoldierData& soldier) {
    soldierClass_ = soldier.Class;
    const bool isLegend = IsLegendarySoldier(soldier.Class), isBoss = IsEnemyBossSoldier(soldier.Class);
    // Legendary soldiers and bosses have no personal name: they are called by their class
    const std::string className = GetSoldierClassName(soldier.Class);
    SoldierName->Text = isLegend || isBoss ? className : ToText(soldier.FullName);
    SoldierName->Color = Color::Named(isLegend ? "orange" : "paper");
    ClassName->Text = isLegend ? GetSoldierGradeName(soldier.Grade)
                      : isBoss ? Loc::GetTranslation("PopupStatInfo", "Boss")
                               : className;
    ClassIcon->Image = GetEmblem(soldier.Class);
    GradeBackground->Color = GameColors::Of(soldier.Grade);
    GradeStars->Set(int(soldier.Grade) + 1);
    if (ClassInfoButton) ClassInfoButton->IsInteractable = !GetIconName(soldier.Class).empty();
}

}  // namespace kestrova::ui
