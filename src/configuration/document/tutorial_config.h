#pragma once

#include "foundation/date_time.h"
#include "foundation/enum.h"
#include "foundation/json/record.h"

#include <string>
#include <vector>

namespace kestrova::configuration {

ENUM(TutorialConditionName, AndCondition, OrCondition, ArmyStateCondition, BattleStateCondition,
     LocationCondition, PlayerStateCondition, PrepareToMultiwaveBattleCondition, AlwaysFalseCondition,
     TutorialCondition, CampaignCondition, SoldierStateCondition)
ENUM(TutorialTextMessagePosition, Top, Bottom)
ENUM(TutorialTextMessageActor, AgentL, Dog, Commando, Sniper, Rocketeer)
ENUM(TutorialTextMessageActorPosition, Left, Right)
ENUM(ContextAdviceActionName, ClickButton, HighlightSameTypeInventoryItems)

ENUM(TutorialParameterName, LocationName, ObjectTag, ButtonTag, PreparationMode, RepeatTimes, BattleCamp,
     SoldierHealthLessThan = 10, StarsNotLessThan, SoldiersNotLessThan, CashNotLessThan,
     OpponentSoldiersMoreThan, AttacksCountLessThan, HasHealings = 20, HasAirstrikes, HasResurrections,
     HasDeadSoldiers, HasMergedSkills, HasMilitaryBaseUpgrades, HasEmptyPassiveSkillSlots,
     HasEmptyActiveSkillSlots, HasFighters = 30, HasTrainedSoldiers, HasTrainingSoldiers,
     HasUnoccupiedSoldiers, HasWounedSoldiers, HasSkillsToMerge, TutorialPartName, IsTutorialPartCompleted,
     CampaignMissionId, IsCampaignMissionCompleted, SoldierGrade, SoldierLevel, HasAliveSoldiers,
     HasSkillAtArsenal, SkillName, Time, CameraAnchorId, CanTrainSoldier, CanLevelUpSoldier,
     CanGradeUpSoldier, HasSoldiersToRaise, HasSkills, NeedsFighters, NeedsRecruits, IsCampaignStageCompleted,
     HasSoldiersToTrain, CanPayLivingSpace)

ENUM(TutorialWaitUserActionName, PurchaseSkill, ClosePopup, EquipSkill, SelectHQSoldier, VisitLocation,
     MergeSkill, InteractWithObject, OpenPlayerStats, TapSkill, FinishTraining, SelectTrainingStats,
     SelectWoundedSoldier, SetBattleAirStrikeTarget, HealBattleSoldier, ResurrectBattleSoldier,
     SelectBattlePreparationMode, DisplayAvailableOpponents, TapScreen, ClickButton, SelectBattleSoldier,
     OpenHeadquartersOverview, SelectRookie, SelectAidKitInShop, AcquireBaseUpgrade, OpenMap,
     SelectLivingSpaceUpgradeInShop, SelectHospitalSoldier, SetBattleAttackTarget, TapBattleRewardSkill,
     EquipSkillFromArsenal, FocusCameraOnFirstSoldierInHospital, WaitTime, SelectGymSoldier,
     NavigateToCameraAnchor)

/// A setting of a lesson, step or condition. Its name determines which of the three values is used.
struct TutorialParameter {
    RECORD(TutorialParameter)
    FIELD(TutorialParameterName, Name)
    FIELD(bool, ValueBoolean)
    FIELD(int, ValueInteger)
    FIELD(std::string, ValueString)
};

/// The first parameter with this name. Throws InvalidOperationError if there is none.
const TutorialParameter& GetParameter(const std::vector<TutorialParameter>& parameters,
                                      TutorialParameterName name);
bool HasParameter(const std::vector<TutorialParameter>& parameters, TutorialParameterName name);

/// A base class that adds these functions to a record with a list `Parameters`.
template <class Record>
struct WithTutorialParameters {
    bool HasParameter(TutorialParameterName name) const {
        return configuration::HasParameter(Self().Parameters, name);
    }
    const TutorialParameter& GetParameter(TutorialParameterName name) const {
        return configuration::GetParameter(Self().Parameters, name);
    }
    bool GetBooleanParameter(TutorialParameterName name) const { return GetParameter(name).ValueBoolean; }
    int GetIntegerParameter(TutorialParameterName name) const { return GetParameter(name).ValueInteger; }
    std::string GetStringParameter(TutorialParameterName name) const {
        return GetParameter(name).ValueString;
    }

private:
    const Record& Self() const { return static_cast<const Record&>(*this); }
};

/// A condition for starting, skipping or showing a part of the tutorial. A default TutorialActionCondition is always
/// true.
struct TutorialActionCondition : WithTutorialParameters<TutorialActionCondition> {
    RECORD(TutorialActionCondition)
    FIELD(TutorialConditionName, Name)
    FIELD(std::vector<TutorialActionCondition>, InnerConditions)  // the operands, if Name is And or Or
    FIELD(std::vector<TutorialParameter>, Parameters)
};

struct TutorialTextMessage {
    RECORD(TutorialTextMessage)
    FIELD(std::string, MessageKey)
    FIELD(TutorialTextMessagePosition, MessagePosition)
    FIELD(TutorialTextMessageActor, MessageActor)
    FIELD(TutorialTextMessageActorPosition, MessageActorPosition)
};

struct TutorialWaitUserAction : WithTutorialParameters<TutorialWaitUserAction> {
    RECORD(TutorialWaitUserAction)
    FIELD(TutorialWaitUserActionName, Name)
    FIELD(std::vector<std::string>, RequiredLocations)
    FIELD(std::vector<TutorialParameter>, Parameters)
    FIELD(bool, IsDisableUIRequired)
    FIELD(bool, IsFocusOnTargetRequired)
};

struct TutorialStepConfig {
    RECORD(TutorialStepConfig)
    FIELD(TutorialTextMessage, Message)
    FIELD(TutorialWaitUserAction, WaitUserAction)
};

/// A lesson with its steps.
struct TutorialPartConfig {
    RECORD(TutorialPartConfig)
    FIELD(std::string, Name)
    FIELD(bool, CanSkip)
    FIELD(int, Priority)
    FIELD(bool, IsActive, true)
    FIELD(TutorialActionCondition, StartCondition)
    FIELD(TutorialActionCondition, SkipCondition)
    FIELD(std::vector<TutorialStepConfig>, Steps)
};

struct ContextAdviceAction : WithTutorialParameters<ContextAdviceAction> {
    RECORD(ContextAdviceAction)
    FIELD(ContextAdviceActionName, ActionName)
    FIELD(std::vector<TutorialParameter>, Parameters)
};
struct ContextAdviceConfig {
    RECORD(ContextAdviceConfig)
    FIELD(int, Priority)
    FIELD(TimeSpan, Duration)
    FIELD(TutorialActionCondition, ShowCondition)
    FIELD(ContextAdviceAction, Action)
};
struct ContextAdvicesScheduleTime {
    RECORD(ContextAdvicesScheduleTime)
    FIELD(TimeSpan, SheduledTime)  // misspelt, because the server uses this name
    FIELD(int, RequiredPlayedBattlesCount)
};
struct ContextAdvicesConfig {
    RECORD(ContextAdvicesConfig)
    FIELD(std::vector<ContextAdviceConfig>, ContextAdvices)
    FIELD(ContextAdvicesScheduleTime, ShortScheduleTime)
    FIELD(ContextAdvicesScheduleTime, LongScheduleTime)
};

}  // namespace kestrova::configuration
