#pragma once

#include "foundation/event.h"
#include "foundation/game/price.h"
#include "records/player_resources_event_args.h"

namespace kestrova::model {

/// What the player can spend. The server counts it; nearly every answer brings the new balances.
class PlayerResources {
public:
    Event<const kestrova::Money&> MoneyUpdated;  // the new balance
    Event<> SkillPointsUpdated;
    Event<> SoldierExperienceUpdated;

    kestrova::Money Money() const { return money_; }
    int SkillPoints() const { return skillPoints_; }
    int SoldierExperience() const { return soldierExperience_; }

    // Each tells only of what has changed.
    void SetMoney(kestrova::Money money);
    void SetSkillPoints(int skillPoints);
    void SetSoldierExperience(int soldierExperience);
    void SetResources(const PlayerResourcesEventArgs& totals);
    void AddMoney(kestrova::Money money) { SetMoney(money_ + money); }
    void AddSkillPoints(int skillPoints) { SetSkillPoints(skillPoints_ + skillPoints); }
    void AddSoldierExperience(int experience) { SetSoldierExperience(soldierExperience_ + experience); }
    void AddResources(const PlayerResourcesEventArgs& added);
    /// Another number each time that the server has told all balances: what waited to be added is in them.
    int Revision() const { return revision_; }

    /// Real money is the store's business: it always suffices.
    bool CanCoverPrice(const Price& price) const;
    /// What is not covered is an InvalidOperationError.
    void PayPrice(const Price& price);

private:
    int BalanceOf(PriceType type) const;

    kestrova::Money money_;
    int skillPoints_ = 0;
    int soldierExperience_ = 0;
    int revision_ = 0;
};

}  // namespace kestrova::model
