#include "ui/rewards/skills_reward_view.h"

#include "engine/templates/register_component.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/skills.h"

namespace kestrova::ui {

REGISTER_COMPONENT(SkillsRewardView)

void SkillsRewardView::Show(const std::vector<std::vector<SkillData>>& groups) {
    skillsViews_.clear();
    Object().DestroyChildren();
    Object().SetActive(!groups.empty());
    for (const std::vector<SkillData>& group : groups) {
        const Handle<SkillView> card = SkillCard.Create<SkillView>(Object());
        card->IsInteractive = group.size() == 1;
        if (card->IsInteractive) card->Initialize(std::make_shared<model::Skill>(group[0]));
        else card->InitializeUnknown(group.at(0).Grade);
        Listen(card->Tapped, &SkillsRewardView::SkillView_Tapped);
        skillsViews_.push_back(card);
    }
}

void SkillsRewardView::SkillView_Tapped(const SkillView& card) {
    if (!card.Skill()) return;
    ShowSkillInfo(card.Skill());
    if (const Handle<PopupManager> popups = PopupManager::Instance())
        closed_ = popups->PopupClosed.Once([this] { SkillPopupClosed.Raise(); });
    SkillPopupOpened.Raise();
}

}  // namespace kestrova::ui
