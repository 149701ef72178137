#include "base/slots/soldier_slots_usage_storage.h"

#include "foundation/server_time.h"
#include "model/player/authorized_player_prefs.h"
#include "platform/platform.h"

namespace kestrova::base {

static std::string Key() { return model::AuthorizedPlayerPrefs::Key("ReserveSoldierSlotsUsageState"); }

SoldierSlotsUsageStorage::SoldierSlotsUsageStorage()
    : usageTimestamps_(Platform::Get().Preferences->GetObject<Dictionary<int, DateTime>>(Key())) {}

void SoldierSlotsUsageStorage::UseSoldier(int soldierId) {
    usageTimestamps_[soldierId] = ServerTime::UtcNow();
    Platform::Get().Preferences->SetObject(Key(), usageTimestamps_);
}

DateTime SoldierSlotsUsageStorage::GetSoldierUsageTimestamp(int soldierId) const {
    return usageTimestamps_.Contains(soldierId) ? usageTimestamps_.At(soldierId) : DateTime();
}

}  // namespace kestrova::base
