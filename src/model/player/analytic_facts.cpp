#include "model/player/analytic_facts.h"

#include "configuration/document/game_config.h"
#include "configuration/game_config_provider.h"
#include "foundation/server_time.h"
#include "foundation/text_utils.h"
#include "model/player/player.h"

namespace kestrova::model {
namespace {

std::string Text(int number) { return std::to_string(number); }
std::string OrUnknown(const std::string& text) { return text.empty() ? "N/A" : text; }
int DaysSince(DateTime date) { return int((UtcNow() - date).TotalDays()); }

std::string GetRegistrationDate(const Player& player) {
    const DateTime::Parts date = player.Profile().RegistrationDate.Split();
    return Format("{0:00}/{1:00}/{2} {3:00}:{4:00}:{5:00}", date.Month, date.Day, date.Year, date.Hour,
                  date.Minute, date.Second);
}
int GetPremiumDays(const Player& player) {
    const VipSubscription& vip = player.VipSubscription();
    return vip.IsActive() ? int((vip.ExpirationDate() - ServerTime::UtcNow()).TotalDays()) : 0;
}
std::string GetSocialNetworks(const Player& player) {
    std::vector<std::string> names;
    for (const auto network : player.SocialConnections.GetConnectedNetworksSorted())
        names.push_back(ToLower(EnumName(network)));
    std::ranges::sort(names);
    return Join(names, "/");
}
/// The range in US dollars that contains the player's average payment for a purchase.
std::string GetIAPGroup(const Player& player) {
    const double average =
        player.HasPurchases() ? player.Profile().IAPTotalUSD.ToDouble() / player.Profile().IAPCount : 0;
    if (average < 0.01) return "0";
    if (average < 4.99) return "0.01-4.98";
    if (average < 9.99) return "4.99-9.98";
    if (average < 49.99) return "9.99-49.98";
    return average < 100 ? "49.99-99.99" : "100+";
}

void AddPerson(AnalyticLogger::Parameters& all, const Player& player) {
    const PlayerProfileData& profile = player.Profile();
    all.Add("profileID", OrUnknown(profile.Id));
    all.Add("battles", Text(profile.AttacksCount));
    all.Add("premium_status", Text(GetPremiumDays(player)));
    all.Add("reg_date", GetRegistrationDate(player));
    all.Add("paid_total", ToText(profile.IAPTotalUSD));
    all.Add("payer", kestrova::ToText(player.HasPurchases()));
    all.Add("rank", EnumName(player.Rank()));
    all.Add("social", GetSocialNetworks(player));
    all.Add("max_trooper_level", player.Army.GetMaxSoldierLevel());
    all.Add("max_trooper_training_level", player.Army.GetMaxSoldierTrainingsCount());
    all.Add("TroopersCount", Text(int(player.Army.Soldiers().size())));
    all.Add("GroupID", profile.Group);
    all.Add("PlayerID", OrUnknown(player.Name.Value()));
    all.Add("PlayerRating", Text(ClosestLower(profile.GameRating, 100)));
    all.Add("IAP_avg_rate", GetIAPGroup(player));
    all.Add("IAP_count", Text(profile.IAPCount));
}

void AddTime(AnalyticLogger::Parameters& all, const Player& player) {
    const int days = DaysSince(player.Profile().RegistrationDate);
    all.Add("DaysPassed", Text(days));
    all.Add("WeeksPassed", Text(days / 7));
    const int project = DaysSince(GameConfigProvider().GameConfig().ProjectLaunchDate);
    all.Add("Timestamp_days", Text(project));
    all.Add("Timestamp_weeks", Text(project / 7));
    all.Add("Timestamp_months", Text(project / 30));
}

AnalyticLogger::Parameters MakeParameters(const Player& player) {
    AnalyticLogger::Parameters all;
    if (!player.IsLoggedIn()) return all;
    AddPerson(all, player);
    AddTime(all, player);
    all.Add("CampaignMissionsPassed",
            Text(player.Campaign.IsInitialized() ? player.Campaign.CurrentMissionIndex() : 0));
    all.Add("ApplicationType", "Default");
    all.Add("TrainingSpaceLevel", Text(player.MilitaryBase.LevelOf(RoomImprovementName::TrainingSpace)));
    all.Add("StrongBoxLevel", Text(player.MilitaryBase.LevelOf(RoomImprovementName::StrongBox)));
    all.Add("FB connected",
            kestrova::ToText(player.SocialConnections.IsConnected(SocialNetworkName::Facebook)));
    all.Add("MultiplierValue", kestrova::ToText(player.RevenueMultiplier.GoldMultiplierValue()));
    return all;
}

AnalyticLogger::Parameters MakeProfile(const Player& player) {
    AnalyticLogger::Parameters all;
    if (!player.IsLoggedIn()) return all;
    const PlayerProfileData& profile = player.Profile();
    all.Add("paid_total", profile.IAPTotalUSD.ToDouble());
    all.Add("battles", profile.AttacksCount);
    all.Add("troopers_count", int(player.Army.Soldiers().size()));
    all.Add("hard_currency_balance", player.Resources.Money().Real);
    all.Add("soft_currency_balance", player.Resources.Money().Virtual);
    all.Add("profileID", OrUnknown(profile.Id));
    all.Add("premium_status", GetPremiumDays(player));
    all.Add("reg_date", GetRegistrationDate(player));
    all.Add("payer", player.HasPurchases());
    all.Add("rank", EnumName(player.Rank()));
    all.Add("social", GetSocialNetworks(player));
    all.Add("max_trooper_level", player.Army.GetMaxSoldierLevel());
    all.Add("max_trooper_training_level", player.Army.GetMaxSoldierTrainingsCount());
    return all;
}

}  // namespace

AnalyticLogger::PlayerFacts MakeAnalyticFacts(const Player& player) {
    return {.Parameters = [&player] { return MakeParameters(player); },
            .Profile = [&player] { return MakeProfile(player); }};
}

}  // namespace kestrova::model
