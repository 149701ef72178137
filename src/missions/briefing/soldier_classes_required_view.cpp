#include "missions/briefing/soldier_classes_required_view.h"

#include "engine/templates/register_component.h"
#include "foundation/game/conversions.h"
#include "model/player/player.h"
#include "ui/controls/game_colors.h"
#include "ui/show/soldiers.h"
#include "ui/text/loc.h"

namespace kestrova::missions {

REGISTER_COMPONENT(SoldierClassesRequiredView)

static void ShowClasses(ui::IconsView& view, const std::vector<SoldierClass>& classes) {
    std::vector<ui::IconsView::Icon> icons;
    for (const SoldierClass each : classes)
        icons.push_back({GetIconName(each), [each] { ui::ShowSoldierClassDescription(each); }});
    view.Show(std::move(icons));
}

void SoldierClassesRequiredView::Show(const Briefing& briefing) {
    const model::InitMissionCondition& condition = briefing.Condition;
    Object().SetActive(condition.HasConditions());
    const std::vector<SoldierClass> squad = GetSquadClasses(model::ThePlayer().Army);
    const bool areRequired = !condition.RequiredClasses.empty();
    const bool isMet = areRequired ? condition.GetMissingClasses(squad).empty()
                                   : condition.GetForbiddenClasses(squad).empty();
    ShowClasses(*Required, condition.RequiredClasses);
    ShowClasses(*Forbidden, areRequired ? std::vector<SoldierClass>() : condition.ForbiddenClasses);
    Met->SetActive(isMet);
    TipLabel->Text =
        ui::Loc::GetTranslation("Battle", areRequired ? "ClassesRequiredLabel" : "ClassesForbiddenLabel");
    TipLabel->Color = isMet ? ui::GameColors::ConditionMatch() : ui::GameColors::ConditionNotMatch();
}

}  // namespace kestrova::missions
