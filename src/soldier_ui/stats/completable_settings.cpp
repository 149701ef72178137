#include "soldier_ui/stats/completable_settings.h"

#include "configuration/game_config_provider.h"
#include "foundation/errors.h"
#include "ui/text/loc.h"

namespace kestrova::soldier_ui {

using ui::Loc::GetTranslation;
using Settings = ui::CompletableProgressControlSettings;

static ui::TimerDrawInfo Countdown(std::shared_ptr<const ITimer> timer, std::string format,
                                   std::string whenDone) {
    return {.Timer = std::move(timer),
            .TimeFormat = ui::TimeSpanStringFormat::ShortCoupleTimeComponent,
            .CountdownFormat = std::move(format),
            .ZeroTimerText = std::move(whenDone)};
}

Settings SettingsFor(const model::Soldier& soldier) {
    const SoldierState state = soldier.State();
    const bool isHealing = state == SoldierState::Healing;
    if (!isHealing && state != SoldierState::Training)
        throw ArgumentError(Format("Completable timer for state {0} does not exist", state));
    const GameConfigProvider rules;
    Settings settings{
        .VideoAdButtonDontShowInterval = rules.GetVideoAdDontShowIntervalByState(state),
        .VideoAdButtonTimeReduction = rules.GetStateReductionForVideoAdWatching(state),
        .Placement = isHealing ? AdPlacement::HealingSpeedUp : AdPlacement::TrainingSpeedUp,
    };
    if (isHealing) {
        settings.CompletableTimer = soldier.Data().Wound;
        settings.ProgressColor = Color::Named("red");
        settings.TimerDrawInfo = Countdown(soldier.Data().Wound, GetTranslation("Battle", "HealingTimerText"),
                                           GetTranslation("TrooperState", "StateHealingTitle"));
        settings.InstantCompleteDescriptionText = GetTranslation("AdvertisementRewards", "InstantHealText");
    } else {
        settings.CompletableTimer = soldier.Data().Training;
        settings.ProgressColor = Color::Named("blue");
        settings.TimerDrawInfo =
            Countdown(soldier.Data().Training, GetTranslation("PopupTraining", "Start training ({0})"),
                      GetTranslation("TrooperState", "StateTrainingTitle"));
        settings.InstantCompleteDescriptionText =
            GetTranslation("AdvertisementRewards", "InstantTrainingText");
    }
    return settings;
}

static Settings SettingsForEvolution(std::shared_ptr<const model::Evolution> evolution,
                                     const char* countdownKey, const char* buttonKey, AdPlacement placement) {
    const GameConfigProvider rules;
    return {.CompletableTimer = evolution,
            .TimerDrawInfo = Countdown(evolution, GetTranslation("MilitaryBase", countdownKey),
                                       GetTranslation("MilitaryBase", "EvolutionTitle")),
            .ProgressColor = Color::Named("blue"),
            .InstantCompleteDescriptionText = GetTranslation("PopupConfirm", buttonKey),
            .VideoAdButtonDontShowInterval = rules.GetEvolutionDontShowInterval(),
            .VideoAdButtonTimeReduction = rules.GetEvolutionTimeReduction(),
            .Placement = placement};
}

Settings SettingsForSoldierEvolution(std::shared_ptr<const model::Evolution> evolution) {
    return SettingsForEvolution(std::move(evolution), "TrooperRankUpProcess", "TrooperRankUpButton",
                                AdPlacement::GradeUpSoldier);
}

Settings SettingsForSkillEvolution(std::shared_ptr<const model::Evolution> evolution) {
    return SettingsForEvolution(std::move(evolution), "SkillLevelUpProcess", "SkillLevelUpButton",
                                AdPlacement::GradeUpSkill);
}

}  // namespace kestrova::soldier_ui
