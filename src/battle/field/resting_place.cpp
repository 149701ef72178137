#include "battle/field/resting_place.h"

#include "battle/camera/battle_camera_manager.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"

namespace kestrova::battle {

namespace {

/// Four points of a lying soldier, from his feet to his head.
using Body = std::array<glm::vec3, 4>;

Body BodyAt(const Transform& place, float size) {
    constexpr std::array behindFeet{-0.12f, 0.12f, 0.36f, 0.58f};
    Body body;
    for (std::size_t i = 0; i < body.size(); ++i)
        body[i] = place.Position - place.Forward() * behindFeet[i] * size;
    return body;
}

/// The horizontal vector from the place to the nearest point of the body.
glm::vec3 WayTo(const Body& body, glm::vec3 place) {
    const glm::vec3 axis = body.back() - body.front();
    const float share = glm::dot(place - body.front(), axis) / glm::dot(axis, axis);
    const glm::vec3 way = body.front() + axis * std::clamp(share, 0.f, 1.f) - place;
    return {way.x, 0, way.z};
}

float Distance(const Body& body, glm::vec3 place) { return glm::length(WayTo(body, place)); }

/// The distance between two lying bodies, with the depth counted only about half: seen by the camera, a body close
/// behind another one seems to lie on it.
float SeenDistance(const Body& body, const Body& other) {
    constexpr float depthSeen = 0.55f;
    float nearest = std::numeric_limits<float>::max();
    for (const glm::vec3& each : other) {
        const glm::vec3 way = WayTo(body, each);
        nearest = std::min(nearest, glm::length(glm::vec2(way.x, way.z * depthSeen)));
    }
    return nearest;
}

/// The body's length divided by that of a usual soldier.
float SizeOf(const Body& body) {
    constexpr float usual = 0.7f;
    return glm::distance(body.front(), body.back()) / usual;
}

constexpr float underfoot = 0.18f;  // a soldier who is nearer to a body than this stands on it

/// The other soldiers on the battlefield, and what it costs to lie or stand near them.
class Field {
public:
    Field(const BattleGrid& grid, const BattleSoldierView& falling) : grid_(grid) {
        for (const Handle<BattleSoldierView>& each : grid.AliveSoldiers())
            if (&*each != &falling) {
                standing_.push_back(each->Object().World().Position);
                standing_.push_back(
                    each->HomePosition());  // a soldier who has left his place may return to it
            }
        for (const Handle<BattleSoldierView>& each : grid.DeadSoldiers())
            if (each && &*each != &falling) lying_.push_back(BodyAt(each->RestingPlace(), each->Size()));
    }

    float CostOf(const Body& body) const {
        constexpr float besideStanding = 0.34f, besideLying = 0.36f;
        // Standing soldiers cost less than lying ones, because they will leave.
        constexpr float onStanding = 8, onLying = 20, outOfSight = 2;
        float cost = CostOfRows(body);
        for (const glm::vec3& each : standing_)
            cost += onStanding * Crowding(Distance(body, each), besideStanding);
        for (const Body& each : lying_)
            cost +=
                onLying * Crowding(SeenDistance(body, each), besideLying * (SizeOf(body) + SizeOf(each)) / 2);
        for (const glm::vec3& end : {body.front(), body.back()}) cost += IsInPicture(end) ? 0 : outOfSight;
        return cost;
    }

    float CostOfStanding(glm::vec3 place) const {
        constexpr float besideStanding = 0.5f, besideLying = 0.36f;
        constexpr float onStanding = 2.5f, onLying = 5, inSomebody = 5;
        float cost = 0;
        for (const glm::vec3& each : standing_)
            cost += onStanding * Crowding(glm::distance(each, place), besideStanding);
        for (const Body& each : lying_) {
            const float distance = Distance(each, place);
            cost += onLying * Crowding(distance, besideLying) + (distance < underfoot ? inSomebody : 0);
        }
        return cost;
    }

    /// What it costs to stand exactly in front of or behind others, as the camera sees them.
    float CostOfHiding(glm::vec3 place) const {
        float cost = 0;
        for (const glm::vec3& each : standing_) cost += Hiding(place, each);
        return cost;
    }

    /// Whether a soldier at the place and another one look like one man.
    bool IsInLine(glm::vec3 place) const {
        constexpr float tooMuch = 0.25f;
        return std::ranges::any_of(standing_, [&](glm::vec3 each) { return Hiding(place, each) > tooMuch; });
    }

private:
    static float Crowding(float distance, float enough) { return std::max(1 - distance / enough, 0.f); }

    /// How much a soldier at one of the places hides a soldier at the other from the camera, from 0 to 1. Two soldiers
    /// exactly behind each other look like one with two heads.
    static float Hiding(glm::vec3 place, glm::vec3 other) {
        constexpr float aside = 0.28f, behind = 2.6f;  // enough to be seen
        const Handle<Camera> camera = Camera::Main();
        if (!camera) return 0;
        const glm::vec3 way = place - camera->Object().World().Position, apart = other - place;
        const glm::vec3 sight = glm::normalize(glm::vec3(way.x, 0, way.z));
        return Crowding(std::abs(glm::cross(sight, apart).y), aside) *
               Crowding(std::abs(glm::dot(sight, apart)), behind);
    }

