#pragma once

#include "foundation/enum.h"
#include "foundation/json/record.h"

#include <string>
#include <vector>

namespace kestrova {

/// Directions in the arena. Forward leads to the defender's side, Up to the far edge of the arena.
ENUM(Direction, Forward, Backward, Up, Down, ForwardUp, ForwardDown, BackwardUp, BackwardDown)

struct CellRect;

/// The column and row of a cell in the arena.
struct Position {
    RECORD(Position)
    FIELD(int, X)
    FIELD(int, Y)

    bool operator==(const Position&) const = default;
    Position operator+(Position b) const { return {X + b.X, Y + b.Y}; }
    Position operator-(Position b) const { return {X - b.X, Y - b.Y}; }

    bool IsAlongside(Position other) const { return GetDistanceTo(other) <= 1; }
    int GetDistanceTo(Position target) const;  // in steps; a diagonal step counts as one
    // Throws InvalidOperationError if `target` is this cell.
    Direction GetDirectionTo(Position target) const;
    std::vector<Direction> GetPriorityDirectionsTo(Position target) const;
    Position Move(Direction direction, int distance = 1) const;
    bool IsInRect(const CellRect& rect) const;
};
std::string ToText(Position);  // "(3, 1)"

/// A rectangle of cells, including both corners.
struct CellRect {
    RECORD(CellRect)
    FIELD(Position, LeftBottom)
    FIELD(Position, RightTop)
};

namespace Directions {
Position GetStep(Direction direction);
Direction GetDirection(int x, int y);                        // the direction closest to the vector (x, y)
std::vector<Direction> GetPriorityDirections(int x, int y);  // all directions, the closest first
}  // namespace Directions

}  // namespace kestrova
