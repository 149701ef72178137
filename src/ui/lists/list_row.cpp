#include "ui/lists/list_row.h"

#include "engine/templates/register_component.h"
#include "ui/social/avatar_view.h"

namespace kestrova::ui {

REGISTER_COMPONENT(ListRow)

static void ShowText(Label& label, const std::string& text) {
    label.Object().SetActive(!text.empty());
    label.Text = text;
}

void ListRow::Created() {
    textWidth_ = Text->Width;
    textHeight_ = Text->Height;
    textSize_ = Text->Size;
    textColor_ = Text->Color;
    if (Ground) ground_ = Ground->Color;
    greenButton_ = ActionButton->Object().Get<Sprite>()->Image;
    Listen(ActionButton->Click, [this] {
        const auto tapped = line_.Tapped;  // a copy: the handler may change line_ by calling Show
        if (tapped) tapped(*this);
    });
}

void ListRow::Show(ListLine line) {
    if (line.Avatar != line_.Avatar) Avatar->Clear();
    line_ = std::move(line);
    ShowText(*Number, line_.Number);
    if (Medal) ShowMedal();
    ShowText(*Title, line_.Title);
    ShowText(*Text, line_.Text);
    constexpr float valuesWidth = 160;
    // Without a title, the text gets the whole height, and also the place of missing values.
    const bool isAlone = line_.Title.empty();
    Text->MaxLines = isAlone ? 2 : 1;
    Text->Height = textHeight_ * float(Text->MaxLines);
    Text->Width = textWidth_ + (isAlone && line_.Values.empty() ? valuesWidth : 0);
    Text->Size = isAlone ? Title->Size : textSize_;
    Text->Color = isAlone ? Title->Color : textColor_;
    Icon->Object().SetActive(!line_.Icon.empty());
    if (!line_.Icon.empty()) Icon->Image = line_.Icon;
    if (Ground) Ground->Color = line_.Ground.empty() ? ground_ : Color::Named(line_.Ground);
    Avatar->Object().SetActive(!line_.Avatar.empty());
    if (line_.Avatar.size() > 1) Avatar->Initialize(line_.Avatar);
    for (std::size_t i = 0; i < Amounts.size(); ++i) {
        const ListLine::Value value = i < line_.Values.size() ? line_.Values[i] : ListLine::Value{};
        ShowText(*Amounts[i], value.Text);
        Signs[i]->Object().SetActive(!value.Icon.empty());
        if (!value.Icon.empty()) Signs[i]->Image = value.Icon;
    }
    ActionButton->Object().SetActive(!line_.Button.empty());
    ActionCaption->Text = line_.Button;
    ActionButton->Object().Get<Sprite>()->Image = line_.HasSteelButton ? CalmButton : greenButton_;
    Own->SetActive(line_.IsOwn);
    if (Heads) ScaleRow(Object(), *Heads, line_.IsOwn);
}

void ScaleRow(SceneObject& row, SceneObject& heads, bool isOwn) {
    const float size = isOwn ? 1.4f : 1, before = heads.Local().Scale.x;
    heads.SetLocalScale(glm::vec3(size));
    row.Get<Widget>()->Height *= size / before;
}

void ListRow::ShowMedal() {
    const bool isWorn = !line_.Medal.empty();
    Medal->Object().SetActive(isWorn);
    if (!isWorn) return;
    Medal->Image = line_.Medal;
    Number->Object().SetActive(false);
}

}  // namespace kestrova::ui
