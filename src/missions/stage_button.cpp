#include "missions/stage_button.h"

#include "engine/templates/register_component.h"
#include "foundation/format.h"
#include "ui/text/loc.h"

namespace kestrova::missions {

REGISTER_COMPONENT(StageButton)

void StageButton::Show(int index, CampaignMissionState state, bool isSelected, const char* nameKey,
                       int stars) {
    Choice->SetActive(isSelected);
    StateIcon->Image = "IconMission" + EnumName(state);
    Caption->Text = ui::Loc::GetTranslation("OpponentSelectionScreen", Format(nameKey, index + 1));
    for (int i = 0; i < int(Stars.size()); ++i) Stars[std::size_t(i)]->SetActive(i < stars);
}

}  // namespace kestrova::missions
