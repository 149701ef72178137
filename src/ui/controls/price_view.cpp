#include "ui/controls/price_view.h"

#include "engine/templates/register_component.h"
#include "foundation/asset_names.h"
#include "foundation/game/conversions.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "ui/text/loc.h"

namespace kestrova::ui {

REGISTER_COMPONENT(PriceView)

std::string SpriteOf(PriceType type) {
    switch (type) {
        case PriceType::Cash: return Constants::Sprites::CASH_ICON;
        case PriceType::Stars: return Constants::Sprites::STAR_ICON;
        case PriceType::SoldierExperience: return Constants::Sprites::SOLDIER_EXPERIENCE_ICON;
        default: return Constants::Sprites::GOLD_ICON;
    }
}

std::string SpriteOf(ResourceType resource) { return SpriteOf(ToPriceType(resource)); }

/// Who taps on has not seen it yet.
void PriceView::HoldTaps() const {
    if (const auto button = Object().Get<Hitbox>()) button->PricedAt = GameClock().RealNow;
}

void PriceView::Show(const Price& price) {
    const std::optional<PriceType> type = price.IsZero() ? std::nullopt : std::optional(price.Type);
    if (std::exchange(shown_, type) != type) HoldTaps();
    Icon->Object().SetActive(price.Type != PriceType::RealCurrency && !price.IsZero());
    Icon->Image = SpriteOf(price.Type);
    Amount->Text = price.IsZero() ? Loc::GetTranslation("PopupShop", "FreeProductPrice") : price.Formatted;
    const auto* const player = GameContext::Find<model::Player>();
    const bool isCovered = !player || player->Resources.CanCoverPrice(price);
    Amount->Color = Color::Named(isCovered ? "#FFFFFF" : "#FFB3A0");
}

}  // namespace kestrova::ui
