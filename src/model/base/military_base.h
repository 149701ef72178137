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

/// One thing that can be improved in a room. Each profile brings new ones: find them again by name.
struct RoomImprovement {
    explicit RoomImprovement(const RoomImprovementData& data);

    RoomImprovementName Name;
    int Level;
    int MaxLevel;
    bool IsVisibleInShop;
    Money UpgradeCost;                                               // to the next level
    configuration::ImprovementUpgadeRequirement UpgradeRequirement;  // of the next level

    bool IsLocked() const { return Level == 0; }
    int GetParameterValue(RoomImprovementParameterName parameter) const;  // at its level
};

struct RoomUpgradedEventArgs {
    RoomImprovementName UpgradedImprovement;
    int NewLevel;
};

class Room {
public:
    explicit Room(RoomName name) : Name(name) {}

    Event<const RoomUpgradedEventArgs&> Upgraded;  // the player has paid for it

    const RoomName Name;

    const std::vector<RoomImprovement>& RoomImprovements() const { return improvements_; }
    const RoomImprovement& GetImprovement(RoomImprovementName name) const;  // none: KeyNotFoundError
    const RoomImprovement* FindImprovement(RoomImprovementName name) const;
    bool IsUpgraded() const;  // above what a new player has

private:
    friend class MilitaryBase;
    void Update(const RoomData& data);

    std::vector<RoomImprovement> improvements_;
};

/// The player's base: four rooms, whose improvements set the limits of much else.
class MilitaryBase {
public:
    MilitaryBase(Player& player, networking::MilitaryBaseComponent& component);

    Event<const RoomUpgradedEventArgs&> RoomUpgraded;

    const std::array<Room, 4>& Rooms() const { return rooms_; }
    Room& GetRoom(RoomName name);
    const Room& GetRoom(RoomName name) const;
    const RoomImprovement* GetImprovement(RoomImprovementName name) const;  // none: a warning and null
    int LevelOf(RoomImprovementName name) const;                            // 0: it is not there yet
    const Room& GetContainingRoom(RoomImprovementName name) const;          // none: ArgumentError
    bool IsConditionSatisfied(const configuration::ImprovementUpgadeRequirement& requirement) const;

    void Update(const MilitaryBaseData& data);
    /// Asks for the next level. Whether the player can pay and may have it, the shop has looked.
    bool UpgradeImprovement(RoomImprovementName name);  // false: too much waits already

    // How many soldiers fit in.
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
