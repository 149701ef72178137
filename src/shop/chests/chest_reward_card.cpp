#include "shop/chests/chest_reward_card.h"

#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "foundation/text_utils.h"
#include "model/player/player.h"
#include "shop/products/product_pictures.h"
#include "shop/products/resource_products.h"
#include "shop/products/shop_product.h"
#include "ui/rewards/chest.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"
#include "ui/text/time_format.h"

namespace kestrova::shop {

REGISTER_COMPONENT(ChestRewardCard)

using enum PlayerRewardComponent;
using ui::Loc::GetTranslation;

namespace {

PlayerRewardComponent ComponentOf(const PlayerReward& reward) {
    const auto components = GetComponents(reward);
    if (components.empty() && !reward.Chests.empty()) return Chests;
    if (components.size() != 1)
        throw ArgumentError("Chest card view cannot visualize reward with multiple or no components.");
    return components[0];
}

std::pair<const char*, const char*> ColorsOf(SkillGrade grade) {
    switch (grade) {
        case SkillGrade::Common: return {"#7C954B", "#496218"};
        case SkillGrade::Uncommon: return {"#FFF649", "#FDC416"};
        case SkillGrade::Rare: return {"#FFA733", "#F77300"};
        case SkillGrade::Epic: return {"#BC6ACD", "#89379A"};
        case SkillGrade::Legendary: return {"#C81A33", "#950032"};
    }
    return {"#7C954B", "#496218"};
}
std::pair<const char*, const char*> ColorsOf(PlayerRewardComponent component) {
    switch (component) {
        case Cash: return {"#0EA1DF", "#0B83B6"};
        case SkillPoints: return {"#FEAE30", "#CF8E27"};
        case VipSubscripton: return {"#FF4F00", "#D04000"};
        case SoldierExperience: return {"#FF8E73", "#EB5A3D"};
        default: return {"#558B22", "#45711C"};
    }
}

struct ResourceRow {
    ResourceType Type;
    int Amount;
    const char* Title;
};
ResourceRow ResourceOf(const PlayerReward& reward, PlayerRewardComponent component) {
    switch (component) {
        case Cash: return {ResourceType::Cash, reward.Money.Virtual, "ChestCardCashTitle"};
        case SkillPoints: return {ResourceType::SkillPoints, reward.SkillPoints, "ChestCardSkillPointsTitle"};
        case SoldierExperience:
            return {ResourceType::SoldierXP, reward.SoldierXP, "ChestCardExperienceTitle"};
        default: return {ResourceType::Gold, reward.Money.Real, "ChestCardGoldTitle"};
    }
}

}  // namespace

void ChestRewardCard::Show(const PlayerReward& reward) {
    const PlayerRewardComponent component = ComponentOf(reward);
    const bool isSkill = component == Skills;
    const auto [light, dark] = isSkill ? ColorsOf(reward.Skills[0][0].Grade) : ColorsOf(component);
    Light->Color = Color::Named(light);
    Dark->Color = Color::Named(dark);
    Skill->Object().SetActive(isSkill);
    Picture->Object().SetActive(!isSkill);
    constexpr float paleness = 0.5f;  // a paler title, since its background is dark
    Title->Color =
        isSkill ? glm::mix(glm::vec4(Light->Color), glm::vec4(1), paleness) : Color::Named("paper");
    if (isSkill) ShowSkill(reward.Skills[0][0]);
    else ShowResource(reward, component);
}

void ChestRewardCard::TurnOver() {
    constexpr float half = TurningTime / 2;
    const Handle<SceneObject> seen = Front->IsActiveSelf() ? Front : Back;
    const Handle<SceneObject> next = seen == Front ? Back : Front;
    Tweens::Resize(*seen, {0, 1, 1}, {.Name = "Turn", .Time = half, .Done = [seen, next] {
                                          seen->SetActive(false);
                                          next->SetActive(true);
                                          next->SetLocalScale({0, 1, 1});
                                          Tweens::Resize(*next, {1, 1, 1}, {.Name = "Turn", .Time = half});
                                      }});
}

void ChestRewardCard::ShowSkill(const SkillData& skill) {
    Skill->Initialize(std::make_shared<model::Skill>(skill));
    Title->Text = ui::GetSkillName(skill.Name);
    Amount->Text = ui::Loc::GetFormattedTranslation(
        "PopupSkillInfo", "SkillLevelLong", GameConfigProvider().GetLevelInGrade(skill.Grade, skill.Value));
}

void ChestRewardCard::ShowResource(const PlayerReward& reward, PlayerRewardComponent component) {
    const auto& player = model::ThePlayer();
    if (component == Chests) {
        Picture->Image = ui::Chest::Of(reward.Chests[0]).Picture;
        Title->Text = GetTranslation("PopupIngameTimeRewards", "TimeBonus_Chest");
        Amount->Text = "+" + std::to_string(reward.Chests.size());
        return;
    }
    if (component == VipSubscripton) {
        Picture->Image = "VIPBadge";
        Title->Text = GetTranslation("MilitaryBase", "ChestCardVipTitle");
        Amount->Text =
            (player.VipSubscription().IsActive() ? "+" : "") +
            ToFormattedString(GameConfigProvider().GetVipSudscriptionDuration(*reward.VipSubscriptionId),
                              ui::TimeSpanStringFormat::LongSingleTimeComponent);
        return;
    }
    const ResourceRow row = ResourceOf(reward, component);
    const bool isGold = row.Type == ResourceType::Gold;
    const int amount = isGold ? player.RevenueMultiplier.DemultiplyGold(row.Amount) : row.Amount;
    Picture->Image = GetFlooredProductPicture(row.Type, amount, DayIncomeCash());
    Title->Text = GetTranslation("MilitaryBase", row.Title);
    Amount->Text = "+" + (isGold ? WithGoldMultiplier(InGroupsOfThree(amount)) : InGroupsOfThree(amount));
}

}  // namespace kestrova::shop
