#include "tests/base/base_scene_fixture.h"

#include "base/decorations/trainer_interaction_reaction.h"
#include "base/decorations/tutorial_dog.h"
#include "base/rooms/cash_storage_view.h"
#include "base/rooms/lock_controller.h"
#include "base/slots/soldier_slots_navigation_controller.h"
#include "configuration/game_config_provider.h"
#include "engine/input/gestures.h"
#include "engine/render/renderers.h"
#include "scene/cameras/room_anchors.h"
#include "scene/touch/anchor_interactive_object.h"
#include "tests/engine/finger.h"
#include "ui/show/places.h"

namespace kestrova::base {
namespace {

using scene::MilitaryBaseCameraManager, scene::SoldierSlot;

/// The object that answers a touch on this one: itself or a parent. All parts of a training machine count as its
/// soldier slot. Null: the object does not react.
const SceneObject* AnswererOf(const SceneObject* object) {
    const auto answers = [](const SceneObject& each) {
        const auto collider = each.Get<Collider>();
        return each.Get<scene::InteractiveObject>() && collider && collider->IsRunning();
    };
    while (object && !answers(*object)) object = object->Parent().Get();
    const auto machine = object ? object->GetAbove<TrainerInteractionReaction>() : nullptr;
    return machine ? &machine->Slot->Object() : object;
}

/// Draws the scene into a small picture that knows the object at each point, and compares it with the object that a
/// touch hits there.
class TouchMap {
public:
    struct Reach {
        int Seen = 0, Answers = 0;  // points where the object is visible, and where it answers touches
        int Met = 0;                // points where it is visible and answers
        int Size = 0;               // side of the largest square of such points
    };

    explicit TouchMap(const Camera& eye) : eye_(eye) {
        for (const auto& each : Engine::Get().FindAll<MeshRenderer>())
            if (each->IsEnabled()) Draw(*each);
    }

    std::map<const SceneObject*, Reach> Reaches() const {
        std::map<const SceneObject*, Reach> reaches;
        std::vector<int> sizes(Width * Height);  // side of the largest square that ends at each point
        const auto sizeAt = [&](int point, const SceneObject* thing) {
            return seen_[std::size_t(point)] == thing ? sizes[std::size_t(point)] : 0;
        };
        for (int y = 1; y < Height; ++y)
            for (int x = 1; x < Width; ++x) {
                const int at = y * Width + x;
                const SceneObject* const thing = seen_[std::size_t(at)];
                const SceneObject* const touched = Touch({x, y});
                Reach& reach = reaches[thing];
                ++reach.Seen;
                ++reaches[touched].Answers;
                if (!thing || touched != thing) continue;
                ++reach.Met;
                const int size = 1 + std::min({sizeAt(at - 1, thing), sizeAt(at - Width, thing),
                                               sizeAt(at - Width - 1, thing)});
                sizes[std::size_t(at)] = size;
                reach.Size = std::max(reach.Size, size);
            }
        return reaches;
    }

private:
    static constexpr int Width = 320, Height = 180;
    static glm::vec2 Scale() { return Input::Screen / glm::vec2(Width, Height); }

    const SceneObject* Touch(glm::vec2 point) const {
        const auto hit = Physics::Cast(eye_.RayThrough((point + 0.5f) * Scale()));
        return hit ? AnswererOf(&hit->Collider->Object()) : nullptr;
    }

    void Draw(const MeshRenderer& model) {
        const Mesh& mesh = *model.Shape;
        const auto* const figure = dynamic_cast<const SkinnedMeshRenderer*>(&model);
        std::vector<glm::vec3> points;
        for (const Mesh::Vertex& each : mesh.Vertices) {
            const std::size_t bone = each.Bones[each.Weights[1] > each.Weights[0]];
            const glm::vec3 place =
                figure
                    ? figure->Bones[bone]->World().TransformPoint(each.Position - mesh.Bones[bone].Position)
                    : model.Object().World().TransformPoint(each.Position);
            const glm::vec3 pixel = eye_.WorldToScreen(place);
            points.emplace_back(glm::vec2(pixel) / Scale() - 0.5f, pixel.z);
        }
        const SceneObject* const thing = AnswererOf(&model.Object());
        for (std::size_t i = 0; i < mesh.Indices.size(); i += 3)
            Fill(points[mesh.Indices[i]], points[mesh.Indices[i + 1]], points[mesh.Indices[i + 2]], thing);
    }

