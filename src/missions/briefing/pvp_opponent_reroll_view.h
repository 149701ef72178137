#pragma once

#include "engine/ui/controls.h"
#include "missions/briefing/briefing.h"
#include "ui/controls/timer_view.h"

namespace kestrova::missions {

/// Looks for somebody else in place of this opponent, once in a while.
class PvpOpponentRerollView : public BriefingPart {
    COMPONENT(PvpOpponentRerollView, BriefingPart)
    FIELD(Handle<Button>, RerollButton)
    FIELD(Handle<ui::TimerView>, RerollTimer)

    void Created() override;
    void Show(const Briefing& briefing) override;
    void Frame() override;

private:
    void Reroll();

    std::string opponentId_;
    std::shared_ptr<const ITimer> countdown_;
};

}  // namespace kestrova::missions
