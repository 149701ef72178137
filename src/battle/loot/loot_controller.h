#pragma once

#include "battle/loot/loot.h"
#include "battle/loot/loot_view.h"
#include "battle/squads/battle_squad.h"
#include "engine/templates/templates.h"
#include "foundation/random.h"

namespace kestrova::battle {

/// Lets enemies drop what they carried when they fall.
class LootController : public Component {
    COMPONENT(LootController, Component)
    FIELD(Template, Briefcase)  // cash
    FIELD(Template, StarBox)    // skill points
    FIELD(Template, WeaponCard)
    FIELD(Template, AbilityCard)
    kestrova::Random Random;

    void FirstFrame() override;

private:
    void Follow(BattleSquad& opponents);
    void Drop(const BattleSoldier& soldier, const BattleSquad& squad);
    glm::vec3 DrawDirection(glm::vec3 place);
    void DropCard(SkillName card, glm::vec3 place, glm::vec3 direction);
    LootView& Spawn(const Template& kind, glm::vec3 place, glm::vec3 direction, const std::string& hint);

    std::vector<Handle<LootView>> lying_;
    double lifetime_ = 0;  // of what falls now
    Connection kills_;
};

}  // namespace kestrova::battle
