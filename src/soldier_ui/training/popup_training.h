#pragma once

#include "model/army/soldier.h"
#include "scene/soldiers/soldier_showcase.h"
#include "soldier_ui/training/train_points_distribution.h"
#include "ui/controls/cell_progress.h"
#include "ui/controls/price_view.h"
#include "ui/popups/popup.h"
#include "ui/soldiers/soldier_stats_view.h"

namespace kestrova::soldier_ui {

/// A trainable parameter: its value after the training, and the points spent on it.
class UISoldierParameterTrainView : public Component {
    COMPONENT(UISoldierParameterTrainView, Component)
    FIELD(Handle<ui::UISoldierParameterControl>, Parameter)
    FIELD(Handle<ui::UICellProgressBar>, PointsUsed)
    FIELD(Handle<Button>, IncreaseButton)

    Event<UISoldierParameterTrainView&> Increased;

    void Created() override;
    BaseParameter TrainedParameter() const { return Parameter->Parameter; }
    void Refresh(const model::Soldier& soldier, const TrainPointsDistribution& points);
};

/// The player distributes the points of a soldier's next training and starts it.
class PopupTraining : public ui::Popup {
    COMPONENT(PopupTraining, Popup)
    FIELD(Handle<scene::SoldierShowcase>, Trainee)
    FIELD(std::vector<Handle<UISoldierParameterTrainView>>, Parameters)
    FIELD(Handle<ui::UICellProgress>, PointsLeft)
    FIELD(Handle<SceneObject>, PointsSpentLabel)
    FIELD(Handle<Button>, ResetButton)
    FIELD(Handle<Button>, StartButton)
    /// A text on StartButton that says why the training can't start yet. It replaces StartCaption and Price.
    FIELD(Handle<Label>, Obstacle)
    FIELD(Handle<Label>, StartCaption)
    FIELD(Handle<SceneObject>, Price)
    FIELD(Handle<Label>, TrainingsCount)
    FIELD(Handle<Button>, AboutTrainings)
    FIELD(Handle<SceneObject>, Paid)  // the parent of Duration; hidden for free trainings, which take no time
    FIELD(Handle<ui::PriceView>, TrainingPrice)
    FIELD(Handle<Label>, Duration)
    FIELD(Handle<Label>, FreeTrainings)

    void Created() override;
    void Setup(const std::shared_ptr<model::Soldier>& soldier);
    void ShowExample() override;
    void Show() override;
    void Hide() override;

private:
    void ResetPoints();
    void AnimatePreset();
    void ShowInfo() const;
    void Refresh() const;
    void Spend(UISoldierParameterTrainView& row);
    void AnimatePoints(int count, const UISoldierParameterTrainView& row, int firstCell);
    void RemoveFlyingPoints();
    void TryStart();

    std::shared_ptr<model::Soldier> soldier_;
    std::optional<TrainPointsDistribution> points_;
    std::vector<Handle<SceneObject>> weights_;  // points that fly to a bar
};

}  // namespace kestrova::soldier_ui
