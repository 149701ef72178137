#include "local_server/login.h"

#include "configuration/document/client_config.h"
#include "foundation/json/json.h"
#include "local_server/progress.h"
#include "local_server/settle.h"
#include "local_server/signature.h"

namespace kestrova::local_server {

using namespace networking;

void CheckSignature(const Visit& visit, const std::string& data, const std::string& signature,
                    ApiErrorCode refusal) {
    const std::string& key = visit.Realm.Options.PublicKey;
    if (!key.empty() && !IsSignedBy(key, data, signature)) throw Refusal(refusal);
}

/// Whether the shop sells this pack in the given month, from 1 to 12.
static bool IsInSeason(const configuration::InAppPurchase& purchase, int month) {
    using enum configuration::InAppPurchaseContentType;
    constexpr int february = 2, may = 5, december = 12;
    if (purchase.ContentType == XmasPack) return month == december;
    return purchase.ContentType != SpringPack || (month >= february && month <= may);
}

/// The game's rules for a client; null if it has those of this month. They lack the packs of other seasons. The server
/// still knows these packs, as a payment can arrive after the season.
static Ref<configuration::ClientConfig> RulesFor(const Call& call, const std::string& heldVersion) {
    const int month = call.Now.Split().Month;
    const configuration::ClientConfig& document = *call.Visit.Realm.Document;
    const std::string version = Format("{0}-{1}", document.Version, month);
    if (heldVersion == version) return {};
    const auto rules = New(document);
    rules->Version = version;
    std::erase_if(rules->Purchases, [month](const auto& each) { return !IsInSeason(each, month); });
    return rules;
}

void FillLoginAnswer(Call& call, const LoginRequestDTO& request, RegistrationResponseDTO& answer) {
    // Supply runs and bosses are always sent: if the answer to a victory was lost, the client still has the won
    // mission.
    call.Profile.Held = {.Campaign = request.CampaignMissionsVersion,
                         .Ladder = request.LadderMissionVersion,
                         .VipCampaign = request.VipCampaignMissionVersion,
                         .DailyBoss = request.DailyBossMissionsVersion};
    Realm& realm = call.Visit.Realm;
    RenewFarm(call);
    answer.Player = call.MakePlayerAnswer();
    answer.Player->AuthToken = realm.Storage.OpenSession(call.Player.Id, call.Visit.Now);
    answer.Config = RulesFor(call, request.ClientConfigVersion);
    answer.ServerName = serverName;
    call.Visit.HasNewOffers = call.Profile.HasNewOffers;
}

LoginResponseDTO LogIn(Visit& visit, const LoginRequestDTO& request, const std::string& player) {
    auto stored = visit.Realm.Profiles.Open(player);
    if (!stored) throw Refusal(ApiErrorCode::PlayerNotFound);
    const ServerProfile& profile = stored->Profile;
    Call call(visit, stored->Profile);
    constexpr TimeSpan away = TimeSpan::Hours(4);
    const bool wasAway = call.Now - profile.SettledAt > away;
    CollectUnclaimedPlayTime(call);
    call.Profile.TrackedAt = call.Now;  // the time before a login isn't play time
    CollectUnclaimedChests(call);
    Settle(call);
    RenewLadders(call);
    if (wasAway) {
        SimulateAttackOnBase(call, away);  // only at a login, whose answer has the new rating
        ReceiveThanks(call);
    }
    LoginResponseDTO answer;
    answer.AttackedNotifications = int(profile.Reports.size()) - profile.SeenReports;
    answer.InboxNotifications = CountMessages(call);
    answer.SocialInboxNotifications = CountSocialMessages(call);
    FillLoginAnswer(call, request, answer);
    visit.Realm.Profiles.Save(std::move(*stored));
    return answer;
}

}  // namespace kestrova::local_server
