#include "startup/report_button.h"

#include "engine/templates/register_component.h"
#include "startup/game.h"
#include "ui/settings/support_settings_tab.h"

namespace kestrova::startup {

REGISTER_COMPONENT(ReportButton)

void ReportButton::Created() { Listen(SendReport->Click, ui::SendIssueReport); }

void ReportButton::Enabled() {
    const Game* const game = GameContext::Find<Game>();
    SendReport->Object().SetActive(game && game->ServerFacts().LoggingData &&
                                   game->ServerFacts().LoggingData->CanSendLogReports);
}

}  // namespace kestrova::startup
