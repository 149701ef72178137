#include "scene/animation_panel.h"

#include "engine/animation/animator.h"
#include "engine/templates/register_component.h"
#include "engine/ui/controls.h"
#include "engine/ui/widgets.h"

#include <sstream>

namespace kestrova::scene {

REGISTER_COMPONENT(AnimationPanel)

void AnimationPanel::FirstFrame() {
    animator_ = Figure->Get<Animator>();
    for (const Machine::Parameter& each : animator_->Controller->Parameters)
        if (each.IsTrigger)
            AddButton(ButtonOf, *Triggers, each.Name,
                      [this, name = each.Name] { animator_->SetTrigger(name); });
        else AddSlider(each.Name);
    for (const std::string& each : Sequences)
        AddButton(RowOf, *Rows, each, [this, each] { StartRoutine(Play(each)); });
    for (const int speed : {1, 2, 3, 5, 10})
        AddButton(ButtonOf, *Speeds, std::to_string(speed) + "x",
                  [speed] { GameClock().Scale = float(speed); });
}

void AnimationPanel::AddButton(const Template& look, SceneObject& list, const std::string& caption,
                               std::function<void()> pressed) {
    const Handle<Button> button = look.Create<Button>(list);
    button->Object().GetBelow<Label>()->Text = caption;
    Listen(button->Click, std::move(pressed));
}

void AnimationPanel::AddSlider(const std::string& parameter) {
    const Handle<SceneObject> row = SliderOf.Create(Numbers);
    row->GetBelow<Label>()->Text = parameter;
    const Handle<Slider> slider = row->GetBelow<Slider>();
    slider->Set(animator_->GetFloat(parameter));
    Listen(slider->Changed, [this, parameter](float value) { animator_->SetFloat(parameter, value); });
}

/// Runs the words of a sequence: "burning" sets a trigger of the animator, "0.5" waits for half a second,
/// "idleVariation=1" sets a number of the animator.
Routine AnimationPanel::Play(std::string sequence) {
    std::istringstream words(sequence);
    for (std::string word; words >> word;) {
        const std::size_t number = word.find('=');
        if (number != std::string::npos)
            animator_->SetFloat(word.substr(0, number), std::stof(word.substr(number + 1)));
        else if (std::isdigit(word.front())) co_await Seconds(std::stof(word));
        else animator_->SetTrigger(word);
    }
}

}  // namespace kestrova::scene
