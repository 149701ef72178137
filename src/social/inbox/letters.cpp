#include "social/inbox/letters.h"

#include "configuration/game_config_provider.h"
#include "foundation/asset_names.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "social/friends/connecting.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/dialogs.h"
#include "ui/show/hints.h"
#include "ui/show/missions.h"
#include "ui/show/places.h"
#include "ui/show/rewards.h"
#include "ui/text/loc.h"
#include "ui/text/time_format.h"

#include <regex>

namespace kestrova::social {

using ui::ListLine, ui::ListRow, ui::Loc::GetTranslation, ui::Loc::GetFormattedTranslation;

namespace {

constexpr int snippetLength = 110;  // characters, about two lines

/// The beginning of a letter. Tags for colours and links are removed, since the end of the snippet could cut them in
/// two.
std::string SnippetOf(const std::string& text) {
    static const std::regex tags(R"(\[(?:/?b|/url|url=[^\]]*|-|[0-9A-Fa-f]{6})\])");
    std::string plain = std::regex_replace(text, tags, "");
    std::ranges::replace(plain, '\n', ' ');
    const std::string beginning = Truncate(plain, snippetLength, "");
    return beginning == plain ? plain : beginning.substr(0, beginning.rfind(' ')) + "…";
}

/// Makes the inbox line for each kind of letter.
class Letters {
public:
    explicit Letters(model::Player& player) : player_(player) {}

    ListLine operator()(const model::LadderResultInboxItemData& ladder) const {
        const std::string name = GetTranslation("Ladder", ladder.LadderName),
                          place = GetFormattedTranslation("Ladder", "LadderPlace", ladder.LadderPosition);
        return {.Icon = "Icon" + ladder.LadderName,
                .Ground = "league",
                .Title = name,
                .Text = GetFormattedTranslation("Ladder", "LadderDescription",
                                                ui::ToDateText(ladder.LadderFinishedAt)) +
                        "  " + place,
                .Values = {{Constants::Sprites::POPUP_RANK_ICON, std::to_string(ladder.LadderLevel)}},
                .Button = GetTranslation("Social", "InboxShow"),
                .Tapped =
                    [answer = Answering(ladder), ladder](const ListRow&) {
                        ui::ShowLadderResult(ladder.LadderPosition, ladder.LadderAwardedGroupIndex,
                                             ladder.LadderReward, answer);
                    },
                .HasSteelButton = true};
    }
    ListLine operator()(const model::FriendHelpInboxItemData& help) const {
        PlayerReward reward;
        reward.SkillPoints = help.SkillPointsReward;
        ListLine line = MakeCollectLine(
            help, reward, {Constants::Sprites::STAR_ICON, Format("+{0}", help.SkillPointsReward)},
            "FriendHelpRewardCollectedHint");
        const PlayerRank rank = GameConfigProvider().GetPlayerRank(help.FriendGameRating);
        line.Values.insert(line.Values.begin(), {.Icon = EnumName(rank)});
        const auto* const who = player_.SocialConnections.GetSocialUser(help.FriendSocialIdentity);
        line.Avatar = who ? AvatarOf(*who) : "-";
        line.Title = who ? who->FullName() : GetTranslation("Social", "ExFriendDefaultName");
        line.Text = GetTranslation("Social", "FriendHelpText");
        return line;
    }
    ListLine operator()(const model::SupplyPackPartInboxItemData& part) const {
        ListLine line = MakeCollectLine(part, part.PartReward, GoldValue(part.PartReward.Money.Real));
        line.Icon = "AustriaSupplyPack";
        line.Ground = "campaign";
        line.Text = GetFormattedTranslation("Notifications", "SupplyPackDailyRewardNotification",
                                            part.PartNumber, part.PartsCount);
        return line;
    }
    ListLine operator()(const model::TextMessageInboxItemData& text) const {
        const std::string words = ui::Loc::SelectTranslation(text.Texts),
                          link = text.URLs.empty() ? "" : ui::Loc::SelectTranslation(text.URLs);
        if (link.empty()) return MakeReadLine(text, words);
        return MakeReadLine(text, words, [link] { Platform::Get().OpenLink(link); }, "InboxPopupReadButton");
    }
    ListLine operator()(const model::VipCampaignAutoCollectedRewardInboxItemData& letter) const {
        return MakeReadLine(letter,
                            GetTranslation("VipCampaign", "VipCampaignAutoCollectedRewardNotification"));
    }
    ListLine operator()(const model::GirlCharactersUnlockedInboxItemData& letter) const {
        return MakeReadLine(letter, GetTranslation("Notifications", "NewGirlsCharacters"), [] {
            ui::PopupManager::HideActivePopups();
            ui::GoToRecruits();
        });
    }
    ListLine operator()(const model::GrantVipSubscriptionInboxItemData& letter) const {
        // Closes the inbox afterwards, so that the player sees the base's VIP look.
        ListLine line = MakeReadLine(letter, GetTranslation("Notifications", "ServerUpVIPReward"),
                                     &ui::PopupManager::HideActivePopups);
        line.Icon = "VipPlate";
        line.Ground = "vip-campaign";
        return line;
    }
    ListLine operator()(const model::VipCampaignStageUnlockedInboxData& letter) const {
        return {.Icon = "VipCampaign",
                .Ground = "vip-campaign",
                .Text = GetTranslation("VipCampaign", "StageUnlocked"),
                .Button = GetTranslation("VipCampaign", "ToMap"),
                .Tapped =
                    [answer = Answering(letter)](const ListRow&) {
                        ui::ShowCurrentVipCampaignStage([answer] {
                            answer();
                            ui::PopupManager::HideActivePopups();
                        });
                    },
                .HasSteelButton = true};
    }

private:
    /// A function that answers the letter. It returns false if the letter was already answered or the request queue is
    /// full.
    std::function<bool()> Answering(const model::InboxItemData& letter) const {
        return [&inbox = player_.Inbox, id = letter.NotificationId] { return inbox.ApplyAction(id); };
    }

