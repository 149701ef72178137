#pragma once

#include "battle/battle.h"
#include "engine/templates/templates.h"
#include "engine/ui/scroll_view.h"
#include "scene/soldiers/soldier_showcase.h"
#include "social/battle_help/friend_soldier_item_view.h"
#include "ui/controls/game_objects_switcher.h"
#include "ui/controls/timer_view.h"
#include "ui/controls/visible_checker.h"
#include "ui/screens/menu_screen.h"
#include "ui/skills/active_skills_view.h"
#include "ui/soldiers/soldier_stats_view.h"

namespace kestrova::social {

/// The player chooses a friend's soldier for this battle: first from a list, then in a detailed view. The time to
/// prepare the battle continues to run.
class FriendsHelpScreen : public ui::MenuScreen {
    COMPONENT(FriendsHelpScreen, MenuScreen)
    FIELD(Handle<Button>, BackButton)
    FIELD(Handle<ui::TimerView>, Timer)
    FIELD(Handle<SceneObject>, ListView)
    FIELD(Handle<Label>, Advice)
    FIELD(Handle<ScrollView>, List)
    FIELD(Handle<SceneObject>, Cards)
    FIELD(Template, Cell, "friend_soldier_cell")
    FIELD(Template, Card, "friend_soldier_card")
    FIELD(Handle<Button>, InviteButton)
    FIELD(Handle<SceneObject>, DetailsView)
    FIELD(Handle<ui::StringSwitcher>, Switcher)  // switches between the offered soldiers
    FIELD(Handle<ui::AvatarView>, Avatar)
    FIELD(Handle<Label>, FriendName)
    FIELD(Handle<Label>, SoldierName)
    FIELD(Handle<ui::SoldierStatsView>, Stats)
    FIELD(Handle<ui::ActiveSkillsView>, ActiveSkills)
    FIELD(Handle<Button>, SelectButton)
    FIELD(Handle<scene::SoldierShowcase>, Showcase)

    void Created() override;
    void Show() override;
    void Hide() override;
    void ShowExample() override;
    void Back() override;  // returns from the details to the list, or from the list to the preparation

private:
    std::vector<model::FriendSoldierHelpData> Offers() const;
    void ShowList();
    void ShowCard(ui::VisibleChecker& cell, int place);
    void ShowDetails(const model::FriendSoldierHelpData& offer);
    void UseSelectedSoldier();

    std::shared_ptr<battle::Battle> battle_;
    /// The soldier in DetailsView. Empty while the list is shown.
    std::optional<model::FriendSoldierHelpData> offer_;
};

}  // namespace kestrova::social
