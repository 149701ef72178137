#pragma once

#include "engine/ui/controls.h"
#include "records/army_data.h"

namespace kestrova::ui {

/// One of a soldier's parameters, with what his cards and his squad add to it.
class UISoldierParameterControl : public Component {
    COMPONENT(UISoldierParameterControl, Component)
    FIELD(BaseParameter, Parameter, BaseParameter::Attack)
    FIELD(Handle<Label>, Value)
    FIELD(Handle<Label>, ParameterName)
    FIELD(Handle<Sprite>, ParameterIcon)
    OPTIONAL(Handle<Button>, AboutButton)

    enum class Change { Quiet, Celebrated, Trained };  // what has grown beats; after a training it flashes

    void Created() override;
    void UpdateBaseParameter(int value, int bonus, Change change = Change::Quiet);

private:
    Routine Pulse();
    void Flash();

    int total_ = 0;
    RoutineHandle pulse_;
};

/// The five parameters of a soldier. Speed is shown only of those who have some.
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

/// His level, and how far he has come to the next one.
class SoldierExperienceView : public Component {
    COMPONENT(SoldierExperienceView, Component)
    FIELD(Handle<Label>, Level)
    FIELD(Handle<Slider>, ExperienceProgress)
    OPTIONAL(Handle<Label>, ExperienceLabel)
    OPTIONAL(Handle<Button>, AboutButton)  // tells what a level is

    void Created() override;
    void UpdateView(int experience, SoldierGrade grade);

private:
    int level_ = 0;
};

}  // namespace kestrova::ui