    ListLine MakeCollectLine(const model::InboxItemData& letter, const PlayerReward& reward,
                             ListLine::Value value, const char* hint = nullptr) const {
        return {.Values = {std::move(value)},
                .Button = GetTranslation("Social", "InboxCollect"),
                .Tapped = [answer = Answering(letter), reward, hint](const ListRow& row) {
                    const glm::vec3 from = row.ActionButton->Object().World().Position;
                    if (!answer()) return;
                    Fly(reward, from);
                    if (hint) ui::ShowHint(hint);
                }};
    }
    /// A line whose button opens the whole text in a dialog. The dialog's button answers the letter and then calls
    /// `then`.
    ListLine MakeReadLine(
        const model::InboxItemData& letter, const std::string& text,
        const std::function<void()>& then = [] {}, const char* button = "InboxPopupRogerButton") const {
        const ui::Question question{.Title = GetTranslation("Social", "INBOX"),
                                    .Message = text,
                                    .ButtonText = GetTranslation("Social", button),
                                    .Picture = "Letter"};
        return {.Icon = "Letter",
                .Text = SnippetOf(text),
                .Button = GetTranslation("Social", "InboxRead"),
                .Tapped =
                    [answer = Answering(letter), question, then](const ListRow&) {
                        ui::ShowActionConfirmationDialog(question, [=](ui::DialogResult result) {
                            if (result == ui::DialogResult::Yes && answer()) then();
                        });
                    },
                .HasSteelButton = true};
    }

    model::Player& player_;
};

}  // namespace

void Fly(const PlayerReward& reward, const glm::vec3& from) {
    ui::RewardCollectVisualizationSettings settings;
    for (const PlayerRewardComponent component : GetComponents(reward))
        settings.push_back({.RewardComponent = component, .FxStartPosition = from});
    ui::VisualizeCollect(reward, settings);
}

std::vector<ListLine> GetLetters(model::Player& player) {
    std::vector<ListLine> lines = GetSocialOffers(player);
    int number = 0;
    for (const model::AnyInboxItemData& each : player.Inbox.Messages()) {
        lines.push_back(std::visit(Letters(player), each));
        lines.back().Number = std::to_string(++number);
    }
    return lines;
}

}  // namespace kestrova::social
