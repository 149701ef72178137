#include "model/player/player.h"

#include "analytics/analytic_events.h"
#include "configuration/document/tutorial_config.h"
#include "configuration/game_config_provider.h"
#include "foundation/constants.h"
#include "foundation/logger.h"
#include "foundation/server_time.h"
#include "model/army/army_news.h"
#include "model/ask.h"
#include "model/game_context.h"
#include "model/missions/battles_history.h"
#include "model/player/analytic_facts.h"
#include "model/player/authorized_player_prefs.h"
#include "networking/component_container.h"
#include "networking/components/army_component.h"
#include "networking/components/base_component.h"
#include "networking/components/player_component.h"
#include "networking/components/shop_component.h"
#include "networking/components/social_connection_component.h"
#include "platform/platform.h"

#include <algorithm>

namespace kestrova::model {

namespace net = networking;

Player::Player(const PlayerServices& around)
    : Authorization(around.Authorization),
      Name(Resources, around.Components.Get<net::PlayerComponent>()),
      AdRewards(*this, around.Components.Get<net::AdWatchingRewardComponent>()),
      MilitaryBase(*this, around.Components.Get<net::MilitaryBaseComponent>()),
      Army(*this, around.Components.Get<net::ArmyComponent>(),
           around.Components.Get<net::SoldierComponent>()),
      StrongBox(around.Components.Get<net::MilitaryBaseComponent>(), Resources, MilitaryBase),
      RecruitmentField(*this, around.Components.Get<net::RecruitmentFieldComponent>()),
      Campaign(*this, around.MissionStorages.CampaignSummaryStorage,
               around.Components.Get<net::CampaignComponent>()),
      Farm(*this, around.MissionStorages.FarmSummaryStorage, around.Components.Get<net::FarmComponent>()),
      Bosses(*this, around.MissionStorages.BossesSummaryStorage, around.Components.Get<net::BossComponent>()),
      Ladder(*this, around.MissionStorages.LadderSummaryStorage,
             around.Components.Get<net::LadderComponent>()),
      DailyBossProgress(*this, around.MissionStorages.DailyBossSummaryStorage,
                        around.Components.Get<net::DailyBossComponent>()),
      VipCampaignChain(*this, around.MissionStorages.VipCampaignSummaryStorage,
                       around.Components.Get<net::VipCampaignComponent>()),
      Arena(*this, around.Components.Get<net::ArenaComponent>()),
      Workbench(*this, around.Components.Get<net::ChestComponent>()),
      ChestProgress(around.Components.Get<net::ChestComponent>(), Resources, Inventory),
      SocialConnections(Resources, around.Components.Get<net::SocialConnectionComponent>()),
      Inbox(*this, around.Components.Get<net::PlayerComponent>()),
      Offers(around.Components.Get<net::PlayerComponent>()),
      IngameTimeTracking(*this, around.Metronome, around.Components.Get<net::IngameTimeTrackingComponent>()),
      BattleVipReward(*this),
      component_(around.Components.Get<net::PlayerComponent>()),
      serverName_(around.ServerName) {
    AuthorizedPlayerPrefs::SetPlayer("");
    AnalyticLogger::SetPlayerFacts(MakeAnalyticFacts(*this));
    ListenToAuthorization();
}
Player::~Player() {
    AnalyticLogger::SetPlayerFacts({});
    AuthorizedPlayerPrefs::SetPlayer(std::nullopt);
}

void Player::ListenToAuthorization() {
    authorization_ += Authorization.LoginSucceeded.Connect([this](const LoginSucceededEventArgs& login) {
        Inbox.SetInboxMessagesCount(login.InboxNotifications, login.SocialInboxNotifications);
        isLoggedIn_ = true;
        Update(*login.ProfileData);
    });
    authorization_ += Authorization.RegistrationSucceeded.Connect(
        [this](const RegistrationSucceededEventArgs& registration) {
            isLoggedIn_ = true;
            Inbox.SetInboxMessagesCount(0, 0);
            Update(*registration.ProfileData);
        });
    authorization_ += Authorization.LoginFailed.Connect([this] { isLoggedIn_ = false; });
    authorization_ += Authorization.RegistrationFailed.Connect([this] { isLoggedIn_ = false; });
}

PlayerRank Player::Rank() const { return GameConfigProvider().GetPlayerRank(GameRating()); }

Runnables Player::GetRunnables() const {
    Runnables all;
    const auto add = [&all](const Runnables& more) { all.insert(all.end(), more.begin(), more.end()); };
    for (const auto& soldier : Army.Soldiers()) add(soldier->GetRunnables());
    add(RecruitmentField.GetRunnables());
    add(Farm.GetRunnables());
    add(Bosses.GetRunnables());
    add(DailyBossProgress.GetRunnables());
    add(Ladder.GetRunnables());
    add(Arena.GetRunnables());
    add(Army.GetRunnables());
    add({vipSubscription_});
    add(Offers.GetRunnables());
    add(IngameTimeTracking.GetRunnables());
    return all;
}

BattleLauncher* Player::FindLauncher(BattleType type) {
    switch (type) {
        case BattleType::Simple: return &Arena;
        case BattleType::CampaignMission: return &Campaign;
        case BattleType::FarmMission: return &Farm;
        case BattleType::BossMission: return &Bosses;
        case BattleType::LadderMission: return &Ladder;
        case BattleType::VipCampaignMission: return &VipCampaignChain;
        case BattleType::DailyBossMission: return &DailyBossProgress;
        case BattleType::Revenge: return GameContext::Find<BattlesHistory>();
        default: return nullptr;
    }
}

bool Player::SetProfile(const PlayerProfileData& profile) {
    const bool isAnotherPlayer = isFirstProfile_ || profile.Id != profile_.Id;
    isFirstProfile_ = false;
    profile_ = profile;
    // Remove the data for which Player has separate members, such as Army. These members stay up to date, the profile
    // does not.
    profile_.ArmyData = {};
    profile_.TrainingFieldData = {};
    profile_.Offers = {};
    profile_.VipCampaignProgressData = {};
    battleChanges_.ApplyTo(profile_.BattlePreparingStateData);
    AuthorizedPlayerPrefs::SetPlayer(profile.Id);
    if (isAnotherPlayer)
        Logger::Log(Format("ProfileChanged Player.Id: {0}, ServerName: {1}", profile.Id, serverName_()),
                    DebugGroup::DEVICE_IDENTITY);
    return isAnotherPlayer;
}

void Player::Update(const PlayerProfileData& profile) {
    isConsistent_ = false;
    const bool isAnotherPlayer = SetProfile(profile);
    Resources.SetResources({.Money = profile.Money,
                            .SkillPoints = profile.SkillPoints,
                            .SoldierExperience = profile.SoldierExperience});
    RevenueMultiplier.SetData(profile.GoldMultiplier);
    Name.Update(profile.Name, profile.RenamesCount);
    GameRatingUpdated.Raise();
    UpdateTutorials(profile, isAnotherPlayer);
    RecruitmentField.InitializeTrainingField(profile.TrainingFieldData);
    SetVipSubscription(profile.VipSubscriptionData);
    MilitaryBase.Update(profile.MilitaryBaseData);
    StrongBox.UpdateCollectTime(profile.StrongBoxLastCollect);
    SocialConnections.Update(profile.SocialConnectionsData);
    Army.UpdateArmyAndArsenalData(profile.ArmyData, isAnotherPlayer);
    Campaign.UpdateData(profile.CampaignProgressData);
    Farm.UpdateData(profile.FarmProgressData);
    Arena.UpdateData(profile.RaidProgressData);
    Bosses.UpdateData(profile.BossProgressData);
    DailyBossProgress.UpdateData(profile.DailyBossProgressData);
    SupplyPacks.UpdateData(profile.SupplyPackProgressData);
    VipCampaignChain.UpdateData(profile.VipCampaignProgressData);
    AdRewards.Update(profile.AdRewards);
    Inventory.UpdateData(profile.Inventory);
    ChestProgress.UpdateData(profile.ChestProvidersData);
    IngameTimeTracking.Initialize(profile.IngameTimeProgressData);
    Offers.Update(profile.Offers);
    isConsistent_ = true;
    Updated.Raise();
}

void Player::SetPendingBattle(BattlePreparingState state) {
    profile_.BattlePreparingStateData = std::move(state);
}
void Player::ClearCurrentMissionData(const Pending& order) {
    battleChanges_.Apply(profile_.BattlePreparingStateData, order,
                         [](BattlePreparingState& battle) { battle = nullptr; });
}
void Player::SetInAppStats(const PurchaseConfirmedEventArgs& purchase) {
    profile_.IAPCount = purchase.IAPCount;
    profile_.IAPTotalUSD = purchase.IAPTotalUSD;
    profile_.IsStartedPackPurchased = purchase.IsStarterPackPurchased;
    profile_.IsSupplyPackAustriaPurchased = purchase.IsSupplyPackAustriaPurchased;
}

void Player::UpdateTutorials(const PlayerProfileData& profile, bool isAnotherPlayer) {
    const auto& parts = profile.TutorialProgress;
    // If the list is shorter than before, the server sent it before it knew of the last completed lesson: ignore it.
    const bool isOlder = parts && !isAnotherPlayer && parts->size() < tutorialProgress_.size();
    if (!isOlder) tutorialProgress_ = parts.value_or(std::vector<std::string>());
    contextTutorialProgress_ = profile.ContextTutorialProgress;
    lessonChanges_.ApplyTo(contextTutorialProgress_);
}
static std::vector<std::string> Without(std::vector<std::string> parts,
                                        const std::vector<std::string>& done) {
    std::erase_if(parts,
                  [&](const std::string& part) { return std::ranges::find(done, part) != done.end(); });
    return parts;
}
std::vector<std::string> Player::GetTutorialPartsLeft() const {
    const GameConfigProvider rules;
    std::vector<std::string> left = GameConfigProvider::GetTutorialParts(rules.GetTutorialConfig());
    std::erase_if(left, [this](const std::string& part) { return !IsTutorialPartLeft(part); });
    return left;
}
bool Player::IsTutorialPartLeft(std::string_view part) const {
    const GameConfigProvider rules;
    const auto& all = rules.GetTutorialConfig();
    const auto lesson = std::ranges::find(all, part, &configuration::TutorialPartConfig::Name);
    return lesson != all.end() && lesson->IsActive &&
           std::ranges::find(tutorialProgress_, part) == tutorialProgress_.end();
}
std::vector<std::string> Player::GetContextTutorialPartsLeft() const {
    return Without(GameConfigProvider::GetTutorialParts(GameConfigProvider().GetContextTutorialConfig()),
                   contextTutorialProgress_);
}
void Player::CompleteTutorialPart(const std::string& part) {
    tutorialProgress_.push_back(part);
    Ask(answers_, component_.UpdateTutorialProgress(part),
        [this](const net::EventArgs&) { TutrialProgressUpdated.Raise(); });
}
void Player::CompleteContextTutorialPart(const std::string& part) {
    lessonChanges_.Apply(contextTutorialProgress_, Ask(component_.UpdateContextTutorialProgress(part)),
                         [part](std::vector<std::string>& parts) { parts.push_back(part); });
}

void Player::ResetGameProgress() {
    Ask(answers_, component_.ResetGameProgress(),
        [this](const net::EventArgs&) { ResetGameProgress_Succeeded(); });
}
void Player::ResetGameProgress_Succeeded() {
    tutorialProgress_.clear();
    contextTutorialProgress_.clear();
    for (const char* key :
         {Constants::PlayerPrefsKeys::ARSENAL_NEW_SKILLS,
          Constants::PlayerPrefsKeys::IS_VIP_CAMPAIGN_OPTIONAL_REWARD_HIDDEN, ArmyNews::SeenGradesKey})
        Platform::Get().Preferences->DeleteKey(AuthorizedPlayerPrefs::Key(key));
    ProgressReset.Raise();
}
void Player::DeclineGameProgressReset() { component_.DeclineGameProgressReset()->Send(); }
void Player::AcceptGDPR() {
    Ask(answers_, component_.AcceptGDPR(), [this](const net::EventArgs&) { profile_.IsGDPRAccepted = true; });
}

void Player::SetVipSubscription(std::optional<VipSubscriptionData> data) {
    subscriptionChanges_.ApplyTo(data);
    vipSubscription_ =
        data ? std::make_shared<model::VipSubscription>(*data) : std::make_shared<model::VipSubscription>();
    expired_ = vipSubscription_->Expired.Connect([this] { VipSubscription_Expired(); });
}
void Player::ChangeVipSubscription(const std::optional<VipSubscriptionData>& data, bool isReward) {
    SetVipSubscription(data);
    VipSubscriptionChanged.Raise({.IsRewardVip = isReward});
}
void Player::UpdateVipSubscription(const std::optional<VipSubscriptionData>& data) {
    ChangeVipSubscription(data, false);
}
void Player::SetAndUpdateVipSubscriptionFromReward(const VipSubscriptionData& data, const Pending& order) {
    subscriptionChanges_.ReapplyUntil(order, [data](std::optional<VipSubscriptionData>& told) {
        if (!told || told->Timer->RemainingTime() < data.Timer->RemainingTime()) told = data;
    });
    ChangeVipSubscription(data, true);
}
void Player::SetAndUpdateVipSubscriptionFromReward(const std::string& subscriptionId, const Pending& order) {
    const TimeSpan left = VipSubscription().IsActive() ? VipSubscription().TimeRemaining() : TimeSpan();
    const auto timer = New<QuickTimer>();
    timer->Start(ServerTime::GetClientRemainingTime(
        GameConfigProvider().GetVipSudscriptionDuration(subscriptionId) + left));
    SetAndUpdateVipSubscriptionFromReward(VipSubscriptionData{.Id = subscriptionId, .Timer = timer}, order);
}
void Player::VipSubscription_Expired() {
    Ask(answers_, component_.SynchronizeVipSubscription(), [this](const VipSubscriptionEventArgs& answer) {
        Resources.SetMoney(answer.Money);
        UpdateVipSubscription(answer.VipSubscriptionData);
    });
}
bool Player::AddVipSubscription(const std::string& subscriptionId) {
    return bool(Ask(answers_, component_.AddVipSubscription(subscriptionId),
                    [this](const VipSubscriptionEventArgs& answer) {
                        using namespace AnalyticLogger;
                        const int spent = (Resources.Money() - answer.Money).Real;
                        LogCoinsSpent(CoinsSpentReason::VipPurchase, spent);
                        if (answer.VipSubscriptionData)
                            LogHardCurrency(
                                GetVipSubscriptionItemIdBySubscriptionId(answer.VipSubscriptionData->Id),
                                -spent, CurrencySourceCategory::VipPurchase, Screen::ShopPowerups);
                        Resources.SetMoney(answer.Money);
                        UpdateVipSubscription(answer.VipSubscriptionData);
                    }));
}

Player& ThePlayer() { return GameContext::Get<Player>(); }

}  // namespace kestrova::model
