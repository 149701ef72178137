#include "configuration/document/tutorial_config.h"
#include "foundation/game/chest_qualities.h"
#include "foundation/languages.h"
#include "local_server/army.h"
#include "local_server/endpoint.h"
#include "local_server/new_player.h"

namespace kestrova::local_server {

using namespace networking;

namespace {

void AcceptDataProtection(Call& call) { call.Player.IsGDPRAccepted = true; }
void SetLanguage(Call& call, std::string language) {
    if (std::ranges::count(Languages, language) == 0) throw ArgumentError("The game does not speak it.");
    call.Profile.Language = language;
}
void DeclineReset(Call& call) { call.Player.ShouldBeAskedForReset = false; }

/// Whether this chest is a pack that is sold for real money only.
bool IsPack(ChestQuality chest) {
    using enum ChestQuality;
    constexpr std::array packs = {StarterPack, OfficerPack,       XmasPack,
                                  SpringPack,  SupplyPackAustria, LegendaryPack};
    return std::ranges::count(packs, chest) > 0;
}

/// Starts the player's game from the beginning. He keeps his name, social connections, gold multiplier and arsenal
/// annex, and the packs that he has bought but not received or opened. Bought gold and soldiers are lost.
void Reset(Call& call) {
    const ServerProfile before = call.Profile;
    const PlayerDTO& old = *before.Player;
    call.Profile = MakePlayer(call.Visit, old.Id, old.Name, old.Country);
    call.Profile.SocialFriends = before.SocialFriends;
    call.Profile.RelinksCount = before.RelinksCount;
    call.Profile.Language = before.Language;
    PlayerDTO& player = *call.Profile.Player;
    player.RegistrationDate = old.RegistrationDate;
    player.RenamesCount = old.RenamesCount;
    player.SocialConnections = old.SocialConnections;
    player.IAPCount = old.IAPCount;
    player.IAPTotalUSD = old.IAPTotalUSD;
    player.GoldMultiplier = old.GoldMultiplier;
    player.IsGDPRAccepted = old.IsGDPRAccepted;
    // Bought supply packs: the parts that are still to come, and those in the inbox.
    player.SupplyPackProgress = old.SupplyPackProgress;
    call.Profile.SupplyPartsSent = before.SupplyPartsSent;
    call.Profile.Draws += before.Draws;  // new messages must not reuse old ids
    for (const Ref<NotificationDTO>& each : before.Inbox)
        if (each.As<SupplyPackPartNotificationDTO>()) call.Profile.Inbox.push_back(each);
    for (const Ref<InventorySlotItemDTO>& each : old.Inventory->SlotItems)  // packs that are not opened yet
        if (const auto chests = each.As<ChestSlotItemDTO>(); chests && IsPack(chests->ChestQuality))
            for (int count = chests->ItemsCount; count > 0; --count)
                AddChest(*player.Inventory, chests->ChestQuality);
    if (Call anew(call.Visit, call.Profile); old.Army->IsArsenalExtraSlotsUnlocked)
        UnlockArsenalExtraSlots(anew);
}

void Complete(std::vector<std::string>& progress, const std::vector<configuration::TutorialPartConfig>& parts,
              const std::string& part, ApiErrorCode refusal) {
    if (std::ranges::find(parts, part, &configuration::TutorialPartConfig::Name) == parts.end())
        throw Refusal(refusal);
    if (std::ranges::count(progress, part) == 0) progress.push_back(part);
}
void CompleteLesson(Call& call, std::string part) {
    if (!call.Player.TutorialProgress) call.Player.TutorialProgress.emplace();
    Complete(*call.Player.TutorialProgress, call.Rules.GetTutorialConfig(), part,
             ApiErrorCode::CannotUpdateTutorialProgress);
}
void CompleteContextLesson(Call& call, std::string part) {
    Complete(call.Player.ContextTutorialProgress, call.Rules.GetContextTutorialConfig(), part,
             ApiErrorCode::CannotUpdateContextTutorialProgress);
}

/// Checks a new name. Returns it without surplus spaces, which may remain where the player has deleted a word.
ValidateNameResult ValidateName(Call&, const std::string& name) {
    std::string tidy;
    for (const char each : name)
        if (each != ' ' || !(tidy.empty() || tidy.ends_with(' '))) tidy += each;
    if (tidy.ends_with(' ')) tidy.pop_back();
    return {.IsValid = IsValidArmyName(name), .ResultName = IsValidArmyName(tidy) ? tidy : ""};
}

RenameResponseDTO Rename(Call& call, const std::string& name) {
    if (!IsValidArmyName(name)) throw Refusal(ApiErrorCode::CannotRename);
    call.Pay(call.Rules.GetPlayerRenamePrice(call.Player.RenamesCount + 1));
    ++call.Player.RenamesCount;
    call.Player.Name = name;
    auto answer = call.AnswerWithBalance<RenameResponseDTO>();
    answer.ChangedName = name;
    return answer;
}

const EndpointTable table = {
    Row("POST", "/api/players/acceptgdpr", AcceptDataProtection),
    Row("PUT", "/api/players/setlanguage/{language}", SetLanguage),
    Row("POST", "/api/players/reset", Reset),
    Row("POST", "/api/players/resetProposal/decline", DeclineReset),
    Row("PUT", "/api/players/tutorial/updateprogress/{part}", CompleteLesson),
    Row("PUT", "/api/players/contexttutorial/updateprogress/{part}", CompleteContextLesson),
    Row("POST", "/api/players/validatename", ValidateName),
    Row("PUT", "/api/players/rename", Rename),
};

}  // namespace

}  // namespace kestrova::local_server
