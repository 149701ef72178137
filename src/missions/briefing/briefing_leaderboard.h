#pragma once

#include "engine/ui/controls.h"
#include "missions/briefing/briefing.h"

namespace kestrova::missions {

/// The button that opens the table of a league. Hidden for other missions.
class BriefingLeaderboard : public BriefingPart {
    COMPONENT(BriefingLeaderboard, BriefingPart)
    FIELD(Handle<Button>, LeaderboardButton)

    void Created() override;
    void Show(const Briefing& briefing) override;

private:
    std::string ladderId_;
};

}  // namespace kestrova::missions
