#include "model/army/army_news.h"

#include "model/player/authorized_player_prefs.h"
#include "platform/platform.h"

namespace kestrova::model::ArmyNews {

using Grades = Dictionary<int, SoldierGrade>;  // by soldier id

static Grades LoadGrades() {
    return Platform::Get().Preferences->GetObject<Grades>(AuthorizedPlayerPrefs::Key(SeenGradesKey));
}

/// The soldier's grade in `seen`. Returns his present grade if `seen` has none for him, or an invalid one from a
/// damaged file.
static SoldierGrade GradeIn(const Grades& seen, const Soldier& soldier) {
    const SoldierGrade now = soldier.Data().Grade;
    const SoldierGrade* const known = seen.Find(soldier.Id());
    return known && *known >= SoldierGrade::Common && *known < now ? *known : now;
}

SoldierGrade GetSeenGrade(const Soldier& soldier) { return GradeIn(LoadGrades(), soldier); }

void MarkGradeSeen(const Army& army, const Soldier& soldier) {
    const Grades before = LoadGrades();
    Grades seen;  // only soldiers who are still in the army
    for (const auto& each : army.Soldiers()) seen[each->Id()] = GradeIn(before, *each);
    seen[soldier.Id()] = soldier.Data().Grade;
    Platform::Get().Preferences->SetObject(AuthorizedPlayerPrefs::Key(SeenGradesKey), seen);
}

static SkillPointer FindCard(const Army& army, const std::function<bool(const Skill&)>& isWanted) {
    std::vector<SkillPointer> cards = army.Arsenal.SkillsCollection.Skills();
    for (const auto& soldier : army.Soldiers())
        for (auto& card : soldier->SkillsCollection.Skills()) cards.push_back(std::move(card));
    const auto found = std::ranges::find_if(cards, [&](const auto& each) { return isWanted(*each); });
    return found == cards.end() ? nullptr : *found;
}

std::shared_ptr<Soldier> TakePromotedSoldier(const Army& army) {
    const std::string key = AuthorizedPlayerPrefs::Key("RisingSoldier");
    const auto soldier = army.GetSoldier(Platform::Get().Preferences->GetInt(key, -1));
    const auto* const rising = dynamic_cast<const SoldierGradeEvolution*>(army.Evolution().get());
    Platform::Get().Preferences->SetInt(key, rising ? rising->EvolvingSoldierId : -1);
    // Store the grade before the evolution now, because the server will send only the new grade.
    const auto next = rising ? army.GetSoldier(rising->EvolvingSoldierId) : nullptr;
    if (next && GetSeenGrade(*next) == next->Data().Grade) MarkGradeSeen(army, *next);
    return soldier && GetSeenGrade(*soldier) < soldier->Data().Grade ? soldier : nullptr;
}

SkillPointer TakeEvolvedCard(const Army& army) {
    const std::string key = AuthorizedPlayerPrefs::Key("RisingCard");
    const auto before = Platform::Get().Preferences->GetObject<SkillData>(key);
    const SkillPointer rising = GetEvolvingSkill(army);
    const SkillData now = rising ? rising->Data() : SkillData{};
    if (now == before) return {};
    Platform::Get().Preferences->SetObject(key, now);
    // FindCard returns null if the card was sold together with its soldier.
    return FindCard(army, [&](const Skill& each) { return HasEvolved(before, each); });
}

bool HasEvolved(const SkillData& before, const Skill& now) {
    return before.IsInEvolution && before.Name == now.Name() && Next(before.Grade) == now.Grade();
}

SkillPointer GetEvolvingSkill(const Army& army) { return FindCard(army, &Skill::IsInEvolution); }

}  // namespace kestrova::model::ArmyNews
