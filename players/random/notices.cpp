// What a player notices, while he touches something and in each frame.
#include "configuration/game_config_provider.h"
#include "foundation/number_marks.h"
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

/// Further days of the same subscription cost less.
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
            for (int i = 0; i < times; ++i) Hand.Tap(At(place));
        },
        pause);
    constexpr float thumb = 40;  // it strays so far
    const bool isAgain = glm::distance(place, lastPlace_) < thumb;
    if (isAgain && !before.empty() && !bought_.empty() && before != bought_ && !IsRenewal(before))
        complain_("a second tap on the same place, " + touchedLast_ + ", bought something else: " + before +
                  ", then " + bought_);
    if (isAgain && !hadSentAway && !isSpoilt_ && std::ranges::any_of(lost_, &Loss::IsForGood))
        complain_("a second tap on the same place sent away what the first had only asked about: " +
                  touchedLast_);
    lastPlace_ = place;
}

void Player::Touch(const std::function<void()>& gesture, double pause) {
    bought_.clear();
    lost_.clear();
    if (isInHurry_) return gesture();  // what follows meets the next touch
    inSight_.clear();
    for (const auto& label : Game.FindAll<Label>())
        if (Screen.Screen().Contains(glm::vec2(label->Object().World().Position))) {
            std::string text = label->Text;
            const auto [thousands, decimals] = ShownNumberMarks();
            for (std::size_t at; (at = text.find(thousands)) != text.npos;) text.erase(at, thousands.size());
            std::ranges::replace(text, decimals.front(), '.');
            inSight_.insert(text);
        }
    Losses losses;
    // Whoever buys another chest takes what lay in this one with the same touch.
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

/// By whoever has tapped nothing that he saw.
void Player::TouchIdly(const std::function<void()>& gesture) {
    Touch(gesture);
    if (!isSpoilt_ && !lost_.empty())
        complain_(Format("{0} {1} lost without a tap that meant it: {2}", lost_[0].Count, lost_[0].What,
                         touchedLast_));
}

void Player::CheckPrice(const std::string& price, const std::string& what, const std::string& had) {
    const std::string bought = price + " " + what;
    const bool isEarned = what == "cash" || what == "stars";  // each further level has its price
    // What he had ordered before may be paid with it, and after a lost answer nobody knows what belongs to this touch.
    if (!isEarned && bought_.empty() && !isSpoilt_) bought_ = bought;
    // What ends a process costs less with the time that is left.
    const bool isFalling = what == "gold" && IsInSight(std::to_string(std::stoi(price) + 1));
    if (!isSpoilt_ && !IsInSight(price) && !isFalling)
        complain_("no price in sight: " + bought + had + " by touching " + touchedLast_);
}

/// Whoever swipes or pinches clicks nothing, and comes nowhere from where neither a button nor the back key leads on.
void Player::Slide(const std::function<void()>& gesture) {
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
    LookForWayOn();
}

/// Once he has had time to arrive. The key may only ask him whether to quit, and takes that back when pressed again.
void Player::LookForWayOn() {
    const auto isLost = [this] {
        return !hasLeft_ && !isSpoilt_ && !IsTaught() && std::ranges::none_of(Reachable(), &Thing::IsWidget);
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

/// He has spoilt the answer that the game cannot read, or what the server now refuses.
bool Player::IsOwnFault(std::string_view message, bool isRefusal) const {
    const auto says = [&](std::string_view words) { return message.find(words) != message.npos; };
    if (says("No answer from")) return true;  // he has cut the network himself
    // Whoever died before he heard of it asks for his goods again, or is led to the battle that he has begun.
    if (isRefusal && (says("PaymentTransactionExists") || says("waits in another battle"))) return true;
    // A rival, a boss or a recruit has left while he looked at him.
    if (isRefusal && (says("OpponentNotFound") || says("BossNotFound") || says("Nobody stands there")))
        return true;
    // Who lost the answer to his registration is registered all the same.
    return isSpoilt_ && (isRefusal || says("deserializing data") || says("DeviceAlreadyExist"));
}

/// In each frame.
void Player::Watch() {
    constexpr double longestWait = 90;
    const double now = GameClock().RealNow;
    clock_.Now = clock_.Now + TimeSpan::FromSeconds(GameClock().RealDelta);
    if (dies_ > 0 && now >= dies_) kill(getpid(), SIGKILL);
    if (goesBack_ > 0 && now >= goesBack_) {
        goesBack_ = 0;
        PressBack();
    }
    if (Http->Delay > 0)
        Http->Delay = slowest - std::fmod(now * 10, slowest);  // some answers overtake others
    const auto spinner = ui::ProgressHUD::Instance();
    const auto loading = ui::LoadingScreen::Instance();
    const bool waits = (spinner && spinner->IsInputBlocked()) || (loading && loading->IsVisible());
    if (!waits || Http->IsCutOff || Http->Delay > 0) free_ = now;
    if (now - free_ > longestWait) complain_("an endless wait in " + DescribePlace());
}

}  // namespace kestrova::random_player
