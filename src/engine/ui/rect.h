#pragma once

#include "engine/core.h"
#include "foundation/enum.h"

namespace kestrova {

class Painter;

/// A rectangle along the axes, in units, y up.
struct Box {
    glm::vec2 Min{0}, Max{0};

    glm::vec2 Size() const { return Max - Min; }
    glm::vec2 Center() const { return (Min + Max) * 0.5f; }
    bool Contains(glm::vec2 p) const { return p.x >= Min.x && p.x <= Max.x && p.y >= Min.y && p.y <= Max.y; }
    Box operator+(glm::vec2 shift) const { return {Min + shift, Max + shift}; }
    bool operator==(const Box&) const = default;
};

/// The flat part of a pose: how a widget's plane lies in another one.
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

/// Anything with a rectangle on the screen: widgets and panels.
class Rect : public Component {
    COMPONENT(Rect, Component)
    FIELD(float, Alpha, 1.f)         // multiplied into everything below
    FIELD(bool, SpansScreen, false)  // anchors to the whole screen, notches included: bars, fades

    /// Where an edge sticks: between the target's edges (0 is left or bottom, 1 right or top), plus units.
    struct Anchor {
        bool IsSet = false;
        float Relative = 0;
        float Absolute = 0;
        Handle<Rect> Target{};  // none: the Rect above, for roots the safe part of the screen
    };
    Anchor Left, Right, Top, Bottom;
    void PlaceAgain() { lastSize_ = glm::vec2(-1); }  // by its anchors, in this frame's layout

    virtual Box LocalBox() const = 0;                     // around the object's origin
    virtual Box AnchorBox() const { return LocalBox(); }  // what others anchor to
    virtual Box PlacedBox() const { return LocalBox(); }  // in the space of the parent
    virtual void PlaceIn(Box box) = 0;

private:
    friend class Ui;
    void ApplyAnchors(const Box& above);
    Box TargetOf(const Anchor& anchor, const Box& above) const;

    // Anchors act when one of these changes and at no other time, so that code and tweens may move the rectangle.
    Box lastTarget_{{1, 1}, {0, 0}};
    glm::vec2 lastSize_{-1};
};

/// A rectangle that takes part in the layout and may draw itself. Write its fields; there is nothing else to call.
class Widget : public Rect {
    COMPONENT(Widget, Rect)
    FIELD(float, Width, 100.f)
    FIELD(float, Height, 100.f)
    FIELD(glm::vec2, Pivot, 0.5f, 0.5f)
    FIELD(Color, Color, 1.f, 1.f, 1.f, 1.f)
    FIELD(int, Depth, 0)  // within its panel; equal depths follow the hierarchy

    Box LocalBox() const override;
    Box PlacedBox() const override { return LocalBox() + glm::vec2(Object().Local().Position); }
    void PlaceIn(Box box) override;
    void Resize(glm::vec2 size) {
        Width = size.x;
        Height = size.y;
    }

    virtual void FitSize() {}  // before the layout: for widgets that measure themselves
    virtual void Draw(Painter&) {}
};

ENUM(Clipping, None, Hard, Soft)

/// A layer of widgets, perhaps seen through a window.
class Panel : public Rect {
    COMPONENT(Panel, Rect)
    FIELD(int, Depth, 0)  // orders all panels of a root, wherever they are in the hierarchy
    FIELD(Clipping, Clip)
    FIELD(glm::vec2, ClipCenter, 0.f, 0.f)
    FIELD(glm::vec2, ClipSize, 0.f, 0.f)
    FIELD(glm::vec2, Softness, 20.f, 20.f)
    glm::vec2 ClipOffset{0};  // a list moves its panel, and the window back by the same way

    Box LocalBox() const override { return AnchorBox() + ClipOffset; }
    Box AnchorBox() const override { return {ClipCenter - ClipSize * 0.5f, ClipCenter + ClipSize * 0.5f}; }
    Box PlacedBox() const override { return AnchorBox(); }
    void PlaceIn(Box box) override {
        ClipCenter = box.Center();
        ClipSize = glm::max(box.Size(), glm::vec2(0));
    }
};

/// Where pointers meet an object: its widget's rectangle, unless a size is given.
class Hitbox : public Component {
    COMPONENT(Hitbox, Component)
    FIELD(glm::vec2, Size, 0.f, 0.f)
    FIELD(glm::vec3, Center, 0.f, 0.f, 0.f)  // within a panel a lower z is met first

    /// A tap costs something of this kind, such as "Gold", or means something else than what lay here before, such as
    /// "Squad": whoever taps on at one place has to see that first. Empty: neither.
    void SetPrice(const std::string& kind);
    bool IsPriced() const { return !price_.empty(); }
    double Since() const { return since_; }  // it is here at this price

    Box LocalBox() const;
    void Enabled() override { since_ = GameClock().RealNow; }

private:
    std::string price_;
    double since_ = 0;
};

/// What children anchor to: the object's widget, else its panel.
Handle<Rect> RectOf(const SceneObject& object);
/// Around all active widgets at and below `content`, in the space of `relativeTo`, which stands above it.
Box BoundsOf(const SceneObject& content, const SceneObject& relativeTo);

}  // namespace kestrova
