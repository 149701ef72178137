#pragma once

#include "engine/templates/templates.h"
#include "ui/controls/ui_event_button.h"

namespace kestrova::ui {

/// A language that the player may choose, by its own name.
class LanguageCell : public Component {
    COMPONENT(LanguageCell, Component)
    FIELD(Handle<Label>, NameLabel)
    FIELD(Handle<Widget>, Mark)  // on the one that is spoken now
    FIELD(Color, DefaultColor, 1.f, 1.f, 1.f, 1.f)
    FIELD(Color, SelectedColor, 1.f, 1.f, 1.f, 1.f)

    void Created() override;
    void Initialize(const std::string& language);

private:
    std::string language_;
};

/// All languages of the game.
class LanguagesView : public Component {
    COMPONENT(LanguagesView, Component)
    FIELD(Handle<SceneObject>, Cells)
    FIELD(Template, Cell, "language_cell")
    FIELD(Handle<UIEventButton>, BackButton)

    Event<> Hidden;

    void Created() override;
    void Show();
    void Hide();
};

}  // namespace kestrova::ui
