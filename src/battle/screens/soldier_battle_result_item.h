#pragma once

#include "engine/ui/controls.h"
#include "records/battle_data.h"

namespace kestrova::ui {
class VideoAdsButton;
}

namespace kestrova::battle {

/// A soldier's card after the battle, with his wound and his experience, which is counted up.
class SoldierBattleResultItem : public Component {
    COMPONENT(SoldierBattleResultItem, Component)
    FIELD(Handle<Sprite>, Body)
    FIELD(Handle<Button>, Touch)  // covers the card and the soldier above it
    FIELD(Handle<Label>, Name)
    FIELD(Handle<Label>, State)
    FIELD(Handle<SceneObject>, Wound)
    FIELD(Handle<Sprite>, WoundProgress)
    FIELD(Handle<Label>, WoundTimer)
    FIELD(Handle<Label>, Experience)
    FIELD(Handle<Sprite>, Earned)  // bar up to the new experience; drawn behind Before
    FIELD(Handle<Sprite>, Before)
    FIELD(Handle<Label>, LevelNumber)
    FIELD(Handle<Button>, AboutButton)  // opens an explanation of levels
    FIELD(Handle<ui::VideoAdsButton>, VideoButton)

    /// Its argument is the function that opens the soldier, a video or an explanation.
    Event<const std::function<void()>&> Tapped;
    Event<> LevelUp;  // raised once, even for several levels
    Event<> Healed;   // the soldier's wound has healed while the card is shown

    void Created() override;
    void LateFrame() override;

    /// `isReplay` hides the button for healing.
    void Show(const model::SoldierBattleResultData& soldier, bool isReplay);
    void CountExperience();
    void FinishCounting();
    int SoldierId() const { return soldier_.Id; }
    bool IsCounting() const { return counting_.IsRunning(); }

private:
    Routine Count();
    void ShowState(bool isWell);
    void ShowLevel(int experience);
    void ShowEnd();
    void ShowWound();
    void OfferVideo(TimeSpan left) const;

    model::SoldierBattleResultData soldier_;
    bool canBeHealed_ = false, hasRisen_ = false;
    RoutineHandle counting_;
};

}  // namespace kestrova::battle
