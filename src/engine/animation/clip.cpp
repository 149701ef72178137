#include "engine/animation/clip.h"

#include "engine/animation/animation.h"

namespace kestrova {

void Clip::PostEvents(float from, float to, SceneObject& object) const {
    for (const ClipEvent& each : Events)
        if (each.Time >= from && (each.Time < to || to >= Length))
            Animation::Post(object, each.Operation, each.Argument);
}

float Clip::Advance(float time, float step, SceneObject& object) const {
    float now = time + step;
    if (Loops && Length > 0) {
        while (now >= Length) {
            PostEvents(time, Length, object);
            now -= Length;
            time = 0;
        }
        if (step > 0) PostEvents(time, now, object);
        return now < 0 ? now + Length * std::ceil(-now / Length) : now;
    }
    if (step > 0 && time < Length) PostEvents(time, now, object);
    return std::clamp(now, 0.f, Length);
}

}  // namespace kestrova
