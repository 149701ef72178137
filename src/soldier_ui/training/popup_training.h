#pragma once

#include "model/army/soldier.h"
#include "scene/soldiers/soldier_showcase.h"
#include "soldier_ui/training/train_points_distribution.h"
#include "ui/controls/cell_progress.h"
#include "ui/controls/price_view.h"
#include "ui/popups/popup.h"
#include "ui/soldiers/soldier_stats_view.h"

namespace kestrova::soldier_ui {

/// A parameter that can be trained: what it will be, and the points that it has taken.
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

/// The player plans a soldier's next training and starts it.
class PopupTraining : public ui::Popup {
    COMPONENT(PopupTraining, Popup)
    FIELD(Handle<scene::SoldierShowcase>, Trainee)
    FIELD(std::vector<Handle<UISoldierParameterTrainView>>, Parameters)
    FIELD(Handle<ui::UICellProgress>, PointsLeft)
    FIELD(Handle<SceneObject>, PointsSpentLabel)
    FIELD(Handle<Button>, ResetButton)
    FIELD(Handle<Button>, StartButton)
    FIELD(Handle<Label>, Obstacle)  // on the button while he cannot start, in place of what follows
    FIELD(Handle<Label>, StartCaption)
    FIELD(Handle<SceneObject>, Price)
    FIELD(Handle<Label>, TrainingsCount)
    FIELD(Handle<Button>, AboutTrainings)
    FIELD(Handle<SceneObject>, Paid)  // its price and its duration
    FIELD(Handle<ui::PriceView>, TrainingPrice)
    FIELD(Handle<Label>, Duration)
    FIELD(Handle<Label>, FreeTrainings)

    void Created() override;
    void Setup(const std::shared_ptr<model::Soldier>& soldier);
    void ShowExample() override;
    void Show() override;
    void Hide() override;

private:
    void BeginAnew();
    void FlyPreset();
    void ShowInfo() const;
    void Refresh() const;
    void Spend(UISoldierParameterTrainView& row);
    void FlyWeights(int count, const UISoldierParameterTrainView& row, int firstCell);
    void RemoveWeights();
    void TryStart();

    std::shared_ptr<model::Soldier> soldier_;
    std::optional<TrainPointsDistribution> points_;
    std::vector<Handle<SceneObject>> weights_;  // on their way to a bar
};

}  // namespace kestrova::soldier_ui
