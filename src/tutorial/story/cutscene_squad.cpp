#include "tutorial/story/cutscene_squad.h"

#include "battle/squads/battle_soldier.h"
#include "configuration/document/game_config.h"
#include "configuration/game_config_provider.h"

namespace kestrova::tutorial {

static model::AbstractSoldierData MakeUpSoldier(Random& random) {
    std::vector<SoldierClass> classes = GetPlayerRegularSoldierClasses();
    std::erase_if(classes, IsPlayerSoldierGirl);
    const configuration::GenomeConfig& choice = GameConfigProvider().GenomeConfig();
    model::AbstractSoldierData soldier;
    soldier.FullName = {.FirstName = "Additional", .LastName = "Soldier", .Nickname = "TempSoldier"};
    soldier.Class = classes[std::size_t(random.Range(0, int(classes.size())))];
    soldier.Genome.FaceIdentity = {.Race = Race(random.Range(0, 3)),
                                   .FaceId = random.Range(0, choice.FacesCount)};
    soldier.Genome.HatId = random.Range(0, choice.HatsCount);
    soldier.Genome.BodyColorOffset = random.Range(0., 1.);
    return soldier;
}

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
    while (soldiers_.size() < avatarsCount) soldiers_.push_back(MakeUpSoldier(random));
}

}  // namespace kestrova::tutorial
