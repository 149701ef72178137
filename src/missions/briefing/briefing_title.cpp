#include "missions/briefing/briefing_title.h"

#include "battle/screens/battle_visualization_screen.h"
#include "engine/templates/register_component.h"
#include "foundation/game/conversions.h"
#include "missions/briefing/difficulty.h"
#include "model/player/player.h"
#include "ui/controls/game_colors.h"

namespace kestrova::missions {

REGISTER_COMPONENT(BriefingTitle)

void BriefingTitle::Show(const Briefing& briefing) {
    Tile->Color = ui::GameColors::Of(ToMissionType(briefing.Mission.Kind));
    Icon->Image = briefing.Icon;
    IconLevel->Text = briefing.IconLevel;
    MissionName->Text = briefing.Name;
    const auto difficulty = GetDifficulty(model::ThePlayer().Army, briefing, battle::IsAutoBattleChosen());
    Difficulty->Object().SetActive(!difficulty.Text.empty());
    Difficulty->Text = difficulty.Text;
    Difficulty->Color = Color::Named(difficulty.Color);
}

}  // namespace kestrova::missions
