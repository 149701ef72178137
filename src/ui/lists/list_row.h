#pragma once

#include "engine/ui/controls.h"

namespace kestrova::ui {

class AvatarView;
class ListRow;

/// The contents of a ListRow. Empty parts are hidden.
struct ListLine {
    struct Value {
        std::string Icon, Text;
    };
    std::string Number{}, Icon{}, Avatar{};  // Avatar: the URL of a picture, or "-" for a silhouette
    std::string Medal{};                     // a sprite that replaces the number
    std::string Ground{};                    // the name of the colour behind the icon
    std::string Title{}, Text{};
    std::vector<Value> Values{};  // up to two
    std::string Button{};
    std::function<void(const ListRow&)> Tapped{};
    bool HasSteelButton = false;  // a steel button instead of a green one, for links to other screens
    bool IsOwn = false;           // highlights and enlarges the player's own row
};

/// Enlarges the row if it `isOwn`, so that the player finds himself in a leaderboard at once. `heads` is the part of
/// the row with the pictures and the name.
void ScaleRow(SceneObject& row, SceneObject& heads, bool isOwn);

/// The row that all lists of players, messages, groups and ranks share.
class ListRow : public Component {
    COMPONENT(ListRow, Component)
    FIELD(Handle<Label>, Number)
    FIELD(Handle<Sprite>, Icon)
    FIELD(Handle<AvatarView>, Avatar)
    OPTIONAL(Handle<Sprite>, Ground)
    OPTIONAL(Handle<Sprite>, Medal)
    OPTIONAL(Handle<SceneObject>, Heads)  // contains the pictures and the name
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
    float textWidth_ = 0, textHeight_ = 0, textSize_ = 0;  // sizes of Text in a row with a title
    Color textColor_{}, ground_{};
};

}  // namespace kestrova::ui
