#pragma once

#include "engine/templates/templates.h"
#include "engine/ui/scroll_view.h"
#include "model/ask_again.h"
#include "ui/controls/ui_tab_button.h"
#include "ui/popups/popup.h"

namespace kestrova::missions {

/// In the order of PopupBattleReports::Tabs.
ENUM(BattleReportTab, Defender, Attacker)

/// Lists the battles against other players. One tab shows attacks on the player's base, the other one his own attacks.
class PopupBattleReports : public ui::Popup {
    COMPONENT(PopupBattleReports, Popup)
    FIELD(std::vector<Handle<ui::UITabButton>>, Tabs)
    FIELD(Handle<ScrollView>, List)
    FIELD(Handle<SceneObject>, Rows)
    FIELD(Template, Row, "battle_report_row")
    FIELD(Handle<SceneObject>, Empty)
    FIELD(Handle<SceneObject>, Camp)  // decoration below a short list
    FIELD(Handle<Sprite>, EmptyPicture)
    FIELD(Handle<Label>, EmptyText)
    FIELD(Handle<Button>, LeadOnButton)  // opens the map, where the player finds opponents

    void Created() override;
    void Show() override;

private:
    void Load();
    void Open(BattleReportTab tab);
    void Refresh();

    BattleReportTab tab_ = BattleReportTab::Defender;
    /// Whether the server's answer is awaited: Refresh then shows neither reports nor the placeholder
    bool isLoading_ = false;
    model::AskAgain again_;
};

}  // namespace kestrova::missions
