#include "scene/soldiers/random_soldier.h"

#include "configuration/game_config_provider.h"
#include "configuration/random_genome.h"

namespace kestrova::scene {

model::AbstractSoldierData CreateRandomSoldier(Random& random) {
    std::vector<SoldierClass> classes = GetPlayerRegularSoldierClasses();
    std::erase_if(classes, IsPlayerSoldierGirl);
    model::AbstractSoldierData soldier;
    soldier.FullName = {.FirstName = "Additional", .LastName = "Soldier", .Nickname = "TempSoldier"};
    soldier.Class = classes[std::size_t(random.Range(0, int(classes.size())))];
    soldier.Genome = configuration::CreateRandomGenome(GameConfigProvider().GenomeConfig(), random);
    return soldier;
}

}  // namespace kestrova::scene
