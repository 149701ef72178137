#pragma once

#include "engine/ui/rect.h"

namespace kestrova {

/// The base class of components that place the children of their object.
class Layout : public Component {
public:
    Event<> Repositioned;
    void Reposition() { isRequested_ = true; }  // runs Place in this frame's layout pass
    void RepositionNow();

protected:
    virtual void Place() = 0;
    virtual bool DetectChange() { return false; }
    /// Whether the class raises Repositioned itself, when all children have reached their places.
    virtual bool ReportsLater() const { return false; }

private:
    friend class Ui;
    bool isRequested_ = true;
};

/// Places the active children in cells of equal size, and again whenever one appears, disappears or changes its order.
class Grid : public Layout {
    COMPONENT(Grid, Component)
    FIELD(glm::vec2, Cell, 200.f, 200.f)
    FIELD(int, PerLine, 0)             // children in each line; 0: all in one line
    FIELD(bool, IsVertical, false)     // lines run down instead of to the right
    FIELD(glm::vec2, Pivot, 0.f, 1.f)  // the point of the whole grid that lies on the object's origin

protected:
    void Place() override;
    bool DetectChange() override;

private:
    std::vector<Handle<SceneObject>> placed_;
};

/// Places the active children in rows and columns that are as large as their contents, and again whenever one appears,
/// disappears or changes its size.
class Table : public Layout {
    COMPONENT(Table, Component)
    FIELD(int, Columns, 0)               // 0: one row
    FIELD(glm::vec2, Padding, 0.f, 0.f)  // around each child
    FIELD(bool, GrowsUp, false)
    FIELD(glm::vec2, Pivot, 0.f, 1.f)

protected:
    void Place() override;
    bool DetectChange() override;

private:
    std::size_t fingerprint_ = 0;  // a hash of the visible children's sizes
};

}  // namespace kestrova
