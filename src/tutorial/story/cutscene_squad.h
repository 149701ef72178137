#pragma once

#include "foundation/random.h"
#include "model/army/soldier.h"
#include "ui/show/story.h"

namespace kestrova::tutorial {

/// The soldiers who act in a cutscene, in the order of its roles: first those who fought in the last battle, then the
/// rest of the player's army, the most experienced first. Random soldiers fill the remaining roles.
class CutsceneSquad {
public:
    /// `army`: all soldiers of the player. `avatarsCount`: the number of roles.
    CutsceneSquad(const ui::StorySquad& battleSoldiers,
                  const std::vector<std::shared_ptr<model::Soldier>>& army, std::size_t avatarsCount,
                  const std::vector<SoldierClass>& bannedClasses, Random& random);

    const std::vector<model::AbstractSoldierData>& Soldiers() const { return soldiers_; }

private:
    std::vector<model::AbstractSoldierData> soldiers_;
};

}  // namespace kestrova::tutorial
