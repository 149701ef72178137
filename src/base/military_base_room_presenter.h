#pragma once

#include "ui/controls/timer_view.h"
#include "ui/controls/ui_button_with_signs.h"

namespace kestrova::model {
class Player;
}

namespace kestrova::base {

/// Whoever fights on with a few soldiers while the others could help them loses much more often.
bool NeedsFighters();

/// The buttons around the base. Each appears when it means something to the player, and says what waits behind it.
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
    /// Buttons without a way stay hidden.
    template <class Control>
    void Open(const Handle<Control>& button, std::function<void()> way) {
        Listen(button->Click, std::move(way));
        ways_.push_back(&button->Object());
    }
    template <class Control>
    void Show(const Handle<Control>& button, bool isUseful) const {
        button->Object().SetActive(isUseful && std::ranges::count(ways_, &button->Object()) > 0);
    }
    Routine WatchTime();
    void ShowBottomRow();
    void ShowColumn() const;
    void AttractToNextStep() const;
    void AskToBeginAnew();

    model::Player* player_ = nullptr;  // none: the menu is looked at alone
    std::vector<const SceneObject*> ways_;
    int chests_ = 0;  // that the button counts
};

}  // namespace kestrova::base
