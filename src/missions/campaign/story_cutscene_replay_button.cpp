#include "missions/campaign/story_cutscene_replay_button.h"

#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "model/missions/campaign.h"
#include "ui/show/dialogs.h"
#include "ui/show/story.h"
#include "ui/text/loc.h"

namespace kestrova::missions {

REGISTER_COMPONENT(StoryCutsceneReplayButton)

static void Replay(int missionNumber) {
    if (missionNumber == 0) return ui::ReplayOpeningCutscene();
    const configuration::GameConfigProvider rules;
    const int perStage = rules.GetMissionIndex(1, 0);
    const std::string mission = rules.GetMissionId(missionNumber / perStage, missionNumber % perStage);
    ui::ShowCampaignCutscene(rules.GetCampaignCutsceneId(mission));
}

void StoryCutsceneReplayButton::Created() {
    Listen(ReplayButton->Click, [this] {
        AskToReplayCutscene(ui::Loc::GetTranslation("PopupConfirm", "Scene" + std::to_string(MissionNumber)),
                            [number = MissionNumber] { Replay(number); });
    });
}

void AskToReplayCutscene(const std::string& scene, std::function<void()> tell) {
    const auto text = [](const char* key) { return ui::Loc::GetTranslation("PopupConfirm", key); };
    ui::ShowOptions(text("CutsceneReplayTitle"),
                    ui::Loc::GetFormattedTranslation("PopupConfirm", "CutsceneReplayMessage", scene),
                    {.Shorthand = text("YesButton"), .Action = std::move(tell)},
                    {.Shorthand = text("NoButton"), .Button = "button_red"}, {}, "TellAgainSign");
}

void StoryCutsceneReplayButton::Initialize(const model::Campaign& campaign) {
    const bool isPassed = campaign.IsCompleted() || MissionNumber < campaign.CurrentMissionIndex();
    ReplayButton->Object().SetActive(isPassed);
    StoryInformation->SetActive(!isPassed);
}

}  // namespace kestrova::missions
