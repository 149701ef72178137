#pragma once

#include "model/army/soldier.h"
#include "ui/soldiers/soldier_identity_info_view.h"

namespace kestrova::soldier_ui {

/// The soldier's name and class, and the buttons to train him and to raise his level.
class SoldierInfoPresenter : public Component {
    COMPONENT(SoldierInfoPresenter, Component)
    FIELD(Handle<ui::SoldierIdentityInfoView>, Identity)
    FIELD(Handle<Button>, TrainingButton)
    FIELD(Handle<Label>, TrainingCount)
    FIELD(Handle<Button>, LevelingButton)
    FIELD(Handle<Label>, LevelingCaption)
    FIELD(Handle<Label>, CurrentLevel)
    FIELD(Handle<Label>, MaxLevel)
    FIELD(Handle<Slider>, LevelProgress)
    // Shown if the player can afford the next training or level now.
    FIELD(Handle<SceneObject>, TrainingBadge)
    FIELD(Handle<SceneObject>, LevelingBadge)

    void Created() override;
    void SetSoldier(const std::shared_ptr<model::Soldier>& soldier);
    void ResetSoldier();

private:
    void Refresh() const;
    void ShowBadges() const;

    std::shared_ptr<model::Soldier> soldier_;
    Connection changes_;
};

/// The buttons to reset a soldier's trainings and to sell him.
class SoldierSettingsPresenter : public Component {
    COMPONENT(SoldierSettingsPresenter, Component)
    FIELD(Handle<Button>, ResetTrainingButton)
    FIELD(Handle<Button>, SellSoldierButton)

    void Created() override;
    void SetSoldier(const std::shared_ptr<model::Soldier>& soldier) { soldier_ = soldier; }
    void ResetSoldier() { soldier_.reset(); }

private:
    void ResetTrainings();
    void Sell();

    std::shared_ptr<model::Soldier> soldier_;
    Connection answer_;
};

}  // namespace kestrova::soldier_ui
