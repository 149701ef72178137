#pragma once

#include "engine/templates/templates.h"
#include "ui/lists/list_row.h"
#include "ui/popups/popup.h"

namespace kestrova::ui {

/// A window with a list. Whoever derives says which lines there are as things stand.
class PopupList : public Popup {
    COMPONENT(PopupList, Popup)
    FIELD(Handle<SceneObject>, Rows)
    FIELD(Template, Row, "list_row")
    FIELD(Handle<Widget>, Window)
    FIELD(float, FrameHeight, 0)           // above and below a few rows; 0: the window keeps its height
    OPTIONAL(Handle<SceneObject>, Empty)   // instead of the lines while there are none
    OPTIONAL(Handle<SceneObject>, Filled)  // only while there are some

    void Show() override;

protected:
    virtual std::vector<ListLine> Lines() { return {}; }
    /// When it opens: the place to ask for what is shown, and to say when it has changed.
    virtual void Begin() {}
    virtual void Refresh();
    /// Until the window closes.
    template <class Action, class... Arguments>
    void On(Event<Arguments...>& event, Action action) {
        whileShown_ += event.Connect(std::move(action));
    }
    template <class... Arguments>
    void RefreshAt(Event<Arguments...>& event) {
        On(event, [this] { Refresh(); });
    }
};

}  // namespace kestrova::ui
