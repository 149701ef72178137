#pragma once

#include "foundation/random.h"
#include "players/random/belongings.h"
#include "tests/startup/startup_fixture.h"
#include "tutorial/spot.h"

#include <map>
#include <set>

namespace kestrova::random_player {

/// Who plays. All that is to outlive a start of the game, or a kill, lies in the folder.
struct Role {
    local_server::StartPreset Start = local_server::StartPreset::Fresh;
    PlatformKind Machine = PlatformKind::Desktop;
    std::filesystem::path Folder;
};

/// One start of the game, played by somebody who does whatever comes to his mind. Each deed is a line, such as
/// "tap /UI/Shop" or "away 3600", so that it can be done again. He tells what is wrong and goes on.
class Player : public startup::StartupTest {
public:
    Player(const Role& role, std::uint32_t seed, HeldClock& clock,
           std::function<void(const std::string&)> complain);
    void TestBody() override {}

    std::string Choose();
    void Do(const std::string& deed);
    bool HasLeft() const { return hasLeft_; }  // the game

private:
    static constexpr double slowest = 6;  // seconds until an answer comes

    /// Something that answers to a finger, and where it can be touched. Its name tells it from others of its path.
    struct Thing {
        std::string Name;
        tutorial::Spot Where;
        bool IsWidget;
    };
    std::vector<Thing> Reachable() const;
    /// Also any place on the screen: "30% 75%". None: out of reach.
    std::optional<tutorial::Spot> FindSpot(const std::string& name) const;
    std::optional<glm::vec2> Find(const std::string& name) const;
    bool IsTaught() const;  // somebody shows him what to do
    std::string ChooseTrouble();
    std::string ChooseThing(Random& dice);

    // His deeds.
    void TouchTwo(const std::string& names, const std::function<void(glm::vec2, glm::vec2)>& gesture);
    void TapThing(const std::string& name, int times = 1);
    void Drum(const std::string& pauseAndName);
    void Hold(const std::string& secondsAndName);
    void DoAsShown();
    void GoOn();
    void Drag(const std::string& fromAndTo);
    void TapBeside(const std::string& wayAndName);
    void Swipe(const std::string& wayAndName);
    void Spread(const std::string& name);
    static void PressBack() { Input::Put({.What = InputEvent::Kind::Back}); }
    void GoBack();
    void Fling(const std::string& name);
    void Pinch(const std::string& names);
    void Rest(const std::string& names);
    double UntilAnEnd() const;
    void LeaveFor(double seconds);
    void ActElsewhere(const std::string& deed);
    void ChangeScreen(const std::string& size);
    void Spoil(const std::string& how);
    void ComeHome();
    void GoHome();
    void Pass(double seconds);

    // What he notices while he touches something, and in each frame.
    void Tap(glm::vec2 place, int times = 1, double pause = 0.8);
    void Touch(const std::function<void()>& gesture, double pause = 0.8);
    void TouchIdly(const std::function<void()>& gesture);
    void Slide(const std::function<void()>& gesture);
    void LookForWayOn();
    void Watch();
    bool IsOwnFault(std::string_view message, bool isRefusal) const;
    bool IsHome() const;
    bool StaysHome();
    std::string DescribePlace() const;
    bool IsInSight(const std::string& number) const;
    void CheckPrice(const std::string& price, const std::string& what, const std::string& had = "");

    Random random_;
    HeldClock& clock_;
    std::function<void(const std::string&)> complain_;
    std::map<std::string, int> tapped_;  // how often
    std::set<std::string> inSight_;      // what could be read before the last touch
    std::string touchedLast_, bought_;   // with the last touch
    std::vector<Loss> lost_;             // likewise
    glm::vec2 lastPlace_{0};
    int deedsSinceHome_ = 0;
    bool isSpoilt_ = false;      // the server or the network has failed since he was last at home
    bool wasElsewhere_ = false;  // and this device does not know yet what he did there
    int toSpoil_ = 0;            // requests, at most, until each fault at the server has met one
    double free_ = 0;            // when he could last do something
    double dies_ = 0;            // when the game is killed; 0: it is not
    double goesBack_ = 0;        // when he presses back, whatever he does then; 0: he does not
    bool isTouching_ = false;
    double storeOpened_ = -1;  // in real time
    bool isInHurry_ = false;
    bool hasLeft_ = false;
    Connection links_;
};

}  // namespace kestrova::random_player
