#include "model/army/army_news.h"

#include "foundation/format.h"
#include "foundation/json/register_record.h"
#include "model/player/authorized_player_prefs.h"
#include "platform/platform.h"

namespace kestrova::model::ArmyNews {

namespace {

struct KnownGrade {
    RECORD(KnownGrade)
    FIELD(SoldierGrade, Told)
    FIELD(SoldierGrade, Seen)
};
REGISTER_RECORD(KnownGrade)
using KnownGrades = Dictionary<std::string, KnownGrade>;

std::string GradesKey() { return AuthorizedPlayerPrefs::Key("KnownSoldierGrades"); }

/// With his name: a player who begins anew counts his soldiers from 1 again.
std::string KeyOf(const Soldier& soldier) {
    return Format("{0} {1}", soldier.Id(), ToText(soldier.Data().FullName));
}

/// Of those who serve now. Whoever has come since has no news.
KnownGrades Load(const Army& army) {
    const auto stored = Platform::Get().Preferences->GetObject<KnownGrades>(GradesKey());
    KnownGrades known;
    for (const auto& each : army.Soldiers()) {
        const SoldierGrade now = each->Data().Grade;
        const KnownGrade* const before = stored.Find(KeyOf(*each));
        known[KeyOf(*each)] = before ? *before : KnownGrade{now, now};
    }
    return known;
}

std::vector<SkillPointer> CardsOf(const Army& army) {
    std::vector<SkillPointer> cards = army.Arsenal.SkillsCollection.Skills();
    for (const auto& soldier : army.Soldiers())
        for (auto& card : soldier->SkillsCollection.Skills()) cards.push_back(std::move(card));
    return cards;
}

}  // namespace

SoldierGrade GetSeenGrade(const Soldier& soldier) {
    const auto known = Platform::Get().Preferences->GetObject<KnownGrades>(GradesKey());
    const KnownGrade* const his = known.Find(KeyOf(soldier));
    const SoldierGrade now = soldier.Data().Grade;
    return his ? std::min(his->Seen, now) : now;
}

void SeeGrade(const Army& army, const Soldier& soldier) {
    KnownGrades known = Load(army);
    known[KeyOf(soldier)] = {soldier.Data().Grade, soldier.Data().Grade};
    Platform::Get().Preferences->SetObject(GradesKey(), known);
}

Army::SoldierPointers TakePromoted(const Army& army) {
    KnownGrades known = Load(army);
    const auto promoted = army.GetSoldiers([&](const Soldier& each) {
        const SoldierGrade now = each.Data().Grade;
        return std::exchange(known[KeyOf(each)].Told, now) < now;
    });
    Platform::Get().Preferences->SetObject(GradesKey(), known);
    return promoted;
}

SkillPointer TakeRisenCard(const Army& army) {
    const std::string key = AuthorizedPlayerPrefs::Key("RisingCard");
    const auto before = Platform::Get().Preferences->GetObject<SkillData>(key);
    const SkillPointer rising = GetEvolvingSkill(army);
    const SkillData now = rising ? rising->Data() : SkillData{};
    if (now == before) return {};
    Platform::Get().Preferences->SetObject(key, now);
    for (const SkillPointer& card : CardsOf(army))  // it may have gone with who carried it
        if (HasRisen(before, *card)) return card;
    return {};
}

bool HasRisen(const SkillData& before, const Skill& now) {
    return before.IsInEvolution && before.Name == now.Name() && Next(before.Grade) == now.Grade();
}

SkillPointer GetEvolvingSkill(const Army& army) {
    for (const SkillPointer& card : CardsOf(army))
        if (card->IsInEvolution()) return card;
    return {};
}

}  // namespace kestrova::model::ArmyNews
