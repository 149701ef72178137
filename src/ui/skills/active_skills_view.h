#pragma once

#include "ui/skills/skill_view.h"

namespace kestrova::ui {

/// The cards that a soldier uses in battle, to look at. Empty slots leave no gap.
class ActiveSkillsView : public Component {
    COMPONENT(ActiveSkillsView, Component)
    FIELD(std::vector<Handle<SkillView>>, Cards)

    Event<const model::SkillPointer&> SkillSelected;

    void Created() override;
    /// `evolution`: of the player, who may be upgrading one of these cards.
    void Initialize(const model::ActiveSkillSlots& slots,
                    const std::shared_ptr<const ITimer>& evolution = {});
};

}  // namespace kestrova::ui
