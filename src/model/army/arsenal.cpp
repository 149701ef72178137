#include "model/army/arsenal.h"

#include "analytics/analytic_events.h"
#include "foundation/constants.h"
#include "foundation/errors.h"
#include "model/army/soldier_analytics.h"
#include "model/ask.h"
#include "model/player/authorized_player_prefs.h"
#include "model/player/player.h"
#include "networking/components/army_component.h"
#include "platform/platform.h"

namespace kestrova::model {

static const RoomImprovement& ArsenalImprovement(const Player& player) {
    return player.MilitaryBase.GetRoom(RoomName::Headquarters).GetImprovement(RoomImprovementName::Arsenal);
}
int Arsenal::Level() const { return ArsenalImprovement(player_).Level; }
int Arsenal::MaxLevel() const { return ArsenalImprovement(player_).MaxLevel; }
bool Arsenal::IsLocked() const { return ArsenalImprovement(player_).IsLocked(); }
bool Arsenal::IsUpgradeRequirementSatisfied() const {
    return player_.MilitaryBase.IsConditionSatisfied(ArsenalImprovement(player_).UpgradeRequirement);
}
bool Arsenal::CanGrow() const { return Level() < MaxLevel() || !player_.Army.IsArsenalExtraSlotsUnlocked(); }

bool Arsenal::HasEmptySlots() const {
    return std::ranges::any_of(SkillsCollection.SkillSlots(),
                               [](const auto& slot) { return slot->IsEmpty(); });
}
int Arsenal::GetFirstEmptySlotIndex() const {
    for (const auto& slot : SkillsCollection.SkillSlots())
        if (slot->IsEmpty()) return slot->Index;
    throw InvalidOperationError("Arsenal doesn't have empty slot. Use 'HasEmptySlots' property to check.");
}
int Arsenal::GetSlotCountAtLevel(int level) const {
    if (level < 1) return 0;
    const MilitaryBase& base = player_.MilitaryBase;
    return base.ArsenalSlotCountAtLevel(level) - (level > 1 ? base.ArsenalSlotCountAtLevel(level - 1) : 0);
}

static std::string NewSkillsKey() {
    return AuthorizedPlayerPrefs::Key(Constants::PlayerPrefsKeys::ARSENAL_NEW_SKILLS);
}
std::vector<int> Arsenal::NewSkills() const {
    return Platform::Get().Preferences->GetObject<std::vector<int>>(
        NewSkillsKey(), "Exception while deserializing the list of arsenal new skills: {0}");
}
void Arsenal::StoreNewSkills(const std::vector<int>& slots) {
    if (slots.size() == NewSkills().size()) return;
    Platform::Get().Preferences->SetObject(NewSkillsKey(), slots);
    NewSkillsCountChanged.Raise();
}

/// Marks all cards that were not in the arsenal before. Cards are compared by slot, name and points.
void Arsenal::MarkNewSkills(const SkillSlots& before) {
    std::vector<int> marked = NewSkills();
    for (const auto& slot : SkillsCollection.SkillSlots()) {
        if (slot->IsEmpty()) continue;
        const bool wasThere = std::ranges::any_of(before, [&](const auto& each) {
            return each->Index == slot->Index && !each->IsEmpty() && *each->Skill() == *slot->Skill();
        });
        if (!wasThere) marked.push_back(slot->Index);
    }
    StoreNewSkills(marked);
}

void Arsenal::UpdateData(const ArsenalData& data, bool isAnotherPlayer) {
    const int count = data.FreeSlotsCount + int(data.OccupiedSlots.size());
    SkillSlots slots;
    for (int i = 0; i < count; ++i)
        slots.push_back(std::make_shared<SkillSlot>(Constants::ArsenalSlotsStartIndex + i));
    for (const auto& occupied : data.OccupiedSlots) {
        const int place = occupied->Index - Constants::ArsenalSlotsStartIndex;
        if (place >= 0 && place < count) slots[std::size_t(place)] = occupied;
        else slots.push_back(occupied);  // an extra slot is better than a lost card
    }
    const SkillSlots before = SkillsCollection.SkillSlots();
    SkillsCollection.Update(std::move(slots));
    if (isInitialized_ && !isAnotherPlayer) MarkNewSkills(before);
    freeSlotsCount_ = data.FreeSlotsCount;
    isInitialized_ = true;
    Updated.Raise();
}

void Arsenal::Put(const SkillPointer& card, const Pending& order) {
    std::vector<int> marked = NewSkills();
    marked.push_back(GetFirstEmptySlotIndex());
    StoreNewSkills(marked);
    SkillsCollection.Put(card, order);
    Updated.Raise();
}

void Arsenal::SendSellSkillRequest(int slotIndex) {
    Ask(answers_, component_.SellArsenalSkill(slotIndex), [this](const SkillOperationEventArgs& answer) {
        SkillsCollection.UpdateSlot(*answer.SkillSlot);
        player_.Resources.SetResources(answer);
        SkillSold.Raise();
    });
}
void Arsenal::LevelUpSkillRequest(int slotIndex) {
    Ask(answers_, component_.LevelUpArsenalSkill(slotIndex), [this](const SkillOperationEventArgs& answer) {
        SkillsCollection.UpdateSkill(*answer.SkillSlot);
        LevelUpSkillSucceded.Raise(answer);
    });
}
void Arsenal::InstantSkillEvolutionRequest(int slotIndex) {
    Ask(answers_, component_.ArsenalSkillEvolution(slotIndex), [this](const SkillOperationEventArgs& answer) {
        SoldierAnalytics::LogSkillEvolved(player_, answer);
        SkillsCollection.UpdateSkill(*answer.SkillSlot);
        SkillEvolutionSucceeded.Raise(answer);
    });
}
void Arsenal::StartSkillEvolution(int slotIndex) {
    Ask(answers_, component_.StartArsenalSkillEvolution(slotIndex),
        [this](const ArmyEventArgs& answer) { player_.Army.Apply(answer); });
}

bool Arsenal::UnlockArsenalExtraSlots() {
    return bool(Ask(answers_, component_.UnlockArsenalExtraSlots(), [this](const PlayerProfile& profile) {
        using namespace AnalyticLogger;
        const int spent = (player_.Resources.Money() - profile->Money).Real;
        LogCoinsSpent(CoinsSpentReason::ArsenalExtraSlots, spent);
        LogHardCurrency(EnumName(CurrencySourceItemId::ArsenalExtraSlots), -spent,
                        CurrencySourceCategory::Special, Screen::ShopPowerups);
        const int previousLevel = Level();
        player_.Update(*profile);
        ArsenalExtraSlotsUnlocked.Raise({previousLevel, Level()});
    }));
}

}  // namespace kestrova::model
