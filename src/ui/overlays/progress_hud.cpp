#include "ui/overlays/progress_hud.h"

#include "engine/input/gestures.h"
#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "foundation/logger.h"
#include "model/game_context.h"
#include "networking/rest_client.h"
#include "ui/hints/ui_hint_controller.h"

namespace kestrova::ui {

REGISTER_COMPONENT(ProgressHUD)

void ProgressHUD::Created() {
    Shield->SetActive(false);
    View->SetActive(false);
}

void ProgressHUD::Frame() {
    if (reasons_.empty()) return;
    std::erase_if(reasons_, [](const Reason& each) { return !each.Holds(); });
    if (reasons_.empty()) return End();
    const bool areDotsDue =
        std::ranges::any_of(reasons_, [](const Reason& each) { return each.DotsAt <= GameClock().RealNow; });
    if (areDotsDue == AreDotsShown()) return;
    if (areDotsDue) dots_ = StartRoutine(ShowDots());
    else HideDots();
}

void ProgressHUD::Show(float delay) {
    Add([] { return true; }, delay);
}

/// Does nothing if no request is under way.
void ProgressHUD::BlockInputUntilAnswer() {
    const auto* const client = GameContext::Find<networking::RestClient>();
    if (!client) return;
    const auto isAwaited = [request = client->NewestRequest()] {
        const auto* const asked = GameContext::Find<networking::RestClient>();
        return asked && !asked->AreDoneUpTo(request);
    };
    if (isAwaited()) Add(isAwaited, DefaultViewAppearDelay);
}

void ProgressHUD::BlockInputWhile(const Waiting& waiting, float dotsAfter) {
    Add([each = std::weak_ptr(waiting)] { return !each.expired(); }, dotsAfter);
}

std::function<void()> ProgressHUD::Suspend() {
    const auto before = std::make_shared<const std::vector<Reason>>(reasons_);
    suspended_ = before;
    Hide();
    return [this, before] {
        for (const Reason& each : *before)
            if (each.Holds()) Add(each.Holds, DefaultViewAppearDelay);
    };
}

void ProgressHUD::Add(std::function<bool()> holds, float dotsAfter) {
    if (reasons_.empty()) {
        Logger::Log("Show progress HUD.", DebugGroup::UI);
        SetInputBlocked(true);
    }
    reasons_.push_back({std::move(holds), GameClock().RealNow + dotsAfter});
}

void ProgressHUD::Hide() {
    if (reasons_.empty()) return;
    reasons_.clear();
    End();
}

void ProgressHUD::End() {
    Logger::Log("Hide progress HUD.", DebugGroup::UI);
    SetInputBlocked(false);
    HideDots();
}

void ProgressHUD::SetInputBlocked(bool isBlocked) {
    Shield->SetActive(isBlocked);
    Gestures::SetEnabled(!isBlocked);
    SingleFingerGestures::IsEnabled = !isBlocked;
}

void ProgressHUD::HideDots() {
    dots_.Stop();
    View->SetActive(false);
}

Routine ProgressHUD::ShowDots() {
    const Tween fade{.Time = FadeTime, .IsRealTime = true};
    View->SetActive(true);
    const Handle<UIHintController> messages = UIHintController::Instance();
    View->SetPosition(glm::vec3(messages ? messages->MessagePosition() : glm::vec2(0), 0));
    const Handle<Rect> all = RectOf(*View);
    all->Alpha = 0;
    FadeTo(*all, 1, fade);
    for (const auto& bullet : Bullets) bullet->Alpha = 0;
    for (bool isComing = true;; isComing = !isComing)
        for (const auto& bullet : Bullets) {
            FadeTo(*bullet, isComing ? 1.f : 0.f, fade);
            co_await RealSeconds(FadeTime);
        }
}

}  // namespace kestrova::ui