    void Fill(glm::vec3 a, glm::vec3 b, glm::vec3 c, const SceneObject* thing) {
        const auto cross = [](glm::vec3 one, glm::vec3 other) { return one.x * other.y - one.y * other.x; };
        const float area = cross(b - a, c - a);
        if (std::min({a.z, b.z, c.z}) <= eye_.Near || area == 0) return;
        const glm::vec2 low = glm::max(glm::ceil(glm::min(glm::min(a, b), c)), glm::vec3(0));
        const glm::vec2 high = glm::min(glm::max(glm::max(a, b), c), glm::vec3(Width - 1, Height - 1, 0));
        for (float y = low.y; y <= high.y; ++y)
            for (float x = low.x; x <= high.x; ++x) {
                const glm::vec3 at(x, y, 0);
                const float toB = cross(at - a, c - a) / area, toC = cross(b - a, at - a) / area;
                if (toB < 0 || toC < 0 || toB + toC > 1) continue;
                const float depth = 1 / ((1 - toB - toC) / a.z + toB / b.z + toC / c.z);
                const auto point = std::size_t(int(y) * Width + int(x));
                if (depth >= depths_[point]) continue;
                depths_[point] = depth;
                seen_[point] = thing;
            }
    }

    const Camera& eye_;
    std::vector<const SceneObject*> seen_ = std::vector<const SceneObject*>(Width * Height);
    std::vector<float> depths_ = std::vector<float>(Width * Height, Physics::Far);
};

class BaseTouch : public BaseSceneTest {
protected:
    /// Everything is built. `each` soldiers train, are wounded and rest.
    void OpenBuilt(int each) {
        constexpr int fighters = 6;
        Open(fighters, each * 3, [each](networking::PlayerDTO& player) {
            for (networking::RoomDTO& room : player.MilitaryBase->Rooms)
                for (auto& improvement : room.Improvements)
                    improvement.Level = GameConfigProvider().GetImprovementMaxLevel(improvement.Name);
            player.VipSubscription = New<networking::VipSubscriptionDTO>();
            player.VipSubscription->Id = "VipSubscription1";
            player.VipSubscription->Timer = New<QuickTimer>();
            player.VipSubscription->Timer->Start(TimeSpan::Hours(1));
            for (int i = 0; i < each; ++i) {
                networking::SoldierDTO& trainee = *player.Army->Soldiers[std::size_t(fighters + i)];
                trainee.Status = SoldierStatus::Training;
                trainee.Training->Timer->Start(TimeSpan::Hours(1));
                networking::SoldierDTO& patient = *player.Army->Soldiers[std::size_t(fighters + each + i)];
                patient.Status = SoldierStatus::Healing;
                patient.Wound->Name = WoundName::Serious;
                patient.Wound->Timer->Start(TimeSpan::Hours(1));
            }
        });
        for (const auto& lock : Game.FindAll<LockController>()) lock->Object().SetActive(false);
        Wait(1);
    }

    /// Objects in the room that answer touches, except walls and furniture, which only lead into the room.
    std::set<const SceneObject*> ThingsIn(RoomName room) const {
        const auto isThere = [room](const SceneObject& thing) {
            if (const auto slot = thing.Get<SoldierSlot>()) return slot->Room == room;
            if (thing.Get<TutorialDog>()) return room == RoomName::Headquarters;
            const SceneObject* place = &thing;
            while (place && place->Name != EnumName(room)) place = place->Parent().Get();
            return place && !thing.Get<scene::AnchorInteractiveObject>();
        };
        std::set<const SceneObject*> things;
        for (const auto& each : Game.FindAll<scene::InteractiveObject>())
            if (const SceneObject* const thing = AnswererOf(&each->Object()); thing && isThere(*thing))
                things.insert(thing);
        return things;
    }

    static MilitaryBaseCameraManager& Cameras() { return *MilitaryBaseCameraManager::Instance(); }
    /// Taps a point where the object is hit and no widget covers it. False: there is no such point.
    bool TapOn(const std::function<bool(const SceneObject&)>& isMeant) {
        constexpr float step = 16;
        for (float y = step; y < Input::Screen.y; y += step)
            for (float x = step; x < Input::Screen.x; x += step) {
                const auto hit = Physics::Cast(Cameras().Camera().RayThrough({x, y}));
                if (!hit || !isMeant(hit->Collider->Object()) || scene::IsWidgetAt({x, y})) continue;
                Finger{Game}.Tap({x, y});
                Wait(2);
                return true;
            }
        return false;
    }
    bool TapOn(const SceneObject& thing) {
        return TapOn([&](const SceneObject& each) { return &each == &thing; });
    }

