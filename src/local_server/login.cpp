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
    answer.Player->AuthToken =
        realm.Storage.OpenSession(call.Player.Id, realm.Document->Version, call.Visit.Now);
    if (request.ClientConfigVersion != realm.Document->Version) answer.Config = realm.Document;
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
    UpdateOffers(call);  // only at a login, whose answer has the new contents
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
