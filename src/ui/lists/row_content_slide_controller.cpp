#include "ui/lists/row_content_slide_controller.h"

#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "ui/skills/skill_view.h"

namespace kestrova::ui {

REGISTER_COMPONENT(RowContentSlideController)

constexpr float slideDelay = 0.15f;  // seconds
constexpr float columnsPerTap = 2;
constexpr float strength = 7;  // for ScrollView::GlideTo: halves the remaining way ten times a second
constexpr float nearEnd = 0.005f;

/// How far the cells extend beyond the window of the list. Ignores light effects and jumping cards, which would change
/// the size of the contents.
static ScrollView::Ends HiddenCells(const ScrollView& list, const Grid& content) {
    const SceneObject& cells = content.Object();
    int first = 0, last = cells.ChildCount() - 1;
    while (first <= last && !cells.Child(first).IsActiveSelf()) ++first;
    while (first <= last && !cells.Child(last).IsActiveSelf()) --last;
    if (first > last) return {};
    const auto boxOf = [&](const SceneObject& cell) {
        return RectOf(cell)->LocalBox() +
               glm::vec2(content.Object().Local().Position + cell.Local().Position);
    };
    const Box room = list.Room();
    return {room.Min.x - boxOf(cells.Child(first)).Min.x, boxOf(cells.Child(last)).Max.x - room.Max.x};
}

void RowContentSlideController::Created() {
    const auto connect = [this](const Handle<UIEventButton>& button, float direction) {
        Listen(button->Press, [this, direction](bool isPressed) {
            if (isPressed) Hold(direction);
            else if (Release()) MoveBy(columnsPerTap);
        });
        if (const Handle<SkillHoverHandler> card = button->Object().Get<SkillHoverHandler>())
            Listen(card->SkillOver, [this, direction](bool isOver) {
                if (isOver) Hold(direction);
                else Release();
            });
    };
    connect(LeftButton, -1);
    connect(RightButton, 1);
}

void RowContentSlideController::FirstFrame() {
    Ui::Get().Arrange();  // places the columns first
    ResetPosition();
    UpdateArrowsAndBar(HiddenCells(*List, *Content));
}

void RowContentSlideController::Disabled() {
    heldTime_ = -1;
    isSliding_ = false;
}

void RowContentSlideController::ResetPosition() {
    isSliding_ = false;
    List->ResetPosition();
}

void RowContentSlideController::Hold(float direction) {
    direction_ = direction;
    heldTime_ = 0;
}

bool RowContentSlideController::Release() {
    if (std::exchange(isSliding_, false)) MoveBy(1);
    return std::exchange(heldTime_, -1.f) >= 0;
}

/// How far to scroll for one column, in units. At both ends of the list the columns are flush with the window, so the
/// whole way is divided evenly.
float RowContentSlideController::ScrollPerColumn(ScrollView::Ends hidden) const {
    constexpr float unseen = 0.1f;  // a column counts as hidden even if this share of it is visible
    return hidden.All() / std::max(std::floor(hidden.All() / Content->Cell.x + unseen), 1.f);
}

void RowContentSlideController::MoveBy(float columns) {
    const float column = ScrollPerColumn(HiddenCells(*List, *Content));
    if (column == 0) return;
    constexpr float rounding = 0.01f;
    // Counts from where the list will stop, not from where it is now, so that quick taps add up.
    const float first = std::floor(List->GlideTarget() / column + rounding);
    List->GlideTo((first + direction_ * columns) * column, strength);
}

void RowContentSlideController::Frame() {
    if (heldTime_ >= 0 && (heldTime_ += GameClock().Delta) > slideDelay) {
        heldTime_ = -1;
        isSliding_ = true;
    }
    const ScrollView::Ends hidden = HiddenCells(*List, *Content);
    if (isSliding_) Slide(hidden);
    UpdateArrowsAndBar(hidden);
}

void RowContentSlideController::UpdateArrowsAndBar(ScrollView::Ends hidden) const {
    constexpr float unseen = 0.5f;  // units
    const bool fits = hidden.All() < unseen;
    const float share = fits ? 0 : glm::clamp(hidden.Before / hidden.All(), 0.f, 1.f);
    LeftButton->IsInteractable = !fits && share >= nearEnd;
    RightButton->IsInteractable = !fits && share <= 1 - nearEnd;
    ProgressBar->Object().SetActive(!fits);
    ProgressBar->Value = share;
}

/// Scrolls through the whole list in one second, but slows down over the last two columns.
void RowContentSlideController::Slide(ScrollView::Ends hidden) {
    const bool isRight = direction_ > 0;
    if ((isRight ? hidden.After : hidden.Before) > 2 * ScrollPerColumn(hidden))
        return List->JumpTo(hidden.Before / hidden.All() + direction_ * GameClock().Delta);
    isSliding_ = false;
    List->GlideTo(isRight ? hidden.All() : 0, strength);
}

}  // namespace kestrova::ui
