#pragma once

#include "engine/templates/templates.h"
#include "ui/controls/ui_event_button.h"

namespace kestrova::ui {

/// One language in the list of LanguagesView.
class LanguageCell : public Component {
    COMPONENT(LanguageCell, Component)
    FIELD(Handle<Label>, NameLabel)
    FIELD(Handle<Widget>, Mark)  // visible on the current language
    FIELD(Color, DefaultColor, 1.f, 1.f, 1.f, 1.f)
    FIELD(Color, SelectedColor, 1.f, 1.f, 1.f, 1.f)

    void Created() override;
    void Initialize(const std::string& language);

private:
    std::string language_;
};

/// Shows all languages of the game, so that the player can choose one.
class LanguagesView : public Component {
    COMPONENT(LanguagesView, Component)
    FIELD(Handle<SceneObject>, Rows)
    FIELD(Template, Cell, "language_cell")
    FIELD(Handle<UIEventButton>, BackButton)

    Event<> Hidden;

    void Created() override;
    void Show();
    void Hide();
};

}  // namespace kestrova::ui
