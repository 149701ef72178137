#pragma once

#include "engine/templates/templates.h"
#include "ui/lists/list_row.h"
#include "ui/popups/popup.h"

namespace kestrova::ui {

/// A popup with a list. Derived classes return its present rows from Lines.
class PopupList : public Popup {
    COMPONENT(PopupList, Popup)
    FIELD(Handle<SceneObject>, Rows)
    FIELD(Template, Row, "list_row")
    FIELD(Handle<Widget>, Window)
    /// Height of the window without its rows, in units; 0: the window has a fixed height
    FIELD(float, FrameHeight, 0)
    OPTIONAL(Handle<SceneObject>, Empty)   // shown while the list is empty
    OPTIONAL(Handle<SceneObject>, Filled)  // shown while the list has lines

    void Show() override;

protected:
    virtual std::vector<ListLine> Lines() { return {}; }
    /// Called by Show. Override it to request the data and to subscribe to their changes.
    virtual void Begin() {}
    virtual void Refresh();
    /// Subscribes until the popup closes.
    template <class Action, class... Arguments>
    void ListenWhileShown(Event<Arguments...>& event, Action action) {
        whileShown_ += event.Connect(std::move(action));
    }
    template <class... Arguments>
    void RefreshOn(Event<Arguments...>& event) {
        ListenWhileShown(event, [this] { Refresh(); });
    }
};

}  // namespace kestrova::ui
