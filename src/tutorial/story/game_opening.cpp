#include "tutorial/story/game_opening.h"

#include "analytics/analytic_events.h"
#include "battle/screens/preparation_modes.h"
#include "configuration/authored_file.h"
#include "engine/ui/controls.h"
#include "model/player/player.h"
#include "scene/scene_object_tag.h"
#include "tutorial/tutorial_condition.h"
#include "tutorial/tutorial_location.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::tutorial {

namespace {

using battle::BattlePreparationMode, battle::PreparationModes;
using enum scene::SceneObjectTagName;

/// Enables or disables a button, which stays visible. Other objects are shown or hidden.
void SetEnabledSceneObject(scene::SceneObjectTagName tag, bool isEnabled) {
    const Handle<SceneObject> object = scene::SceneObjectTag::GetObject(tag);
    if (!object) return;
    if (const Handle<Button> button = object->GetBelow<Button>(Inactive::Included))
        button->IsInteractable = isEnabled;
    else object->SetActive(isEnabled);
}

/// Disables all modes of the battle preparation, so that the player can't choose targets yet.
void ForbidModes() {
    PreparationModes& modes = *PreparationModes::Instance();
    using enum BattlePreparationMode;
    for (const BattlePreparationMode mode : {AttackSettings, Healing, Reanimation, AirStrike})
        modes.SetModeAvailable(mode, false);
    modes.SwitchToMode(None);
}

void AllowOnlyAirStrike() {
    SetEnabledSceneObject(BattlePreparationGoButton, false);
    SetEnabledSceneObject(BattleAirStrikeButton, true);
    PreparationModes::Instance()->SetModeAvailable(BattlePreparationMode::AirStrike, true);
}

}  // namespace

TutorialPart::Beginnings GameOpening::BeginningsOf(const std::string& part) {
    const auto enable = [](scene::SceneObjectTagName tag, bool isEnabled) {
        return [=] { SetEnabledSceneObject(tag, isEnabled); };
    };
    if (part == "Battle1Preparation")
        return {{0, [this] { arena_.InitiateBattle(model::ThePlayer().Battles); }},
                {1,
                 [] {  // before the player sees the battle preparation
                     ForbidModes();
                     SetEnabledSceneObject(BattlePreparationTimer, false);
                 }},
                {3, enable(BattlePreparationHomeButton, false)},
                {4, enable(BattlePreparationGoButton, true)}};
    if (part == "Battle1Preparation2") return {{0, AllowOnlyAirStrike}};
    if (part == "Battle1AirStrike")
        return {{0, enable(BattlePreparationHomeButton, false)},
                {1, enable(BattleAirStrikeButton, true)},
                {2, enable(BattlePreparationGoButton, false)},
                {4, enable(BattlePreparationGoButton, true)}};
    return {};
}

Routine GameOpening::Play() {
    const auto parts = configuration::ReadAuthored<std::vector<TutorialPartConfig>>("GameOpening");
    for (const TutorialPartConfig& config : parts) {
        // The player may start the battle before the opening asks him to, and win it. Then only the last part is shown.
        const auto isTooLate = [&] { return &config != &parts.back() && IsAt("EndBattle"); };
        for (bool isCompleted = false; !isCompleted && !isTooLate(); co_await NextFrame()) {
            co_await Until([&] { return IsMet(config.StartCondition); });
            TutorialPart part(config, BeginningsOf(config.Name));
            part.IsTooLate = isTooLate;
            co_await part.Run();
            isCompleted = part.IsCompleted();
        }
    }
    // The button of the result is silent, because the last step has caught the player's tap.
    ui::AudioController::PlayUISfx(ui::AudioKeys::UISfx::ButtonClick);
    AnalyticLogger::LogDemoBattlePassed();
}

}  // namespace kestrova::tutorial
