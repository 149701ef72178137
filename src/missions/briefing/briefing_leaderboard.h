#pragma once

#include "engine/ui/controls.h"
#include "missions/briefing/briefing.h"

namespace kestrova::missions {

/// The way to the table of the league.
class BriefingLeaderboard : public BriefingPart {
    COMPONENT(BriefingLeaderboard, BriefingPart)
    FIELD(Handle<Button>, LeaderboardButton)

    void Created() override;
    void Show(const Briefing& briefing) override;

private:
    std::string ladderId_;
};

}  // namespace kestrova::missions
