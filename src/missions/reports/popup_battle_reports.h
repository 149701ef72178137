#pragma once

#include "engine/templates/templates.h"
#include "engine/ui/scroll_view.h"
#include "model/ask_again.h"
#include "ui/controls/ui_tab_button.h"
#include "ui/popups/popup.h"

namespace kestrova::missions {

/// In the order of the tabs.
ENUM(BattleReportTab, Defender, Attacker)

/// Who attacked the player while he was away, and whom he attacked.
class PopupBattleReports : public ui::Popup {
    COMPONENT(PopupBattleReports, Popup)
    FIELD(std::vector<Handle<ui::UITabButton>>, Tabs)
    FIELD(Handle<ScrollView>, List)
    FIELD(Handle<SceneObject>, Rows)
    FIELD(Template, Row, "battle_report_row")
    FIELD(Handle<SceneObject>, Empty)
    FIELD(Handle<SceneObject>, Camp)  // below a short list
    FIELD(Handle<Sprite>, EmptyPicture)
    FIELD(Handle<Label>, EmptyText)
    FIELD(Handle<Button>, LeadOnButton)  // to the map, where there is somebody to fight

    void Created() override;
    void Show() override;

private:
    void Load();
    void Open(BattleReportTab tab);
    void Refresh();

    BattleReportTab tab_ = BattleReportTab::Defender;
    bool isLoading_ = false;  // nothing is said of what is still on its way
    model::AskAgain again_;
};

}  // namespace kestrova::missions
