#pragma once

#include "configuration/document/tutorial_config.h"
#include "engine/routine.h"

#include <functional>
#include <map>

namespace kestrova::tutorial {

using configuration::TutorialPartConfig;

/// One lesson, of the configuration or of the story: its steps, one after the other. Whoever can no longer do what a step
/// asks for will begin anew with the first.
class TutorialPart {
public:
    using Beginnings = std::map<int, std::function<void()>>;  // by step: what happens before it is shown

    explicit TutorialPart(TutorialPartConfig config, Beginnings beginnings = {});
    TutorialPart(const TutorialPart&) = delete;

    std::function<bool()> IsTooLate = [] { return false; };  // nobody waits for the rest any more
    Routine Run();                                           // it lives until that ends
    bool IsCompleted() const { return isCompleted_; }
    /// For one who knows it already: its steps count as done.
    void Skip();

private:
    TutorialPartConfig config_;
    Beginnings beginnings_;
    int step_ = 0;
    bool isCompleted_ = false;
};

}  // namespace kestrova::tutorial
