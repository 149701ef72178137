#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "foundation/game/skill_names.h"
#include "foundation/game/soldier_classes.h"
#include "tests/engine/ui_fixture.h"
#include "ui/rewards/reward_view.h"

namespace kestrova::ui {
namespace {

class Rewards : public UiTest {
protected:
    Rewards() {
        static const Ref<configuration::ClientConfig> document = configuration::ReadAuthoredDocument();
        configuration::ClientConfig::SetCurrent(document);
        View = Template{"reward_view"}.Create<RewardView>(Root);
        finished_ = View->ShowingFinished.Connect([this] { ++Finished; });
    }
    /// The visible numbers from left to right.
    std::string Numbers() const {
        std::string numbers;
        for (const Handle<NumericRewardItemView>& each : View->NumericRewards)
            if (each->RewardValue->Object().IsActive()) numbers += each->RewardValue->Text + " ";
        return numbers;
    }
    /// All texts of the gold item during the animation.
    std::string CountGold(int gold) {
        View->Show({.Money = {gold, 0}}, {.IsAnimated = true});
        Lines texts;
        while (Finished == 0 && texts.size() < 100) {
            if (texts.empty() || texts.back() != Numbers()) texts.push_back(Numbers());
            Step(0.01);
        }
        std::string all;
        for (const std::string& each : texts) all += each;
        return all;
    }

    Handle<RewardView> View;
    int Finished = 0;

private:
    Connection finished_;
};

TEST_F(Rewards, ShowOnlyTheirContents) {
    View->Show({.GameRating = -3, .Money = {5, 1200}});
    EXPECT_EQ(Numbers(), "-3 +5 +1,200 ");
    View->Show({.Chests = {ChestQuality{}}});  // chests are shown elsewhere
    EXPECT_EQ(Numbers(), "");
    EXPECT_EQ(Finished, 0);
}

TEST_F(Rewards, CountUpToTheirTrueValue) {
    EXPECT_EQ(CountGold(3), "+1 +2 +3 ");
    Finished = 0;
    EXPECT_EQ(CountGold(25), "+2 +4 +6 +8 +10 +12 +14 +16 +18 +20 +22 +24 +26 ");
    EXPECT_EQ(Numbers(), "+25 ");
}

TEST_F(Rewards, CountOneNumberAfterTheOther) {
    View->Show({.Money = {1, 2}, .SoldierXP = 1}, {.IsAnimated = true});
    EXPECT_EQ(Numbers(), "+1 ");
    for (int i = 0; i < 31; ++i) Step(0.01);
    EXPECT_EQ(Numbers(), "+1 +1 ");
    EXPECT_FALSE(View->IsShowAnimationFinished());
    for (int i = 0; i < 30; ++i) Step(0.1);
    EXPECT_EQ(Numbers(), "+1 +2 +1 ");
    EXPECT_EQ(Finished, 1);
}

TEST_F(Rewards, StayInTheirPlacesWhileTheyAreCounted) {
    const auto places = [&] {
        std::vector<float> all;
        for (const Handle<NumericRewardItemView>& each : View->NumericRewards)
            if (each->Object().IsActive()) all.push_back(each->RewardValue->Object().World().Position.x);
        return all;
    };
    View->Show({.GameRating = 12, .Money = {5, 1200}, .SoldierXP = 340}, {.IsAnimated = true});
    Step(0.01);
    const std::vector<float> first = places();
    EXPECT_EQ(first.size(), 4u);
    for (int i = 0; i < 1000 && Finished == 0; ++i) {
        Step(0.01);
        ASSERT_EQ(places(), first) << "after " << i << " frames";
    }
    EXPECT_EQ(Finished, 1);
}

TEST_F(Rewards, CountingCanBeSkipped) {
    View->FinishShowing();  // no reward is shown yet
    EXPECT_EQ(Finished, 0);
    View->Show({.Money = {100, 100}}, {.IsAnimated = true});
    View->FinishShowing();
    EXPECT_EQ(Numbers(), "+100 +100 ");
    for (int i = 0; i < 30; ++i) Step(0.1);
    EXPECT_EQ(Finished, 1);
}

TEST_F(Rewards, ACardAppearsAfterTheNumbers) {
    const PlayerReward reward{.Money = {1, 2}, .Skills = {{SkillData{.Name = SkillName::Wok, .Value = 10}}}};
    const Handle<Rect> cards = RectOf(View->Skills->Object());
    View->Show(reward, {.IsAnimated = true});
    while (Finished == 0) {
        EXPECT_EQ(cards->Alpha, 0);
        Step(0.1);
    }
    for (int i = 0; i < 10; ++i) Step(0.1);
    EXPECT_EQ(cards->Alpha, 1);
    View->Show(reward, {.IsAnimated = true});
    View->FinishShowing();
    EXPECT_EQ(cards->Alpha, 1);
}

TEST_F(Rewards, EachPartKnowsWhereItFliesFrom) {
    const SkillData known{.Name = SkillName::Wok, .Value = 10},
        other{.Name = SkillName::WeaponStone, .Value = 10};
    View->Show(
        {.GameRating = 10, .Money = {5, 0}, .VipSubscriptionId = "vip", .Skills = {{known}, {known, other}}});
    std::string parts;
    for (const auto& each : View->GetRewardCollectVisualizationSettings())
        parts += EnumName(each.RewardComponent) + (each.SkillIcon && each.SkillIcon->Skill() ? "! " : " ");
    EXPECT_EQ(parts, "Gold VipSubscripton Skills! Skills ");
}

TEST_F(Rewards, ShowAsManyNewClassesAsHavePlace) {
    View->Show({.GameRating = 1}, {.NewAvailableSoldierClasses = std::vector(9, SoldierClass::Sniper)});
    Step();
    for (const Handle<Sprite>& each : View->NewSoldierClasses->Icons) EXPECT_TRUE(each->Object().IsActive());
    View->Show({.GameRating = 1}, {.NewAvailableSoldierClasses = {SoldierClass::ScoutGirl}});
    EXPECT_FALSE(View->NewSoldierClasses->Icons[1]->Object().IsActive());
    EXPECT_EQ(View->NewSoldierClasses->Icons[0]->Image, "Scout");
}

}  // namespace
}  // namespace kestrova::ui
