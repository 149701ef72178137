#include "tutorial/tutorial_part.h"

#include "analytics/analytic_events.h"
#include "foundation/format.h"
#include "foundation/logger.h"
#include "tutorial/wait_user_action.h"
#include "ui/popups/open_popups.h"
#include "ui/popups/popup.h"
#include "ui/show/attention.h"

namespace kestrova::tutorial {

// Seconds to reach a step's location, and seconds to read a lesson
constexpr double longestWay = 5, reading = 3;

TutorialPart::TutorialPart(TutorialPartConfig config, Beginnings beginnings)
    : config_(std::move(config)), beginnings_(std::move(beginnings)) {}

Routine TutorialPart::Run() {
    Logger::Log(Format("Start tutorial Part \"{0}\"", config_.Name), DebugGroup::TUTORIAL);
    const double begunAt = GameClock().RealNow;
    const int count = int(config_.Steps.size());
    bool isPossible = true;
    for (step_ = 0; isPossible && step_ < count;) {
        const TutorialStepConfig& step = config_.Steps[std::size_t(step_)];
        const auto begin = [this] {
            if (const auto beginning = beginnings_.find(step_); beginning != beginnings_.end())
                beginning->second();
        };
        // The first step begins when the player has time for it. A later one begins before, because the buttons that it
        // hides may appear while he is busy.
        if (step_ > 0) begin();
        // After the first step, wait a moment for the next location: the camera may still be moving, or the map
        // loading.
        const double latest = GameClock().Now + (step_ > 0 ? longestWay : 0);
        co_await Until([&] {
            return !ui::IsPlayerBusy() && (WaitUserAction::IsAtPlaceOf(step) || GameClock().Now >= latest);
        });
        if (step_ == 0) begin();
        WaitUserAction wait(step, *TutorialScreen::Instance());
        co_await Until([&] { return wait.TryToEnd() || IsTooLate(); });
        if (wait.IsDone()) {
            AnalyticLogger::LogTutorialStep(config_.Name, step_++);
            continue;
        }
        // A lesson with CanSkip is completed if the player had time to read its last step, and then did something else.
        if (config_.CanSkip && step_ + 1 == count && GameClock().RealNow - begunAt >= reading) break;
        // A popup only interrupts the lesson until the player closes it.
        const Handle<ui::Popup> popup = ui::TopPopup();
        isPossible = bool(popup);
        co_await Until([popup] { return !popup || !popup->IsActive(); });
    }
    isCompleted_ = isPossible;
    Logger::Log(Format("FINISH PART {0}", config_.Name), DebugGroup::TUTORIAL);
}

void TutorialPart::Skip() {
    Logger::LogWarning(Format("Skip tutorial part {0}.", config_.Name), DebugGroup::TUTORIAL);
    isCompleted_ = true;
    for (; step_ < int(config_.Steps.size()); ++step_) AnalyticLogger::LogTutorialStep(config_.Name, step_);
}

}  // namespace kestrova::tutorial
