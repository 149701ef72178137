#pragma once

#include "engine/core.h"
#include "foundation/enum.h"

namespace kestrova {

class Painter;

/// An axis-aligned rectangle in units, with y upwards.
struct Box {
    glm::vec2 Min{0}, Max{0};

    glm::vec2 Size() const { return Max - Min; }
    glm::vec2 Center() const { return (Min + Max) * 0.5f; }
    bool Contains(glm::vec2 p) const { return p.x >= Min.x && p.x <= Max.x && p.y >= Min.y && p.y <= Max.y; }
    Box operator+(glm::vec2 shift) const { return {Min + shift, Max + shift}; }
    bool operator==(const Box&) const = default;
};

/// The two-dimensional part of a pose. Converts points of a widget's plane to another plane.
struct Affine {
    glm::vec2 X{1, 0}, Y{0, 1}, Origin{0};

    Affine() = default;
    Affine(glm::vec2 x, glm::vec2 y, glm::vec2 origin) : X(x), Y(y), Origin(origin) {}
    explicit Affine(const Transform& pose);

    glm::vec2 operator()(glm::vec2 p) const { return X * p.x + Y * p.y + Origin; }
    Affine operator*(const Affine& inner) const {
        return {X * inner.X.x + Y * inner.X.y, X * inner.Y.x + Y * inner.Y.y, (*this)(inner.Origin)};
    }
    Affine Inverse() const;
};

/// The base class of components with a rectangle on the screen: widgets and panels.
class Rect : public Component {
    COMPONENT(Rect, Component)
    FIELD(float, Alpha, 1.f)         // opacity from 0 to 1, also of all children
    FIELD(bool, SpansScreen, false)  // anchored to the whole screen, including notches, e.g. bars and fades

    /// The position of an edge: Relative lies between the target's edges (0 is left or bottom, 1 right or top),
    /// Absolute is added in units.
    struct Anchor {
        bool IsSet = false;
        float Relative = 0;
        float Absolute = 0;
        Handle<Rect> Target{};  // null: the nearest parent with a Rect, or the screen's safe area
    };
    Anchor Left, Right, Top, Bottom;
    void PlaceAgain() { lastSize_ = glm::vec2(-1); }  // applies the anchors again in this frame's layout pass

    virtual Box LocalBox() const = 0;                     // relative to the object's origin
    virtual Box AnchorBox() const { return LocalBox(); }  // the box to which other rectangles are anchored
    virtual Box PlacedBox() const { return LocalBox(); }  // relative to the parent object
    virtual void PlaceIn(Box box) = 0;

private:
    friend class Ui;
    void ApplyAnchors(const Box& above);
    Box TargetOf(const Anchor& anchor, const Box& above) const;

    // Anchors are only applied when one of these changes, so that code and tweens may move the rectangle.
    Box lastTarget_{{1, 1}, {0, 0}};
    glm::vec2 lastSize_{-1};
};

/// A rectangle that takes part in the layout and can draw itself. Just set its fields: changes take effect by
/// themselves.
class Widget : public Rect {
    COMPONENT(Widget, Rect)
    FIELD(float, Width, 100.f)
    FIELD(float, Height, 100.f)
    FIELD(glm::vec2, Pivot, 0.5f, 0.5f)
    FIELD(Color, Color, 1.f, 1.f, 1.f, 1.f)
    /// Drawing order within the panel; widgets of equal depth are drawn in the hierarchy's order.
    FIELD(int, Depth, 0)

    Box LocalBox() const override;
    Box PlacedBox() const override { return LocalBox() + glm::vec2(Object().Local().Position); }
    void PlaceIn(Box box) override;
    void Resize(glm::vec2 size) {
        Width = size.x;
        Height = size.y;
    }

    virtual void FitSize() {}  // called before the layout, for widgets whose size depends on their contents
    virtual void Draw(Painter&) {}
};

ENUM(Clipping, None, Hard, Soft)

/// A group of widgets that are drawn together. It can clip them to a window.
class Panel : public Rect {
    COMPONENT(Panel, Rect)
    FIELD(int, Depth, 0)  // drawing order of all panels of a UiRoot, wherever they are in the hierarchy
    FIELD(Clipping, Clip)
    FIELD(glm::vec2, ClipCenter, 0.f, 0.f)
    FIELD(glm::vec2, ClipSize, 0.f, 0.f)
    FIELD(glm::vec2, Softness, 20.f, 20.f)
    glm::vec2 ClipOffset{0};  // a list scrolls by moving its panel, and keeps the window in place with this

    Box LocalBox() const override { return AnchorBox() + ClipOffset; }
    Box AnchorBox() const override { return {ClipCenter - ClipSize * 0.5f, ClipCenter + ClipSize * 0.5f}; }
    Box PlacedBox() const override { return AnchorBox(); }
    void PlaceIn(Box box) override {
        ClipCenter = box.Center();
        ClipSize = glm::max(box.Size(), glm::vec2(0));
    }
};

/// The area in which an object can be touched: its widget's rectangle, unless Size is set.
class Hitbox : public Component {
    COMPONENT(Hitbox, Component)
    FIELD(glm::vec2, Size, 0.f, 0.f)
    FIELD(glm::vec3, Center, 0.f, 0.f, 0.f)  // within a panel, the Hitbox with the lower z is hit first

    /// Call it if a tap costs something (`kind` is e.g. "Gold"), or if a tap here now has a different effect than
    /// before (e.g. "Squad"). A player who taps repeatedly must have time to see the change: until then his taps are
    /// ignored (see Taps). Empty: no price.
    void SetPrice(const std::string& kind);
    bool IsPriced() const { return !price_.empty(); }
    double Since() const { return since_; }  // in GameClock().SeenNow: since when it is here with this price

    Box LocalBox() const;
    void Enabled() override { since_ = GameClock().SeenNow; }

private:
    std::string price_;
    double since_ = 0;
};

/// The rectangle to which children are anchored: the object's widget, or else its panel.
Handle<Rect> RectOf(const SceneObject& object);
/// The bounds of the widgets of `content` and its active children at any depth. They are relative to `relativeTo`,
/// which must be `content` or one of its parents.
Box BoundsOf(const SceneObject& content, const SceneObject& relativeTo);

}  // namespace kestrova
