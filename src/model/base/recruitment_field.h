#pragma once

#include "foundation/event.h"
#include "foundation/game/price.h"
#include "foundation/timers/runnable.h"
#include "records/army_data.h"
#include "records/army_results.h"
#include "records/base_data.h"

namespace kestrova::networking {
class RecruitmentFieldComponent;
}

namespace kestrova::model {

class Player;
class Soldier;

/// A recruit with his price.
struct SoldierRecruitmentData {
    AbstractSoldierData Rookie;  // its Id is the recruit's index on the recruitment field
    Price RecruitPrice;
    int FreeTrainingResetsCount = 0;
    bool IsOffer = false;  // whether the recruit belongs to a special offer of the shop
};

/// The recruits whom the player can add to his army. The server replaces them when the timer ends, or earlier at the
/// player's request, see GenerateRookies.
class RecruitmentField {
public:
    RecruitmentField(Player& player, networking::RecruitmentFieldComponent& component)
        : player_(player), component_(component) {}

    Event<Soldier&> SoldierCreationSucceeded;
    Event<> NewRookiesGenerated;

    int FreeRookiesGenerationAttempts() const { return freeRookiesGenerationAttempts_; }
    /// Null before the first profile.
    const std::shared_ptr<CountdownTimer>& RookiesGenerationTimer() const { return timer_; }
    std::vector<SoldierRecruitmentData> GetSoldiersCreationData() const;  // the recruits to show

    void InitializeTrainingField(const TrainingFieldData& data);  // sets new recruits from the server
    void RecruitForMoney(int rookieIndex);
    /// Removes a recruit after his purchase with real money. The army must already contain him as its last soldier.
    void RecruitForInApp(int rookieIndex, const Price& price);
    void GenerateRookies(RookiesGenerationType type);

    Runnables GetRunnables() const;

private:
    using Rookies = std::vector<Ref<configuration::Rookie>>;
    Rookies::iterator FindRookie(int index);
    std::optional<SoldierRecruitmentData> TryCreateOfferRookie() const;
    void Recruit_Succeeded(int rookieIndex, const SoldierOperationEventArgs& answer);

    Player& player_;
    networking::RecruitmentFieldComponent& component_;
    Rookies rookies_;
    std::shared_ptr<CountdownTimer> timer_;
    int freeRookiesGenerationAttempts_ = 0;
    Connection completed_, answers_;
};

}  // namespace kestrova::model
