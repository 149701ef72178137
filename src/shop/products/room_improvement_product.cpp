#include "shop/products/room_improvement_product.h"

#include "configuration/document/base_config.h"
#include "configuration/game_config_provider.h"
#include "foundation/logger.h"
#include "foundation/text_utils.h"
#include "model/player/player.h"
#include "shop/products/viewed_products.h"
#include "ui/show/payment.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"

namespace kestrova::shop {

using configuration::RoomImprovementParameter;
using ui::Loc::GetFormattedTranslation, ui::Loc::GetTranslation;

const model::RoomImprovement& RoomImprovementProduct::Improvement() const {
    const model::RoomImprovement* const improvement = Player().MilitaryBase.GetImprovement(ImprovementName);
    if (!improvement)
        throw ArgumentError(Format("There is no room improvement with name {0}", ImprovementName));
    return *improvement;
}

Price RoomImprovementProduct::Price() const { return kestrova::Price::FromMoney(Improvement().UpgradeCost); }

std::string GetImprovementDisplayName(RoomImprovementName improvement) {
    return GetTranslation("Rooms", Format("Improvement{0}DisplayName", int(improvement)));
}
std::string RoomImprovementProduct::Name() const { return GetImprovementDisplayName(ImprovementName); }

bool RoomImprovementProduct::IsFullyUpgraded() const { return Improvement().Level == Improvement().MaxLevel; }
bool RoomImprovementProduct::IsRequirementSatisfied() const {
    return Player().MilitaryBase.IsConditionSatisfied(Improvement().UpgradeRequirement);
}
bool RoomImprovementProduct::CanAcquire() const {
    return ShopProduct::CanAcquire() && !IsFullyUpgraded() && IsRequirementSatisfied();
}

std::string GetParameterString(RoomImprovementName improvement, RoomImprovementParameterName parameter,
                               double value) {
    const bool isShare = improvement == RoomImprovementName::MilitaryMedicine &&
                         parameter == RoomImprovementParameterName::SpeedFactor;
    return isShare ? InGroupsOfThree(value * 100) + "%" : InGroupsOfThree(value);
}

/// Places that the improvement's level doesn't include: bought arsenal slots, and beds for legendary soldiers.
static int ExtraPlacesOf(RoomImprovementName improvement, const model::Army& army) {
    if (improvement == RoomImprovementName::Arsenal && army.IsArsenalExtraSlotsUnlocked())
        return GameConfigProvider().GetArsenalExtraSlotsCount();
    return improvement == RoomImprovementName::LivingSpace ? army.SuperstarsCount() : 0;
}

/// The present value and the increase by the next level: "4 +1".
std::string RoomImprovementProduct::ValueOf(const RoomImprovementParameter& parameter) const {
    const int level = Improvement().Level;
    const double value = parameter.GetValue(level);
    const auto write = [&](double number) {
        return GetParameterString(ImprovementName, parameter.Name, number);
    };
    const std::string current = write(value + ExtraPlacesOf(ImprovementName, Player().Army));
    if (IsFullyUpgraded()) return current;
    try {
        const double more = parameter.GetValue(level + 1) - value;
        if (more == 0) return current;
        const std::string increase = ui::FormatBonus(write(more));
        const bool isFirst = ImprovementName == RoomImprovementName::MilitaryMedicine && level == 0;
        return isFirst ? increase : current + " " + increase;
    } catch (const InvalidOperationError&) {
        Logger::LogError(
            Format("Parameter {0} value for the improvement {1} of {2} or {3} level is not "
                   "defined in configuration.",
                   parameter.Name, ImprovementName, level, level + 1));
        return current;
    }
}

std::string RoomImprovementProduct::DescribeParameters() const {
    std::vector<std::string> lines;
    for (const auto& each : GameConfigProvider().GetRoomImprovementConfig(ImprovementName).Parameters) {
        const std::string key =
            Format("Improvement{0}Parameter{1}DisplayName", int(ImprovementName), int(each.Name));
        lines.push_back(
            GetFormattedTranslation("Common", "NameAndText", GetTranslation("Rooms", key), ValueOf(each)));
    }
    return Join(lines, "\n");
}

RoomName RoomImprovementProduct::Room() const {
    return Player().MilitaryBase.GetContainingRoom(ImprovementName).Name;
}

static Color ColorOf(RoomName room) {
    switch (room) {
        case RoomName::Gym: return Color::Named("#FFA42E");
        case RoomName::Headquarters: return Color::Named("#558C22");
        case RoomName::Hospital: return Color::Named("#2A8DD1");
        case RoomName::Warehouse: return Color::Named("#FF6E51");
    }
    throw ArgumentError(Format("There is no room {0}", room));
}

ProductLook RoomImprovementProduct::Look() const {
    const model::RoomImprovement& improvement = Improvement();
    const int next = std::min(improvement.Level + 1, improvement.MaxLevel);
    ProductLook look{
        .Picture =
            GameConfigProvider().GetRoomImprovementConfig(ImprovementName).GetLevelConfiguration(next).IconId,
        .Ground = ColorOf(Room()),
        .Value = IsFullyUpgraded()
                     ? ""
                     : GetFormattedTranslation("PopupShop", "UpgradeLevel", next, improvement.MaxLevel),
        .Description = DescribeParameters(),
        .Back = GetTranslation("Rooms", Format("Improvement{0}Description{1}", int(ImprovementName), next))};
    const auto& requirement = improvement.UpgradeRequirement;
    if (IsFullyUpgraded()) look.Obstacle = GetTranslation("PopupShop", "FullyUpgraded");
    else if (!IsRequirementSatisfied())
        look.Obstacle = GetFormattedTranslation("PopupShop", "ImprovementRequired",
                                                GetImprovementDisplayName(*requirement.RequiredImprovement),
                                                requirement.RequiredImprovementLevel);
    return look;
}

std::vector<int> RoomImprovementProduct::SortKey() const {
    const model::RoomImprovement& improvement = Improvement();
    return {IsFullyUpgraded(),        improvement.UpgradeRequirement.RequiredImprovementLevel,
            Price().Amount.ToInt32(), int(Room()),
            improvement.Level,        improvement.MaxLevel};
}

/// An improvement is a new arrival if it required another improvement, which the player has built now.
Ref<ShopNewArrivalIdentity> RoomImprovementProduct::NewArrivalIdentity() const {
    const bool hasWaited = Improvement().UpgradeRequirement.RequiredImprovement.has_value() &&
                           Improvement().UpgradeRequirement.RequiredImprovementLevel > 0;
    if (!hasWaited || IsFullyUpgraded() || !IsRequirementSatisfied()) return {};
    const auto identity = New<RoomImprovementNewArrivalIdentity>();
    identity->ImprovementName = ImprovementName;
    identity->ImprovementLevel = Improvement().Level;
    return identity;
}

ui::Question RoomImprovementProduct::Question() const {
    return {.Title = GetTranslation("PopupConfirm", "WarningTitle"),
            .Message = ui::GetPaymentQuestion(Name(), Price())};
}

std::string RoomImprovementProduct::Hint() const {
    if (IsFullyUpgraded()) return GetTranslation("Hints", "Hint10");
    if (IsRequirementSatisfied()) return {};
    const auto& requirement = Improvement().UpgradeRequirement;
    return GetFormattedTranslation("Hints", "ImprovementRequiredHint",
                                   GetImprovementDisplayName(*requirement.RequiredImprovement),
                                   requirement.RequiredImprovementLevel);
}

void RoomImprovementProduct::StartAcquiring() {
    answers_ =
        Player().MilitaryBase.RoomUpgraded.Connect([this](const model::RoomUpgradedEventArgs& upgrade) {
            if (upgrade.UpgradedImprovement == ImprovementName) Finish(true);
        });
    if (!Player().MilitaryBase.UpgradeImprovement(ImprovementName)) Finish(false);
}

}  // namespace kestrova::shop
