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

/// Marks a well-known object, so that lessons and stories find it without knowing its screen.
class SceneObjectTag : public Component {
    COMPONENT(SceneObjectTag, Component)
    FIELD(SceneObjectTagName, Tag, SceneObjectTagName::AirStrikeMode)
    OPTIONAL(Handle<SceneObject>, FirstTap)  // while this is grey: what makes it ready

    /// Inactive ones count. None: a warning says so.
    static Handle<SceneObject> GetObject(SceneObjectTagName tag);

    void Created() override { objects_.try_emplace(Tag, Object()); }  // the first one stays
    void Destroyed() override { objects_.erase(Tag); }

private:
    static inline std::map<SceneObjectTagName, Handle<SceneObject>> objects_;
};

}  // namespace kestrova::scene
