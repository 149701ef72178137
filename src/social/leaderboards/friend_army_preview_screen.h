#pragma once

#include "engine/ui/controls.h"
#include "missions/briefing/opponent_levels.h"
#include "model/ask_again.h"
#include "records/army_data.h"
#include "records/missions_data.h"
#include "ui/screens/menu_screen.h"
#include "ui/show/friends.h"
#include "ui/social/avatar_view.h"

namespace kestrova::social {

/// Another player's name and rank, and his soldiers in a line. A tap on a soldier opens his details.
class FriendArmyPreviewScreen : public ui::MenuScreen {
    COMPONENT(FriendArmyPreviewScreen, MenuScreen)
    FIELD(Handle<Button>, BackButton)
    FIELD(Handle<Label>, ArmyName)
    FIELD(Handle<Label>, FriendName)
    FIELD(Handle<ui::AvatarView>, Avatar)
    FIELD(Handle<Sprite>, RankIcon)
    FIELD(Handle<Label>, RankName)
    FIELD(Handle<Label>, Rating)
    FIELD(Handle<Label>, VisitHint)
    FIELD(Handle<missions::OpponentLevels>, Levels)

    void Created() override;
    void Setup(const ui::ArmyOwner& owner) { owner_ = owner; }
    void Show() override;
    void Hide() override;
    void ShowExample() override;

private:
    void Load();
    void ShowSoldiers(const std::vector<model::SoldierData>& army);

    ui::ArmyOwner owner_;
    std::vector<model::MissionEnemySummary> army_;
    model::AskAgain again_;
};

}  // namespace kestrova::social
