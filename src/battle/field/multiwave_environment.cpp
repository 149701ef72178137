#include "battle/field/multiwave_environment.h"

#include "battle/field/battle_visualizer.h"
#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"

namespace kestrova::battle {

REGISTER_COMPONENT(MultiwaveEnvironment)

void MultiwaveEnvironment::Created() {
    eye_ = Eye->World().Position;
    shadow_ = Light->ShadowCentre;
    for (int i = 0; i < 3; ++i) AddSegment();
}

void MultiwaveEnvironment::FirstFrame() {
    BattleVisualizer& visualizer = *BattleVisualizer::Instance();
    Listen(visualizer.NextWaveBegins, &MultiwaveEnvironment::GoOn);
    Listen(visualizer.Arrangement->PlayerArmyStartedMovement, &MultiwaveEnvironment::MoveCamera);
}

void MultiwaveEnvironment::AddSegment() {
    constexpr float layer = 0.0015f;  // grounds that overlap must not fight about who is seen
    segments_.push_back(Segment.CreateAt({{SegmentWidth * float(next_), layer * float(next_), 0}}, Object()));
    ++next_;
}

void MultiwaveEnvironment::GoOn() {
    constexpr std::size_t visibleSegments = 4;
    AddSegment();
    way_ += SegmentWidth;
    SceneObject& field = BattleGrid::Instance()->Object();
    field.SetPosition(field.World().Position + glm::vec3(SegmentWidth, 0, 0));
    if (segments_.size() <= visibleSegments) return;
    segments_.front()->Destroy();
    segments_.erase(segments_.begin());
}

void MultiwaveEnvironment::MoveCamera(float runSeconds) {
    const float from = Eye->World().Position.x - eye_.x;
    if (from == way_) return;
    Tweens::Vary(Object(), from, way_,
                 [this](float way) {
                     Eye->SetPosition(eye_ + glm::vec3(way, 0, 0));
                     Light->ShadowCentre = shadow_ + glm::vec3(way, 0, 0);
                 },
                 {.Name = "Travel", .Time = runSeconds * MoveCameraTimeFactor});
}

}  // namespace kestrova::battle
