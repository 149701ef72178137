#pragma once

#include "engine/ui/controls.h"
#include "model/army/soldier.h"
#include "scene/soldiers/soldier_avatar_with_stars.h"
#include "ui/controls/price_view.h"
#include "ui/controls/timer_view.h"
#include "ui/skills/skill_view.h"

namespace kestrova::soldier_ui {

/// Shows a soldier or a card before and after its evolution, with a button to complete it at once.
class EvolutionProgressBlock : public Component {
    COMPONENT(EvolutionProgressBlock, Component)
    FIELD(Handle<Label>, Name)
    FIELD(Handle<SceneObject>, SkillEvolution)
    FIELD(Handle<ui::SkillView>, LeftSkill)
    FIELD(Handle<ui::SkillView>, RightSkill)
    FIELD(Handle<SceneObject>, SoldierEvolution)
    FIELD(Handle<scene::SoldierAvatarWithStars>, LeftSoldier)
    FIELD(Handle<scene::SoldierAvatarWithStars>, RightSoldier)
    FIELD(Handle<Slider>, ProgressBar)
    FIELD(Handle<ui::TimerView>, ProgressBarTimer)
    FIELD(Handle<Label>, InstantEvolution)
    FIELD(Handle<Label>, ButtonCaption)
    FIELD(Handle<ui::PriceView>, BuyButton)

    Event<> ButtonClick;

    void Created() override;
    /// `evolution`: the running evolution, for the progress bar. Null if it hasn't begun.
    void Setup(const model::Skill& skill, const Price& price,
               std::shared_ptr<const model::Evolution> evolution = {});
    void Setup(const model::Soldier& soldier, const Price& price,
               std::shared_ptr<const model::Evolution> evolution = {});
    void Frame() override;

private:
    void ShowProcess(const char* what, const Price& price, std::shared_ptr<const model::Evolution> evolution);

    std::shared_ptr<const model::Evolution> evolution_;
};

}  // namespace kestrova::soldier_ui
