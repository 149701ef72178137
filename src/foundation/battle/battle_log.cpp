#include "foundation/battle/battle_log.h"

#include "foundation/battle/battle_info.h"
#include "foundation/battle/damage_text.h"
#include "foundation/format.h"
#include "foundation/game/record_spaces.h"
#include "foundation/json/json.h"
#include "foundation/json/register_record.h"

namespace kestrova {

REGISTER_RECORD_IN(SimulationSpace, SoldierIdentity)
REGISTER_RECORD_IN(SimulationSpace, LogParameters)
REGISTER_RECORD_IN(SimulationSpace, ActionLog)
REGISTER_RECORD_IN(SimulationSpace, SimulationInfo)

std::string ToText(SoldierIdentity identity) {
    return "(" + EnumName(identity.Camp) + std::to_string(identity.Id) + ")";
}

template <class... Records>
static std::string TextOfRecord(const RecordRef& record) {
    std::string text;
    ((record.Is(Records::Info()) ? void(text = ToText(*Ref<Records>::Cast(record))) : void()), ...);
    return text;
}

static std::string TextOf(const Value& value) {
    if (value.IsNull()) return "";
    const RecordRef record = value.To<RecordRef>();
    return record ? TextOfRecord<Position, SoldierIdentity, DamageLog, DamageLogItem, HealLog, HealLogItem,
                                 ImpactCollection, PoisonCloudLogItem, Money>(record)
                  : ToJson(value);
}

std::string ToText(const LogParameters& parameters) {
    std::string text;
    for (const auto& [key, value] : parameters.Parameters) text += EnumName(key) + "=" + TextOf(value) + "; ";
    return text;
}

std::string ToText(const ActionLog& log) {
    return Format("[{0}] SoldierId: {1}, Parameters:{{{2}}}", log.ActionName,
                  log.SoldierId ? ToText(*log.SoldierId) : "", log.Parameters);
}

std::vector<ActionLog> ActionLog::Flatten() const {
    std::vector<ActionLog> all;
    all.push_back({.SoldierId = SoldierId, .ActionName = ActionName, .Parameters = Parameters});
    for (const ActionLog& child : Children)
        for (ActionLog& each : child.Flatten()) all.push_back(std::move(each));
    return all;
}

}  // namespace kestrova
