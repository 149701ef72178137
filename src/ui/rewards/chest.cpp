#include "ui/rewards/chest.h"

#include "configuration/authored_file.h"

namespace kestrova::ui {

inline constexpr RecordSpaceName RecordSpace{"Kestrova.UI", "Kestrova"};

REGISTER_RECORD(ChestContent)
REGISTER_RECORD(Chest)

static const Dictionary<ChestQuality, Chest>& All() {
    static const auto all = configuration::ReadAuthored<Dictionary<ChestQuality, Chest>>("Chests");
    return all;
}

const Chest& Chest::Of(ChestQuality quality) { return configuration::RowOf(All(), quality, "Chests"); }

std::optional<ChestQuality> Chest::Find(configuration::InAppPurchaseContentType pack) {
    for (const auto& [quality, chest] : All())
        if (chest.Pack == pack) return quality;
    return {};
}

}  // namespace kestrova::ui
