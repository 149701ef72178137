#pragma once

#include "engine/ui/controls.h"
#include "model/base/recruitment_field.h"
#include "ui/controls/price_view.h"
#include "ui/screens/menu_screen.h"
#include "ui/soldiers/soldier_file.h"

namespace kestrova::base {

/// One recruit: what he can do, and what he asks for.
class SoldierRecruitmentScreen : public ui::MenuScreen {
    COMPONENT(SoldierRecruitmentScreen, MenuScreen)
    FIELD(Handle<ui::SoldierFile>, File)
    FIELD(Handle<Button>, RecruitButton)
    FIELD(Handle<Button>, BackButton)

    void Created() override;
    void FirstFrame() override;
    void Show() override;
    void Hide() override;
    void Back() override;
    void ShowExample() override;

private:
    void ShowSoldier(const model::SoldierRecruitmentData& data);
    void Recruit();
    void Recruit_Succeeded();

    std::optional<model::SoldierRecruitmentData> data_;
    Connection shown_;
};

}  // namespace kestrova::base
