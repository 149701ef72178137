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

/// A recruit as he is offered.
struct SoldierRecruitmentData {
    AbstractSoldierData Rookie;  // his id is his number on the field
    Price RecruitPrice;
    int FreeTrainingResetsCount = 0;
    bool IsOffer = false;  // he comes with an offer of the shop
};

/// The place where recruits wait. The server sends others when its countdown is over, or for some gold.
class RecruitmentField {
public:
    RecruitmentField(Player& player, networking::RecruitmentFieldComponent& component)
        : player_(player), component_(component) {}

    Event<Soldier&> SoldierCreationSucceeded;
    Event<> NewRookiesGenerated;

    int FreeRookiesGenerationAttempts() const { return freeRookiesGenerationAttempts_; }
    const std::shared_ptr<CountdownTimer>& RookiesGenerationTimer() const { return timer_; }  // null: empty
    std::vector<SoldierRecruitmentData> GetSoldiersCreationData() const;

    void InitializeTrainingField(const TrainingFieldData& data);
    void RecruitForMoney(int rookieIndex);
    /// The store has sold him; he is the last one in the army.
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
