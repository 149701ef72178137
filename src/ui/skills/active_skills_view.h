#pragma once

#include "ui/skills/skill_view.h"

namespace kestrova::ui {

/// Shows the skill cards that a soldier uses in battle. Empty slots leave no gap.
class ActiveSkillsView : public Component {
    COMPONENT(ActiveSkillsView, Component)
    FIELD(std::vector<Handle<SkillView>>, Cards)

    Event<const model::SkillPointer&> SkillSelected;

    void Created() override;
    /// `evolution`: the timer of the player's present evolution, shown on the card that is evolving.
    void Initialize(const model::ActiveSkillSlots& slots,
                    const std::shared_ptr<const ITimer>& evolution = {});
};

}  // namespace kestrova::ui
