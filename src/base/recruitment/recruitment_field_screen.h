#pragma once

#include "engine/templates/templates.h"
#include "engine/ui/controls.h"
#include "foundation/game/room.h"
#include "foundation/game/soldier.h"
#include "ui/controls/video_ads_button.h"
#include "ui/screens/menu_screen.h"

namespace kestrova::model {
class Player;
}

namespace kestrova::base {

/// The screen of the recruits, with buttons to return to the base and to request other recruits.
class RecruitmentFieldScreen : public ui::MenuScreen {
    COMPONENT(RecruitmentFieldScreen, MenuScreen)
    FIELD(Handle<SceneObject>, HomeButton)
    FIELD(Handle<SceneObject>, FirstChoice)  // shown while the player has no soldiers
    FIELD(Handle<SceneObject>, Plates)       // the parent of the RecruitPlates
    FIELD(Template, Plate, "recruit_plate")
    FIELD(Handle<SceneObject>, CountdownPlate)
    FIELD(Handle<Label>, Countdown)  // the remaining time until new recruits arrive
    FIELD(Handle<SceneObject>, GenerationButtons)
    FIELD(Handle<Button>, FreeButton)
    FIELD(Handle<Label>, FreeCounter)
    FIELD(Handle<Button>, PaidButton)
    FIELD(Handle<Label>, PaidChances)
    FIELD(Handle<Button>, AdvancedButton)
    FIELD(Handle<Label>, AdvancedChances)
    FIELD(Handle<ui::VideoAdsButton>, VideoAdsButton)  // shown when no free requests are left

    void Created() override;
    void Show() override;
    void Hide() override;
    void Back() override;
    /// Call it when the camera moves to a recruit, whose screen opens then. Meanwhile, the buttons for other recruits are
    /// hidden: the recruit's own button will appear in the same place, and the player may already tap there.
    void SetRecruitSelected(bool isSelected);

private:
    void Refresh();
    void ShowCountdown() const;
    void ShowVideoOffer() const;
    void NavigateToBaseOverview();
    void AskForRookies(RookiesGenerationType type);
    void ShowRareRecruitWarning(SoldierGrade best, RookiesGenerationType type,
                                const std::function<void()>& request);
    void TryRequestNewRookies(RookiesGenerationType type);

    model::Player* player_ = nullptr;
    double shownAt_ = 0;  // in GameClock().SeenNow
};

}  // namespace kestrova::base
