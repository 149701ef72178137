#include "tutorial/story/cutscene_avatars_builder.h"

#include "engine/templates/register_component.h"
#include "scene/soldiers/soldier_assembler.h"

namespace kestrova::tutorial {

REGISTER_COMPONENT(CutsceneAvatarsBuilder)

void CutsceneAvatarsBuilder::BuildAvatars(const std::vector<model::AbstractSoldierData>& soldiers) {
    for (std::size_t i = 0; i < SoldiersAvatars.size(); ++i)
        SoldierAssembler::BuildActor(*SoldiersAvatars[i], soldiers.at(i));
}

}  // namespace kestrova::tutorial
