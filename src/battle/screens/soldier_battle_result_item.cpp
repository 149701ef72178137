#include "battle/screens/soldier_battle_result_item.h"

#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "foundation/logger.h"
#include "foundation/text_utils.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "ui/controls/timer_view.h"
#include "ui/controls/video_ads_button.h"
#include "ui/show/dialogs.h"
#include "ui/show/soldiers.h"
#include "ui/show/videos.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"
#include "ui/text/tips.h"

namespace kestrova::battle {

REGISTER_COMPONENT(SoldierBattleResultItem)

using ui::Loc::GetTranslation;

/// The progress within the level, from 0 to 1.
static float ShareOfLevel(const GameConfigProvider& rules, int experience, int level) {
    const int start = rules.GetExperience(level), end = rules.GetExperience(level + 1);
    return end > start ? float(experience - start) / float(end - start) : 1;
}
static int MostExperience(const GameConfigProvider& rules, SoldierGrade grade) {
    return rules.GetExperience(rules.GetMaxLevelForGrade(grade));
}

void SoldierBattleResultItem::Created() {
    const auto ask = [this](auto& button, const std::function<void()>& wish) {
        Listen(button.Click, [this, wish] { Tapped.Raise(wish); });
    };
    ask(*Touch, [this] { ui::ShowSoldierAfterBattle(SoldierId()); });
    ask(*VideoButton, [this] { ui::ShowRewardVideo(AdPlacement::HealingSpeedUp, {soldier_.Id}); });
    ask(*AboutButton, [this] { ui::ShowSoldierExperienceDescription(std::stoi(LevelNumber->Text)); });
}

void SoldierBattleResultItem::ShowState(bool isWell) {
    constexpr const char* group = "SoldierStatusesAfterBattle";
    const std::string key = isWell ? "StatusGood" : "StatusBad";
    const int phrase = ui::GetNextTipIndex(ui::Loc::GetIndexedKeysCount(group, key + "{0}"), key + "Turn");
    State->Text = GetTranslation(group, key + std::to_string(phrase));
    State->Color = Color::Named(isWell ? "green" : "red");
    Body->Color = isWell ? Color(1.f) : Color::Named("#E8A49A");
}

void SoldierBattleResultItem::Show(const model::SoldierBattleResultData& soldier, bool isReplay) {
    soldier_ = soldier;
    canBeHealed_ = !isReplay && soldier.IsDead && soldier.Wound->Name() != WoundName::None;
    if (const auto* const player = GameContext::Find<model::Player>();
        player && !player->Army.GetSoldier(soldier.Id))
        Logger::LogWarning(Format("Can't find soldier with Id: {0}", soldier.Id), DebugGroup::BATTLE);
    Name->Text = ToText(soldier.FullName);
    ShowState(!soldier.IsDead);
    Wound->SetActive(false);
    ShowWound();

    const GameConfigProvider rules;
    const int before = soldier.Experience - soldier.ExperienceReward;
    ShowLevel(before);
    Earned->Fill = 0;
    const bool isFull = soldier.Experience >= MostExperience(rules, soldier.Grade);
    Before->Fill = isFull ? 1 : ShareOfLevel(rules, before, rules.GetLevel(before));
    Experience->Text = isFull ? GetTranslation("PopupTraining", "MAX") : "";
}

void SoldierBattleResultItem::ShowLevel(int experience) {
    LevelNumber->Text = std::to_string(GameConfigProvider().GetLevel(experience));
}

void SoldierBattleResultItem::CountExperience() {
    if (soldier_.ExperienceReward > 0) counting_ = StartRoutine(Count());
}

Routine SoldierBattleResultItem::Count() {
    constexpr float secondsALevel = 1.2f, shortShare = 0.4f;
    constexpr int little = 4;
    const GameConfigProvider rules;
    const int after = soldier_.Experience, most = MostExperience(rules, soldier_.Grade);
    const int before = after - soldier_.ExperienceReward, firstLevel = rules.GetLevel(before);
    if (before >= most) co_return ShowEnd();
    int current = before;
    for (int level = firstLevel; level <= rules.GetLevel(after); ++level) {
        const int step = std::min(after, rules.GetExperience(level + 1)) - current;
        const float from = ShareOfLevel(rules, current, level);
        const float to = ShareOfLevel(rules, current + step, level);
        Before->Fill = from;
        if (level > firstLevel && !std::exchange(hasRisen_, true)) LevelUp.Raise();
        ui::AudioController::PlayUISfx(ui::AudioKeys::UISfx::XpUp);
        const float seconds = secondsALevel * (step < little ? shortShare : 1);
        for (float time = 0; time <= seconds; time += GameClock().Delta) {
            const float share = time / seconds;
            Earned->Fill = std::lerp(from, to, share);
            Experience->Text = "+" + InGroupsOfThree(current - before + int(float(step) * share));
            co_await NextFrame();
        }
        current += step;
        ShowLevel(current);
        if (current >= most) break;
    }
    ShowEnd();
}

/// Shows the level and experience as they are after the counting.
void SoldierBattleResultItem::ShowEnd() {
    const GameConfigProvider rules;
    const int after = soldier_.Experience, before = after - soldier_.ExperienceReward;
    const bool isFull = after >= MostExperience(rules, soldier_.Grade),
               isSameLevel = rules.GetLevel(before) == rules.GetLevel(after);
    ShowLevel(after);
    Before->Fill = isFull ? 1 : isSameLevel ? ShareOfLevel(rules, before, rules.GetLevel(before)) : 0;
    Earned->Fill = isFull ? 0 : ShareOfLevel(rules, after, rules.GetLevel(after));
    Experience->Text = isFull                          ? GetTranslation("PopupTraining", "MAX")
                       : soldier_.ExperienceReward > 0 ? "+" + InGroupsOfThree(soldier_.ExperienceReward)
                                                       : "";
    if (!isSameLevel && !std::exchange(hasRisen_, true)) LevelUp.Raise();
}

void SoldierBattleResultItem::FinishCounting() {
    if (!IsCounting()) return;
    counting_.Stop();
    ShowEnd();
}

void SoldierBattleResultItem::LateFrame() {
    if (canBeHealed_) ShowWound();
}

/// Shows the remaining healing time. Read from the army each frame, because a video can shorten it.
void SoldierBattleResultItem::ShowWound() {
    const auto* const player = GameContext::Find<model::Player>();
    const auto soldier = canBeHealed_ && player ? player->Army.GetSoldier(soldier_.Id) : nullptr;
    const bool isWounded = soldier && soldier->Data().Wound->TimeRemaining() > TimeSpan();
    if (Wound->IsActiveSelf() && !isWounded) {
        ShowState(true);
        Healed.Raise();
    }
    Wound->SetActive(isWounded);
    State->Object().SetActive(!isWounded);
    if (!isWounded) {
        VideoButton->Object().SetActive(false);
        canBeHealed_ = false;
        return;
    }
    const model::Wound& wound = *soldier->Data().Wound;
    WoundProgress->Fill = 1 - wound.Progress();
    WoundTimer->Text =
        ui::GetWoundName(wound.Name()) + " " +
        ToFormattedString(wound.TimeRemaining(), ui::TimeSpanStringFormat::ShortCoupleTimeComponent);
    OfferVideo(wound.TimeRemaining());
}

/// Shows the button for a video that shortens the healing, unless the remaining time is short.
void SoldierBattleResultItem::OfferVideo(TimeSpan left) const {
    const GameConfigProvider rules;
    const auto seconds = [](float count) { return TimeSpan::FromSeconds(double(count)); };
    const TimeSpan saved = seconds(rules.GetStateReductionForVideoAdWatching(SoldierState::Healing));
    VideoButton->Object().SetActive(
        left >= seconds(rules.GetVideoAdDontShowIntervalByState(SoldierState::Healing)) &&
        ui::CanShowVideoAd(AdPlacement::HealingSpeedUp));
    const model::AdRewards& rewards = model::ThePlayer().AdRewards;
    if (!rewards.HasAvailableAdRewardTickets())
        return VideoButton->ShowDisabled(
            ui::Loc::GetFormattedTranslation("AdvertisementRewards", "RequiredBattlesCountText",
                                             rewards.RequiredBattlesCountForReceiptVideo()));
    VideoButton->ShowContent(
        left < saved ? GetTranslation("AdvertisementRewards", "InstantHealText")
                     : "-" + ToFormattedString(saved, ui::TimeSpanStringFormat::LongSingleTimeComponent));
}

}  // namespace kestrova::battle
