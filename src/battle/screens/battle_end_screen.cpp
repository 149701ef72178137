#include "battle/screens/battle_end_screen.h"

#include "analytics/analytic_events.h"
#include "battle/battle_location.h"
#include "battle/field/battle_visualizer.h"
#include "battle/field/victory_line.h"
#include "battle/trick_advice.h"
#include "configuration/document/ad_config.h"
#include "configuration/game_config_provider.h"
#include "engine/input/input.h"
#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "engine/ui/world_mark.h"
#include "foundation/asset_names.h"
#include "foundation/collections.h"
#include "foundation/format.h"
#include "foundation/game/conversions.h"
#include "foundation/game/reward_utils.h"
#include "foundation/logger.h"
#include "foundation/text_utils.h"
#include "model/army/soldier_utils.h"
#include "model/features/next_step.h"
#include "model/player/authorized_player_prefs.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "ui/controls/price_view.h"
#include "ui/hints/hint_controller.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/attention.h"
#include "ui/show/rewards.h"
#include "ui/show/soldiers.h"
#include "ui/show/videos.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"
#include "ui/text/reading_time.h"

namespace kestrova::battle {

REGISTER_COMPONENT(BonusRewardView)
REGISTER_COMPONENT(BattleEndDailyBossResultView)
REGISTER_COMPONENT(BattleEndScreen)

namespace AudioController = ui::AudioController;
using Sfx = ui::AudioKeys::UISfx;

static std::string Text(const std::string& key) { return ui::Loc::GetTranslation("Battle", key); }

/// Lists the reward's amounts, each in the colour of its currency, then the names of its other contents.
static std::string ListContents(const PlayerReward& reward) {
    std::vector<std::string> texts;
    const auto add = [&](int amount, const char* color) {
        if (amount) texts.push_back(Format("[{0}]+{1}[-]", color, InGroupsOfThree(amount)));
    };
    add(reward.Money.Real, "FFC83D");
    add(reward.Money.Virtual, "8FE06A");
    add(reward.SkillPoints, "6FC8FF");
    add(reward.SoldierXP, "FF9A4A");
    add(reward.GameRating, "F4F0E0");
    std::ranges::move(ui::GetNamesOfGoods(reward), std::back_inserter(texts));
    return Join(texts, "  ");
}

void BonusRewardView::Show(const Ref<PlayerRewardBonus>& bonus) {
    std::string icon, title;  // both stay empty for an unknown kind of bonus
    if (const auto hero = bonus.As<SoldierClassRewardBonus>())
        icon = GetIconName(hero->SoldierClass), title = Text("HeroBonusReward");
    else if (const auto rank = bonus.As<PlayerRankRewardBonus>())
        icon = EnumName(rank->PlayerRank), title = Text("RankBonusReward");
    else if (bonus.Is(VideoAdRewardBonus::Info())) icon = "video", title = Text("AdBonusReward");
    else if (const auto multiplier = bonus.As<GoldMultiplierRewardBonus>()) {
        icon = ui::GetMultiplierPicture(multiplier->GoldMultiplier), title = Text("MultiplierBonusReward");
        if (icon.empty()) icon = Constants::Sprites::GOLD_ICON;
    } else
        Logger::LogWarning(
            Format("Unknown type of BonusReward. Returning empty icon name. Type: {0}", bonus.Type().Name),
            DebugGroup::UI);
    Icon->Image = icon;
    Title->Text = title;
    Amounts->Text = ListContents(*bonus->BonusAmount);
}

void BattleEndDailyBossResultView::Show(BattleResult result, int attempts, int stars) {
    Attempts->Text = ui::Loc::GetFormattedTranslation("Battle", "DailyBossAttemptsLabel", attempts);
    StarsRoot->SetActive(result == BattleResult::Win);
    for (std::size_t i = 0; i < Stars.size(); ++i) Stars[i]->SetActive(int(i) < stars);
}

/// The reward of the battle itself: the screen shows the bonuses separately.
static PlayerReward WithoutBonuses(PlayerReward reward) {
    for (const Ref<PlayerRewardBonus>& each : reward.Metadata.RewardBonuses) {
        if (!each || !each->BonusAmount) continue;
        const PlayerReward& bonus = *each->BonusAmount;
        reward.GameRating -= bonus.GameRating;
        reward.Money = reward.Money - bonus.Money;
        reward.SkillPoints -= bonus.SkillPoints;
        reward.SoldierXP -= bonus.SoldierXP;
        std::erase_if(reward.Skills, [&](const std::vector<SkillData>& own) {
            return std::ranges::any_of(bonus.Skills, [&](const auto& card) { return IsSameSet(own, card); });
        });
    }
    return reward;
}

void BattleEndScreen::Created() {
    MenuScreen::Created();
    Listen(Ground->Click, &BattleEndScreen::HandleTap);
    Listen(VideoButton->Click, [this] { Choose([this] { WatchVideo(); }); });
    Listen(VideoButton->WatchButton->Object().Get<ui::TapGuard>()->TappedTooEarly, [this] {
        if (IsStillSkipping()) HandleTap();
    });
    Listen(ContinueButton->Click, [this] { Finished.Raise(EndStep::Map); });
    Listen(BaseButton->Click, &BattleEndScreen::Back);
    Listen(ReplayButton->Click, [this] {
        Choose([] {
            AnalyticLogger::LogReplay(AnalyticLogger::ReplaySource::AfterAttack);
            GameContext::Get<BattleLocation>().ReplayBattle();
        });
    });
}

/// Stores the daily boss's stage and attempts before the fight: after a victory, the next stage is selected.
void BattleEndScreen::FirstFrame() {
    const auto* const player = GameContext::Find<model::Player>();
    if (!player) return;
    const model::MissionKey& mission = player->DailyBossProgress.SelectedMission();
    const auto boss = player->DailyBossProgress.GetBoss(mission.Id);
    if (!boss || mission.Stage >= int(boss->Stages().size())) return;
    dailyBossStage_ = mission.Stage;
    dailyBossAttempts_ = boss->Stages()[std::size_t(mission.Stage)].Attempts + 1;
}

/// Whether the base will lead the player to the recruits, and he can pay one of them.
static bool ShouldHire() {
    const auto* const player = GameContext::Find<model::Player>();
    return player && player->IsLoggedIn() && model::GetNextStep() == model::NextStep::Recruits &&
           model::CanHireForSquad();
}

static std::string AdvisedMissionKey() { return model::AuthorizedPlayerPrefs::Key("AdvisedMission"); }

/// The text after a defeat in a campaign mission, which says how to fight its enemies. Empty if the player has read it,
/// or if the mission has none.
static std::string GetAdvice(const std::string& mission) {
    constexpr const char* group = "MissionAdvice";
    const bool isRead = Platform::Get().Preferences->GetString(AdvisedMissionKey()) == mission;
    return isRead || !ui::Loc::IsKeyExists(group, mission) ? "" : ui::Loc::GetTranslation(group, mission);
}

/// Whether the player can buy a level for each soldier of the squad who has a next one.
static bool CanRaiseLevels() {
    const model::Player& player = model::ThePlayer();
    int price = 0;
    for (const auto& each : player.Army.Soldiers())
        if (each->Data().IsFighter && model::SoldierUtils::HasNextLevel(each->Data()))
            price += model::SoldierUtils::GetPriceOfNextLevel(each->Data());
    return price > 0 && price <= player.Resources.SoldierExperience();
}

/// The text after a defeat: that recruits would help, how to fight this mission's enemies, to raise levels, or that the
/// enemies of the campaign become weaker, at once or day by day. After a raid, the text says which rivals to choose; after
/// other battles, how to answer the enemies' trick.
static std::string ConsolationAfter(const BattleSettings& battle) {
    if (ShouldHire()) return Text("FillSquad");
    if (battle.BattleType == BattleType::CampaignMission) {
        if (std::string advice = GetAdvice(battle.MissionId); !advice.empty()) return advice;
        if (model::ThePlayer().Campaign.IsOnFirstDay()) return Text("EnemiesWornOut");
        return Text(CanRaiseLevels() ? "RecoverAndRaiseLevels" : "EnemiesWornOutTomorrow");
    }
    if (!battle.IsMultiwaveBattle) return Text("ChooseRivals");  // raids have no orders
    const Ref<SimulationInfo>& wave = BattleVisualizer::Instance()->CurrentBattle()->CurrentSimulationInfo();
    const TrickAdvice* const advice = wave ? FindAdvice(wave->BattleInfo->DefenderSquad()) : nullptr;
    return advice ? TextOf(*advice) : Text("RecoverAndAimAnew");
}

void BattleEndScreen::Show() {
    MenuScreen::Show();
    const BattleResultData& result = BattleVisualizer::Instance()->CurrentBattle()->Result;
    result_ = result.PlayerBattleResult;
    ui::PopupManager::HideActivePopups();
    ui::HintController::HideAll();
    BattleVisualizer::Instance()->SetSpeedUpMultiplier(1);
    AudioController::PlayUISfx(result_ == BattleResult::Win ? Sfx::Victory : Sfx::Defeat);
    if (const auto line = VictoryLine::Instance()) line->Show(result.PlayerSoldiersStateAfterBattle, result_);
    RewardPart->SetActive(true);
    SoldiersPart->SetActive(false);
    ContinueButton->Object().SetActive(false);
    VideoButton->Object().SetActive(false);
    const Battle& battle = *BattleVisualizer::Instance()->CurrentBattle();
    SetupDailyBossResult(battle);
    const bool isConsoled = result_ == BattleResult::Lost && !battle.Settings().IsReplay();
    Consolation->SetActive(isConsoled);
    if (isConsoled) Console(battle);
    showing_.Stop();
    showing_ = StartRoutine(Celebrate());
}

void BattleEndScreen::Console(const Battle& battle) {
    const std::string text = ConsolationAfter(battle.Settings()), mission = battle.Settings().MissionId;
    ConsolationText->Text = text;
    if (text != GetAdvice(mission)) return;
    // A player who taps on before he can have read the advice gets it again after the next defeat: the label's timer ends
    // when the screen is hidden. Stores only the last mission, because he can't return to earlier ones.
    ConsolationText->CallAfter(ui::SecondsToRead(text), [mission] {
        Platform::Get().Preferences->SetString(AdvisedMissionKey(), mission);
    });
}

void BattleEndScreen::Hide() {
    showing_.Stop();
    MenuScreen::Hide();
}

void BattleEndScreen::DropBanner() {
    constexpr float from = 2.6f, fall = 0.3f, fadeIn = 0.15f;
    static constexpr std::array colors{"#F0442E", "#B89A5A", "#6F8496"};  // by result
    Title->Text = Text(EnumName(result_));
    Banner->Color = Color::Named(colors[std::size_t(result_)]);
    Light->SetActive(false);
    Burst->SetActive(false);
    Header->SetLocalRotation(FromEuler({0, 0, 0}));
    Header->SetLocal({Header->Local().Position, Header->Local().Rotation, glm::vec3(from, from, 1)});
    Rect& header = *Header->Get<Rect>();
    header.Alpha = 0;
    FadeTo(header, 1, {.Time = fadeIn});
    ScaleTo(*Header, 1, {.Time = fall, .Ease = Ease::InCubic});
}

/// Shows the falling banner, its burst after a victory, then the reward and the button that continues.
Routine BattleEndScreen::Celebrate() {
    constexpr double bannerDelay = 0.15, untilItHits = 0.3, untilRewards = 0.5;
    const ui::Attention attention = ui::KeepAttention();
    const bool isWon = result_ == BattleResult::Win;
    // A replay shows its reward without animation.
    isHurried_ = BattleVisualizer::Instance()->CurrentBattle()->Settings().IsReplay();
    Reward->Object().SetActive(false);
    HideBonuses();
    Header->Get<Rect>()->Alpha = 0;
    if (isWon) {
        Flash->Object().SetActive(true);
        Flash->Alpha = 0.85f;
        FadeTo(*Flash, 0, {.Time = 0.35f, .Ease = Ease::OutQuad});
    }
    co_await Seconds(bannerDelay);
    DropBanner();
    co_await Seconds(untilItHits);
    if (const auto line = VictoryLine::Instance()) line->ShowCrossedRifles();
    if (isWon) {
        Light->SetActive(true);
        Burst->SetActive(true);
        Tweens::Shake(*Header, {9, 9, 0}, {.Time = 0.35f});
    } else {
        Tweens::Turn(*Header, FromEuler({0, 0, -3}), {.Time = 0.28f, .Ease = Ease::InQuad, .IsLocal = true});
    }
    co_await Pause(untilRewards);
    Burst->SetActive(false);  // otherwise the burst would play again
    co_await CountReward();
}

void BattleEndScreen::HideBonuses() {
    FillRows<BonusRewardView>(*Bonuses, Bonus, std::vector<Ref<PlayerRewardBonus>>{},
                              [](auto&, const auto&) {});
}

/// Counts up the battle's own reward, adds the bonuses one by one, then shows the buttons.
Routine BattleEndScreen::CountReward() {
    constexpr double betweenBonuses = 0.25, pause = 0.2;
    const ui::Attention attention = ui::KeepAttention();
    const std::shared_ptr<Battle> battle = BattleVisualizer::Instance()->CurrentBattle();
    const PlayerReward& reward = battle->Result.Reward;
    if (!IsEmpty(reward)) {
        ShowReward(*battle);
        co_await Until([this] { return Reward->IsShowAnimationFinished(); });
        std::vector<Ref<PlayerRewardBonus>> bonuses;
        for (const Ref<PlayerRewardBonus>& each : reward.Metadata.RewardBonuses) {
            if (!each || !each->BonusAmount || IsEmpty(*each->BonusAmount)) continue;
            co_await Pause(betweenBonuses);
            bonuses.push_back(each);
            AudioController::PlayUISfx(Sfx::ShowBonusReward);
            FillRows<BonusRewardView>(*Bonuses, Bonus, bonuses,
                                      [](BonusRewardView& row, const auto& bonus) { row.Show(bonus); });
        }
    }
    co_await Pause(pause);
    OfferVideo(*battle);
    AllowToContinue();
}

/// Waits until the time is over or the player taps.
Routine BattleEndScreen::Pause(double seconds) {
    const double end = GameClock().Now + seconds;
    co_await Until([this, end] { return isHurried_ || GameClock().Now >= end; });
}

/// Call it when all results of the current part are shown.
void BattleEndScreen::AllowToContinue() {
    countedAt_ = GameClock().SeenNow;
    ContinueButton->Object().SetActive(true);
}

void BattleEndScreen::SetupDailyBossResult(const Battle& battle) {
    const auto* const player = GameContext::Find<model::Player>();
    const bool isHis = player && battle.Settings().BattleType == BattleType::DailyBossMission;
    const auto boss = isHis ? player->DailyBossProgress.GetBoss(battle.Settings().DailyBossId) : nullptr;
    DailyBoss->Object().SetActive(bool(boss));
    if (boss)
        DailyBoss->Show(result_, dailyBossAttempts_,
                        player->DailyBossProgress.GetRating(*boss, dailyBossStage_));
}

/// Shows the button for a video that adds a bonus to the reward. Not in replays and story battles.
void BattleEndScreen::OfferVideo(const Battle& battle) {
    const BattleSettings& settings = battle.Settings();
    const auto* const player = GameContext::Find<model::Player>();
    const bool isFresh =
        player && !settings.IsStoryBattle && !settings.IsReplay() && !IsEmpty(battle.Result.Reward);
    const auto* const offer =
        isFresh ? player->AdRewards.GetRewardData(configuration::AdRewardName::BattleBonus) : nullptr;
    videoBonus_ = offer ? offer->BonusReward : PlayerReward();
    const bool isOffered = !IsEmpty(videoBonus_) && ui::CanShowVideoAd(AdPlacement::BattleRewardBonus);
    VideoButton->Object().SetActive(isOffered);
    if (isOffered) VideoButton->ShowContent(ListContents(videoBonus_));
}

void BattleEndScreen::WatchVideo() {
    VideoButton->Object().SetActive(false);  // only one video for each reward
    ui::ShowRewardVideo(
        AdPlacement::BattleRewardBonus, {},
        [self = Handle<BattleEndScreen>(this), battle = BattleVisualizer::Instance()->CurrentBattle(),
         bonus = videoBonus_](bool isRewarded) {
            if (isRewarded) {
                const auto reason = New<VideoAdRewardBonus>();
                reason->BonusAmount = New(bonus);
                battle->Result.Reward.Metadata.RewardBonuses.push_back(reason);
                AddReward(battle->Result.Reward, bonus);
            }
            // The player has gone on to the soldiers meanwhile
            if (!self || !self->RewardPart->IsActive()) return;
            if (!isRewarded) return self->OfferVideo(*battle);
            self->isHurried_ = false;
            self->ContinueButton->Object().SetActive(false);
            self->HideBonuses();
            self->showing_.Stop();
            self->showing_ = self->StartRoutine(self->CountReward());
        });
}

/// Shows the reward without its bonuses, and the mission types and soldier classes that the victory has unlocked.
void BattleEndScreen::ShowReward(const Battle& battle) {
    const GameConfigProvider rules;
    const std::string& mission = battle.Settings().MissionId;
    ui::RewardShowing how{.IsAnimated = true};
    if (result_ == BattleResult::Win && !mission.empty()) {
        how.NewAvailableMissionTypes = rules.GetNewAvailableMissionTypes(mission);
        if (const auto* const player = GameContext::Find<model::Player>())
            how.NewAvailableSoldierClasses =
                rules.GetNewAvailableSoldierClasses(mission, player->VipCampaignChain.CurrentPlace());
    }
    Reward->Object().SetActive(true);
    const PlayerReward own = WithoutBonuses(battle.Result.Reward);
    Reward->Show(own, how);
    // A reward of bonuses only has no animation to wait for.
    if (isHurried_ || IsEmpty(own)) Reward->FinishShowing();
}

void BattleEndScreen::ShowSoldiers() {
    constexpr float smaller = 0.6f, higher = 36, seconds = 0.3f;
    const std::shared_ptr<Battle> battle = BattleVisualizer::Instance()->CurrentBattle();
    showing_.Stop();
    RewardPart->SetActive(false);
    SoldiersPart->SetActive(true);
    // After a defeat, the player should read the text first.
    ContinueButton->Object().SetActive(!Consolation->IsActiveSelf());
    ScaleTo(*Header, smaller, {.Time = seconds});
    for (SceneObject* const each : {Header.Get(), Consolation.Get()})
        if (each->IsActive())
            Tweens::Move(*each, each->Local().Position + glm::vec3(0, higher, 0),
                         {.Time = seconds, .IsLocal = true});
    if (const auto line = VictoryLine::Instance()) {
        line->Straighten();
        Soldiers->SetLocalScale(glm::vec3(1 / line->Overlength()));  // keeps each card below its soldier
    }
    FillRows<SoldierBattleResultItem>(
        *Soldiers, SoldierRow, battle->Result.PlayerSoldiersStateAfterBattle,
        [&](SoldierBattleResultItem& card, const auto& soldier) {
            card.Show(soldier, battle->Settings().IsReplay());
            card.Body->Object().SetActive(false);  // hides the card, but keeps its place in the row
        },
        [this](SoldierBattleResultItem& card) {
            Listen(card.LevelUp, [this, &card] { ShowLevelUp(card); });
            Listen(card.Healed, [this, &card] {
                if (const auto line = VictoryLine::Instance()) line->ShowHealed(PlaceOf(card));
                HighlightSuggestedButton();
            });
            Listen(card.Tapped, &BattleEndScreen::Choose);
        });
    const auto* const location = GameContext::Find<BattleLocation>();
    ReplayButton->Object().SetActive(location && location->CanReplay());
    // Hidden in a replay from the battle reports, because ContinueButton leads to the base there, too.
    BaseButton->Object().SetActive(!battle->Settings().IsReport());
    HighlightSuggestedButton();
    showing_ = StartRoutine(CountExperience());
}

/// The suggested next destination: the base if the text after the defeat names the recruits, who wait there, or if no
/// soldier can fight, because the player could start no mission on the map.
EndStep BattleEndScreen::SuggestedDestination() const {
    const auto* const player = GameContext::Find<model::Player>();
    const bool hasNoFighters = player && player->IsLoggedIn() && !model::HasFightersForNextBattle();
    return hasNoFighters || (Consolation->IsActiveSelf() && ShouldHire()) ? EndStep::Base : EndStep::Map;
}

void BattleEndScreen::HighlightSuggestedButton() {
    const bool leadsHome = BaseButton->Object().IsActiveSelf() && SuggestedDestination() == EndStep::Base;
    BaseButton->Object().Get<Sprite>()->Image = leadsHome ? "button_green" : "button_steel";
    ContinueButton->Object().Get<Sprite>()->Image = leadsHome ? "button_steel" : "button_green";
}

std::vector<Handle<SoldierBattleResultItem>> BattleEndScreen::Cards() const {
    std::vector<Handle<SoldierBattleResultItem>> cards;
    for (SceneObject* each : Soldiers->Children())
        if (each->IsActiveSelf()) cards.push_back(each->Get<SoldierBattleResultItem>());
    return cards;
}

bool BattleEndScreen::IsCounting() const {
    return std::ranges::any_of(Cards(), &SoldierBattleResultItem::IsCounting);
}

Routine BattleEndScreen::CountExperience() {
    constexpr double oneAfterTheOther = 0.35, pause = 0.5;
    const ui::Attention attention = ui::KeepAttention();
    isHurried_ = false;
    for (const Handle<SoldierBattleResultItem>& card : Cards()) {
        co_await Pause(oneAfterTheOther);
        card->Body->Object().SetActive(true);
        card->CountExperience();
        if (isHurried_) card->FinishCounting();
    }
    co_await Until([this] { return !IsCounting(); });
    co_await Pause(pause);
    AllowToContinue();
}

std::size_t BattleEndScreen::PlaceOf(const SoldierBattleResultItem& card) const {
    return std::size_t(FindIndex(Cards(), [&](const auto& each) { return each.Get() == &card; }));
}

/// Lets the soldier above the card celebrate his new level.
void BattleEndScreen::ShowLevelUp(const SoldierBattleResultItem& card) const {
    constexpr float height = 1;
    const auto line = VictoryLine::Instance();
    const std::size_t index = PlaceOf(card);
    AudioController::PlayUISfx(Sfx::LevelUp);
    if (!line || index >= line->Soldiers().size()) return;
    AnimatedSoldier& soldier = *line->Soldiers()[index];
    soldier.TriggerAction("levelUp");
    const glm::vec3 feet = soldier.Object().World().Position;
    Template{"level_up"}.CreateAt({feet, LookAlong({0, 0, -1})})->DestroyAfter(3);
    const Handle<SceneObject> words = Template{"level_up_text"}.Create(Object());
    words->Get<WorldMark>()->Place = feet + glm::vec3(0, height, 0);
    for (const Handle<Label>& each : words->GetAllBelow<Label>()) each->Text = Text("TrooperLevelUp");
    words->DestroyAfter(1);
}

void BattleEndScreen::Back() {
    if (!ui::HideSoldierAfterBattle()) Finished.Raise(EndStep::Base);
}

static glm::vec2 FingersPlace() { return Ui::Get().ToUnits(Input::Pointer()); }

/// Whether a tap on a button belongs to the taps that skipped the animations. The player then wants to continue, not to
/// press the button that has just appeared under his finger. A tap at another place is soon taken as meant for the
/// button.
bool BattleEndScreen::IsStillSkipping() const {
    constexpr float onePlace = 80;  // units; quick taps don't all hit the same point
    const bool isSamePlace = glm::distance(hurriedAt_, FingersPlace()) < onePlace;
    // Seconds; longer at the same place, because a button ignores every second of several quick taps
    const double tappingOn = isSamePlace ? 0.8 : 0.3;
    return isHurried_ && GameClock().SeenNow - countedAt_ < tappingOn;
}

/// Calls `wish` if all experience has been counted. Before that, the tap only skips the counting.
void BattleEndScreen::Choose(const std::function<void()>& wish) {
    if (showing_.IsRunning() || IsStillSkipping()) return HandleTap();
    wish();
}

void BattleEndScreen::HandleTap() {
    if (!showing_.IsRunning()) return Finished.Raise(SuggestedDestination());
    isHurried_ = true;
    hurriedAt_ = FingersPlace();
    if (RewardPart->IsActiveSelf()) {
        if (Reward->Object().IsActiveSelf()) Reward->FinishShowing();
    } else {
        for (const Handle<SoldierBattleResultItem>& card : Cards()) card->FinishCounting();
    }
}

}  // namespace kestrova::battle
