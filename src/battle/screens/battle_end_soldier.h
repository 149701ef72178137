#pragma once

#include "engine/ui/controls.h"
#include "records/battle_data.h"

namespace kestrova::ui {
class VideoAdsButton;
}

namespace kestrova::battle {

/// How a soldier has come out of the battle: what he has learnt, counted before the player's eyes, and his wound.
class BattleEndSoldier : public Component {
    COMPONENT(BattleEndSoldier, Component)
    FIELD(Handle<Sprite>, Body)
    FIELD(Handle<Button>, Touch)  // the card, and the man above it
    FIELD(Handle<Label>, Name)
    FIELD(Handle<Label>, State)
    FIELD(Handle<SceneObject>, Wound)
    FIELD(Handle<Sprite>, WoundProgress)
    FIELD(Handle<Label>, WoundTimer)
    FIELD(Handle<Label>, Experience)
    FIELD(Handle<Sprite>, Earned)  // behind the other one: up to where he has come
    FIELD(Handle<Sprite>, Before)
    FIELD(Handle<Label>, LevelNumber)
    FIELD(Handle<Button>, AboutButton)  // explains levels
    FIELD(Handle<ui::VideoAdsButton>, VideoButton)

    Event<const std::function<void()>&> Tapped;  // with what is asked for: his file, a video, an explanation
    Event<> LevelUp;                             // once, however many levels
    Event<> Healed;                              // by a video, while he was looked at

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
