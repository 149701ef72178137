#include "soldier_ui/evolution/evolution_progress_block.h"

#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"

namespace kestrova::soldier_ui {

REGISTER_COMPONENT(EvolutionProgressBlock)

void EvolutionProgressBlock::Created() {
    LeftSkill->IsInteractive = RightSkill->IsInteractive = false;
    Listen(BuyButton->Object().Get<Button>()->Click, [this] { ButtonClick.Raise(); });
}

void EvolutionProgressBlock::Setup(const model::Skill& skill, const Price& price,
                                   std::shared_ptr<const model::Evolution> evolution) {
    Name->Text = ui::GetSkillName(skill.Name());
    SkillEvolution->SetActive(true);
    SoldierEvolution->SetActive(false);
    SkillData after = skill.Data();
    after.Grade = Next(after.Grade);
    after.Value = GameConfigProvider().GetMinPointsForGrade(after.Grade);
    after.IsInEvolution = false;
    LeftSkill->Initialize(skill.Clone());
    RightSkill->Initialize(std::make_shared<model::Skill>(after));
    ShowProcess("SkillLevelUp", price, std::move(evolution));
}

void EvolutionProgressBlock::Setup(const model::Soldier& soldier, const Price& price,
                                   std::shared_ptr<const model::Evolution> evolution) {
    Name->Text = ToText(soldier.Data().FullName);
    SkillEvolution->SetActive(false);
    SoldierEvolution->SetActive(true);
    LeftSoldier->Setup(soldier.Id(), soldier.Data().Grade);
    RightSoldier->Setup(soldier.Id(), Next(soldier.Data().Grade));
    ShowProcess("TrooperRankUp", price, std::move(evolution));
}

void EvolutionProgressBlock::ShowProcess(const char* what, const Price& price,
                                         std::shared_ptr<const model::Evolution> evolution) {
    const std::string key = what;
    ButtonCaption->Text = ui::Loc::GetTranslation("PopupConfirm", key + "Button");
    InstantEvolution->Text = ui::Loc::GetTranslation("PopupConfirm", key + "Label");
    BuyButton->Show(price);
    evolution_ = std::move(evolution);
    ProgressBar->Object().SetActive(evolution_ != nullptr);
    InstantEvolution->Object().SetActive(evolution_ == nullptr);
    if (evolution_) ProgressBarTimer->Show(evolution_, ui::TimeSpanStringFormat::ShortCoupleTimeComponent);
}

void EvolutionProgressBlock::Frame() {
    if (!evolution_) return;
    ProgressBar->Set(1 - evolution_->Progress());
    BuyButton->UpdatePrice(evolution_->PriceToComplete());
}

}  // namespace kestrova::soldier_ui
