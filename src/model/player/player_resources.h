#pragma once

#include "foundation/event.h"
#include "foundation/game/player_reward.h"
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

    // What the server has told. Each event tells only of what has changed.
    void SetMoney(kestrova::Money money);
    void SetResources(const PlayerResourcesEventArgs& totals);
    // What it counts, too, but has not told yet.
    void AddMoney(kestrova::Money money) { ChangeMoney(money_ + money); }
    void AddSkillPoints(int skillPoints) { ChangeSkillPoints(skillPoints_ + skillPoints); }
    void AddSoldierExperience(int experience) { ChangeSoldierExperience(soldierExperience_ + experience); }
    void AddResources(const PlayerResourcesEventArgs& added);
    /// What a request will change is counted at once. Answers to older ones do not know of it: as long as `change` lives
    /// and says something, it is added to their balances.
    void Expect(const std::shared_ptr<PlayerResourcesEventArgs>& change);

    // Another number each time that the server has told it: what was added until then is forgotten, what waited is in it.
    int RevisionOf(const PlayerReward& reward) const {
        return reward.Money == kestrova::Money() ? revision_ : moneyRevision_;
    }

    /// Real money is the store's business: it always suffices.
    int BalanceOf(PriceType type) const;
    bool CanCoverPrice(const Price& price) const;
    /// What is not covered is an InvalidOperationError.
    void PayPrice(const Price& price);

private:
    void ChangeMoney(kestrova::Money money);
    void ChangeSkillPoints(int skillPoints);
    void ChangeSoldierExperience(int soldierExperience);
    PlayerResourcesEventArgs Expected();

    kestrova::Money money_;
    int skillPoints_ = 0;
    int soldierExperience_ = 0;
    int moneyRevision_ = 0, revision_ = 0;
    std::vector<std::weak_ptr<const PlayerResourcesEventArgs>> expected_;
};

}  // namespace kestrova::model
