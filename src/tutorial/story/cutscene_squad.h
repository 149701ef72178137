#pragma once

#include "foundation/random.h"
#include "model/army/soldier.h"
#include "ui/show/story.h"

namespace kestrova::tutorial {

/// The soldiers who play in a cutscene, each in the same part from its first picture to its last: those of the last battle,
/// then the rest of the army, the most experienced first, then strangers.
class CutsceneSquad {
public:
    /// `army`: of the player.
    CutsceneSquad(const ui::StorySquad& battleSoldiers,
                  const std::vector<std::shared_ptr<model::Soldier>>& army, std::size_t avatarsCount,
                  const std::vector<SoldierClass>& bannedClasses, Random& random);

    const std::vector<model::AbstractSoldierData>& Soldiers() const { return soldiers_; }

private:
    std::vector<model::AbstractSoldierData> soldiers_;
};

}  // namespace kestrova::tutorial
