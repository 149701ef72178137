#include "ui/text/chances.h"

#include "foundation/text_utils.h"
#include "ui/text/loc.h"

#include <cmath>

namespace kestrova::ui {

std::string DescribeChances(const std::vector<std::pair<std::string, double>>& weights) {
    double all = 0;
    for (const auto& [name, weight] : weights) all += weight;
    std::vector<std::string> chances;
    for (const auto& [name, weight] : weights) {
        const double percent = 100 * weight / all;
        const std::string rounded =
            InGroupsOfThree(percent < 1 ? std::round(percent * 10) / 10 : std::round(percent));
        chances.push_back(Loc::GetFormattedTranslation("Common", "Chance", name, rounded));
    }
    return Join(chances, ", ");
}

}  // namespace kestrova::ui
