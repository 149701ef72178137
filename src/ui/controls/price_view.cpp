#include "ui/controls/price_view.h"

#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "foundation/asset_names.h"
#include "foundation/game/conversions.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "ui/text/loc.h"

namespace kestrova::ui {

REGISTER_COMPONENT(PriceView)
REGISTER_COMPONENT(TapGuard)

std::string GetSpriteName(PriceType type) {
    switch (type) {
        case PriceType::Cash: return Constants::Sprites::CASH_ICON;
        case PriceType::Stars: return Constants::Sprites::STAR_ICON;
        case PriceType::SoldierExperience: return Constants::Sprites::SOLDIER_EXPERIENCE_ICON;
        default: return Constants::Sprites::GOLD_ICON;
    }
}

std::string GetSpriteName(ResourceType resource) { return GetSpriteName(ToPriceType(resource)); }

void PriceView::Show(const Price& price) {
    price_ = price;
    if (const auto button = Object().Get<Hitbox>())
        button->SetPrice(price.IsZero() ? "Free" : std::string(EnumName(price.Type)));
    if (HasFreeWay) Object().Get<Sprite>()->Image = price.IsZero() ? "button_green" : "button_steel";
    Icon->Object().SetActive(price.Type != PriceType::RealCurrency && !price.IsZero());
    Icon->Image = GetSpriteName(price.Type);
    Amount->Text = price.IsZero() ? Loc::GetTranslation("PopupShop", "FreeProductPrice") : price.Formatted;
    ShowWhetherAffordable();
}

void PriceView::ShowWhetherAffordable() {
    const auto* const player = GameContext::Find<model::Player>();
    const bool isCovered = !player || player->Resources.CanCoverPrice(price_);
    Amount->Color = Color::Named(isCovered ? "#FFFFFF" : "#FFB3A0");
}

void PriceView::UpdatePrice(const Price& now) {
    const Decimal before = price_.Amount;
    if (now.Amount > before || (now.Amount < before && before > Decimal(1))) Show(now);
}

void PriceView::Enabled() {
    Amount->Object().Parent()->SetLocalScale(glm::vec3(1));
    ShowWhetherAffordable();
    auto* const player = GameContext::Find<model::Player>();
    if (!player) return;
    model::PlayerResources& resources = player->Resources;
    ListenWhileEnabled(resources.MoneyUpdated, &PriceView::ShowWhetherAffordable);
    ListenWhileEnabled(resources.SkillPointsUpdated, &PriceView::ShowWhetherAffordable);
    ListenWhileEnabled(resources.SoldierExperienceUpdated, &PriceView::ShowWhetherAffordable);
}

void PriceView::TapIgnored() { Leap(*Amount->Object().Parent()); }

void TapGuard::Created() { Object().Get<Hitbox>()->SetPrice(Meaning); }

void TapGuard::Enabled() {
    for (SceneObject* const each : Object().Children()) each->SetLocalScale(glm::vec3(1));
}

void TapGuard::TapIgnored() {
    for (SceneObject* const each : Object().Children()) Leap(*each);
    TappedTooEarly.Raise();
}

void Leap(SceneObject& price) {
    constexpr float untilTheNext = 0.8f;  // seconds
    if (!price.IsActive() || Tweens::IsRunning(price, "Leap")) return;
    constexpr float highest = 0.4f, growth = 40;  // a price grows by 40 %, but by at most 40 units
    const auto rect = RectOf(price);
    const float height =
        rect ? std::min(highest, growth / std::max(rect->LocalBox().Size().y, 1.f)) : highest;
    const auto show = [&price, height](float seconds) {
        constexpr float lands = 0.3f;
        const float way = std::min(seconds / lands, 1.f);
        price.SetLocalScale(glm::vec3(1 + height * 4 * way * (1 - way)));
    };
    Tweens::Vary(price, 0, untilTheNext, show,
                 {.Name = "Leap", .Time = untilTheNext, .Ease = Ease::Linear, .IsRealTime = true});
}

}  // namespace kestrova::ui
