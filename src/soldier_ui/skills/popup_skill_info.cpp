#include "soldier_ui/skills/popup_skill_info.h"

#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "model/army/army_news.h"
#include "soldier_ui/evolution/popup_evolution_in_progress.h"
#include "soldier_ui/soldier_actions.h"
#include "soldier_ui/stats/completable_settings.h"
#include "ui/lists/scrolling.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/payment.h"
#include "ui/show/progress.h"
#include "ui/show/videos.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"

namespace kestrova::soldier_ui {

using ui::Loc::GetFormattedTranslation;
using ui::Loc::GetTranslation;

REGISTER_COMPONENT(PopupSkillInfo)

static Button& ButtonOf(const Component& part) { return *part.Object().Get<Button>(); }

void PopupSkillInfo::Created() {
    Popup::Created();
    SkillCard->IsInteractive = false;
    height_ = Window->Height;
    Listen(ButtonOf(*LevelUpButton).Click, &PopupSkillInfo::LevelUp);
    Listen(ButtonOf(*EvolutionButton).Click, &PopupSkillInfo::Evolve);
    Listen(EvolutionTimerButton->Click, [this] {
        if (grids_ && grids_->Skills()) StartSkillEvolution(*grids_->Skills(), slotIndex_);
    });
    Listen(EvolutionInProgress->BuyoutButtonClick, &PopupSkillInfo::CompleteEvolution);
    Listen(EvolutionInProgress->VideoAdButtonClick, [] { ui::ShowRewardVideo(AdPlacement::GradeUpSkill); });
}

void PopupSkillInfo::Setup(const model::SkillPointer& skill) {
    whileShown_.Disconnect();
    grids_ = {};
    skill_ = skill;
    Refresh();
}

void PopupSkillInfo::Setup(SkillsGridsManager& grids, int slotIndex) {
    grids_ = grids;
    slotIndex_ = slotIndex;
    skill_ = grids.Skills()->GetSlot(slotIndex).Skill();
    whileShown_ = grids.CardsShown.Connect([this] { Refresh(); });
    const auto celebrate = [this] { CelebrationEffect.Create(SkillCard->Object()); };
    whileShown_ += grids.Skills()->LevelUpSkillSucceded.Connect(celebrate);
    whileShown_ += grids.Skills()->SkillEvolutionSucceded.Connect(celebrate);
    Refresh();
}

void PopupSkillInfo::Show() {
    Popup::Show();
    ui::ResetLists(*View);
    AudioController::PlayUISfx(AudioKeys::UISfx::ButtonClick);  // cards play no sound when they are tapped
}

void PopupSkillInfo::ShowExample() {
    Setup(PlayersArmy().ReadyFightersActiveSkills().front());
    Show();
}

/// Takes the card from its slot again, since an answer of the server may have replaced it.
void PopupSkillInfo::Refresh() {
    if (grids_ && (!grids_->Skills() || grids_->Skills()->IsSlotEmpty(slotIndex_))) return Hide();
    if (grids_) {
        const auto before = std::exchange(skill_, grids_->Skills()->GetSlot(slotIndex_).Skill());
        if (model::ArmyNews::HasEvolved(before->Data(), *skill_))
            CelebrationEffect.Create(SkillCard->Object());
    }
    const int level = skill_->Level();
    const auto& config = GameConfigProvider().GetSkillPresentationConfig(skill_->Name());
    SetCaption(ui::GetSkillName(skill_->Name()));
    const Color color = GameConfigProvider::GetSkillColor(skill_->Grade());
    constexpr float paleness = 0.4f;  // share of white; purple and scarlet would be hard to read
    Caption->Color = glm::mix(glm::vec4(color), glm::vec4(1), paleness);
    Rays->Color = color;
    SkillCard->Initialize(skill_);
    Parameters->Setup(config, level, bool(grids_));
    constexpr float roomForRows = 188, lowestRow = 94;  // one or two rows fill the space together
    const float rowHeight = std::max(lowestRow, roomForRows / float(config.ImprovementsConfig.size()));
    FillRows<UISkillImprovementView>(*Improvements, ImprovementRow, config.ImprovementsConfig,
                                     [&](UISkillImprovementView& row, const auto& improvement) {
                                         row.Setup(improvement, level, bool(grids_));
                                         row.Object().Get<Widget>()->Height = rowHeight;
                                     });
    const std::vector<ClassRequirement> classes = GetSoldierClassesFor(skill_->Name());
    SoldierClasses->SetActive(!classes.empty());
    FillRows<UITrooperClassInfo>(
        *ClassRows, ClassRow, classes,
        [](UITrooperClassInfo& row, const ClassRequirement& each) { row.Setup(each.Class, each.Level); });
    LevelProgress->SetActive(bool(grids_));
    Window->Height = height_ - (grids_ ? 0 : LevelProgress->Get<Widget>()->Height);
    if (!grids_) return;
    ShowLevel();
    ShowActions();
}

void PopupSkillInfo::ShowLevel() const {
    LevelLabel->Text = GetFormattedTranslation("PopupSkillInfo", "LevelRequired", skill_->LevelInGrade());
    const int reached = skill_->GetOverweightAtCurrentLevel();
    const int needed = reached + skill_->GetWeightRequiredToNextLevel();
    const bool isAtTop = skill_->IsMaxLevelOnGrade();
    LevelBar->Set(isAtTop ? 1 : float(reached) / float(needed));
    LevelBarLabel->Text =
        isAtTop ? GetTranslation("PopupSkillInfo", "MaxLevelAchieved") : Format("{0}/{1}", reached, needed);
}

void PopupSkillInfo::ShowActions() const {
    const GameConfigProvider rules;
    const bool isAtTop = skill_->IsMaxLevelOnGrade(), isEvolving = isAtTop && skill_->IsInEvolution();
    const bool canEvolve = isAtTop && !isEvolving && !IsLast(skill_->Grade());
    LevelUpButton->Object().SetActive(!isAtTop);
    Evolution->SetActive(canEvolve);
    EvolutionInProgress->Object().SetActive(isEvolving);
    LevelBar->Object().SetActive(!isEvolving);  // the evolution's timer is in its place
    LevelBarLabel->Object().SetActive(!isEvolving);
    if (!isAtTop)
        LevelUpButton->Show({PriceType::Stars, rules.GetLevelUpPrice(skill_->Grade(), skill_->Weight())});
    if (canEvolve) {
        EvolutionButton->Show(Price::FromMoney(rules.GetGradeUpPrice(skill_->Grade())));
        EvolutionTimer->Text = ToFormattedString(rules.GetGradeUpTime(skill_->Grade()),
                                                 ui::TimeSpanStringFormat::ShortCoupleTimeComponentTrimmed);
    }
    if (isEvolving) EvolutionInProgress->Setup(SettingsForSkillEvolution(PlayersArmy().Evolution()));
}

void PopupSkillInfo::LevelUp() {
    const Price price{PriceType::Stars,
                      GameConfigProvider().GetLevelUpPrice(skill_->Grade(), skill_->Weight())};
    ui::RunIfAffordable(price, [grids = grids_, slot = slotIndex_] {
        if (!grids || !grids->Skills()) return;
        grids->Skills()->LevelUpSkill(slot);
        ui::BlockInputUntilAnswer();
    });
}

void PopupSkillInfo::Evolve() {
    const Price price = Price::FromMoney(GameConfigProvider().GetGradeUpPrice(skill_->Grade()));
    ui::RunIfAffordable(price, [grids = grids_, slot = slotIndex_] {
        if (!grids || !grids->Skills()) return;
        grids->Skills()->SkillInstantEvolutionRequest(slot);
        ui::BlockInputUntilAnswer();
    });
}

void PopupSkillInfo::CompleteEvolution() {
    if (const auto evolution = PlayersArmy().Evolution())
        ui::RunIfAffordable(evolution->PriceToComplete(), [] {
            PlayersArmy().CompleteEvolution();
            ui::BlockInputUntilAnswer();
        });
}

void ShowSkillInfo(SkillsGridsManager& grids, int slotIndex) {
    ui::ShowPopup<PopupSkillInfo>([&](PopupSkillInfo& popup) { popup.Setup(grids, slotIndex); });
}

}  // namespace kestrova::soldier_ui

namespace kestrova::ui {

void ShowSkillInfo(const std::shared_ptr<model::Skill>& skill) {
    using soldier_ui::PopupSkillInfo;
    ShowPopup<PopupSkillInfo>([&](PopupSkillInfo& popup) { popup.Setup(skill); });
}

}  // namespace kestrova::ui
