#include "tutorial/story/cutscene_squad.h"

#include "battle/squads/battle_soldier.h"
#include "scene/soldiers/random_soldier.h"

namespace kestrova::tutorial {

CutsceneSquad::CutsceneSquad(const ui::StorySquad& battleSoldiers,
                             const std::vector<std::shared_ptr<model::Soldier>>& army,
                             std::size_t avatarsCount, const std::vector<SoldierClass>& bannedClasses,
                             Random& random) {
    const auto fought = [&](const model::AbstractSoldierData& soldier) {
        return std::ranges::any_of(battleSoldiers, [&](const auto& each) {
            return !each->IsFriendSoldier && each->Identity.Id == soldier.Id;
        });
    };
    for (const auto& soldier : army) {
        const model::SoldierData& data = soldier->Data();
        if (!IsPlayerSoldierGirl(data.Class) && std::ranges::count(bannedClasses, data.Class) == 0)
            soldiers_.push_back(data);
    }
    std::ranges::stable_sort(soldiers_, std::greater(), [&](const model::AbstractSoldierData& each) {
        return std::pair(fought(each), each.Experience);
    });
    if (soldiers_.size() > avatarsCount) soldiers_.resize(avatarsCount);
    while (soldiers_.size() < avatarsCount) soldiers_.push_back(scene::CreateRandomSoldier(random));
}

}  // namespace kestrova::tutorial
