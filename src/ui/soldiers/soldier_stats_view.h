#pragma once

#include "engine/ui/controls.h"
#include "records/army_data.h"

namespace kestrova::ui {

/// Shows one parameter of a soldier, and the bonus that his cards and his squad add to it.
class UISoldierParameterControl : public Component {
    COMPONENT(UISoldierParameterControl, Component)
    FIELD(BaseParameter, Parameter, BaseParameter::Attack)
    FIELD(Handle<Label>, Value)
    FIELD(Handle<Label>, ParameterName)
    FIELD(Handle<Sprite>, ParameterIcon)
    OPTIONAL(Handle<Button>, AboutButton)

    /// How a higher value is shown: without an effect, by a pulsing icon, or by a flash.
    enum class Change { Quiet, Celebrated, Trained };

    void Created() override;
    void UpdateBaseParameter(int value, int bonus, Change change = Change::Quiet);

private:
    Routine Pulse();
    void Flash();

    int total_ = 0;
    RoutineHandle pulse_;
};

/// Shows the five parameters of a soldier. Speed is hidden if it is 0.
class SoldierStatsView : public Component {
    COMPONENT(SoldierStatsView, Component)
    FIELD(Handle<UISoldierParameterControl>, Health)
    FIELD(Handle<UISoldierParameterControl>, Attack)
    FIELD(Handle<UISoldierParameterControl>, Defense)
    FIELD(Handle<UISoldierParameterControl>, Accuracy)
    OPTIONAL(Handle<UISoldierParameterControl>, Speed)

    void UpdateStats(const model::AbstractSoldierData& soldier,
                     const std::vector<model::SkillPointer>& squadActiveSkills = {},
                     UISoldierParameterControl::Change change = UISoldierParameterControl::Change::Quiet);
};

/// Shows a soldier's level, and his progress to the next one.
class SoldierExperienceView : public Component {
    COMPONENT(SoldierExperienceView, Component)
    FIELD(Handle<Label>, Level)
    FIELD(Handle<Slider>, ExperienceProgress)
    OPTIONAL(Handle<Label>, ExperienceLabel)
    OPTIONAL(Handle<Button>, AboutButton)  // explains levels

    void Created() override;
    void UpdateView(int experience, SoldierGrade grade);

private:
    int level_ = 0;
};

}  // namespace kestrova::ui
