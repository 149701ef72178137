#pragma once

#include "engine/ui/controls.h"

namespace kestrova::ui {

class AvatarView;
class ListRow;

/// What a line of a list says. What is empty is not there.
struct ListLine {
    struct Value {
        std::string Icon, Text;
    };
    std::string Number{}, Icon{}, Avatar{};  // Avatar: the address of a picture, or "-" for a silhouette
    std::string Medal{};                     // in place of the number
    std::string Ground{};                    // the colour behind its picture
    std::string Title{}, Text{};
    std::vector<Value> Values{};  // up to two
    std::string Button{};
    std::function<void(const ListRow&)> Tapped{};
    bool IsCalm = false;  // a steel button, which leads elsewhere
    bool IsOwn = false;   // the player himself, lit and larger
};

/// In a table of the best the player finds himself at once: his row and its heads are larger than the others.
void ShowSize(SceneObject& row, SceneObject& heads, bool isOwn);

/// The one row of all lists of people, letters and places.
class ListRow : public Component {
    COMPONENT(ListRow, Component)
    FIELD(Handle<Label>, Number)
    FIELD(Handle<Sprite>, Icon)
    FIELD(Handle<AvatarView>, Avatar)
    OPTIONAL(Handle<Sprite>, Ground)
    OPTIONAL(Handle<Sprite>, Medal)
    OPTIONAL(Handle<SceneObject>, Heads)  // pictures and name
    FIELD(Handle<Label>, Title)
    FIELD(Handle<Label>, Text)
    FIELD(std::vector<Handle<Sprite>>, Signs)
    FIELD(std::vector<Handle<Label>>, Amounts)
    FIELD(Handle<Button>, ActionButton)
    FIELD(Handle<Label>, ActionCaption)
    FIELD(Handle<SceneObject>, Own)
    FIELD(std::string, CalmButton, "button_steel")

    void Created() override;
    void Show(ListLine line);

private:
    void ShowMedal();

    ListLine line_;
    std::string greenButton_;
    float textWidth_ = 0, textHeight_ = 0, textSize_ = 0;  // the text's: of one line below a title
    Color textColor_{}, ground_{};
};

}  // namespace kestrova::ui