    /// Lying on a row of the grid costs more than lying between two, because soldiers stand on the rows.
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

/// Whether scenery such as crates or cars is between the places. The ray runs just above the ground, because some
/// scenery is flat.
bool IsAnythingBetween(glm::vec3 from, glm::vec3 to) {
    static const LayerMask scenery = LayerMask::FromNames("BulletCollision");
    constexpr glm::vec3 aboveGround(0, 0.07f, 0);
    const glm::vec3 way = to - from;
    return glm::length(way) > 0.01f &&
           Physics::Cast({from + aboveGround, way}, glm::length(way), scenery).has_value();
}

/// Whether scenery is between `from` and any part of the body.
bool IsBlocked(glm::vec3 from, const Body& body) {
    constexpr float armsReach = 0.22f;
    const glm::vec3 along = glm::normalize(body.back() - body.front());
    const glm::vec3 aside = glm::vec3(along.z, 0, -along.x) * armsReach * SizeOf(body);
    return std::ranges::any_of(body, [&](glm::vec3 part) {
        return IsAnythingBetween(from, part - aside) || IsAnythingBetween(from, part) ||
               IsAnythingBetween(from, part + aside);
    });
}

}  // namespace

Transform FindRestingPlace(const BattleGrid& grid, const BattleSoldierView& falling, const Transform& from) {
    constexpr float wayCost = 2, turnCost = 0.17f, blockedCost = 8, widest = 60;
    const Field field(grid, falling);
    Transform best = from;
    float least = std::numeric_limits<float>::max();
    for (const float turn : {0.f, -20.f, 20.f, -40.f, 40.f, -widest, widest})
        for (const float back : {0.f, 0.2f, 0.4f, 0.6f, 0.8f, 1.f, 1.25f})
            for (const float aside : {0.f, -0.15f, 0.15f, -0.3f, 0.3f, -0.45f, 0.45f, -0.6f, 0.6f, -0.8f,
                                      0.8f, -1.f, 1.f, -1.25f, 1.25f}) {
                const Transform place{from.TransformPoint({aside, 0, -back}),
                                      FromEuler({0, turn, 0}) * from.Rotation};
                const Body body = BodyAt(place, falling.Size());
                float cost = field.CostOf(body) + wayCost * glm::length(glm::vec2(aside, back)) +
                             turnCost * std::abs(turn) / widest;
                if (cost < least && IsBlocked(from.Position, body)) cost += blockedCost;
                if (cost < least) least = cost, best = place;
            }
    return best;
}

glm::quat FindLandingRotation(const BattleSoldierView& thrown, const Transform& lands) {
    constexpr float edge = 0.06f;
    glm::quat best = lands.Rotation;
    float most = std::numeric_limits<float>::lowest();
    for (const float turn : {0.f, -30.f, 30.f, -60.f, 60.f, -90.f, 90.f}) {
        const glm::quat turned = FromEuler({0, turn, 0}) * lands.Rotation;
        const glm::vec3 head = BodyAt({lands.Position, turned}, thrown.Size()).back();
        const float inside = std::min(DistanceToEdge(head), edge);
        if (inside > most) most = inside, best = turned;
    }
    return best;
}

bool IsFallenSoldierAt(const BattleGrid& grid, glm::vec3 place) {
    return std::ranges::any_of(grid.DeadSoldiers(), [&](const Handle<BattleSoldierView>& each) {
        return each && Distance(BodyAt(each->RestingPlace(), each->Size()), place) < underfoot;
    });
}

bool IsInLineWithOthers(const BattleGrid& grid, const BattleSoldierView& standing) {
    return Field(grid, standing).IsInLine(standing.Object().World().Position);
}

glm::vec3 FindStandingPlace(const BattleGrid& grid, const BattleSoldierView& standing,
                            const std::vector<glm::vec3>& places, Stay stay) {
    constexpr float wayCost = 0.5f, blockedCost = 5, shoulder = 0.15f;
    const Field field(grid, standing);
    glm::vec3 best = places.front();
    float least = std::numeric_limits<float>::max();
    for (const glm::vec3& each : places) {
        const glm::vec3 way = each - places.front();
        float cost = field.CostOfStanding(each) + wayCost * glm::length(way);
        if (stay == Stay::Long) cost += field.CostOfHiding(each);
        if (cost < least && way != glm::vec3(0) &&
            IsAnythingBetween(places.front(), each + glm::normalize(way) * shoulder))
            cost += blockedCost;
        if (cost < least) least = cost, best = each;
    }
    return best;
}

glm::vec3 FindPlaceBeside(const BattleGrid& grid, const BattleSoldierView& standing, glm::vec3 middle,
                          glm::vec3 side, float distance) {
    std::vector<glm::vec3> places;
    for (const float angle : {0.f, 20.f, -20.f, 40.f, -40.f, 60.f, -60.f, 80.f, -80.f, 100.f, -100.f})
        places.push_back(middle + FromEuler({0, angle, 0}) * side * distance);
    return FindStandingPlace(grid, standing, places, Stay::Brief);
}

}  // namespace kestrova::battle
