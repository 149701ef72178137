#include "ui/hints/hint.h"

#include "engine/render/camera.h"
#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "ui/screens/screen_markers.h"

namespace kestrova::ui {

REGISTER_COMPONENT(Hint)

void Hint::Setup(const std::string& text, const Color& color, const std::string& spriteName) {
    play_.Stop();
    Message->Text = text;
    Message->Color = color;
    Icon->Object().SetActive(!spriteName.empty());
    if (!spriteName.empty()) Icon->Image = spriteName;
}

void Hint::Show(SceneObject& bound, float delay, float showingTime, float scaleModifier, glm::vec2 landing) {
    bound_ = bound;
    end_ = FindEnd(bound, landing);
    View->Alpha = 0;
    play_ = StartRoutine(Play(delay, showingTime, scaleModifier));
}

glm::vec3 Hint::FindEnd(const SceneObject& bound, glm::vec2 landing) const {
    return bound.World().Position + glm::vec3(landing.x, StartHeightOffset + FinalHintOffset + landing.y, 0);
}

Routine Hint::Play(float delay, float showingTime, float scaleModifier) {
    const glm::vec3 start = end_ - glm::vec3(0, FinalHintOffset, 0);
    Object().Get<WorldMark>()->Place = start;
    co_await RealSeconds(delay);
    for (float time = 0; time <= showingTime; time += GameClock().RealDelta) {
        const float share = showingTime > 0 ? time / showingTime : 1;
        Object().Get<WorldMark>()->Place = glm::mix(start, end_, glm::clamp(SpeedCurve.At(share), 0.f, 1.f));
        View->Alpha = FadeCurve.At(share);
        const float scale = glm::mix(1.f, scaleModifier, glm::clamp(ScaleCurve.At(share), 0.f, 1.f));
        View->Object().SetLocalScale({scale, scale, 1});
        co_await NextFrame();
    }
    HintShowingFinished();
}

float Hint::MeasureSpaceAbove(const SceneObject& bound) {
    constexpr float halfLine = 20;
    WorldMark& mark = *Object().Get<WorldMark>();
    mark.Ceiling = Header::Bottom() - halfLine;
    const Handle<Camera> camera = Camera::Main();
    if (!camera) return std::numeric_limits<float>::max();
    const auto heightOf = [&](float aboveThing) {
        const glm::vec3 place = bound.World().Position + glm::vec3(0, aboveThing, 0);
        return Ui::Get().ToUnits(camera->WorldToScreen(place)).y;
    };
    const float end = StartHeightOffset + FinalHintOffset, unit = heightOf(end) - heightOf(end - 1);
    return unit > 0 ? (mark.Ceiling - heightOf(end)) / unit : 0;
}

void Hint::HintShowingFinished() {
    bound_ = {};
    View->Alpha = 0;
    play_.Stop();
    ShowFinished.Raise(*this);
}

}  // namespace kestrova::ui
