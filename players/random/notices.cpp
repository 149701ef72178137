// Checks during touches and in each frame for faults that a player would notice.
#include "configuration/game_config_provider.h"
#include "foundation/number_separators.h"
#include "players/random/player.h"
#include "shop/chests/popup_chest_reward.h"
#include "ui/controls/ui_event_button.h"
#include "ui/popups/popup_manager.h"

#include <cmath>
#include <csignal>
#include <unistd.h>

namespace kestrova::random_player {

bool Player::IsInSight(const std::string& number) const {
    return std::ranges::any_of(inSight_, [&](const std::string& text) {
        const std::size_t at = text.find(number);
        const std::size_t end = at + number.size();
        return at != text.npos && (at == 0 || !std::isdigit(text[at - 1])) &&
               (end == text.size() || !std::isdigit(text[end]));
    });
}

/// Prolonging a subscription costs less, so the price of the next tap differs.
static bool IsRenewal(const std::string& price) {
    return std::ranges::any_of(GameConfigProvider().GetVipSubscriptionConfigs(), [&](const auto& each) {
        return price == std::to_string(each.RegularPrice.Real) + " gold";
    });
}

void Player::Tap(glm::vec2 place, int times, double pause) {
    const std::string before = bought_;
    const bool hadSentAway = std::ranges::any_of(lost_, &Loss::IsForGood);
    Touch(
        [&] {
            for (int i = 0; i < times; ++i) Hand.Tap(ToWindowPixels(place));
        },
        pause);
    constexpr float thumb = 40;  // units by which a thumb misses its last place
    const bool isAgain = glm::distance(place, lastPlace_) < thumb;
    if (isAgain && !before.empty() && !bought_.empty() && before != bought_ && !IsRenewal(before))
        complain_("a second tap on the same place, " + touchedLast_ + ", bought something else: " + before +
                  ", then " + bought_);
    if (isAgain && !hadSentAway && !hasCausedFault_ && std::ranges::any_of(lost_, &Loss::IsForGood))
        complain_("a second tap on the same place sent away what the first had only asked about: " +
                  touchedLast_);
    lastPlace_ = place;
}

void Player::Touch(const std::function<void()>& gesture, double pause) {
    bought_.clear();
    lost_.clear();
    if (isInHurry_) return gesture();  // the effects are checked with the next touch
    inSight_.clear();
    for (const auto& label : Game.FindAll<Label>())
        if (Screen.Screen().Contains(glm::vec2(label->Object().World().Position))) {
            std::string text = label->Text;
            const auto [thousands, decimals] = CurrentNumberSeparators();
            for (std::size_t at; (at = text.find(thousands)) != text.npos;) text.erase(at, thousands.size());
            std::ranges::replace(text, decimals.front(), '.');
            inSight_.insert(text);
        }
    Losses losses;
    // Buying another chest also collects the contents of the open one, so the difference is not the price.
    const bool takesMore =
        ui::PopupManager::Instance() && ui::PopupManager::IsPopupActive<shop::PopupChestReward>();
    isTouching_ = true;
    gesture();
    Pass(pause);
    isTouching_ = false;
    lost_ = losses.All();
    if (takesMore) return;
    for (const Loss& each : lost_)
        if (!each.IsForGood())
            CheckPrice(std::to_string(each.Count), each.What, Format(" ({0} before)", each.Before));
}

/// A touch that hits no visible button must not cost anything.
void Player::TouchWithoutCost(const std::function<void()>& gesture) {
    Touch(gesture);
    if (!hasCausedFault_ && !lost_.empty())
        complain_(Format("{0} {1} lost without a tap that meant it: {2}", lost_[0].Count, lost_[0].What,
                         touchedLast_));
}

void Player::CheckPrice(const std::string& price, const std::string& what, const std::string& had) {
    const std::string bought = price + " " + what;
    // Repeated taps buy further levels, each with a price of its own.
    const bool isEarned = what == "cash" || what == "stars";
    // Earlier orders may be paid during this touch, and after a lost answer the payment cannot be assigned to a touch.
    if (!isEarned && bought_.empty() && !hasCausedFault_) bought_ = bought;
    // The price to end a timer falls while the time passes.
    const bool isFalling = what == "gold" && IsInSight(std::to_string(std::stoi(price) + 1));
    if (!hasCausedFault_ && !IsInSight(price) && !isFalling)
        complain_("no price in sight: " + bought + had + " by touching " + touchedLast_);
}

/// A swipe or pinch must click no button, and must not lead to a place without a way back.
void Player::SlideWithoutClicks(const std::function<void()>& gesture) {
    Connection clicks;
    const auto listen = [&](const auto& buttons) {
        for (const auto& each : buttons)
            clicks += each->Click.Connect([this, name = each->Object().Path()] {
                complain_(Format("{0} clicked by a finger that slid", name));
            });
    };
    listen(Game.FindAll<Button>());
    listen(Game.FindAll<ui::UITransparentEventButton>());
    Touch(gesture);
    clicks = {};
    CheckForWayOn();
}

/// Complains if neither a button nor the back key works after some seconds. The back key may open the question whether
/// to quit; pressing it again closes that.
void Player::CheckForWayOn() {
    const auto isLost = [this] {
        return !hasLeft_ && !hasCausedFault_ && !IsTutorialActive() &&
               std::ranges::none_of(Reachable(), &Thing::IsWidget);
    };
    for (int i = 0; i < 5 && isLost(); ++i) Pass(2);
    for (int i = 0; i < 2 && isLost(); ++i) {
        PressBack();
        Pass(1);
        PressBack();
        Pass(1);
    }
    if (isLost()) complain_("neither a button nor the back key leads on in " + Game.SceneName());
}

/// True for errors that this player's own faults have caused: unreadable answers and the refusals that follow.
bool Player::IsOwnFault(std::string_view message, bool isRefusal) const {
    const auto says = [&](std::string_view words) { return message.find(words) != message.npos; };
    if (says("No answer from")) return true;  // the player has cut the connection
    // After a kill, the game repeats requests that the server has already carried out.
    if (isRefusal && (says("PaymentTransactionExists") || says("waits in another battle"))) return true;
    // An opponent, boss or recruit may leave while his screen is open.
    if (isRefusal && (says("OpponentNotFound") || says("BossNotFound") || says("Nobody stands there")))
        return true;
    // If the answer to a registration was lost, the player is registered all the same.
    return hasCausedFault_ && (isRefusal || says("deserializing data") || says("DeviceAlreadyExist"));
}

/// Runs in each frame.
void Player::CheckFrame() {
    constexpr double longestWait = 90;
    const double now = GameClock().RealNow;
    clock_.Now = clock_.Now + TimeSpan::FromSeconds(GameClock().RealDelta);
    if (killTime_ > 0 && now >= killTime_) kill(getpid(), SIGKILL);
    if (backKeyTime_ > 0 && now >= backKeyTime_) {
        backKeyTime_ = 0;
        PressBack();
    }
    if (Http->Delay > 0)
        // Varies the delay, so that answers overtake each other.
        Http->Delay = slowest - std::fmod(now * 10, slowest);
    const auto spinner = ui::ProgressHUD::Instance();
    const auto loading = ui::LoadingScreen::Instance();
    const bool waits = (spinner && spinner->IsInputBlocked()) || (loading && loading->IsVisible());
    if (!waits || Http->IsCutOff || Http->Delay > 0) lastFreeTime_ = now;
    if (now - lastFreeTime_ > longestWait) complain_("an endless wait in " + DescribePlace());
}

}  // namespace kestrova::random_player
