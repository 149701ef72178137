#pragma once

#include "engine/ui/controls.h"
#include "model/base/recruitment_field.h"
#include "ui/controls/price_view.h"
#include "ui/screens/menu_screen.h"
#include "ui/skills/active_skills_view.h"
#include "ui/soldiers/soldier_file.h"

namespace kestrova::base {

/// One recruit: what he can do, and the ways to get him.
class SoldierRecruitmentScreen : public ui::MenuScreen {
    COMPONENT(SoldierRecruitmentScreen, MenuScreen)
    FIELD(Handle<ui::SoldierFile>, File)
    FIELD(Handle<ui::ActiveSkillsView>, Skills)
    FIELD(Handle<Button>, ProgressButton)  // which cards await him
    FIELD(Handle<Button>, RecruitButton)
    FIELD(Handle<Button>, RealCurrencyButton)  // the store sells him, too
    FIELD(Handle<SceneObject>, Discount)
    FIELD(Handle<Label>, DiscountText)
    FIELD(Handle<Button>, OfferButton)            // he comes with an offer
    FIELD(Handle<Button>, RoomImprovementButton)  // first he needs a bed
    FIELD(Handle<Button>, BackButton)

    void Created() override;
    void FirstFrame() override;
    void Show() override;
    void Back() override;
    void ShowExample() override;

private:
    void ShowSoldier(const model::SoldierRecruitmentData& data);
    void ShowWays() const;
    void Recruit();
    void BuyForRealMoney();
    bool IsStillThere() const;
    void LeaveWhoHasGone();

    std::optional<model::SoldierRecruitmentData> data_;
    Handle<MenuScreen> cards_;  // the screen that shows which ones await him, while it is open
};

}  // namespace kestrova::base
