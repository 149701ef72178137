#include "model/tell.h"

#include "model/game_context.h"
#include "model/player/player.h"

namespace kestrova::model {

/// What the server has told last: each answer brings records of its own.
static auto LastTold() {
    std::vector<std::shared_ptr<const void>> records;
    const auto* const player = GameContext::Find<Player>();  // an army may be shown without one
    if (!player) return records;
    for (const auto& soldier : player->Army.Soldiers()) records.push_back(soldier->Data().Training);
    for (const auto& slot : player->Army.Arsenal.SkillsCollection.SkillSlots()) records.push_back(slot);
    return records;
}

std::function<void()> MendWhatWasUndone() {
    return [before = LastTold()] {
        if (LastTold() != before) ThePlayer().Army.Synchronize();
    };
}

}  // namespace kestrova::model
