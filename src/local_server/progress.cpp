#include "local_server/progress.h"

namespace kestrova::local_server {

using namespace networking;

bool IsUnlocked(const Call& call, MissionType type) {
    const CampaignProgressDTO& campaign = *call.Player.CampaignProgress;
    return campaign.IsCompleted ||
           call.Rules.IsMissionTypeUnlocked(type, call.Rules.GetMissionIndex(campaign.MissionId));
}

bool IsLessonLeft(const Call& call, std::string_view lesson) {
    const auto& learned = call.Player.TutorialProgress;
    return !learned || std::ranges::count(*learned, lesson) == 0;
}

bool IsDue(const Ref<QuickTimer>& timer, DateTime now) {
    return !timer || !timer->IsStarted() || timer->IsCompleted(now);
}

void RemoveMission(MissionSummaries& missions, const std::string& id) {
    std::erase_if(missions, [&](const Ref<MissionSummaryDTO>& each) { return each->Id == id; });
}

}  // namespace kestrova::local_server
