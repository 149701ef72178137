#include "model/army/skill_temporary_storage.h"

#include "model/army/arsenal.h"
#include "model/tell.h"
#include "networking/components/army_component.h"

#include <algorithm>

namespace kestrova::model {

std::shared_ptr<const ITimer> SkillTemporaryStorage::GetFirstExpiringItem() const {
    const auto first = std::ranges::min_element(
        skills_, {}, [](const std::shared_ptr<TemporarySkill>& item) { return item->TimeRemaining(); });
    if (first != skills_.end()) return *first;
    return std::make_shared<SimpleTimer>(SimpleTimer::CreateZero());
}

void SkillTemporaryStorage::UpdateCollection(const TemporarySkills& items) {
    skills_ = items;
    expirations_.Disconnect();
    for (const auto& item : skills_)
        expirations_ += item->ProcessCompleted.Connect([this](Runnable& expired) { Item_Expired(expired); });
    StorageUpdated.Raise();
}

int SkillTemporaryStorage::Remove(const TemporarySkill& item) {
    const auto found = std::ranges::find(skills_, &item, &std::shared_ptr<TemporarySkill>::get);
    const int place = int(found - skills_.begin());
    if (found != skills_.end()) skills_.erase(found);
    return place;
}

void SkillTemporaryStorage::Item_Expired(const Runnable& expired) {
    const auto found =
        std::ranges::find_if(skills_, [&](const auto& item) { return item.get() == &expired; });
    if (found == skills_.end()) return;  // it has been taken
    const std::shared_ptr<TemporarySkill> item = *found;
    Remove(*item);
    ItemExpired.Raise(item);
}

CollectTemporarySkillResult SkillTemporaryStorage::TryCollectSkill(
    const std::shared_ptr<TemporarySkill>& item) {
    if (arsenal_.IsLocked()) return CollectTemporarySkillResult::ArsenalIslocked;
    if (!arsenal_.HasEmptySlots()) return CollectTemporarySkillResult::NotEnoughSpaceInArsenal;
    const SkillPointer card = item->Item;  // `item` may be the storage's own, and go with it
    const int place = Remove(*item);
    SkillSlot slot(arsenal_.GetFirstEmptySlotIndex());
    slot.SetSkill(card);
    arsenal_.UpdateSkillSlot(slot);
    Tell(component_.CollectArsenalTemporarySkill(place));
    SkillCollected.Raise();
    return CollectTemporarySkillResult::Ok;
}

}  // namespace kestrova::model
