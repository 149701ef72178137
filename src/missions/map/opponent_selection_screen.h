#pragma once

#include "missions/map/map_scanner.h"
#include "missions/map/mission_button.h"
#include "model/ask_again.h"
#include "ui/screens/menu_screen.h"

namespace kestrova::missions {

/// The world map with all missions. The scan animation repeats until the server has sent the opponents for raids.
class OpponentSelectionScreen : public ui::MenuScreen {
    COMPONENT(OpponentSelectionScreen, MenuScreen)
    FIELD(Handle<SceneObject>, Buttons)
    FIELD(Handle<Button>, BackButton)
    FIELD(Handle<Button>, AttackButton)

    void Created() override;
    void Show() override;
    void Hide() override;
    void Back() override;  // shows all kinds of missions again, or leads to the headquarters

    void SetRescanNecessary() { isRescanNecessary_ = true; }  // takes effect when the screen is shown next
    /// Shows only missions of these kinds, until the next scan.
    void ApplyMissionTypeFilter(MissionType visibleMissions) { ShowBattles(visibleMissions); }
    bool IsRescanCompleted() const { return !MapScanner::Instance()->IsScanning(); }

private:
    void ListenToModels();
    Routine LogInForNextLeagues();
    void RequestOpponents();
    void Opponents_Answered();
    void Missions_Arrived();
    void UpdateMap();
    void Scan_Finished();
    void ShowBattles(MissionType visibleMissions);
    void RefreshBattles();
    MissionButton& TakeButton(MissionType type);
    void HideMapButtons();

    MissionType visibleMissions_ = MissionType::All;
    bool isRescanNecessary_ = true;
    bool isOpponentsRequestHandled_ = true;
    bool isAwaiting_ = false;  // whether the map shows a countdown to new raids or supply runs
    model::AskAgain again_;
    Connection login_;
    RoutineHandle news_;
};

}  // namespace kestrova::missions
