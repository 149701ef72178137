#pragma once

#include "missions/map/map_scanner.h"
#include "missions/map/mission_button.h"
#include "model/ask_again.h"
#include "ui/screens/menu_screen.h"

namespace kestrova::missions {

/// The map of the world with everything that can be fought. It is scanned until the server has named opponents.
class OpponentSelectionScreen : public ui::MenuScreen {
    COMPONENT(OpponentSelectionScreen, MenuScreen)
    FIELD(Handle<SceneObject>, Buttons)
    FIELD(Handle<Button>, BackButton)
    FIELD(Handle<Button>, AttackButton)

    void Created() override;
    void Show() override;
    void Hide() override;
    void Back() override;  // to all kinds of missions, or to the headquarters

    void SetRescanNecessary() { isRescanNecessary_ = true; }  // at the next showing
    /// Until the next scan.
    void ApplyMissionTypeFilter(MissionType visibleMissions) { ShowBattles(visibleMissions); }
    bool IsRescanCompleted() const { return !MapScanner::Instance()->IsScanning(); }

private:
    void ListenToModels();
    Routine HearOfNextLeagues();
    void RequestOpponents();
    void Opponents_Answered();
    void Battles_Came();
    void UpdateMap();
    void Scan_Finished();
    void ShowBattles(MissionType visibleMissions);
    void RefreshBattles();
    MissionButton& TakeButton(MissionType type);
    void HideMapButtons();

    MissionType visibleMissions_ = MissionType::All;
    bool isRescanNecessary_ = true;
    bool isOpponentsRequestHandled_ = true;
    bool isAwaiting_ = false;  // raids or supply runs that come by themselves are on the map
    model::AskAgain again_;
    Connection login_;
    RoutineHandle news_;
};

}  // namespace kestrova::missions
