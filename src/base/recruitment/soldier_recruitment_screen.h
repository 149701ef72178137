#pragma once

#include "engine/ui/controls.h"
#include "model/base/recruitment_field.h"
#include "ui/controls/price_view.h"
#include "ui/screens/menu_screen.h"
#include "ui/skills/active_skills_view.h"
#include "ui/soldiers/soldier_file.h"

namespace kestrova::base {

/// The screen of one recruit: his parameters and cards, and the buttons to buy him.
class SoldierRecruitmentScreen : public ui::MenuScreen {
    COMPONENT(SoldierRecruitmentScreen, MenuScreen)
    FIELD(Handle<ui::SoldierFile>, File)
    FIELD(Handle<ui::ActiveSkillsView>, Skills)
    FIELD(Handle<Button>, ProgressButton)  // shows which cards the recruit can get
    FIELD(Handle<Button>, RecruitButton)
    FIELD(Handle<Button>, RealCurrencyButton)  // shown if the store sells the recruit for real money
    FIELD(Handle<SceneObject>, Discount)
    FIELD(Handle<Label>, DiscountText)
    FIELD(Handle<Button>, OfferButton)            // shown if the recruit belongs to an offer
    FIELD(Handle<Button>, RoomImprovementButton)  // shown if the player must buy a bed for the recruit first
    FIELD(Handle<Button>, BackButton)

    void Created() override;
    void FirstFrame() override;
    void Show() override;
    void Back() override;
    void ShowExample() override;

private:
    void ShowSoldier(const model::SoldierRecruitmentData& data);
    void ShowPurchaseButtons() const;
    void Recruit();
    void BuyForRealMoney();
    bool UpdateRecruit();
    void Recruits_Updated();

    std::optional<model::SoldierRecruitmentData> data_;
    Handle<MenuScreen> cards_;  // the screen that ProgressButton has opened
};

}  // namespace kestrova::base
