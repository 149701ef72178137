#include "ui/gallery/motion_gallery.h"

#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "ui/motion/linear_path_tween.h"
#include "ui/overlays/screen_freeser.h"

namespace kestrova::ui {

REGISTER_COMPONENT(MotionGallery)

static std::shared_ptr<const model::CompletableTimer> StartTimer(TimeSpan duration) {
    const auto timer = New<QuickTimer>();
    timer->Start(duration);
    return std::make_shared<model::CompletableTimer>(timer);
}

void MotionGallery::FirstFrame() {
    wound_ = StartTimer(TimeSpan::Minutes(64));
    const auto count = [](const SceneObject& where, TimeSpan duration) {
        where.GetBelow<TimerView>()->Show(StartTimer(duration),
                                          TimeSpanStringFormat::ShortCoupleTimeComponent);
    };
    count(*Short, TimeSpan::Seconds(42));
    count(*Long, TimeSpan::Hours(7));
    Row->SetLabelText("Evolution ");
    Row->SetActionPrice({12, 0});
    Healing->Setup(
        {.CompletableTimer = wound_,
         .TimerDrawInfo = {.Timer = wound_, .TimeFormat = TimeSpanStringFormat::ShortCoupleTimeComponent},
         .ProgressColor = Color::Named("red"),
         .InstantCompleteDescriptionText = "Heal now"});
    Video->ShowContent("-30 minutes");
    Ui::Get().Arrange();  // places the widgets, because Travel reads their positions
    Travel();
    Listen(FreezeButton->Click, [this] {
        ScreenFreeser::Instance()->Freeze();
        CallAfter(1, [] { ScreenFreeser::Instance()->UnFreezeWithBlend(1); });
    });
    StartRoutine([this]() -> Routine {
        while (true) {
            co_await Seconds(2);
            Parts->Hide(false);
            co_await Seconds(2);
            Parts->Show(false);
        }
    });
}

void MotionGallery::Travel() {
    std::vector<glm::vec3> way;
    for (const SceneObject* each : Route->Children()) way.push_back(each->World().Position);
    LinearPathTween::Move(*Traveller, 0.25f, std::move(way), [this] { Travel(); });
}

void MotionGallery::Frame() { Row->SetTime(wound_->TimeRemaining(), TimeSpan::Minutes(90)); }

}  // namespace kestrova::ui
