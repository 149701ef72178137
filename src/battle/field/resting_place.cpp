#include "battle/field/resting_place.h"

#include "battle/camera/battle_camera_manager.h"

namespace kestrova::battle {

namespace {

/// Somebody who lies, from his feet to his head.
using Body = std::array<glm::vec3, 4>;

Body BodyAt(const Transform& place, float size) {
    constexpr std::array behindFeet{-0.12f, 0.12f, 0.36f, 0.58f};
    Body body;
    for (std::size_t i = 0; i < body.size(); ++i)
        body[i] = place.Position - place.Forward() * behindFeet[i] * size;
    return body;
}

/// From the place to the nearest part of him.
glm::vec3 WayTo(const Body& body, glm::vec3 place) {
    const glm::vec3 axis = body.back() - body.front();
    const float share = glm::dot(place - body.front(), axis) / glm::dot(axis, axis);
    const glm::vec3 way = body.front() + axis * std::clamp(share, 0.f, 1.f) - place;
    return {way.x, 0, way.z};
}

float Distance(const Body& body, glm::vec3 place) { return glm::length(WayTo(body, place)); }

float Distance(const Body& body, const Body& other) {
    float nearest = std::numeric_limits<float>::max();
    for (const glm::vec3& each : other) nearest = std::min(nearest, Distance(body, each));
    return nearest;
}

/// What is in the way of those who fall.
class Field {
public:
    Field(const BattleGrid& grid, const BattleSoldierView& falling) : grid_(grid) {
        for (const Handle<BattleSoldierView>& each : grid.AliveSoldiers())
            if (&*each != &falling) {
                standing_.push_back(each->Object().World().Position);
                standing_.push_back(grid.GetCellPosition(each->PositionOnGrid()));  // he may come back
            }
        for (const Handle<BattleSoldierView>& each : grid.DeadSoldiers())
            if (each && &*each != &falling) lying_.push_back(BodyAt(each->RestingPlace(), each->Size()));
    }

    float CostOf(const Body& body) const {
        constexpr float besideStanding = 0.27f, besideLying = 0.3f;
        constexpr float onStanding = 4, onLying = 2.5f, outOfSight = 1.5f;
        const auto crowding = [](float distance, float enough) {
            return std::max(1 - distance / enough, 0.f);
        };
        float cost = CostOfRows(body);
        for (const glm::vec3& each : standing_)
            cost += onStanding * crowding(Distance(body, each), besideStanding);
        for (const Body& each : lying_) cost += onLying * crowding(Distance(body, each), besideLying);
        for (const glm::vec3& end : {body.front(), body.back()}) cost += IsInPicture(end) ? 0 : outOfSight;
        return cost;
    }

private:
    /// Others will stand on the rows, nobody between two of them.
    float CostOfRows(const Body& body) const {
        constexpr float onRow = 0.35f;
        const float first = grid_.GetCellPosition({}).z, space = grid_.CellSize.y;
        float cost = 0;
        for (const glm::vec3& each : body) {
            const float row = (each.z - first) / space;
            cost += onRow * (1 - 2 * std::abs(row - std::round(row))) / float(body.size());
        }
        return cost;
    }

    const BattleGrid& grid_;
    std::vector<glm::vec3> standing_;
    std::vector<Body> lying_;
};

}  // namespace

Transform FindRoom(const BattleGrid& grid, const BattleSoldierView& falling, const Transform& from) {
    constexpr float wayCost = 0.5f, turnCost = 0.1f, widest = 36;
    const Field field(grid, falling);
    Transform best = from;
    float least = std::numeric_limits<float>::max();
    for (const float turn : {0.f, -18.f, 18.f, -widest, widest})
        for (const float back : {0.f, 0.2f, 0.4f, 0.6f})
            for (const float aside : {0.f, -0.15f, 0.15f, -0.27f, 0.27f, -0.45f, 0.45f}) {
                const Transform place{from.Point({aside, 0, -back}), FromEuler({0, turn, 0}) * from.Rotation};
                const float cost = field.CostOf(BodyAt(place, falling.Size())) +
                                   wayCost * glm::length(glm::vec2(aside, back)) +
                                   turnCost * std::abs(turn) / widest;
                if (cost < least) least = cost, best = place;
            }
    return best;
}

void ClearPlace(const BattleGrid& grid, glm::vec3 place) {
    constexpr float enough = 0.24f;
    for (const Handle<BattleSoldierView>& each : grid.DeadSoldiers()) {
        if (!each) continue;
        const Transform lies = each->RestingPlace();
        const glm::vec3 way = WayTo(BodyAt(lies, each->Size()), place);
        const float distance = glm::length(way);
        if (distance >= enough) continue;
        each->PushAside((distance > 0.01f ? way / distance : lies.Right()) * (enough - distance));
    }
}

}  // namespace kestrova::battle
