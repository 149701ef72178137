#include "tutorial/tutorial_manager.h"

#include "analytics/analytic_events.h"
#include "battle/battle_location.h"
#include "configuration/feature_configuration.h"
#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "foundation/logger.h"
#include "foundation/text_utils.h"
#include "model/features/feature_state_receiver.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "scene/cameras/gesture_navigation.h"
#include "tutorial/tutorial_condition.h"
#include "ui/popups/open_popups.h"
#include "ui/show/attention.h"

namespace kestrova::tutorial {

REGISTER_COMPONENT(TutorialManager)

void TutorialManager::Created() {
    Listen(GameContext::GameChanged, &TutorialManager::Reset);
    scene::IsMainTutorialCompleted = [] {
        const auto* const player = GameContext::Find<model::Player>();
        return !player || model::IsMainTutorialCompleted(*player);
    };
}

void TutorialManager::Reset() {
    lesson_.Stop();
    isListed_ = false;
    skippable_.clear();
}

bool TutorialManager::CanTeach() const {
    const auto* const player = GameContext::Find<model::Player>();
    return player && player->IsLoggedIn() && !ui::IsAnyPopupOpen() && !ui::IsPlayerBusy();
}

static void LogLessonsLeft(const model::Player& player) {
    if (!Logger::IsGroupActive(DebugGroup::TUTORIAL)) return;
    for (const TutorialPartConfig& each : GameConfigProvider().GetTutorialConfig())
        if (player.IsTutorialPartLeft(each.Name))
            Logger::Log(Format("Create tutorial part: {0}, SkipConditions: {1}; StartCondition: {2}",
                               each.Name, Describe(each.SkipCondition), Describe(each.StartCondition)),
                        DebugGroup::TUTORIAL);
    Logger::Log(Format("List of uncompleted tutorial parts: {0}", Join(player.GetTutorialPartsLeft(), ", ")),
                DebugGroup::TUTORIAL);
}

/// Starts lessons in LateFrame, so that objects which the message will hide are not drawn for one frame first.
void TutorialManager::LateFrame() {
    // A battle completes the skippable lesson. CanTeach is false while a battle loads, and the player may leave it then.
    if (GameContext::Find<battle::BattleLocation>() && model::ThePlayer().IsTutorialPartLeft(skippable_)) {
        lesson_.Stop();
        model::ThePlayer().CompleteTutorialPart(skippable_);
    }
    if (!FeatureConfiguration::IsTutorialEnabled || lesson_.IsRunning() || !CanTeach()) return;
    auto& player = model::ThePlayer();
    if (!std::exchange(isListed_, true)) LogLessonsLeft(player);
    SkipKnownLessons(player);
    if (const TutorialPartConfig* const next = GetPartToStart(player))
        lesson_ = StartRoutine(RunLesson(*next));
}

Routine TutorialManager::RunLesson(TutorialPartConfig lesson) {
    // Seconds until the next try, so that a lesson that always fails doesn't fill the log
    constexpr double pauseAfterFailure = 1;
    if (lesson.CanSkip) skippable_ = lesson.Name;
    TutorialPart part(lesson);
    try {
        co_await part.Run();
    } catch (const std::exception&) { EngineLog::WriteCurrentError("lesson " + lesson.Name); }
    if (part.IsCompleted()) model::ThePlayer().CompleteTutorialPart(lesson.Name);
    else co_await Seconds(pauseAfterFailure);
}

static bool TeachesToMerge(const configuration::TutorialStepConfig& step) {
    return step.WaitUserAction.Name == configuration::TutorialWaitUserActionName::MergeSkill;
}

void TutorialManager::SkipKnownLessons(model::Player& player) {
    for (const TutorialPartConfig& each : GameConfigProvider().GetTutorialConfig()) {
        if (!player.IsTutorialPartLeft(each.Name) || !IsMet(each.SkipCondition)) continue;
        TutorialPart(each).Skip();
        // The player has merged cards without the lesson: report it to analytics, as the lesson would do.
        if (HasMergedCards() && std::ranges::any_of(each.Steps, TeachesToMerge))
            AnalyticLogger::LogTutorialCompleted(player.Name.Value());
        player.CompleteTutorialPart(each.Name);
    }
}

/// The lesson with the highest priority that may begin now, or null.
const TutorialPartConfig* TutorialManager::GetPartToStart(const model::Player& player) {
    const TutorialPartConfig* next = nullptr;
    for (const TutorialPartConfig& each : GameConfigProvider().GetTutorialConfig())
        if ((!next || each.Priority > next->Priority) && player.IsTutorialPartLeft(each.Name) &&
            IsMet(each.StartCondition))
            next = &each;
    return next;
}

}  // namespace kestrova::tutorial
