#include "records/skill.h"

#include "analytics/analytic_events.h"
#include "configuration/skill_merge.h"
#include "foundation/constants.h"
#include "foundation/errors.h"
#include "foundation/trace.h"

namespace kestrova::model {

int Skill::Level() const { return GameConfigProvider().GetLevel(Grade(), Weight()); }
int Skill::LevelInGrade() const { return GameConfigProvider().GetLevelInGrade(Grade(), Weight()); }
bool Skill::IsMaxLevelOnGrade() const { return Level() == GameConfigProvider().GetMaxLevelForGrade(Grade()); }
int Skill::MaxSkillWeightOnGrade() const { return GameConfigProvider().GetMaxPointsForGrade(Grade()); }
int Skill::GetSellPrice() const { return GameConfigProvider().GetSellPrice(Grade(), Weight()); }
int Skill::GetWeightRequiredToNextLevel() const {
    return GameConfigProvider().GetPointsRequiredForNextLevel(Grade(), Weight());
}
int Skill::GetOverweightAtCurrentLevel() const {
    return IsMaxLevelOnGrade() ? 0 : Weight() - GameConfigProvider().GetPoints(Level());
}

bool Skill::CanMerge(const Skill& skillToMerge) const {
    const auto isComplete = [](const Skill& card) {
        return card.Grade() == SkillGrade::Legendary && card.IsMaxLevelOnGrade();
    };
    return &skillToMerge != this && skillToMerge.Name() == Name() && !isComplete(*this) &&
           !isComplete(skillToMerge);
}

const Skill& Skill::Heavier(const Skill& other) const {
    const bool isOther = other.Weight() > Weight() || (other.Weight() == Weight() && other.Grade() > Grade());
    return isOther ? other : *this;
}

SkillsMergeResultType Skill::GetMergeResultType(const Skill& skillToMerge) const {
    if (&skillToMerge == this) return SkillsMergeResultType::Failed;
    const Skill& heavier = Heavier(skillToMerge);
    const Skill& lighter = &heavier == this ? skillToMerge : *this;
    switch (configuration::CheckMerge(heavier.Data(), lighter.Data(), GameConfigProvider())) {
        case configuration::SkillMerge::Impossible: return SkillsMergeResultType::Failed;
        case configuration::SkillMerge::NeedsEvolution: return SkillsMergeResultType::EvolutionRequired;
        case configuration::SkillMerge::Possible: break;
    }
    return Weight() + skillToMerge.Weight() > heavier.MaxSkillWeightOnGrade() ? SkillsMergeResultType::Partial
                                                                              : SkillsMergeResultType::Full;
}

SkillsMergeResultType Skill::Merge(Skill& skillToMerge) {
    const SkillsMergeResultType result = GetMergeResultType(skillToMerge);
    if (result != SkillsMergeResultType::Full && result != SkillsMergeResultType::Partial) return result;
    const int levelBefore = Level();
    const bool isFull = configuration::MergeCards(data_, skillToMerge.data_, GameConfigProvider());
    const int level = Level();
    if (level > levelBefore) AnalyticLogger::LogEquipmentUpgrade(Grade(), Name(), level, true);
    AnalyticLogger::LogSkillMerged(level);
    return isFull ? SkillsMergeResultType::Full : SkillsMergeResultType::Partial;
}

SkillSlot::~SkillSlot() {
    if (skill_) skill_->slot_ = nullptr;
}

std::shared_ptr<SkillSlot> SkillSlot::Clone() const {
    auto clone = MakeEmptyCopy();
    if (skill_) clone->SetSkill(skill_->Clone());
    return clone;
}

static std::string NameOf(const SkillPointer& skill) { return skill ? EnumName(skill->Name()) : "NULL"; }

void SkillSlot::SetSkill(SkillPointer skill) {
    LogIfGroupActive(DebugGroup::SKILLS, "Set skill {0} to slot {1}", NameOf(skill), Index);
    if (skill && skill->slot_)
        throw InvalidOperationError(
            "Can't set skill to the new slot. The skill is assigned to another slot.");
    if (skill_) skill_->slot_ = nullptr;
    skill_ = std::move(skill);
    if (skill_) skill_->slot_ = this;
}

SkillPointer SkillSlot::RemoveSkill() {
    LogIfGroupActive(DebugGroup::SKILLS, "Removing skill {0} from slot {1}", NameOf(skill_), Index);
    if (skill_) skill_->slot_ = nullptr;
    return std::exchange(skill_, nullptr);
}

int ActiveSkillSlot::UnlockLevel() const {
    return GameConfigProvider().GetActiveSkillSlotUnlockLevel(Index -
                                                              Constants::SoldierActiveSlotsStartIndex);
}

ActiveSkillSlots GetActiveSkillSlots(const SkillSlots& slots) {
    ActiveSkillSlots active;
    for (const auto& slot : slots)
        if (auto found = std::dynamic_pointer_cast<ActiveSkillSlot>(slot)) active.push_back(std::move(found));
    return active;
}

std::vector<SkillPointer> GetActiveSkills(const SkillSlots& slots) {
    std::vector<SkillPointer> skills;
    for (const auto& slot : GetActiveSkillSlots(slots)) skills.push_back(slot->Skill());
    return skills;
}

}  // namespace kestrova::model
