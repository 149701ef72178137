#pragma once

#include "engine/core.h"
#include "engine/templates/templates.h"
#include "engine/ui/controls.h"
#include "ui/controls/game_objects_switcher.h"

#include <map>

namespace kestrova::startup {

/// For developers: shows the translated texts of a group one by one, in any language. The current text stays selected
/// when the language changes.
class LocViewer : public Component {
    COMPONENT(LocViewer, Component)
    FIELD(Handle<Button>, OpenTexts)
    FIELD(Handle<SceneObject>, TextsWindow)
    FIELD(std::vector<Handle<Button>>, LanguageButtons)
    FIELD(Handle<SceneObject>, GroupButtons)
    FIELD(Template, GroupButton)
    FIELD(Handle<ui::StringSwitcher>, Pages)
    FIELD(Handle<Label>, Term)
    FIELD(Handle<Label>, Text)
    FIELD(Handle<Label>, Page)

    void Created() override;

private:
    void Open();
    void Refill();
    void ShowTerm(const std::string& term) const;

    std::map<std::string, std::string> texts_;  // translations of the selected group, by term
    std::string group_, language_;
};

}  // namespace kestrova::startup
