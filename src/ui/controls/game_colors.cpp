#include "ui/controls/game_colors.h"

namespace kestrova::ui {

Color GameColors::ConditionMatch() { return Color::Named("green"); }
Color GameColors::ConditionNotMatch() { return Color::Named("red"); }

Color GameColors::Of(SoldierGrade grade) {
    switch (grade) {
        case SoldierGrade::Common: return Color::Named("green");
        case SoldierGrade::Uncommon: return Color::Named("cream");
        case SoldierGrade::Rare: return Color::Named("orange");
        case SoldierGrade::Epic: return Color::Named("violet");
        case SoldierGrade::Legendary: return Color::Named("amber");
    }
    return {};
}

Color GameColors::Of(MissionType mission) {
    switch (mission) {
        case MissionType::Pvp: return Color::Named("raid");
        case MissionType::Campaign: return Color::Named("campaign");
        case MissionType::Farm: return Color::Named("supply-run");
        case MissionType::Boss: return Color::Named("boss");
        case MissionType::Ladder: return Color::Named("league");
        case MissionType::VipCampaign: return Color::Named("vip-campaign");
        case MissionType::DailyBoss: return Color::Named("boss-of-the-day");
        case MissionType::All: break;
    }
    return {};
}

Color GameColors::Of(ResourceOfferProductType offer) {
    switch (offer) {
        case ResourceOfferProductType::Stars: return Color::Named("star-glow");
        case ResourceOfferProductType::Cash: return Color::Named("cash-glow");
        case ResourceOfferProductType::Gold: return Color::Named("gold-glow");
        case ResourceOfferProductType::SoldierExperience: return Color::Named("xp-glow");
        case ResourceOfferProductType::ResourcePack: return Color::Named("violet");
    }
    return {0, 0, 0, 1};
}

GameColors::CampaignStageColors GameColors::CampaignStage() {
    return {Color::Named("steel"), Color::Named("green"), Color::Named("amber")};
}

}  // namespace kestrova::ui
