#include "soldier_ui/troopers/troopers_list_row.h"

#include "engine/templates/register_component.h"
#include "foundation/game/conversions.h"
#include "model/army/soldier_utils.h"
#include "soldier_ui/soldier_actions.h"
#include "soldier_ui/stats/soldier_stats_presenter.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"

namespace kestrova::soldier_ui {

using ui::Loc::GetFormattedTranslation;

REGISTER_COMPONENT(UISoldierStateControl)
REGISTER_COMPONENT(TroopersListRow)

static const char* ColorOf(SoldierState state) {
    switch (state) {
        case SoldierState::NotBusy: return "steel-light";
        case SoldierState::InSquad: return "green";
        case SoldierState::Healing: return "red";
        case SoldierState::Training: return "blue";
    }
    return "paper";
}

void UISoldierStateControl::Created() {
    Listen(AboutButton->Click, [this] { ShowStateDescription(soldier_->State()); });
    Listen(ActionButton->Click, [this] { ToggleSquadMembership(*soldier_); });
    Listen(BuyButton->Object().Get<Button>()->Click, [this] { CompleteHealingOrTraining(soldier_); });
}

void UISoldierStateControl::SetSoldier(const std::shared_ptr<model::Soldier>& soldier) {
    soldier_ = soldier;
    const SoldierState state = soldier->State();
    const model::SoldierData& data = soldier->Data();
    const bool isWounded = state == SoldierState::Healing && data.Wound->Name() != WoundName::None;
    process_ = nullptr;
    if (state == SoldierState::Training) process_ = data.Training;
    if (isWounded) process_ = data.Wound;
    const std::string title = GetStateTitle(state);
    const std::string process = isWounded ? ui::GetWoundName(data.Wound->Name()) : title;
    StateText->Show({.Timer = process_ ? process_ : data.Training,
                     .TimeFormat = ui::TimeSpanStringFormat::ShortCoupleTimeComponent,
                     .CountdownFormat = process_ ? process + " {0}" : title,
                     .ZeroTimerText = title});
    const bool isBusy = state == SoldierState::Healing || state == SoldierState::Training;
    ActionButton->Object().SetActive(!isBusy);
    BuyButton->Object().SetActive(isBusy);
    ShowSquadButton(*ActionButton, *ActionCaption, state == SoldierState::InSquad);
    Progress->Foreground->Color = Color::Named(ColorOf(state));
    Progress->Set(1);
    BuyButton->Show(process_ ? process_->PriceToComplete() : Price());
    Frame();
}

void UISoldierStateControl::Frame() {
    if (!process_) return;
    Progress->Set(1 - process_->Progress());
    BuyButton->UpdatePrice(process_->PriceToComplete());
}

void TroopersListRow::Created() {
    Listen(Object().Get<Button>()->Click, [this] { Selected.Raise(*this); });
    Listen(TrainButton->Click, [this] { OpenTraining(*soldier_); });
}

void TroopersListRow::Frame() {
    if (evolution_) EvolutionProgress->Set(1 - evolution_->Progress());
}

void TroopersListRow::ShowKind(const Handle<SceneObject>& kind) const {
    for (const auto& each : {SoldierSlot, FreeSlot, LockedSlot}) each->SetActive(each == kind);
}

void TroopersListRow::ShowFree() {
    soldier_ = nullptr;
    evolution_ = nullptr;
    ShowKind(FreeSlot);
}

void TroopersListRow::ShowLocked(int level) {
    soldier_ = nullptr;
    evolution_ = nullptr;
    ShowKind(LockedSlot);
    LevelRequired->Text = GetFormattedTranslation("TroopersListScreen", "Barracks lvl {0}", level);
}

void TroopersListRow::ShowSoldier(const std::shared_ptr<model::Soldier>& soldier,
                                  TroopersListPreviewMode mode) {
    soldier_ = soldier;
    ShowKind(SoldierSlot);
    const model::SoldierData& data = soldier->Data();
    Avatar->Setup(data.Id, data.Grade);
    ClassIcon->Image = GetIconName(data.Class);
    SoldierName->Text =
        IsLegendarySoldier(data.Class) ? ui::GetSoldierClassName(data.Class) : ToText(data.FullName);
    KillsCount->Text = GetFormattedTranslation("TroopersListScreen", "KillsCount", data.KillsCount);
    TrainingLevel->Text = std::to_string(data.Training->CurrentTrainingLevel);
    Experience->UpdateView(data.Experience, data.Grade);
    const bool canGrow = CanTrainOrLevelUp(*soldier);
    LevelingBadge->SetActive(canGrow && model::SoldierUtils::CanBuyNextLevel(data));
    ShowSkills();
    evolution_ = GetRunningEvolution(data.Id);
    StarsPlace->SetActive(!evolution_);
    EvolutionProgress->Object().SetActive(evolution_ != nullptr);
    if (evolution_) EvolutionTimer->Show(evolution_, ui::TimeSpanStringFormat::ShortCoupleTimeComponent);
    const bool canTrain = mode == TroopersListPreviewMode::SelectForTraining && canGrow;
    TrainButton->Object().SetActive(canTrain);
    TrainButton->Object().Get<Sprite>()->IsGrey = soldier->IsTrainingMaxLevel();
    StateControl->Object().SetActive(!canTrain);
    StateControl->SetSoldier(soldier);
}

void TroopersListRow::ShowSkills() const {
    const model::ActiveSkillSlots slots = soldier_->Data().ActiveSkillSlots();
    for (std::size_t i = 0; i < Skills.size(); ++i) {
        const bool isOpen = i < slots.size() && slots[i]->State == SlotState::Unlocked;
        const bool hasSkill = isOpen && !slots[i]->IsEmpty();
        SkillLocks[i]->SetActive(!isOpen);
        Skills[i]->Object().SetActive(hasSkill);
        if (hasSkill) Skills[i]->Initialize(slots[i]->Skill());
    }
}

}  // namespace kestrova::soldier_ui
