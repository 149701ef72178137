#include "model/army/skill_temporary_storage.h"

#include "model/army/arsenal.h"
#include "model/ask.h"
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
    pending_.ApplyTo(skills_);
    expirations_.Disconnect();
    for (const auto& item : skills_)
        expirations_ += item->ProcessCompleted.Connect([this](Runnable& expired) { Item_Expired(expired); });
    StorageUpdated.Raise();
}

void SkillTemporaryStorage::Item_Expired(const Runnable& expired) {
    const auto found =
        std::ranges::find_if(skills_, [&](const auto& item) { return item.get() == &expired; });
    if (found == skills_.end()) return;  // the player has already collected the card
    const std::shared_ptr<TemporarySkill> item = *found;
    skills_.erase(found);
    ItemExpired.Raise(item);
}

CollectTemporarySkillResult SkillTemporaryStorage::TryCollectSkill(
    const std::shared_ptr<TemporarySkill>& item) {
    if (arsenal_.IsLocked()) return CollectTemporarySkillResult::ArsenalIslocked;
    if (!arsenal_.HasEmptySlots()) return CollectTemporarySkillResult::NotEnoughSpaceInArsenal;
    const SkillPointer card = item->Item;  // a copy: `item` may refer to the element erased below
    const auto place = std::size_t(std::ranges::find(skills_, item) - skills_.begin());
    const Pending order = Ask(answers_, component_.CollectArsenalTemporarySkill(int(place)),
                              [this, card](const std::shared_ptr<SkillSlot>& given) {
                                  if (given->IsEmpty() || !(*given->Skill() == *card)) OutOfSync.Raise();
                              });
    if (!order) return CollectTemporarySkillResult::Ok;  // the request queue is full: the card stays
    pending_.Apply(skills_, order, [=](TemporarySkills& all) {
        if (place < all.size() && *all[place]->Item == *card) all.erase(all.begin() + std::ptrdiff_t(place));
    });
    arsenal_.Put(card, order);
    SkillCollected.Raise();
    return CollectTemporarySkillResult::Ok;
}

}  // namespace kestrova::model
