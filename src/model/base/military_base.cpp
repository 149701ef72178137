#include "model/base/military_base.h"

#include "analytics/analytic_events.h"
#include "configuration/game_config_provider.h"
#include "foundation/errors.h"
#include "foundation/logger.h"
#include "model/ask.h"
#include "model/player/player.h"
#include "networking/components/base_component.h"

namespace kestrova::model {

using enum RoomImprovementName;
using Parameter = RoomImprovementParameterName;

RoomImprovement::RoomImprovement(const RoomImprovementData& data) : Name(data.Name), Level(data.Level) {
    const GameConfigProvider rules;
    MaxLevel = rules.GetImprovementMaxLevel(Name);
    IsVisibleInShop = rules.GetImprovementVisibleState(Name);
    UpgradeCost = rules.GetImprovementUpgradeCost(Name, Level);
    UpgradeRequirement = rules.GetUpgradeToLevelRequirement(Name, Level + 1);
}
int RoomImprovement::GetParameterValue(Parameter parameter) const {
    return int(GameConfigProvider().GetImprovementParameter(Name, parameter, Level));
}

const RoomImprovement* Room::FindImprovement(RoomImprovementName name) const {
    const auto found = std::ranges::find(improvements_, name, &RoomImprovement::Name);
    return found == improvements_.end() ? nullptr : &*found;
}
const RoomImprovement& Room::GetImprovement(RoomImprovementName name) const {
    if (const RoomImprovement* improvement = FindImprovement(name)) return *improvement;
    throw KeyNotFoundError(Format("{0} room improvement was not found", name));
}
bool Room::IsUpgraded() const {
    return std::ranges::any_of(improvements_, [](const RoomImprovement& each) {
        return each.Level > GameConfigProvider().GetImprovementInitialLevel(each.Name);
    });
}
void Room::Update(const RoomData& data) {
    std::vector<RoomImprovement> improvements(data.Improvements.begin(), data.Improvements.end());
    improvements_ = std::move(improvements);
}

MilitaryBase::MilitaryBase(Player& player, networking::MilitaryBaseComponent& component)
    : player_(player), component_(component) {}

static Room* FindRoom(std::span<Room> rooms, RoomName name) {
    const auto found = std::ranges::find(rooms, name, &Room::Name);
    if (found != rooms.end()) return &*found;
    Logger::LogWarning(Format("Unable to find room {0}", name), DebugGroup::MILITARY_BASE);
    return nullptr;
}
Room& MilitaryBase::GetRoom(RoomName name) {
    if (Room* const room = FindRoom(rooms_, name)) return *room;
    throw ArgumentError(Format("Can't find room with name {0}.", name));
}
const Room& MilitaryBase::GetRoom(RoomName name) const {
    return const_cast<MilitaryBase*>(this)->GetRoom(name);
}
const RoomImprovement* MilitaryBase::GetImprovement(RoomImprovementName name) const {
    for (const Room& room : rooms_)
        if (const RoomImprovement* improvement = room.FindImprovement(name)) return improvement;
    Logger::LogWarning(Format("There is no room improvement with name {0}", name), DebugGroup::MILITARY_BASE);
    return nullptr;
}
int MilitaryBase::LevelOf(RoomImprovementName name) const {
    for (const Room& room : rooms_)
        if (const RoomImprovement* improvement = room.FindImprovement(name)) return improvement->Level;
    return 0;
}
const Room& MilitaryBase::GetContainingRoom(RoomImprovementName name) const {
    for (const Room& room : rooms_)
        if (room.FindImprovement(name)) return room;
    throw ArgumentError(Format("There is no room improvement with name {0}", name));
}
bool MilitaryBase::IsConditionSatisfied(
    const configuration::ImprovementUpgadeRequirement& requirement) const {
    if (!requirement.RequiredImprovement) return true;
    const RoomImprovement* required = GetImprovement(*requirement.RequiredImprovement);
    return required && required->Level >= requirement.RequiredImprovementLevel;
}

void MilitaryBase::Update(const MilitaryBaseData& data) {
    for (const RoomData& room : data.Rooms) {
        if (Room* const known = FindRoom(rooms_, room.Id)) known->Update(room);
        else Logger::LogError(Format("Can't find room with name {0}.", room.Id), DebugGroup::MILITARY_BASE);
    }
}

bool MilitaryBase::UpgradeImprovement(RoomImprovementName name) {
    return bool(Ask(answers_, component_.UpgradeRoomImprovement(name),
                    [this, name](const PlayerProfile& profile) { Upgrade_Succeeded(name, *profile); }));
}

static void LogUpgrade(const RoomImprovement& improvement, RoomName room, int cash, int cashInGold) {
    using namespace AnalyticLogger;
    LogProductPurchase("Upgrade", EnumName(improvement.Name), improvement.Level, cash, cashInGold);
    LogUpgradePurchase(improvement.Name, improvement.Level, room, cash, cashInGold);
    LogCashSpent(CashSpentReason::UpgradePurchase, cash, cashInGold);
    LogSoftCurrency(Format("{0}{1}", improvement.Name, improvement.Level + 1), -cash,
                    CurrencySourceCategory::BaseUpgrades, Screen::ShopUpgrades);
}

void MilitaryBase::Upgrade_Succeeded(RoomImprovementName name, const PlayerProfileData& profile) {
    for (Room& room : rooms_) {
        const RoomImprovement* improvement = room.FindImprovement(name);
        if (!improvement) continue;
        const int cash = (player_.Resources.Money() - profile.Money).Virtual;
        LogUpgrade(*improvement, room.Name, cash, player_.StrongBox.GetCashInGold(cash));
        player_.Update(profile);
        const RoomUpgradedEventArgs upgrade{name, LevelOf(name)};
        room.Upgraded.Raise(upgrade);
        RoomUpgraded.Raise(upgrade);
        return;
    }
    player_.Update(profile);
}

int MilitaryBase::GetCapacity(RoomName room) const {
    constexpr int largeRoom = 24;
    switch (room) {
        case RoomName::Gym:
            return GetRoom(room).GetImprovement(TrainingSpace).GetParameterValue(Parameter::Capacity) +
                   player_.VipSubscription().ExtraGymCapacity();
        case RoomName::Warehouse:  // legendary soldiers take up no space, so their number is added
            return GetRoom(room).GetImprovement(LivingSpace).GetParameterValue(Parameter::Capacity) +
                   player_.Army.SuperstarsCount();
        case RoomName::Headquarters:
        case RoomName::Hospital: break;
    }
    return largeRoom;
}
int MilitaryBase::GymMaxCapacity() const {
    const RoomImprovement& space = GetRoom(RoomName::Gym).GetImprovement(TrainingSpace);
    return int(GameConfigProvider().GetImprovementParameter(TrainingSpace, Parameter::Capacity,
                                                            space.MaxLevel)) +
           player_.VipSubscription().ExtraGymCapacity();
}

double MilitaryBase::StrongBoxCapacity() const {
    return GetRoom(RoomName::Headquarters)
        .GetImprovement(RoomImprovementName::StrongBox)
        .GetParameterValue(Parameter::Capacity);
}
double MilitaryBase::StrongBoxDayIncome() const {
    constexpr int hoursOfDay = 24;
    return GetRoom(RoomName::Headquarters)
               .GetImprovement(RoomImprovementName::StrongBox)
               .GetParameterValue(Parameter::SpeedFactor) *
           hoursOfDay;
}
bool MilitaryBase::IsArsenalLocked() const {
    return GetRoom(RoomName::Headquarters).GetImprovement(RoomImprovementName::Arsenal).IsLocked();
}
int MilitaryBase::ArsenalSlotCountAtLevel(int level) const {
    return int(
        GameConfigProvider().GetImprovementParameter(RoomImprovementName::Arsenal, Parameter::Count, level));
}

}  // namespace kestrova::model
