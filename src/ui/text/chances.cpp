#include "ui/text/chances.h"

#include "foundation/text_utils.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"

#include <cmath>

namespace kestrova::ui {

std::string DescribeChances(const std::map<SoldierGrade, double>& weights, double hero) {
    double all = hero;
    for (const auto& [grade, weight] : weights) all += weight;
    std::vector<std::string> chances;
    const auto add = [&](const std::string& name, double weight) {
        const double percent = 100 * weight / all;
        const std::string rounded =
            InGroupsOfThree(percent < 1 ? std::round(percent * 10) / 10 : std::round(percent));
        chances.push_back(Loc::GetFormattedTranslation("Common", "Chance", name, rounded));
    };
    for (const auto& [grade, weight] : weights) add(GetSoldierGradeName(grade), weight);
    if (hero > 0) add(Loc::GetTranslation("MilitaryBase", "HeroRecruit"), hero);
    return Join(chances, ", ");
}

}  // namespace kestrova::ui
