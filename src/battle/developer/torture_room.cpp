#include "battle/developer/torture_room.h"

#include "battle/field/battle_visualizer.h"
#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "configuration/document/soldier_config.h"
#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "foundation/format.h"
#include "foundation/game/conversions.h"
#include "foundation/game/skill_names.h"
#include "foundation/logger.h"

namespace kestrova::battle {

REGISTER_COMPONENT(TortureRoom)

static void Log(std::string_view line) { Logger::Log(line, DebugGroup::TORTURE_ROOM); }

static std::string ToText(const TortureAssembleData& choice) {
    return Format("{0}, {1}, {2}", choice.Class, choice.Weapon, choice.Skill);
}

void TortureRoom::Created() {
    const TortureAssembleData &executor = torture_.Executor, &victim = torture_.Victim;
    Log(Format("Assemble torture. Execution data: {0}, Defense data: {1}", ToText(executor), ToText(victim)));
    Log(
        Format("Try to create battle actions' flow. Executor weapon: {0}, executor skill: {1}, "
               "victim weapon: {2}, victim skill: {3}",
               executor.Weapon, executor.Skill, victim.Weapon, victim.Skill));
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    const auto data = std::make_shared<model::BattleData>();
    data->SimulationInfo = New(MakeTortureSimulation(torture_));
    battle_ = std::make_shared<Battle>(data, model::BattlePlaybackType::Replay);
    entry_.emplace(battle_);
}

static std::string FormatTime(float seconds) {
    return Format("0{0}:{1:00}", int(seconds), std::clamp(int(seconds * 100) % 100, 0, 99));
}

void TortureRoom::FirstFrame() {
    constexpr double delay = 1;
    BattleVisualizer& visualizer = *BattleVisualizer::Instance();
    Listen(visualizer.SoldiersArranged, [this, &visualizer] {
        CallAfter(delay, [this, &visualizer] {
            isTiming_ = true;
            if (torture_.Victim.Skill == SkillName::Camouflage)  // no log entry makes a soldier invisible
                for (const Handle<BattleSoldierView>& each : BattleGrid::Instance()->AliveSoldiers())
                    if (each->Identity().Camp == Camp::Defender)
                        each->Effects.Apply(EffectType::Invisibility);
            visualizer.StartBattle();
        });
    });
    Listen(visualizer.ActionsFlow->SetStarted, [](const ActionsSet& set) {
        for (const BattleActionPointer& each : set.Actions)
            Log(Format("Execute torture action of type {0}", each->ActionName));
    });
    Listen(visualizer.ActionsFlow->SetShown, [this](const ActionsSet& set) {
        for (const BattleActionPointer& each : set.Actions)
            BreakpointsLog->Text +=
                Format("\n{0}: {1}", each->ActionName, FormatTime(timePassed_ - lastBreakpoint_));
        lastBreakpoint_ = timePassed_;
    });
    Listen(visualizer.BattleFinished, [this] {
        isTiming_ = false;
        Log("Torture execution has been completed.");
    });
    ListenTo(ExecutorLists, torture_.Executor, true);
    ListenTo(VictimLists, torture_.Victim, false);
    IsMortal->Set(torture_.IsMortal);
    IsCritical->Set(torture_.IsCritical);
    Listen(ExecuteButton->Click, [this] {
        Log("Execute Torture Button Clicked");
        torture_.IsMortal = IsMortal->Value;
        torture_.IsCritical = IsCritical->Value;
        Engine::Get().LoadScene(Engine::Get().SceneName());
    });
}

void TortureRoom::Frame() {
    if (isTiming_) timePassed_ += GameClock().Delta;
    TimeLabel->Text = FormatTime(timePassed_);
}

template <class E>
static void FillList(ui::StringSwitcher& list, const std::vector<E>& entries, E& chosen) {
    if (std::ranges::find(entries, chosen) == entries.end()) chosen = entries.front();
    std::vector<std::string> names;
    for (const E each : entries) names.push_back(EnumName(each));
    list.Initialize(std::move(names));
    list.SetCurrentObject(EnumName(chosen));
    list.Object().GetBelow<Label>()->Text = EnumName(chosen);
}

/// Fills the lists with the weapons and skills of the chosen class: offensive skills for the executor, others for the
/// victim.
void TortureRoom::Fill(const Lists& lists, TortureAssembleData& choice, bool isExecutor) {
    for (int list = 0; list < 2; ++list)  // one log line for the weapons, one for the skills
        Logger::Log(Format("Initialize skills list view with soldier class {0}", choice.Class));
    std::vector<WeaponName> weapons{noWeapon};
    std::vector<SkillName> skills{SkillName::Rich};
    for (const auto& each : GameConfigProvider().GetSoldierClassConfig(choice.Class).AvailableSkills)
        if (const WeaponName weapon = GetSkillWeapon(each.Skill); IsWeapon(each.Skill))
            weapons.push_back(weapon);
        else if (IsOffensive(each.Skill) == isExecutor) skills.push_back(each.Skill);
    FillList(*lists.at(0), EnumValues<SoldierClass>(), choice.Class);
    FillList(*lists.at(1), weapons, choice.Weapon);
    FillList(*lists.at(2), skills, choice.Skill);
}

void TortureRoom::ListenTo(const Lists& lists, TortureAssembleData& choice, bool isExecutor) {
    Fill(lists, choice, isExecutor);
    const auto take = [&choice, isExecutor, lists](auto TortureAssembleData::* what, const char* kind) {
        return [&choice, isExecutor, lists, what, kind](const std::string& name) {
            Log(Format("Select {0} {1} for the {2}", kind, name, isExecutor ? "EXECUTOR" : "VICTIM"));
            choice.*what = *FindEnum<std::remove_reference_t<decltype(choice.*what)>>(name);
            Fill(lists, choice, isExecutor);
        };
    };
    Listen(lists.at(0)->Moved, take(&TortureAssembleData::Class, "soldier class"));
    Listen(lists.at(1)->Moved, take(&TortureAssembleData::Weapon, "weapon"));
    Listen(lists.at(2)->Moved, take(&TortureAssembleData::Skill, "skill"));
}

}  // namespace kestrova::battle
