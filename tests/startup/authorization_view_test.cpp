#include "startup/authorization/authorization_view.h"

#include "tests/engine/ui_fixture.h"
#include "ui/text/input_validation.h"

namespace kestrova::startup {
namespace {

TEST(ArmyNames, AllowSingleBlanksAndNoCommasOrSlashes) {
    using ui::UIInputValidation::IsValid;
    for (const char* name : {"", "Iron Wolves", "[x].a-1", "Привіт", "1234567890123", "trailing "})
        EXPECT_TRUE(IsValid(name)) << name;
    for (const char* name : {"a  b", " a", "a,b", "a/b", "12345678901234"})
        EXPECT_FALSE(IsValid(name)) << name;
    EXPECT_FALSE(IsValid(std::string(100'000, 'a') + ","));
    EXPECT_EQ(ui::UIInputValidation::Validate("a b", 1, U' '), 0u) << "between the others";
}

using AuthorizationViewTest = UiTest;

TEST_F(AuthorizationViewTest, ReportsTheNameWithoutBlanksAroundIt) {
    const auto view = Template{"authorization_view"}.Create<AuthorizationView>(Root);
    std::vector<std::string> names;
    const Connection link =
        view->RegistrationButtonTap.Connect([&](const std::string& name) { names.push_back(name); });
    view->NicknameInput->Value = "Wolves ";
    view->RegisterButton->Click.Raise();
    view->NicknameInput->Submitted.Raise("Wolves ");
    EXPECT_EQ(names, (Lines{"Wolves", "Wolves"}));
}

TEST_F(AuthorizationViewTest, AWarningDisablesTheInputWhileItShakes) {
    const auto view = Template{"authorization_view"}.Create<AuthorizationView>(Root);
    Step();
    view->ShowWarning("Taken");
    Step(0.5);
    EXPECT_FALSE(view->NicknameInput->IsEnabled());
    EXPECT_FALSE(view->RegisterButton->IsEnabled());
    Step(0.6);
    EXPECT_TRUE(view->NicknameInput->IsEnabled());
    EXPECT_TRUE(view->Warning->Object().IsActive());
}

}  // namespace
}  // namespace kestrova::startup
