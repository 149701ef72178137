#include "engine/render/camera.h"

#include "engine/input/input.h"
#include "engine/render/rendering.h"
#include "engine/templates/register_component.h"

#include <glm/gtc/matrix_transform.hpp>

namespace kestrova {

REGISTER_COMPONENT(Camera)

std::vector<Camera*> Camera::all_;

constexpr float uiDepth = 2000;  // units in front of and behind the widgets that a Ui lens sees
constexpr float usualAspect = 16 / 9.f;

Handle<Camera> Camera::Main() {
    for (Camera* each : all_)
        if (each->Object().Tag == "MainCamera") return each;
    return {};
}

void Camera::Render() { Rendering::Get().DrawAlone(*this); }

glm::vec2 Camera::ScreenSize() { return Input::Screen; }

glm::vec2 Camera::Size() const {
    if (Target) return {Target->Picture.Width, Target->Picture.Height};
    return ScreenSize() * glm::vec2(Viewport.z, Viewport.w);
}

glm::mat4 Camera::ViewMatrix() const {
    const glm::mat4 facing = glm::scale(glm::mat4(1), {1, 1, -1});  // OpenGL looks along -z, the game along z
    if (View == Lens::Ui) return facing;
    const Transform& eye = Object().World();
    return facing * glm::inverse(ToMatrix({eye.Position, eye.Rotation, glm::vec3(1)}));
}

glm::mat4 Camera::Projection() const {
    if (CustomProjection) return *CustomProjection;
    if (View == Lens::Ui) {
        const Box screen = Ui::Get().Screen();
        return glm::ortho(screen.Min.x, screen.Max.x, screen.Min.y, screen.Max.y, -uiDepth, uiDepth);
    }
    const float aspect = Size().x / Size().y;
    if (View == Lens::Orthographic) {
        const float half = Height / 2;
        return glm::ortho(-half * aspect, half * aspect, -half, half, Near, Far);
    }
    const float taller = KeepsWidth ? std::max(1.f, usualAspect / aspect) : 1;
    const float halfAngle = std::atan(std::tan(glm::radians(FieldOfView) / 2) * taller);
    return glm::perspective(2 * halfAngle, aspect, Near, Far);
}

glm::vec3 Camera::WorldToViewport(glm::vec3 world) const {
    const glm::vec4 seen = ViewMatrix() * glm::vec4(world, 1), clip = Projection() * seen;
    return {glm::vec2(clip) / clip.w * 0.5f + 0.5f, -seen.z};
}

glm::vec3 Camera::ViewportToWorld(glm::vec3 place) const {
    const glm::mat4 projection = Projection();
    const glm::vec4 ahead = projection * glm::vec4(0, 0, -place.z, 1);
    const glm::vec4 clip{(glm::vec2(place) * 2.f - 1.f) * ahead.w, ahead.z, ahead.w};
    return glm::vec3(glm::inverse(projection * ViewMatrix()) * clip);
}

glm::vec3 Camera::WorldToScreen(glm::vec3 world) const {
    const glm::vec3 place = WorldToViewport(world);
    return {Corner() + glm::vec2(place) * Size(), place.z};
}

glm::vec3 Camera::ScreenToWorld(glm::vec3 screen) const {
    return ViewportToWorld({(glm::vec2(screen) - Corner()) / Size(), screen.z});
}

Ray Camera::RayThrough(glm::vec2 pixels) const {
    const glm::vec3 from = ScreenToWorld({pixels, Near}), to = ScreenToWorld({pixels, Near + 1});
    return {from, glm::normalize(to - from)};
}

}  // namespace kestrova
