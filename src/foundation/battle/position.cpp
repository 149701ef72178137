#include "foundation/battle/position.h"

#include "foundation/errors.h"
#include "foundation/game/record_spaces.h"
#include "foundation/json/register_record.h"

#include <algorithm>

namespace kestrova {

REGISTER_RECORD_IN(CommonSpace, Position)
REGISTER_RECORD_IN(CommonSpace, CellRect)

constexpr double Cos45 = 0.7071067811865476;

int Position::GetDistanceTo(Position target) const {
    return std::max(std::abs(X - target.X), std::abs(Y - target.Y));
}

static Position WayBetween(Position from, Position to) {
    if (from == to) throw InvalidOperationError("Can't get direction. Positions are the same.");
    return to - from;
}

Direction Position::GetDirectionTo(Position target) const {
    const Position way = WayBetween(*this, target);
    return Directions::GetDirection(way.X, way.Y);
}

std::vector<Direction> Position::GetPriorityDirectionsTo(Position target) const {
    const Position way = WayBetween(*this, target);
    return Directions::GetPriorityDirections(way.X, way.Y);
}

Position Position::Move(Direction direction, int distance) const {
    const Position step = Directions::GetStep(direction);
    return {X + distance * step.X, Y + distance * step.Y};
}

bool Position::IsInRect(const CellRect& rect) const {
    return rect.LeftBottom.X <= X && X <= rect.RightTop.X && rect.LeftBottom.Y <= Y && Y <= rect.RightTop.Y;
}

std::string ToText(Position position) {
    return "(" + std::to_string(position.X) + ", " + std::to_string(position.Y) + ")";
}

Position Directions::GetStep(Direction direction) {
    constexpr int steps[][2] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}, {1, 1}, {1, -1}, {-1, 1}, {-1, -1}};
    if (int(direction) < 0 || int(direction) > 7)
        throw NotSupportedError("Provided direction type is not supported.");
    const auto& [x, y] = steps[int(direction)];
    return {x, y};
}

Direction Directions::GetDirection(int x, int y) {
    if (!x && !y) throw InvalidOperationError("Can't get direction. X and Y coordinates are zeros.");
    const double rising = Cos45 * (x + y), falling = Cos45 * (x - y);
    if (std::max(std::abs(rising), std::abs(falling)) < std::max(std::abs(x), std::abs(y))) {
        if (std::abs(x) > std::abs(y)) return x > 0 ? Direction::Forward : Direction::Backward;
        return y > 0 ? Direction::Up : Direction::Down;
    }
    if (std::abs(rising) > std::abs(falling))
        return rising > 0 ? Direction::ForwardUp : Direction::BackwardDown;
    return falling > 0 ? Direction::ForwardDown : Direction::BackwardUp;
}

std::vector<Direction> Directions::GetPriorityDirections(int x, int y) {
    const double rising = Cos45 * (x + y), falling = Cos45 * (x - y);
    std::vector<std::pair<double, Direction>> candidates{{x, Direction::Forward},
                                                         {-x, Direction::Backward},
                                                         {y, Direction::Up},
                                                         {-y, Direction::Down},
                                                         {rising, Direction::ForwardUp},
                                                         {-rising, Direction::BackwardDown},
                                                         {falling, Direction::ForwardDown},
                                                         {-falling, Direction::BackwardUp}};
    std::ranges::stable_sort(candidates, std::greater(), &std::pair<double, Direction>::first);
    std::vector<Direction> directions;
    for (const auto& [priority, direction] : candidates) directions.push_back(direction);
    return directions;
}

}  // namespace kestrova
