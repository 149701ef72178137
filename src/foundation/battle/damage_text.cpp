#include "foundation/battle/damage_text.h"

#include "foundation/format.h"

namespace kestrova {

static std::string ToText(const DamageEffectLog& effect) {
    const std::string parameters = ToText(effect.Parameters);
    return EnumName(effect.Name) + (parameters.empty() ? "" : ", parameters: " + parameters);
}

std::string ToText(const DamageLogItem& item) {
    std::string effects;
    for (const DamageEffectLog& each : item.DamageEffects) effects += ToText(each) + "; ";
    return Format(
        "SoldierId:{0}, TargetSoldierId:{1}, Amount:{2}, Effects:{3}, IsMortal:{4}, IsFatal:{5}, "
        "IsCritical:{6}, ThrowTo:{7}, ShotIndex:{8}",
        item.SoldierId, item.TargetSoldierId, item.Amount, effects, item.IsMortal, item.IsFatal,
        item.IsCritical, item.ThrowToPosition ? ToText(*item.ThrowToPosition) : "", item.ShotIndex);
}

std::string ToText(const DamageLog& damage) {
    std::string text = Format("ShotsCount: {0}; HitsCount: {1}; \n", damage.ShotsCount, damage.HitsCount);
    for (const DamageLogItem& each : damage.Items) text += "{" + ToText(each) + "}\n";
    return text;
}

std::string ToText(const HealLogItem& item) {
    return Format("SoldierId:{0}, Amount:{1}", item.SoldierId, item.Amount);
}

std::string ToText(const HealLog& healed) {
    std::string text;
    for (const HealLogItem& each : healed.Items) text += "{" + ToText(each) + "}";
    return text;
}

std::string ToText(const ImpactCollection& impacts) {
    std::string text = "[";
    for (const Impact& each : impacts.Items) text += Format("{0} : {1}; ", each.SoldierId, each.Amount);
    return text + "]";
}

std::string ToText(const PoisonCloudLogItem& cloud) {
    return Format("{0} from {1} to {2}", cloud.CloudId, cloud.CloudAreaRect.LeftBottom,
                  cloud.CloudAreaRect.RightTop);
}

}  // namespace kestrova
