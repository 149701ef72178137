#pragma once

#include "ui/controls/timer_view.h"
#include "ui/controls/ui_button_with_signs.h"

namespace kestrova::model {
class Player;
}

namespace kestrova::base {

/// The buttons on the screen of the base. Each one appears when its feature is available, with a counter or a marker
/// for new content.
class MilitaryBaseRoomPresenter : public Component {
    COMPONENT(MilitaryBaseRoomPresenter, Component)
    // The row at the bottom.
    FIELD(Handle<Button>, ShopButton)
    FIELD(Handle<ui::UIButtonWithCounter>, ChestsButton)
    FIELD(Handle<Button>, RecruitButton)
    FIELD(Handle<Button>, TroopersListButton)
    FIELD(Handle<ui::UIButtonWithMarker>, ImprovementsButton)
    FIELD(Handle<ui::UIButtonWithMarker>, AttackButton)
    // The column at the left.
    FIELD(Handle<Button>, IngameTimeRewardsButton)
    FIELD(Handle<ui::UIButtonWithCounter>, InboxButton)
    FIELD(Handle<ui::UIButtonWithCounter>, BattleReportsButton)
    FIELD(Handle<ui::UIButtonWithCounter>, ArsenalButton)
    FIELD(Handle<ui::UIButtonWithCounter>, ReserveButton)
    FIELD(Handle<ui::TimerView>, TempStorageTimer)
    FIELD(Handle<Button>, TrooperAdvertButton)

    void Created() override;
    void Enabled() override;
    void FirstFrame() override;

    void Refresh();

private:
    /// Sets the action for a click on the button. Buttons without an action stay hidden.
    template <class Control>
    void SetAction(const Handle<Control>& button, std::function<void()> way) {
        Listen(button->Click, std::move(way));
        ways_.push_back(&button->Object());
    }
    template <class Control>
    void Show(const Handle<Control>& button, bool isUseful) const {
        button->Object().SetActive(isUseful && std::ranges::count(ways_, &button->Object()) > 0);
    }
    Routine RefreshEachSecond();
    void ShowBottomRow();
    void ShowColumn() const;
    void AttractToNextStep() const;
    void AskToResetProgress();

    model::Player* player_ = nullptr;  // null if the scene was opened without the game
    std::vector<const SceneObject*> ways_;
    int chests_ = 0;  // the number on ChestsButton
};

}  // namespace kestrova::base