    SingleFingerGestures Gestures;
};

TEST_F(BaseTouch, EveryVisibleObjectInTheBaseCanBeTappedWhereItIsSeen) {
    for (const int inEachRoom : {0, 8}) {
        OpenBuilt(inEachRoom);
        for (const RoomName room : EnumValues<RoomName>()) {
            Cameras().NavigateTo(scene::ToAnchorId(room));
            Wait(1);
            const auto reaches = TouchMap(Cameras().Camera()).Reaches();
            for (const SceneObject* const thing : ThingsIn(room)) {
                const auto found = reaches.find(thing);
                const auto [seen, answers, met, size] =
                    found == reaches.end() ? TouchMap::Reach() : found->second;
                const std::string name = Format("{0} {1} with {2}", room, thing->Name, inEachRoom);
                EXPECT_GE(size, 4) << name << " is hidden: a fingertip finds no place on it";
                EXPECT_GE(met * 4, seen) << name << " is seen where something else answers";
            }
            for (const auto& [thing, reach] : reaches)
                if (thing && thing->GetBelow<MeshRenderer>())
                    EXPECT_TRUE(reach.Seen > 0 || reach.Answers == 0)
                        << EnumName(room) << ": " << thing->Name << " answers through something";
        }
    }
}

TEST_F(BaseTouch, TheCashStorageCannotBeTappedBehindASoldiersScreen) {
    OpenBuilt(0);
    Player->StrongBox.UpdateCollectTime(ServerTime::UtcNow() - TimeSpan::Hours(10));
    const SceneObject& box = Game.FindAll<CashStorageView>().at(0)->Object();
    int taps = 0;  // the storage is not visible behind every soldier
    for (int soldier = 1; soldier <= 6; ++soldier) {
        SoldierSlotsNavigationController::Instance()->FocusOnSoldier(soldier);
        Wait(2);
        ASSERT_EQ(Screen(), "SoldierParametersScreen");
        taps += TapOn(box);
    }
    EXPECT_GT(taps, 0);
    EXPECT_TRUE(Player->StrongBox.HasMoney());
    ui::GoToRoom();
    Wait(2);
    ASSERT_TRUE(TapOn(box));
    EXPECT_FALSE(Player->StrongBox.HasMoney());
}

TEST_F(BaseTouch, ATapOnAnyPartOfATrainingMachineOpensTheListOfSoldiers) {
    OpenBuilt(0);
    for (const char* const part : {"PunchBag", "Bench", "LeftWeights", "RightWeights"}) {
        Cameras().TravelTo(scene::MilitaryBaseCameraAnchorId::Gym);
        Wait(3);
        ASSERT_EQ(Screen(), "RoomScreen");
        ASSERT_TRUE(TapOn([&](const SceneObject& each) { return each.Name == part; })) << part;
        EXPECT_EQ(Screen(), "TroopersListScreen") << part;
    }
}

TEST_F(BaseTouch, ATapOnAWallLeadsIntoItsRoom) {
    OpenBuilt(0);
    using enum scene::MilitaryBaseCameraAnchorId;
    const auto isWall = [](const SceneObject& each) {
        return each.Parent()->Name == "Walls" && std::abs(each.World().Position.x - 2.27f) < 0.01f;
    };
    Cameras().TravelTo(HeadquartersOverview);
    Wait(3);
    for (const auto next : {Hospital, Warehouse}) {
        ASSERT_TRUE(TapOn(isWall));
        EXPECT_TRUE(Cameras().IsAt(next)) << EnumName(next);
    }
}

TEST_F(BaseTouch, TwoQuickTapsOnARoomLeadOnlyIntoIt) {
    OpenBuilt(0);
    using enum scene::MilitaryBaseCameraAnchorId;
    for (const double pause : {0.45, 0.6}) {
        Cameras().TravelTo(CommandCenter);
        Wait(3);
        Finger hand{Game};
        for (int i = 0; i < 2; ++i) {
            hand.Tap({1220, 420});  // the hospital, then a part of it that leads on to the warehouse
            Wait(pause);
        }
        Wait(3);
        EXPECT_TRUE(Cameras().IsAt(Hospital)) << pause << " s between the taps";
    }
}

TEST_F(BaseTouch, ATapOnFurnitureBeforeAWallStaysInItsRoom) {
    OpenBuilt(0);
    using enum scene::MilitaryBaseCameraAnchorId;
    const std::map<std::string, scene::MilitaryBaseCameraAnchorId> things{
        {"HospitalReanimationUnit3", Hospital},
        {"HospitalDentistChair_01", Hospital},
        {"HospitalAidKit", Hospital},
        {"LivingSpaceFridge02", Warehouse}};
    for (const auto& [name, room] : things) {
        const auto isIt = [&](const SceneObject& each) { return each.Name == name; };
        Cameras().TravelTo(room);
        Wait(3);
        ASSERT_TRUE(TapOn(isIt)) << name;
        EXPECT_TRUE(Cameras().IsAt(room)) << name << " leads next door";
    }
}

}  // namespace
}  // namespace kestrova::base
