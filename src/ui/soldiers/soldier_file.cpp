#include "ui/soldiers/soldier_file.h"

#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "foundation/game/conversions.h"
#include "ui/controls/game_colors.h"
#include "ui/show/soldiers.h"
#include "ui/text/names.h"

namespace kestrova::ui {

REGISTER_COMPONENT(SoldierFile)

void SoldierFile::Created() { Listen(AboutTrainings->Click, &ShowSoldierTrainingDescription); }

void SoldierFile::Show(const model::AbstractSoldierData& soldier) {
    const GameConfigProvider rules;
    const SoldierClass soldierClass = GetBaseClass(soldier.Class);
    SoldierName->Text = ToText(soldier.FullName);
    ClassName->Text = GetSoldierClassName(soldierClass);
    Grade->Text = GetSoldierGradeName(soldier.Grade);
    Grade->Color = GameColors::Of(soldier.Grade);
    ClassDescription->Text = GetSoldierClassShortDescription(soldierClass);
    Level->Text = Format("{0} / {1}", soldier.Level, rules.GetMaxLevelForGrade(soldier.Grade));
    Trainings->Text =
        Format("{0} / {1}", soldier.NextTrainingNumber - 1, rules.GetMaxTrainingNumber(soldier.Level));
    Parameters->UpdateStats(soldier);
}

}  // namespace kestrova::ui
