#pragma once

#include "analytics/analytic_values.h"
#include "configuration/document/shop_config.h"
#include "engine/templates/fields.h"
#include "foundation/game/chest_quality.h"
#include "foundation/game/skill_name.h"
#include "ui/sounds/audio_keys.h"

namespace kestrova::ui {

/// One row in the description of a chest's contents.
struct ChestContent {
    RECORD(ChestContent)
    FIELD(std::string, Text)                // prefix of the keys of its two texts
    FIELD(std::string, Icon)                // a sprite
    FIELD(std::optional<SkillGrade>, Card)  // replaces the icon by an unknown card of this grade
};

/// The look, the sounds and the description of a kind of chest: one row of assets/configuration/Chests.json. The real
/// contents come from the server.
struct Chest {
    RECORD(Chest)
    FIELD(std::string, Picture)  // a sprite
    FIELD(bool, IsSold, true)    // whether the shop sells this chest; false: it can only be won

    // The chest on the workbench: the names of its objects in the scene, and its sounds.
    FIELD(std::string, Model, "Chest")
    FIELD(glm::vec3, Tint, 1.f, 1.f, 1.f)
    FIELD(std::string, Crowbar, "Crowbar")
    FIELD(AudioKeys::UISfx, Falls, AudioKeys::UISfx::ChestFall)
    FIELD(AudioKeys::UISfx, Opens, AudioKeys::UISfx::ChestOpenCardsIn)

    // The description that the player sees before the purchase. If Contents is empty, there is no description.
    FIELD(std::string, Text)  // prefix of the keys of title and summary
    FIELD(std::vector<ChestContent>, Contents)
    FIELD(std::vector<Color>, Rows)     // alternating background colours of the rows
    FIELD(std::optional<Color>, Light)  // glow behind the chest's card

    // Only for packs, which are sold for real money.
    FIELD(std::optional<configuration::InAppPurchaseContentType>, Pack)
    FIELD(std::string, Description)
    FIELD(int, Place)  // order in the shop
    FIELD(std::optional<AnalyticLogger::OfferName>, Offer)

    static const Chest& Of(ChestQuality quality);
    /// The chest that is sold as this pack, if any.
    static std::optional<ChestQuality> Find(configuration::InAppPurchaseContentType pack);
};

}  // namespace kestrova::ui
