#pragma once

#include "engine/ui/rect.h"

namespace kestrova {

/// Places the children of its object.
class Layout : public Component {
public:
    Event<> Repositioned;
    void Reposition() { isRequested_ = true; }  // in this frame's layout pass
    void RepositionNow();

protected:
    virtual void Place() = 0;
    virtual bool HasChanged() { return false; }
    virtual bool ReportsLater() const { return false; }  // raises Repositioned itself, when all is in place

private:
    friend class Ui;
    bool isRequested_ = true;
};

/// Equal cells. They are placed anew when other children are shown.
class Grid : public Layout {
    COMPONENT(Grid, Component)
    FIELD(glm::vec2, Cell, 200.f, 200.f)
    FIELD(int, PerLine, 0)          // 0: one endless line
    FIELD(bool, IsVertical, false)  // lines run down instead of to the right
    FIELD(bool, SkipsInactive, true)
    FIELD(glm::vec2, Pivot, 0.f, 1.f)  // the point of the whole that stands on the object's origin

protected:
    void Place() override;
    bool HasChanged() override;

private:
    std::vector<Handle<SceneObject>> placed_;
};

/// Rows and columns as large as what is in them. They are placed anew when a child comes, goes or changes its size.
class Table : public Layout {
    COMPONENT(Table, Component)
    FIELD(int, Columns, 0)               // 0: one row
    FIELD(glm::vec2, Padding, 0.f, 0.f)  // around each child
    FIELD(bool, GrowsUp, false)
    FIELD(bool, SkipsInactive, true)
    FIELD(bool, IsSorted, false)  // by name
    FIELD(glm::vec2, Pivot, 0.f, 1.f)

protected:
    void Place() override;
    bool HasChanged() override;

private:
    std::size_t fingerprint_ = 0;  // of the children and their sizes
};

}  // namespace kestrova
