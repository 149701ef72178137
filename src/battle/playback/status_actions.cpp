#include "battle/playback/status_actions.h"

#include "battle/playback/attack_actions.h"
#include "battle/soldiers/battle_marks.h"
#include "foundation/asset_names.h"
#include "foundation/format.h"
#include "foundation/logger.h"
#include "foundation/text_utils.h"
#include "ui/text/loc.h"

namespace kestrova::battle {

using Soldier = Handle<BattleSoldierView>;
using enum ActionName;
using Pace = SimpleBattleAction::Pace;

namespace {

template <class T>
Ref<T> Record(const ActionLog& log, LogKey key) {
    return log.Parameters.GetParameter<Ref<T>>(key);
}

BattleActionPointer Make(const ActionLog& log, std::function<void()> show, Pace pace = Pace::Ordinary) {
    return std::make_unique<SimpleBattleAction>(log.ActionName, MakeInstantRoutine(std::move(show)), pace);
}

/// Damage by fire, poison or bleeding.
BattleActionPointer CreateDamageAction(BattleGrid& grid, const ActionLog& log) {
    return Make(log, [&grid, actor = FindActor(grid, log.SoldierId),
                      item = Record<DamageLogItem>(log, LogKey::DamageItem), kind = log.ActionName] {
        BattleMarks::ShowDamageHint(*actor, *item);
        actor->ApplyDamage(item->Amount);
        if (item->IsMortal) {
            grid.RemoveSoldier(*actor, BattleGrid::Body::Stays);
            actor->Die();
        } else if (kind == PoisonCloudEffect && !item->DamageEffects.empty()) {
            actor->Effects.Apply(EffectOf(item->DamageEffects.front().Name));
        }
    });
}

BattleActionPointer CreateRegenerationAction(BattleGrid& grid, const ActionLog& log) {
    return Make(log, [actor = FindActor(grid, log.SoldierId),
                      amount = Record<HealLogItem>(log, LogKey::HealItem)->Amount] {
        if (amount < 1)
            throw InvalidOperationError(
                Format("Trying regenerate but health amount <= 0. HealthRestored={0}", amount));
        actor->Heal(amount);
        actor->Effects.Apply(EffectType::Regeneration);
    });
}

BattleActionPointer CreateDiscardEffectAction(BattleGrid& grid, const ActionLog& log, EffectType effect) {
    return Make(log, [actor = FindActor(grid, log.SoldierId), effect] {
        if (actor->Effects.Discard(effect)) return;
        Logger::LogError(Format("Trying to discard \"{0}\" effect but it's not applied to soldier {1}.",
                                effect, ToText(actor->Identity())),
                         DebugGroup::ACTIONS_EXECUTION);
    });
}

BaseParameter ParameterOf(const ActionLog& log) {
    return log.Parameters.GetParameter<BaseParameter>(LogKey::Parameter);
}

void Strengthen(BattleSoldierView& soldier, BaseParameter parameter, int amount) {
    const auto show = [&](EffectType effect) {
        if (!soldier.Effects.Has(effect)) soldier.Effects.Apply(effect);
    };
    if (parameter == BaseParameter::HealthPoints) soldier.AddMaxHealth(amount);
    if (parameter == BaseParameter::Attack) show(EffectType::Sadist);
    if (parameter == BaseParameter::Accuracy) show(EffectType::KeenEye);
}

BattleActionPointer CreateBuffAction(BattleGrid& grid, const ActionLog& log) {
    return Make(
        log,
        [actor = FindActor(grid, log.SoldierId), parameter = ParameterOf(log),
         amount = log.Parameters.GetParameter<int>(LogKey::Amount)] {
            Strengthen(*actor, parameter, amount);
        },
        Pace::Quick);
}

BattleActionPointer CreateAllyBuffAction(BattleGrid& grid, const ActionLog& log) {
    return Make(
        log,
        [&grid, parameter = ParameterOf(log), impacts = Record<ImpactCollection>(log, LogKey::Amount)] {
            if (parameter != BaseParameter::HealthPoints) return;
            for (const Impact& impact : impacts->Items)
                if (const Soldier ally = grid.GetAliveSoldier(impact.SoldierId))
                    ally->AddMaxHealth(impact.Amount);
        },
        Pace::Quick);
}

Routine Provoke(BattleGrid& grid, Soldier actor) {
    Raised<> finished(actor->AnimationFinished);
    actor->Effects.Apply(EffectType::Provocation);
    for (const Soldier& each : grid.AliveSoldiers())
        if (each->Identity().Camp != actor->Identity().Camp)
            each->Effects.Apply(EffectType::ProvocationExclamation);
    co_await finished;
}

BattleActionPointer CreateMoneyAction(BattleGrid& grid, const ActionLog& log) {
    return Make(log, [actor = FindActor(grid, log.SoldierId), money = Record<Money>(log, LogKey::Money)] {
        BattleMarks::ShowHint(*actor, InGroupsOfThree(money->Virtual),
                              {.Seconds = 5, .Icon = Constants::Sprites::CASH_ICON});
    });
}

BattleActionPointer CreateExperienceAction(BattleGrid& grid, const ActionLog& log) {
    constexpr float smallScale = 0.6f;
    return Make(log, [actor = FindActor(grid, log.SoldierId),
                      amount = log.Parameters.GetParameter<int>(LogKey::Amount)] {
        BattleMarks::ShowHint(*actor, ui::Loc::GetFormattedTranslation("Hints", "ExperienceHint", amount),
                              {.Color = Color::Named("amber"), .Scale = smallScale});
    });
}

}  // namespace

EffectType EndedBy(const ActionLog& log) {
    switch (log.ActionName) {
        case RestoreParameter: return EffectOf(ParameterOf(log));
        case DiscardBurning: return EffectType::Burning;
        case DiscardDeafen: return EffectType::Deafen;
        case DiscardInvisibility: return EffectType::Invisibility;
        case DiscardHolyFire: return EffectType::HolyFire;
        case DiscardProvocation: return EffectType::Provocation;
        case DiscardAnEyeForAnEye: return EffectType::AnEyeForAnEye;
        case DiscardBleeding: return EffectType::Bleeding;
        case DiscardRegenerationBan: return EffectType::Radioactive;
        case DiscardSleep: return EffectType::Sleep;
        case DiscardPoisonCloudEffect: return EffectType::Poison;
        default: return EffectType::None;
    }
}

BattleActionPointer CreateStatusAction(BattleGrid& grid, const ActionLog& log) {
    switch (log.ActionName) {
        case Burning:
        case Poison:
        case Bleeding:
        case PoisonCloudEffect: return CreateDamageAction(grid, log);
        case Regeneration:
        case HolyFire: return CreateRegenerationAction(grid, log);
        case ParameterBonus: return CreateBuffAction(grid, log);
        case AllyParameterBonus: return CreateAllyBuffAction(grid, log);
        case Rich: return CreateMoneyAction(grid, log);
        case ExperienceChanged: return CreateExperienceAction(grid, log);
        case Provocation: {
            return std::make_unique<SimpleBattleAction>(
                log.ActionName,
                [&grid, actor = FindActor(grid, log.SoldierId)] { return Provoke(grid, actor); });
        }
        case ActionName::PoisonCloud:
            return Make(log, [&grid, cloud = Record<PoisonCloudLogItem>(log, LogKey::PoisonCloudLogItem)] {
                grid.ShowPoisonCloud(*cloud);
            });
        case DiscardPoisonCloud:
            return Make(log, [&grid, cloud = Record<PoisonCloudLogItem>(log, LogKey::PoisonCloudLogItem)] {
                grid.HidePoisonCloud(cloud->CloudId);
            });
        default: {
            const EffectType ended = EndedBy(log);
            return ended == EffectType::None ? nullptr : CreateDiscardEffectAction(grid, log, ended);
        }
    }
}

}  // namespace kestrova::battle
