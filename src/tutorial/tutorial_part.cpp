#include "tutorial/tutorial_part.h"

#include "analytics/analytic_events.h"
#include "foundation/format.h"
#include "foundation/logger.h"
#include "tutorial/wait_user_action.h"
#include "ui/show/attention.h"

namespace kestrova::tutorial {

// Seconds to reach a step's location, and seconds to read a lesson
constexpr double longestWay = 5, reading = 3;

TutorialPart::TutorialPart(TutorialPartConfig config, Beginnings beginnings)
    : config_(std::move(config)), beginnings_(std::move(beginnings)) {}

Routine TutorialPart::Run() {
    Logger::Log(Format("Start tutorial Part \"{0}\"", config_.Name), DebugGroup::TUTORIAL);
    const double begunAt = GameClock().RealNow;
    bool isPossible = true;
    for (step_ = 0; isPossible && step_ < int(config_.Steps.size());) {
        const TutorialStepConfig& step = config_.Steps[std::size_t(step_)];
        // After the first step, wait a moment for the next location: the camera may still be moving, or the map
        // loading.
        const double latest = GameClock().Now + (step_ > 0 ? longestWay : 0);
        co_await Until([&] {
            return !ui::IsPlayerBusy() && (WaitUserAction::IsAtPlaceOf(step) || GameClock().Now >= latest);
        });
        if (const auto beginning = beginnings_.find(step_); beginning != beginnings_.end())
            beginning->second();
        WaitUserAction wait(step, *TutorialScreen::Instance());
        co_await Until([&] { return wait.TryToEnd() || IsTooLate(); });
        isPossible = wait.IsDone();
        if (isPossible) AnalyticLogger::LogTutorialStep(config_.Name, step_++);
    }
    // A lesson with CanSkip counts as completed, too, if the player had time to read it and then did something else.
    isCompleted_ = isPossible || (config_.CanSkip && GameClock().RealNow - begunAt >= reading);
    Logger::Log(Format("FINISH PART {0}", config_.Name), DebugGroup::TUTORIAL);
}

void TutorialPart::Skip() {
    Logger::LogWarning(Format("Skip tutorial part {0}.", config_.Name), DebugGroup::TUTORIAL);
    isCompleted_ = true;
    for (; step_ < int(config_.Steps.size()); ++step_) AnalyticLogger::LogTutorialStep(config_.Name, step_);
}

}  // namespace kestrova::tutorial
