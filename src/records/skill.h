#pragma once

#include "foundation/game/skill_data.h"

#include <memory>
#include <string>
#include <vector>

namespace kestrova::model {

class SkillSlot;

ENUM(SkillsMergeResultType, Full = 1, Partial, Rejected, Failed, EvolutionRequired)

/// A skill card: a weapon or an ability for a soldier. It lies in at most one slot.
class Skill {
public:
    explicit Skill(const SkillData& data) : data_(data) {}
    Skill(const Skill&) = delete;
    Skill& operator=(const Skill&) = delete;
    /// Returns a copy of the card, which lies in no slot
    std::shared_ptr<Skill> Clone() const { return std::make_shared<Skill>(data_); }

    const SkillData& Data() const { return data_; }
    SkillName Name() const { return data_.Name; }
    SkillGrade Grade() const { return data_.Grade; }
    int Weight() const { return data_.Value; }  // points that the card has collected
    bool IsInEvolution() const { return data_.IsInEvolution; }
    const SkillSlot* Slot() const { return slot_; }  // null if the card lies in no slot

    // Calculated from the grade and the points.
    int Level() const;
    int LevelInGrade() const;
    bool IsMaxLevelOnGrade() const;
    int MaxSkillWeightOnGrade() const;
    int GetSellPrice() const;
    int GetWeightRequiredToNextLevel() const;
    int GetOverweightAtCurrentLevel() const;  // 0 at the last level of the grade

    void Update(int weight) { data_.Value = weight; }
    void Update(int weight, SkillGrade grade) {
        data_.Value = weight;
        data_.Grade = grade;
    }

    /// Whether the player can merge the other card into this one.
    bool CanMerge(const Skill& skillToMerge) const;
    SkillsMergeResultType GetMergeResultType(const Skill& skillToMerge) const;
    /// Adds the other card's points, up to the maximum of this card's grade.
    SkillsMergeResultType Merge(Skill& skillToMerge);

    /// Compares name and points, not the grade.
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

/// A slot for one card. Indices start at 0 for soldiers' passive slots, at 100 for active ones, at 200 in the arsenal.
class SkillSlot {
public:
    explicit SkillSlot(int index) : Index(index) {}
    SkillSlot(const SkillSlot&) = delete;
    SkillSlot& operator=(const SkillSlot&) = delete;
    virtual ~SkillSlot();
    std::shared_ptr<SkillSlot> Clone() const;

    const int Index;

    const SkillPointer& Skill() const { return skill_; }  // null if the slot is empty
    bool IsEmpty() const { return !skill_; }
    /// Puts a card into the slot; null empties it. Throws InvalidOperationError if the card lies in another slot: call
    /// RemoveSkill on that slot first.
    void SetSkill(SkillPointer skill);
    SkillPointer RemoveSkill();

private:
    virtual std::shared_ptr<SkillSlot> MakeEmptyCopy() const { return std::make_shared<SkillSlot>(Index); }

    SkillPointer skill_;
};

/// A soldier's slot for a card that he uses in battle. It is unlocked at a certain level of the soldier.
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
/// The cards of all active slots; null for an empty slot.
std::vector<SkillPointer> GetActiveSkills(const SkillSlots& slots);

}  // namespace kestrova::model
