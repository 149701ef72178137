#pragma once

#include "analytics/analytic_values.h"
#include "configuration/document/shop_config.h"
#include "engine/templates/fields.h"
#include "foundation/game/chest_quality.h"
#include "foundation/game/skill_name.h"
#include "ui/sounds/audio_keys.h"

namespace kestrova::ui {

/// One thing that speaks for a chest.
struct ChestContent {
    RECORD(ChestContent)
    FIELD(std::string, Text)                // begins the names of its two texts
    FIELD(std::string, Icon)                // a sprite
    FIELD(std::optional<SkillGrade>, Card)  // in its place: an unknown card of this grade
};

/// Everything that a chest is, beside what the server puts into it: one row of assets/configuration/Chests.json.
struct Chest {
    RECORD(Chest)
    FIELD(std::string, Picture)  // a sprite
    FIELD(bool, IsSold, true)    // by a shop; the others are only won

    // On the workbench: objects there, and what is heard of them.
    FIELD(std::string, Model, "Chest")
    FIELD(glm::vec3, Tint, 1.f, 1.f, 1.f)
    FIELD(std::string, Crowbar, "Crowbar")
    FIELD(AudioKeys::UISfx, Falls, AudioKeys::UISfx::ChestFall)
    FIELD(AudioKeys::UISfx, Opens, AudioKeys::UISfx::ChestOpenCardsIn)

    // What is told before it is bought. Without contents: nothing.
    FIELD(std::string, Text)  // begins the names of title and summary
    FIELD(std::vector<ChestContent>, Contents)
    FIELD(std::vector<Color>, Rows)     // their grounds, which take turns
    FIELD(std::optional<Color>, Light)  // behind its card

    // Of packs, which cost real money.
    FIELD(std::optional<configuration::InAppPurchaseContentType>, Pack)
    FIELD(std::string, Description)
    FIELD(int, Place)  // among the others
    FIELD(std::optional<AnalyticLogger::OfferName>, Offer)

    static const Chest& Of(ChestQuality quality);
    /// None: it is no pack.
    static std::optional<ChestQuality> Find(configuration::InAppPurchaseContentType pack);
};

}  // namespace kestrova::ui
