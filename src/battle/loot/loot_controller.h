#pragma once

#include "battle/loot/loot.h"
#include "battle/loot/loot_view.h"
#include "battle/squads/battle_squad.h"
#include "engine/templates/templates.h"
#include "foundation/random.h"

namespace kestrova::battle {

/// Drops the loot of killed enemies.
class LootController : public Component {
    COMPONENT(LootController, Component)
    FIELD(Template, Briefcase)  // cash
    FIELD(Template, StarBox)    // skill points
    FIELD(Template, WeaponCard)
    FIELD(Template, AbilityCard)
    kestrova::Random Random;

    void FirstFrame() override;

private:
    void ListenTo(BattleSquad& opponents);
    void Drop(const BattleSoldier& soldier, const BattleSquad& squad);
    glm::vec3 ChooseDirection(glm::vec3 place);
    void DropCard(SkillName card, glm::vec3 place, glm::vec3 direction);
    LootView& CreateLootView(const Template& kind, glm::vec3 place, glm::vec3 direction,
                             const std::string& hint);

    std::vector<Handle<LootView>> lying_;
    double lifetime_ = 0;  // seconds until new loot is collected by itself
    Connection kills_;
};

}  // namespace kestrova::battle
