#pragma once

#include "engine/core.h"
#include "engine/layers.h"
#include "engine/physics/physics.h"
#include "engine/render/surroundings.h"
#include "engine/render/texture.h"
#include "engine/ui/rect.h"

namespace kestrova {

/// Ui: orthographic in the interface's units, wherever the camera's object is.
ENUM(Lens, Perspective, Orthographic, Ui)
ENUM(Backdrop, Sky, Plain, Picture)  // Picture: keeps what is already drawn

/// A camera. It looks along its object's forward axis.
class Camera : public Component {
    COMPONENT(Camera, Component)
    FIELD(Lens, View)
    FIELD(float, FieldOfView, 40)  // degrees, from top to bottom
    FIELD(bool, KeepsWidth)   // screens narrower than 16:9 show more above and below, not less at the sides
    FIELD(float, Height, 10)  // orthographic: units from top to bottom
    FIELD(float, Near, 0.1f)
    FIELD(float, Far, 120)
    FIELD(LayerMask, Layers)
    FIELD(int, DrawOrder)  // cameras with a lower number draw first
    FIELD(Backdrop, Behind)
    FIELD(Color, BackgroundColor, 0.f, 0.f, 0.f, 1.f)
    FIELD(glm::vec4, Viewport, 0, 0, 1, 1)  // left, bottom, width and height, as shares of the screen
    FIELD(bool, HasShadows, true)
    FIELD(bool, HasFog, true)
    /// If set, the camera draws between the widgets: directly above this panel and clipped to the panel's window.
    OPTIONAL(Handle<Panel>, AbovePanel)
    std::shared_ptr<Texture> Target;  // the texture to draw into; null: the screen
    std::optional<glm::mat4> CustomProjection;
    bool IsMirrored = false;  // whether the projection swaps left and right
    Event<> BeforeCull;

    static Handle<Camera> Main();  // the running camera whose object has the tag "MainCamera"

    void Enabled() override { all_.push_back(this); }
    void Disabled() override { std::erase(all_, this); }
    void Render();  // draws a picture at once, even while the camera is disabled

    glm::mat4 ViewMatrix() const;
    glm::mat4 Projection() const;
    glm::vec2 Size() const;  // size of the camera's picture in pixels
    // Screen points are in pixels from the lower left corner. z is the distance in front of the camera, negative behind
    // it.
    glm::vec3 WorldToScreen(glm::vec3 world) const;
    glm::vec3 ScreenToWorld(glm::vec3 screen) const;
    // In viewport points, x and y are from 0 to 1 instead of pixels.
    glm::vec3 WorldToViewport(glm::vec3 world) const;
    glm::vec3 ViewportToWorld(glm::vec3 place) const;
    Ray RayThrough(glm::vec2 pixels) const;

private:
    friend class Rendering;
    glm::vec2 Corner() const { return Target ? glm::vec2(0) : ScreenSize() * glm::vec2(Viewport); }
    static glm::vec2 ScreenSize();
    static std::vector<Camera*> all_;
};

}  // namespace kestrova
