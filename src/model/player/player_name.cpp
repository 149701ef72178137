#include "model/player/player_name.h"

#include "analytics/analytic_events.h"
#include "configuration/game_config_provider.h"
#include "model/ask.h"
#include "model/player/player_resources.h"
#include "networking/components/player_component.h"

namespace kestrova::model {

Money PlayerName::NameChangePrice() const {
    return GameConfigProvider().GetPlayerRenamePrice(renamesCount_ + 1);
}

void PlayerName::Update(const std::string& name, int renamesCount) {
    value_ = name;
    renamesCount_ = renamesCount;
    Changed.Raise();
}
void PlayerName::Validate(const std::string& name) {
    Ask(answers_, component_.ValidateName(name),
        [this](const ValidateNameResult& result) { Validated.Raise(result); });
}
void PlayerName::Change(const std::string& name) {
    Ask(answers_, component_.ChangeName(name),
        [this, renames = renamesCount_ + 1](const PlayerNameChangedEventArgs& answer) {
            Change_Succeeded(answer, renames);
        });
}

void PlayerName::Change_Succeeded(const PlayerNameChangedEventArgs& answer, int renamesCount) {
    using namespace AnalyticLogger;
    LogHardCurrency(EnumName(CurrencySourceItemId::ArmyRename), (answer.Money - resources_.Money()).Real,
                    CurrencySourceCategory::Special, Screen::ShopPowerups);
    resources_.SetResources(answer);
    Update(answer.Name, renamesCount);
}

}  // namespace kestrova::model
