#include "ui/lists/row_content_slide_controller.h"

#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(RowGridView)
REGISTER_COMPONENT(RowContentSlideController)

constexpr float slideDelay = 0.15f;  // seconds
constexpr float velocity = 1;        // of the bar, per second
constexpr float near = 0.0001f, nearEnd = 0.005f;
constexpr float columnsPerClick = 2;

void RowContentSlideController::Created() {
    const auto connect = [this](UIEventButton& button, SlideDirection direction) {
        Listen(button.Press, [this, direction](bool isPressed) {
            if (isPressed) return Hold(direction);
            if (std::exchange(heldTime_, -1.f) >= 0) Click();
            else EndSliding();
        });
    };
    connect(*LeftButton, SlideDirection::Left);
    connect(*RightButton, SlideDirection::Right);
    ResetPosition();
}

void RowContentSlideController::ResetPosition() {
    movement_ = Movement::None;
    ProgressBar->Set(0);
    ShowArrows();
}

void RowContentSlideController::UpdateControlValues() {
    const float fitting = RowGridView->ContentWidth() / RowGridView->CellWidth(), whole = std::trunc(fitting);
    const float hidden = float(RowGridView->RowsCount()) - whole - (fitting - whole > 0.1f ? 1 : 0);
    step_ = 1 / std::max(hidden, 1.f);
    if (ProgressBar->Value < nearEnd) ProgressBar->Set(0);
    ShowArrows();
}

void RowContentSlideController::CarryOver(SlideDirection direction, bool isOver) {
    if (isOver) return Hold(direction);
    if (std::exchange(heldTime_, -1.f) < 0) EndSliding();
}

void RowContentSlideController::Hold(SlideDirection direction) {
    direction_ = direction;
    heldTime_ = 0;
}

float RowContentSlideController::Column() const {
    return step_ * std::floor((ProgressBar->Value + 2 * near) / step_);
}

void RowContentSlideController::Click() {
    if (step_ <= 0) return;
    const float base = movement_ == Movement::Expo ? to_ : Column();  // taps add up
    GlideTo(base + Sign() * columnsPerClick * step_);
}

void RowContentSlideController::EndSliding() {
    if (movement_ == Movement::Linear) GlideTo(Column() + Sign() * step_);
}

void RowContentSlideController::GlideTo(float value) {
    from_ = ProgressBar->Value;
    to_ = glm::clamp(value, 0.f, 1.f);
    movementTime_ = 0;
    movement_ = Movement::Expo;
}

void RowContentSlideController::Frame() {
    if (step_ <= 0) return;
    if (heldTime_ >= 0 && (heldTime_ += GameClock().Delta) > slideDelay) {
        heldTime_ = -1;
        movement_ = Movement::Linear;
    }
    if (movement_ == Movement::None) return;
    if (movement_ == Movement::Linear) Slide();
    else Glide();
    ShowArrows();
}

void RowContentSlideController::Slide() {
    const float end = direction_ == SlideDirection::Right ? 1 : 0;
    ProgressBar->Set(glm::clamp(ProgressBar->Value + Sign() * velocity * GameClock().Delta, 0.f, 1.f));
    const float left = std::abs(ProgressBar->Value - end);
    if (left < near) movement_ = Movement::None;
    else if (left < 2 * step_) GlideTo(end);
}

void RowContentSlideController::Glide() {
    movementTime_ += GameClock().Delta;
    ProgressBar->Set(glm::mix(from_, to_, 1 - std::exp2(-10 * movementTime_)));
    if (std::abs(ProgressBar->Value - to_) >= near) return;
    ProgressBar->Set(to_);
    movement_ = Movement::None;
}

void RowContentSlideController::ShowArrows() {
    LeftButton->IsInteractable = ProgressBar->Value >= nearEnd;
    RightButton->IsInteractable = ProgressBar->Value <= 1 - nearEnd;
}

}  // namespace kestrova::ui
