#pragma once

#include <string_view>
#include <utility>

namespace kestrova::AnalyticLogger {

/// The tutorial steps that are reported to analytics: "<tutorial part>_<index of the step>", and the step's name in the
/// reports. All other steps are not reported. The steps of skipped lessons are reported as if the player had done them.
inline constexpr std::pair<std::string_view, std::string_view> tutorialSteps[] = {
    {"CutsceneOpening_0", "01_Video"},
    {"Battle1Preparation_3", "02_SkipDialog"},
    {"Battle1Preparation_4", "03_AttackButton"},
    {"Battle1AirStrike_0", "04_SkipDialog"},
    {"Battle1AirStrike_2", "05_AirstrikeButton"},
    {"Battle1AirStrike_3", "06_SelectEnemy"},
    {"Battle1AirStrike_4", "07_AttackButton"},
    {"Battle1End_0", "08_Battle1End"},
    {"DrovaskShowUp_0", "09_Video"},
    {"GDPR_0", "10_GDPR"},
    {"Registration_0", "11_Registration"},
    {"1_1stRecruit_0", "12_SkipDialog"},
    {"1_1stRecruit_1", "13_SelectTrooper"},
    {"2_Map_0", "14_StartBattle2"},
    {"3_1stBattle_0", "15_SelectEnemy"},
    {"3_1stBattle_1", "16_Attack"},
    {"3-1_1stBattle_0", "17_Airstrike"},
    {"3-1_1stBattle_1", "18_SelectEnemy"},
    {"3-1_1stBattle_2", "19_Attack"},
    {"4_AfterBattle_0", "20_AfterBattle"},
    {"5_2ndRecruit_0", "21_RecruitsButton"},
    {"5_2ndRecruit_2", "22_SelectTrooper"},
    {"5_2ndRecruit_3", "23_BuyTrooper"},
    {"6_Map_0", "24_MapCampaign"},
    {"6_Map_1", "25_StartBattle3"},
    {"7_2ndBattle_0", "26_FirstWave"},
    {"7_2ndBattle_1", "27_FirstAidKit"},
    {"7_2ndBattle_2", "28_Heal"},
    {"8_AfterBattle_0", "29_AfterBattle"},
    {"9_Items_0", "30_SelectTrooper"},
    {"9_Items_3", "31_MoveItem"},
    {"9-1_Items_0", "32_SelectItem"},
    {"9-1_Items_1", "33_CloseInfo"},
    {"9-2_Items_0", "34_GetItems"},
    {"9-2_Items_1", "35_MoveItem"},
    {"9-2_Items_2", "36_CloseWindow"},
    {"10_Map_0", "37_LobbyAttackButton"},
    {"10_Map_4", "38_StartBattle4"},
    {"11_3rdBattle_0", "39_Attack"},
    {"12_AfterBattle_0", "40_Defeat"},
    {"12-1_AfterBattle_0", "40-1_Win"},
    {"13_Builder_0", "41_BuilderIcon"},
    {"13_Builder_1", "42_SelectBuilding"},
    {"13-1_Builder_0", "41-1_BuilderIcon"},
    {"13-1_Builder_1", "42-1_SelectBuilding"},
    {"14_Training_0", "44_SelectTrooper"},
    {"14_Training_1", "45_TrooperInfoTrainingButton"},
    {"14_Training_3", "46_TrainingPopupTrainingButton"},
    {"15_SpeedUpTraining_0", "47_SpeedupTrainingButton"},
    {"16-1_Conclusion_0", "48_SkipDialog"}};

}  // namespace kestrova::AnalyticLogger
