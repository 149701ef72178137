#pragma once

#include "model/pending.h"
#include "records/army_data.h"

namespace kestrova::networking {
class ArmyComponent;
}

namespace kestrova::model {

class Arsenal;

ENUM(CollectTemporarySkillResult, Ok = 1, NotEnoughSpaceInArsenal, ArsenalIslocked)

/// Cards that the player can still move into the arsenal. Each is lost when its timer ends.
class SkillTemporaryStorage {
public:
    SkillTemporaryStorage(Arsenal& arsenal, networking::ArmyComponent& component)
        : arsenal_(arsenal), component_(component) {}

    Event<const std::shared_ptr<TemporarySkill>&> ItemExpired;
    Event<> StorageUpdated;
    Event<> SkillCollected;
    Event<> OutOfSync;  // the server's list of cards differs, so it has moved another card than the client

    const TemporarySkills& Skills() const { return skills_; }
    std::shared_ptr<const ITimer> GetFirstExpiringItem() const;  // a timer at zero if the storage is empty
    Runnables GetRunnables() const { return {skills_.begin(), skills_.end()}; }

    void UpdateCollection(const TemporarySkills& items);
    CollectTemporarySkillResult TryCollectSkill(const std::shared_ptr<TemporarySkill>& item);

private:
    void Item_Expired(const Runnable& item);

    Arsenal& arsenal_;
    networking::ArmyComponent& component_;
    TemporarySkills skills_;
    PendingChanges<TemporarySkills> pending_;
    Connection expirations_, answers_;
};

}  // namespace kestrova::model
