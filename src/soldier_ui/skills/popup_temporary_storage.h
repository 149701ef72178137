#pragma once

#include "engine/templates/templates.h"
#include "records/army_data.h"
#include "ui/popups/popup.h"

namespace kestrova::ui {
class SkillView;
class TimerView;
}  // namespace kestrova::ui

namespace kestrova::soldier_ui {

/// A card in the temporary storage, with the time until it expires.
class TemporaryStorageItemView : public Component {
    COMPONENT(TemporaryStorageItemView, Component)
    FIELD(Handle<ui::SkillView>, Skill)
    FIELD(Handle<Label>, SkillName)
    FIELD(Handle<ui::TimerView>, Timer)
    FIELD(Handle<Button>, TakeButton)

    void Created() override;
    void Show(const std::shared_ptr<model::TemporarySkill>& item);

private:
    std::shared_ptr<model::TemporarySkill> item_;
};

/// The cards that didn't fit into the arsenal. The player can take them until they expire.
class PopupTemporaryStorage : public ui::Popup {
    COMPONENT(PopupTemporaryStorage, Popup)
    FIELD(Handle<Widget>, Window)
    FIELD(Handle<SceneObject>, Rows)
    FIELD(Template, Row, "temporary_storage_item")

    void Show() override;

private:
    void ShowItems();
};

}  // namespace kestrova::soldier_ui
