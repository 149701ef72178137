#include "ui/overlays/progress_hud.h"

#include "engine/input/gestures.h"
#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "foundation/logger.h"
#include "model/game_context.h"
#include "networking/rest_client.h"

namespace kestrova::ui {

REGISTER_COMPONENT(ProgressHUD)

void ProgressHUD::Created() {
    Shield->SetActive(false);
    View->SetActive(false);
}

void ProgressHUD::Frame() {
    if (isVisible_ && !reasons_.AreThereAny()) Hide();
}

bool ProgressHUD::Reasons::AreThereAny() const {
    const auto* const client = GameContext::Find<networking::RestClient>();
    return IsShown || (client && !client->IsOver(Request)) ||
           std::ranges::any_of(Waitings, [](const auto& each) { return !each.expired(); });
}

void ProgressHUD::Reasons::Add(const Reasons& others) {
    IsShown |= others.IsShown;
    Request = std::max(Request, others.Request);
    Waitings.insert(Waitings.end(), others.Waitings.begin(), others.Waitings.end());
}

void ProgressHUD::Show(float delay) {
    reasons_.IsShown = true;
    Appear(delay);
}

/// Nothing on its way: nothing to wait for.
void ProgressHUD::WaitForAnswer() {
    if (const auto* const client = GameContext::Find<networking::RestClient>())
        reasons_.Request = client->NewestRequest();
    if (reasons_.AreThereAny()) Appear(DefaultViewAppearDelay);
}

void ProgressHUD::WaitFor(const Waiting& waiting, float dotsAfter) {
    reasons_.Waitings.push_back(waiting);
    Appear(dotsAfter);
}

std::function<void()> ProgressHUD::Suspend() {
    const Reasons before = reasons_;
    Hide();
    return [this, before] {
        reasons_.Add(before);
        if (reasons_.AreThereAny()) Appear(DefaultViewAppearDelay);
    };
}

void ProgressHUD::Appear(float delay) {
    if (isVisible_) return;
    Logger::Log("Show progress HUD.", DebugGroup::UI);
    SetInputBlocked(true);
    view_ = StartRoutine(ShowView(delay));
}

void ProgressHUD::Hide() {
    reasons_ = {};
    if (!isVisible_) return;
    Logger::Log("Hide progress HUD.", DebugGroup::UI);
    SetInputBlocked(false);
    view_.Stop();
    View->SetActive(false);
}

void ProgressHUD::SetInputBlocked(bool isBlocked) {
    isVisible_ = isBlocked;
    Shield->SetActive(isBlocked);
    Gestures::SetEnabled(!isBlocked);
    SingleFingerGestures::IsEnabled = !isBlocked;
}

Routine ProgressHUD::ShowView(float delay) {
    const Tween fade{.Time = FadeTime, .IsRealTime = true};
    co_await RealSeconds(delay);
    View->SetActive(true);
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
