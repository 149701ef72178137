#pragma once

#include "configuration/document/tutorial_config.h"
#include "engine/routine.h"

#include <functional>
#include <map>

namespace kestrova::tutorial {

using configuration::TutorialPartConfig;

/// One lesson of the configuration or of the game's opening. Runs its steps in turn. While a popup is open that a step
/// doesn't need, the lesson pauses. If the player can't do what a step asks for any more, the lesson ends uncompleted,
/// and is later repeated from its first step.
class TutorialPart {
public:
    /// By step index: called before the step is shown
    using Beginnings = std::map<int, std::function<void()>>;

    explicit TutorialPart(TutorialPartConfig config, Beginnings beginnings = {});
    TutorialPart(const TutorialPart&) = delete;

    /// When this returns true, Run ends without the remaining steps
    std::function<bool()> IsTooLate = [] { return false; };
    Routine Run();  // this object must live until Run ends
    bool IsCompleted() const { return isCompleted_; }
    /// Completes the lesson without showing it, and reports its steps to analytics as done.
    void Skip();

private:
    TutorialPartConfig config_;
    Beginnings beginnings_;
    int step_ = 0;
    bool isCompleted_ = false;
};

}  // namespace kestrova::tutorial
