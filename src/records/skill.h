#pragma once

#include "foundation/game/skill_data.h"

#include <memory>
#include <string>
#include <vector>

namespace kestrova::model {

class SkillSlot;

ENUM(SkillsMergeResultType, Full = 1, Partial, Rejected, Failed, EvolutionRequired)

/// A skill card: a weapon or an ability that a soldier takes into battle. It lies in one slot at a time.
class Skill {
public:
    explicit Skill(const SkillData& data) : data_(data) {}
    Skill(const Skill&) = delete;
    Skill& operator=(const Skill&) = delete;
    std::shared_ptr<Skill> Clone() const { return std::make_shared<Skill>(data_); }  // in no slot

    const SkillData& Data() const { return data_; }
    SkillName Name() const { return data_.Name; }
    SkillGrade Grade() const { return data_.Grade; }
    int Weight() const { return data_.Value; }  // the card's points
    bool IsInEvolution() const { return data_.IsInEvolution; }
    const SkillSlot* Slot() const { return slot_; }  // none: it lies in no slot

    // As the rules say for its grade and points.
    int Level() const;
    int LevelInGrade() const;
    bool IsMaxLevelOnGrade() const;
    int MaxSkillWeightOnGrade() const;
    int GetSellPrice() const;
    int GetWeightRequiredToNextLevel() const;
    int GetOverweightAtCurrentLevel() const;  // at the grade's last level: 0

    void Update(int weight) { data_.Value = weight; }
    void Update(int weight, SkillGrade grade) {
        data_.Value = weight;
        data_.Grade = grade;
    }

    /// Whether a screen may offer to merge them.
    bool CanMerge(const Skill& skillToMerge) const;
    SkillsMergeResultType GetMergeResultType(const Skill& skillToMerge) const;
    /// Takes the other card's points, as many as its grade can hold.
    SkillsMergeResultType Merge(Skill& skillToMerge);

    /// The same skill with the same points, whatever the grade.
    friend bool operator==(const Skill& a, const Skill& b) {
        return a.Name() == b.Name() && a.Weight() == b.Weight();
    }

private:
    friend class SkillSlot;
    const Skill& Heavier(const Skill& other) const;

    SkillData data_;
    SkillSlot* slot_ = nullptr;
};
using SkillPointer = std::shared_ptr<Skill>;

/// A place for one card. Those of soldiers count from 0, active ones from 100, the arsenal's from 200.
class SkillSlot {
public:
    explicit SkillSlot(int index) : Index(index) {}
    SkillSlot(const SkillSlot&) = delete;
    SkillSlot& operator=(const SkillSlot&) = delete;
    virtual ~SkillSlot();
    std::shared_ptr<SkillSlot> Clone() const;

    const int Index;

    const SkillPointer& Skill() const { return skill_; }  // null: it is empty
    bool IsEmpty() const { return !skill_; }
    /// Null empties it. A card that lies in a slot is an InvalidOperationError: take it out first.
    void SetSkill(SkillPointer skill);
    SkillPointer RemoveSkill();

private:
    virtual std::shared_ptr<SkillSlot> MakeEmptyCopy() const { return std::make_shared<SkillSlot>(Index); }

    SkillPointer skill_;
};

/// A slot whose card is used in battle. It opens when the soldier has reached its level.
class ActiveSkillSlot : public SkillSlot {
public:
    explicit ActiveSkillSlot(int index, SlotState state = SlotState::Locked)
        : SkillSlot(index), State(state) {}

    SlotState State;
    int UnlockLevel() const;

private:
    std::shared_ptr<SkillSlot> MakeEmptyCopy() const override {
        return std::make_shared<ActiveSkillSlot>(Index);
    }
};

using SkillSlots = std::vector<std::shared_ptr<SkillSlot>>;
using ActiveSkillSlots = std::vector<std::shared_ptr<ActiveSkillSlot>>;

ActiveSkillSlots GetActiveSkillSlots(const SkillSlots& slots);
/// One for each active slot; null where it is empty.
std::vector<SkillPointer> GetActiveSkills(const SkillSlots& slots);

}  // namespace kestrova::model
