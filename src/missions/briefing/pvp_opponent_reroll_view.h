#pragma once

#include "engine/ui/controls.h"
#include "missions/briefing/briefing.h"
#include "ui/controls/timer_view.h"

namespace kestrova::missions {

/// The button that replaces the opponent of a raid by another one. A countdown limits how often it can be used.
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
