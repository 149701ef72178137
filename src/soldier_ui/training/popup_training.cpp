#include "soldier_ui/training/popup_training.h"

#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "model/player/player.h"
#include "scene/scene_object_tag.h"
#include "soldier_ui/soldier_actions.h"
#include "ui/motion/ui_control_animation.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/hints.h"
#include "ui/show/payment.h"
#include "ui/show/progress.h"
#include "ui/show/skills.h"
#include "ui/show/soldiers.h"
#include "ui/text/loc.h"
#include "ui/text/time_format.h"

namespace kestrova::soldier_ui {

using ui::Loc::GetFormattedTranslation;
using ui::Loc::GetTranslation;

REGISTER_COMPONENT(UISoldierParameterTrainView)
REGISTER_COMPONENT(PopupTraining)

constexpr int cellsInBar = 6;

void UISoldierParameterTrainView::Created() {
    Listen(IncreaseButton->Click, [this] { Increased.Raise(*this); });
}

void UISoldierParameterTrainView::Refresh(const model::Soldier& soldier,
                                          const TrainPointsDistribution& points) {
    const BaseParameter parameter = TrainedParameter();
    const int increase = points.GetParameterIncreaseValue(parameter);
    const bool canIncrease = points.CanIncreaseParameter(parameter);
    IncreaseButton->Object().Get<Sprite>()->IsGrey = !canIncrease;
    // The button pulsates only until the player has spent the first point.
    const bool canBegin = points.TrainingPointsUsed() == 0 && HasPlaceToTrain(soldier);
    IncreaseButton->Object().Get<ui::UIPeriodicalScaling>()->SetEnabled(canIncrease && canBegin);
    PointsUsed->Set(points.GetTrainPointsUsedForParameter(parameter),
                    TrainPointsDistribution::GetTrainPointsForIncreaseByValue(increase + int(canIncrease)),
                    cellsInBar);
    const int value = std::max(soldier.Data().GetParameterValue(parameter), 1);
    if (parameter != BaseParameter::HealthPoints) return Parameter->UpdateBaseParameter(value, increase);
    const GameConfigProvider rules;
    const int health = rules.GetMaxHealth(value);
    Parameter->UpdateBaseParameter(health, rules.GetMaxHealth(value + increase) - health);
}

void PopupTraining::Created() {
    Popup::Created();
    for (const auto& row : Parameters) Listen(row->Increased, &PopupTraining::Spend);
    Listen(ResetButton->Click, [this] {
        RemoveFlyingPoints();
        points_->Reset();
    });
    Listen(StartButton->Click, &PopupTraining::TryStart);
    Listen(AboutTrainings->Click, &ui::ShowSoldierTrainingDescription);
}

void PopupTraining::Setup(const std::shared_ptr<model::Soldier>& soldier) {
    soldier_ = soldier;
    whileShown_ = soldier->StatusChanged.Connect([this] { Hide(); });
    whileShown_ += soldier->FreeTrainingUsed.Connect([this] {
        if (soldier_->IsTrainingMaxLevel()) Hide();
        else ResetPoints();
    });
    // The gym may have a free place now.
    whileShown_ += PlayersArmy().SoldierStatusChanged.Connect([this] { Refresh(); });
    whileShown_ += model::ThePlayer().Resources.MoneyUpdated.Connect([this] { ShowInfo(); });
    whileShown_ += model::ThePlayer().Authorization.LoginSucceeded.Connect(
        [this, id = soldier->Id(), state = soldier->State()] {
            const auto same = PlayersArmy().GetSoldier(id);  // a login replaces all soldiers
            if (same && same->State() == state && !same->IsTrainingMaxLevel()) Setup(same);
            else Hide();
        });
    ResetPoints();
}

void PopupTraining::Show() {
    Popup::Show();
    if (soldier_) Trainee->Show(soldier_->Data());
    if (points_) AnimatePreset();
}

void PopupTraining::ShowExample() {
    const auto trainable =
        PlayersArmy().GetSoldiers([](const auto& each) { return !each.IsTrainingMaxLevel(); });
    Setup(trainable.front());
    Show();
}

void PopupTraining::Hide() {
    RemoveFlyingPoints();
    Trainee->Hide();
    Popup::Hide();
}

/// Distributes the points as in the last training, if the next training has enough points for that.
void PopupTraining::ResetPoints() {
    const model::Training& training = *soldier_->Data().Training;
    const int available = GameConfigProvider().GetTrainingPointAvailable(training.NextTrainingLevel());
    int asBefore = 0;
    for (const auto& [parameter, increase] : training.ParametersDistribution)
        asBefore += TrainPointsDistribution::GetTrainPointsForIncreaseByValue(increase);
    points_.emplace(available, asBefore <= available ? training.ParametersDistribution
                                                     : TrainPointsDistribution::Increases{});
    whileShown_ += points_->Changed.Connect([this] { Refresh(); });
    SetCaption(GetFormattedTranslation("PopupTraining", "TrainingPopupTitle", training.NextTrainingLevel()));
    ShowInfo();
    Refresh();
}

/// The duration of a training. The gym's sound system shortens it.
static TimeSpan TrainingDuration(int training) {
    const GameConfigProvider rules;
    constexpr auto music = RoomImprovementName::SoundSystem;
    const double speed = rules.GetImprovementParameter(music, RoomImprovementParameterName::SpeedFactor,
                                                       model::ThePlayer().MilitaryBase.LevelOf(music));
    return TimeSpan::FromMilliseconds(rules.GetTrainingTimeBase(training).TotalMilliseconds() / speed);
}

void PopupTraining::ShowInfo() const {
    const GameConfigProvider rules;
    const int next = soldier_->Data().Training->NextTrainingLevel();
    const bool isFree = soldier_->HasFreeTrainings();
    TrainingsCount->Text = Format("{0}/{1}", next, rules.GetMaxTrainingNumber(soldier_->Data().Level));
    Paid->SetActive(!isFree);
    FreeTrainings->Object().SetActive(isFree);
    FreeTrainings->Text =
        GetFormattedTranslation("PopupTraining", "FreeTrainingsCount", soldier_->Data().FreeTrainingsCount);
    TrainingPrice->Show(isFree ? kestrova::Price::FromMoney({}) : rules.GetTrainingPrice(next));
    Duration->Text =
        ToFormattedString(TrainingDuration(next), ui::TimeSpanStringFormat::ShortCoupleTimeComponentTrimmed);
}

void PopupTraining::Refresh() const {
    const int left = points_->MaxTrainingPointsAvailable - points_->TrainingPointsUsed();
    PointsLeft->Set(left, left);
    PointsSpentLabel->SetActive(left == 0);
    const bool hasPlace = HasPlaceToTrain(*soldier_), canStart = hasPlace && left == 0;
    StartButton->Object().Get<Sprite>()->IsGrey = !canStart;
    Obstacle->Object().SetActive(!canStart);
    Obstacle->Text = hasPlace ? GetFormattedTranslation("PopupTraining", "PointsToSpend", left)
                              : GetTranslation("Hints", "Hint7");
    StartCaption->Object().SetActive(canStart);
    Price->SetActive(canStart);
    ResetButton->IsInteractable = points_->TrainingPointsUsed() > 0;
    for (const auto& row : Parameters) row->Refresh(*soldier_, *points_);
    // The tutorial's hand points to the least trained parameter: an even distribution is the best one, and this step is
    // the cheapest.
    const auto next = std::ranges::min_element(Parameters, {}, [this](const auto& row) {
        return points_->GetParameterIncreaseValue(row->TrainedParameter());
    });
    StartButton->Object().Get<scene::SceneObjectTag>()->FirstTap = (*next)->IncreaseButton->Object();
}

void PopupTraining::Spend(UISoldierParameterTrainView& row) {
    const BaseParameter parameter = row.TrainedParameter();
    if (!points_->CanIncreaseParameter(parameter)) return ui::ShowHint("Hint26");
    const int before = points_->GetTrainPointsUsedForParameter(parameter);
    AnimatePoints(points_->GetParameterIncreaseValue(parameter) + 1, row, before);
    points_->IncrementParameterIncreaseValue(parameter);
}

/// Animates spent points: they fly from PointsLeft to the parameter's bar, one after the other.
void PopupTraining::AnimatePoints(int count, const UISoldierParameterTrainView& row, int firstCell) {
    constexpr float time = 0.4f, delay = 0.15f, finalScale = 0.3f;
    const std::vector<SceneObject*> weights = PointsLeft->Object().Children();
    for (int i = 0; i < std::min(count, int(weights.size())); ++i) {
        SceneObject& weight = *weights[weights.size() - 1 - std::size_t(i)];
        weight.SetParent(View, Keep::World);
        weights_.emplace_back(weight);
        const float wait = delay * float(i);
        const ui::UICellProgressBar& bar = *row.PointsUsed;
        const glm::vec3 target = bar.Background->Object().World().Position +
                                 glm::vec3(bar.CellsOffset * (float(firstCell + i) + 0.5f), 0, 0);
        ScaleTo(weight, finalScale, {.Time = time, .Delay = wait});
        FadeTo(*weight.Get<Sprite>(), 0, {.Time = time, .Delay = wait, .Ease = Ease::InCubic});
        Tweens::Move(weight, target, {.Time = time, .Delay = wait, .Done = [&weight] { weight.Destroy(); }});
    }
}

void PopupTraining::RemoveFlyingPoints() {
    for (const Handle<SceneObject>& each : std::exchange(weights_, {}))
        if (each) each->Destroy();
}

/// The popup opens with the points distributed as in the last training, so that the player only has to tap StartButton.
/// This function animates them.
void PopupTraining::AnimatePreset() {
    const int all = points_->MaxTrainingPointsAvailable, left = all - points_->TrainingPointsUsed();
    PointsLeft->Set(all, all);
    for (const auto& row : Parameters)
        AnimatePoints(points_->GetTrainPointsUsedForParameter(row->TrainedParameter()), *row, 0);
    PointsLeft->Set(left, left);
}

void PopupTraining::TryStart() {
    if (!HasPlaceToTrain(*soldier_)) {
        const model::MilitaryBase& base = model::ThePlayer().MilitaryBase;
        return ui::ShowHint(base.GetCapacity(RoomName::Gym) == base.GymMaxCapacity() ? "Hint7" : "Hint6");
    }
    if (points_->TrainingPointsUsed() < points_->MaxTrainingPointsAvailable) return ui::ShowHint("Hint14");
    const auto start = [soldier = soldier_, increases = points_->GetParametersIncreaseDistribution()] {
        soldier->TrainSoldier(increases);
        ui::BlockInputUntilAnswer();
    };
    if (soldier_->HasFreeTrainings()) return start();
    ui::RunIfAffordable(GameConfigProvider().GetTrainingPrice(soldier_->Data().Training->NextTrainingLevel()),
                        start);
}

}  // namespace kestrova::soldier_ui

namespace kestrova::ui {

void ShowTrainingPopup(int soldierId) {
    using soldier_ui::PopupTraining;
    if (const auto soldier = soldier_ui::PlayersArmy().GetSoldier(soldierId))
        ShowPopup<PopupTraining>([&](PopupTraining& popup) { popup.Setup(soldier); });
}

}  // namespace kestrova::ui
