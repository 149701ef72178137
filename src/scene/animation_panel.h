#pragma once

#include "engine/core.h"
#include "engine/templates/templates.h"

namespace kestrova {
class Animator;
}

namespace kestrova::scene {

/// A debug panel for a figure's animations: a button for each trigger of its animator, a slider for each number, and
/// buttons for sequences that once looked wrong.
class AnimationPanel : public Component {
    COMPONENT(AnimationPanel, Component)
    FIELD(Handle<SceneObject>, Figure)
    FIELD(Handle<SceneObject>, Triggers)
    FIELD(Handle<SceneObject>, Numbers)
    FIELD(Handle<SceneObject>, Rows)
    FIELD(Handle<SceneObject>, Speeds)  // buttons that set the game's speed
    FIELD(Template, ButtonOf, "animation_button")
    FIELD(Template, SliderOf, "animation_number")
    FIELD(Template, RowOf, "animation_sequence")
    /// "burning stun 0.5 steady": triggers, and seconds between them.
    FIELD(std::vector<std::string>, Sequences)

    void FirstFrame() override;

private:
    void AddButton(const Template& look, SceneObject& list, const std::string& caption,
                   std::function<void()> pressed);
    void AddSlider(const std::string& parameter);
    Routine Play(std::string sequence);

    Handle<Animator> animator_;
};

}  // namespace kestrova::scene
