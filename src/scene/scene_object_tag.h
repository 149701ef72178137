#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "foundation/enum.h"

#include <map>

namespace kestrova::scene {

ENUM(SceneObjectTagName, RoomScreenAttackButtonTemp, CampaignButton, BattleHealButton,
     BattleReanimationButton, BattleAirStrikeButton, BriefingAttackButton, SoldierSwitcher, SkillsGridView,
     RoomScreenHomeButton, HospitalRoom, RoomScreenAttackButton, SoldierInfoChangeStateButton,
     TroopersListButton, ShopButton, SoldierTrainButton, AirStrikeMode = 18, HealingMode, ReanimationMode,
     BattlePreparationModesManager, OpponentSelectionPresenter, BattleAttackSettingsButton, BattleGrid,
     AttackSettingsMode, BattlePreparationGoButton, BattlePreparationHomeButton, BattlePreparationTimer,
     SetupBattleView, SkillsTabsView, WaveNumberView, RecruitButton, TrainingPopupStartTrainingButton,
     ImprovementsShopItemsParent, SoldierRecruitmentController, SoldierParametersScreenBackButton,
     ShopBaseUpgradesSection, VipCampaignSoldierPreviewMapPivot, VipCampaignBriefingMapPivot,
     SoldierParametersAttackButton, CampaignScreenAttackButton, RecruitSoldierButton,
     MilitaryBaseUpgradesButton, RoomScreenLockButton, BattleRewardSkill, ArsenalGridView,
     SoldierParametersArsenalTab, SoldierParameterCompleteTrainingOrHealingButton, RerollRectuitsButton,
     SoldierParameterEvolutionButton, CampaignTutorialStageMission3Button, StatsTabsView, VipCampaignButton,
     OpponentSelectionButtons)

/// Gives an object a fixed name, by which the tutorial finds it without knowing its screen.
class SceneObjectTag : public Component {
    COMPONENT(SceneObjectTag, Component)
    FIELD(SceneObjectTagName, Tag, SceneObjectTagName::AirStrikeMode)
    /// While this object can't be tapped yet, the tutorial's hand points to FirstTap instead.
    OPTIONAL(Handle<SceneObject>, FirstTap)

    /// Finds inactive objects, too. Null if no object has the tag; logs a warning then.
    static Handle<SceneObject> GetObject(SceneObjectTagName tag);

    /// If several objects have the tag, GetObject finds the first of them.
    void Created() override { objects_.try_emplace(Tag, Object()); }
    void Destroyed() override { objects_.erase(Tag); }

private:
    static inline std::map<SceneObjectTagName, Handle<SceneObject>> objects_;
};

}  // namespace kestrova::scene
