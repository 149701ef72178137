#include "shop/offers/special_offer_contents.h"

#include "configuration/document/skill_config.h"
#include "configuration/game_config_provider.h"
#include "foundation/game/conversions.h"
#include "shop/products/product_pictures.h"
#include "ui/controls/price_view.h"
#include "ui/skills/skill_icon.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"

namespace kestrova::shop {

using namespace configuration;
using ui::Loc::GetTranslation;

static std::string Text(const std::string& key) { return GetTranslation("SpecialOffer", key); }

using Contents = std::vector<Ref<SpecialOfferContentConfig>>;

/// The name of an improvement, from the offered skill that has it. Empty if none of the offered skills has it.
static std::string NameOf(SkillImprovementName improvement, const Contents& all) {
    for (const auto& each : all)
        if (const auto card = each.As<SkillContentConfig>())
            for (const auto& its :
                 GameConfigProvider().GetSkillPresentationConfig(card->SkillName).ImprovementsConfig)
                if (its.Name == improvement) return ui::GetSkillImprovementName(its, 1);
    return {};
}

/// Describes one part of the offer. Empty if this version of the game doesn't know the kind of content.
static std::optional<SpecialOfferContent> ContentOf(const Ref<SpecialOfferContentConfig>& content,
                                                    const Contents& all) {
    if (const auto soldier = content.As<SoldierContentConfig>())
        return SpecialOfferContent{
            .Icon = GetIconName(soldier->SoldierClass),
            .Ground = "card_gold",
            .Text = ui::Loc::GetFormattedTranslation("SpecialOffer", soldier->Description,
                                                     ui::GetSoldierClassName(soldier->SoldierClass),
                                                     ui::GetSoldierClassDescription(soldier->SoldierClass)),
            .IsSoldier = true};
    if (const auto skill = content.As<SkillContentConfig>())
        return SpecialOfferContent{.Icon = ui::GetSpriteName(skill->SkillName),
                                   .Ground = GameConfigProvider::GetSkillBackgroundSpriteName(skill->Grade),
                                   .Text = Text(skill->Description),
                                   .Name = ui::GetSkillName(skill->SkillName),
                                   .IsNew = skill->IsNew};
    if (const auto improvement = content.As<SkillImprovementContentConfig>())
        return SpecialOfferContent{.Icon = ui::FindSkillSprite(EnumName(improvement->SkillImprovementName)),
                                   .Text = Text(improvement->Description),
                                   .Name = NameOf(improvement->SkillImprovementName, all),
                                   .IsNew = improvement->IsNew};
    if (const auto resource = content.As<ResourceContentConfig>()) {
        const std::string amount = AmountOf(resource->ResourceType, resource->Amount);
        return SpecialOfferContent{.Icon = ui::GetSpriteName(resource->ResourceType),
                                   .Ground = "Green",
                                   .Text = "+" + amount,
                                   .Name = amount};
    }
    return {};
}

/// For an offer without a description in the configuration: lists the goods of its product.
static SpecialOfferLook LookOfUnknown(const OfferProduct& offer) {
    const ProductLook look = offer.Look();
    SpecialOfferLook plain{
        .Caption = offer.Name(), .ShortDescription = offer.Summary(), .Description = offer.Summary()};
    for (const ProductGood& each : look.Goods)
        plain.Contents.push_back({.Icon = each.Icon, .Text = each.Text});
    return plain;
}

SpecialOfferLook LookOf(const OfferProduct& offer) {
    const auto* const config = GameConfigProvider().GetSpecialOfferConfig(offer.Offer.Id);
    SpecialOfferLook look = config ? SpecialOfferLook{.Caption = Text(config->Caption),
                                                      .ShortDescription = Text(config->ShortDesription),
                                                      .Description = Text(config->Description)}
                                   : LookOfUnknown(offer);
    look.Soldier = SoldierIn(offer.Offer.Reward);
    if (!config) return look;
    for (const Ref<SpecialOfferContentConfig>& each : config->ContentsConfig) {
        if (const auto soldier = each.As<SoldierContentConfig>()) {
            if (!look.Soldier) look.Soldier.emplace();
            look.Soldier->Class = soldier->SoldierClass;
            look.Soldier->Grade = soldier->SoldierGrade;
        }
        if (auto content = ContentOf(each, config->ContentsConfig))
            look.Contents.push_back(std::move(*content));
    }
    return look;
}

std::vector<SpecialOfferContent> ChoosePreviews(const SpecialOfferLook& look) {
    constexpr std::size_t limit = 4;
    std::vector<SpecialOfferContent> previews = look.Contents;
    if (previews.size() > limit) {
        previews.resize(limit);
        previews.back() = {.Icon = "AustriaSupplyPack"};
    }
    std::erase_if(previews, [](const SpecialOfferContent& each) { return each.IsSoldier; });
    return previews;
}

}  // namespace kestrova::shop
