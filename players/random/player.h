#pragma once

#include "foundation/random.h"
#include "players/random/belongings.h"
#include "tests/startup/startup_fixture.h"
#include "tutorial/spot.h"

#include <map>
#include <set>

namespace kestrova::random_player {

/// The player's start and platform, and the folder with all files that survive a restart or kill.
struct Role {
    local_server::StartPreset Start = local_server::StartPreset::Fresh;
    PlatformKind Machine = PlatformKind::Desktop;
    std::filesystem::path Folder;
};

/// One start of the game, played at random. Each action is a line such as "tap /UI/Shop" or "away 3600", so that it can
/// be repeated. Faults are reported through `complain`.
class Player : public startup::StartupTest {
public:
    Player(const Role& role, std::uint32_t seed, ManualClock& clock,
           std::function<void(const std::string&)> complain);
    void TestBody() override {}

    std::string Choose();
    void Do(const std::string& deed);
    bool HasLeft() const { return hasLeft_; }  // true after the player has closed the game

private:
    static constexpr double slowest = 6;  // seconds until an answer arrives

    /// An object that can be touched, and where. Objects with equal paths get a number in their name.
    struct Thing {
        std::string Name;
        tutorial::Spot Where;
        bool IsWidget;
    };
    std::vector<Thing> Reachable() const;
    /// Also accepts a place on the screen: "30% 75%". Empty: there is no such object in reach.
    std::optional<tutorial::Spot> FindSpot(const std::string& name) const;
    std::optional<glm::vec2> Find(const std::string& name) const;
    bool IsTutorialActive() const;  // the tutorial shows a message or its hand
    std::string ChooseTrouble();
    std::string ChooseThing(Random& dice);

    // Actions:
    void TouchTwo(const std::string& names, const std::function<void(glm::vec2, glm::vec2)>& gesture);
    void TapThing(const std::string& name, int times = 1);
    void TapRepeatedly(const std::string& pauseAndName);
    void Hold(const std::string& secondsAndName);
    void DoAsShown();
    void TapNextButton();
    void Drag(const std::string& fromAndTo);
    void TapBeside(const std::string& wayAndName);
    void Swipe(const std::string& wayAndName);
    void Spread(const std::string& name);
    static void PressBack() { Input::QueueEvent({.What = InputEvent::Kind::Back}); }
    void GoBack();
    void SwipeOffScreen(const std::string& name);
    void Pinch(const std::string& names);
    void TapWhileHolding(const std::string& names);
    double SecondsToNextEnd() const;
    void LeaveFor(double seconds);
    void ActElsewhere(const std::string& deed);
    void ChangeScreen(const std::string& size);
    void CauseFault(const std::string& how);
    void ComeHome();
    void GoHome();
    void Pass(double seconds);

    // Checks during touches and in each frame:
    void Tap(glm::vec2 place, int times = 1, double pause = 0.8);
    void Touch(const std::function<void()>& gesture, double pause = 0.8);
    void TouchWithoutCost(const std::function<void()>& gesture);
    void SlideWithoutClicks(const std::function<void()>& gesture);
    void CheckForWayOn();
    void CheckFrame();
    bool IsOwnFault(std::string_view message, bool isRefusal) const;
    bool IsHome() const;
    bool StaysHome();
    std::string DescribePlace() const;
    bool IsInSight(const std::string& number) const;
    void CheckPrice(const std::string& price, const std::string& what, const std::string& had = "");

    Random random_;
    ManualClock& clock_;
    std::function<void(const std::string&)> complain_;
    std::map<std::string, int> tapped_;  // number of taps on each object
    std::set<std::string> inSight_;      // all texts that were visible before the last touch
    std::string touchedLast_, bought_;   // object and purchase of the last touch
    std::vector<Loss> lost_;             // losses during the last touch
    glm::vec2 lastPlace_{0};
    int deedsSinceHome_ = 0;
    bool hasCausedFault_ = false;  // a request has failed since the last visit to the base
    bool wasElsewhere_ = false;    // has acted on another device, of which this one does not know yet
    int requestsToFail_ = 0;       // upper limit of the requests needed to use up all planned faults
    double lastFreeTime_ = 0;      // when the player was last able to act
    double killTime_ = 0;          // time at which the game is killed; 0: never
    double backKeyTime_ = 0;       // time at which the back key is pressed; 0: never
    bool isTouching_ = false;
    double storeOpened_ = -1;  // when the store opened, in real time
    bool isInHurry_ = false;
    bool hasLeft_ = false;
    Connection links_;
};

}  // namespace kestrova::random_player
