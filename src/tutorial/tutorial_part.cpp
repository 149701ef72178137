#include "tutorial/tutorial_part.h"

#include "analytics/analytic_events.h"
#include "foundation/format.h"
#include "foundation/logger.h"
#include "tutorial/wait_user_action.h"

namespace kestrova::tutorial {

TutorialPart::TutorialPart(TutorialPartConfig config, Beginnings beginnings)
    : config_(std::move(config)), beginnings_(std::move(beginnings)) {}

Routine TutorialPart::Run() {
    Logger::Log(Format("Start tutorial Part \"{0}\"", config_.Name), DebugGroup::TUTORIAL);
    bool isPossible = true;
    for (step_ = 0; isPossible && !isCompleted_ && step_ < int(config_.Steps.size());) {
        co_await Until([] { return !WaitUserAction::IsPlayerBusy(); });
        if (const auto beginning = beginnings_.find(step_); beginning != beginnings_.end())
            beginning->second();
        WaitUserAction wait(config_.Steps[std::size_t(step_)], *TutorialScreen::Instance());
        co_await Until([&] { return isCompleted_ || wait.HasEnded(); });
        if (isCompleted_) break;  // skipped meanwhile
        isPossible = wait.IsDone();
        if (isPossible) AnalyticLogger::LogTutorialStep(config_.Name, step_++);
    }
    isCompleted_ |= isPossible;
    Logger::Log(Format("FINISH PART {0}", config_.Name), DebugGroup::TUTORIAL);
}

void TutorialPart::Skip() {
    Logger::LogWarning(Format("Skip tutorial part {0}.", config_.Name), DebugGroup::TUTORIAL);
    isCompleted_ = true;
    for (; step_ < int(config_.Steps.size()); ++step_) AnalyticLogger::LogTutorialStep(config_.Name, step_);
}

}  // namespace kestrova::tutorial
