#pragma once

#include "configuration/improvement_requirement.h"
#include "foundation/event.h"
#include "records/base_data.h"

#include <memory>

namespace kestrova::networking {
class MilitaryBaseComponent;
}

namespace kestrova::model {

class MilitaryBase;
class Player;

/// An improvement of a room with its level. Don't keep references, because each profile replaces the objects.
struct RoomImprovement {
    explicit RoomImprovement(const RoomImprovementData& data);

    RoomImprovementName Name;
    int Level;
    int MaxLevel;
    bool IsVisibleInShop;
    Money UpgradeCost;                                               // price of the next level
    configuration::ImprovementUpgadeRequirement UpgradeRequirement;  // what the next level requires

    bool IsLocked() const { return Level == 0; }
    int GetParameterValue(RoomImprovementParameterName parameter) const;  // value at the present level
};

struct RoomUpgradedEventArgs {
    RoomImprovementName UpgradedImprovement;
    int NewLevel;
};

class Room {
public:
    explicit Room(RoomName name) : Name(name) {}

    Event<const RoomUpgradedEventArgs&> Upgraded;  // raised for a paid upgrade

    const RoomName Name;

    const std::vector<RoomImprovement>& RoomImprovements() const { return improvements_; }
    /// Throws KeyNotFoundError if the room has no such improvement.
    const RoomImprovement& GetImprovement(RoomImprovementName name) const;
    const RoomImprovement* FindImprovement(RoomImprovementName name) const;
    bool IsUpgraded() const;  // whether any improvement is above its initial level

private:
    friend class MilitaryBase;
    void Update(const RoomData& data);

    std::vector<RoomImprovement> improvements_;
};

/// The player's base with its four rooms. Their improvements limit the number of soldiers, the income and more.
class MilitaryBase {
public:
    MilitaryBase(Player& player, networking::MilitaryBaseComponent& component);

    Event<const RoomUpgradedEventArgs&> RoomUpgraded;

    const std::array<Room, 4>& Rooms() const { return rooms_; }
    Room& GetRoom(RoomName name);
    const Room& GetRoom(RoomName name) const;
    /// If no room has this improvement, logs a warning and returns null.
    const RoomImprovement* GetImprovement(RoomImprovementName name) const;
    int LevelOf(RoomImprovementName name) const;  // 0 if it is not built yet
    /// Throws ArgumentError if no room has this improvement.
    const Room& GetContainingRoom(RoomImprovementName name) const;
    bool IsConditionSatisfied(const configuration::ImprovementUpgadeRequirement& requirement) const;

    void Update(const MilitaryBaseData& data);
    /// Requests the next level. The caller must check before whether the player can pay and meets the requirement.
    bool UpgradeImprovement(RoomImprovementName name);  // returns false if the request queue is full

    // How many soldiers a room has space for.
    int GetCapacity(RoomName room) const;
    int GymMaxCapacity() const;

    double StrongBoxCapacity() const;
    double StrongBoxDayIncome() const;
    bool IsArsenalLocked() const;
    int ArsenalSlotCountAtLevel(int level) const;

private:
    void Upgrade_Succeeded(RoomImprovementName name, const struct PlayerProfileData& profile);

    Player& player_;
    networking::MilitaryBaseComponent& component_;
    std::array<Room, 4> rooms_{Room(RoomName::Gym), Room(RoomName::Hospital), Room(RoomName::Warehouse),
                               Room(RoomName::Headquarters)};
    Connection answers_;
};

}  // namespace kestrova::model
