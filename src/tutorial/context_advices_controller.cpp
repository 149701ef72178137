#include "tutorial/context_advices_controller.h"

#include "configuration/game_config_provider.h"
#include "engine/input/gestures.h"
#include "engine/templates/register_component.h"
#include "foundation/logger.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "scene/cameras/gesture_navigation.h"
#include "soldier_ui/skills/skills_grid_view.h"
#include "tutorial/shown_objects.h"
#include "tutorial/tutorial_condition.h"
#include "tutorial/tutorial_location.h"
#include "tutorial/tutorial_screen.h"

namespace kestrova::tutorial {

REGISTER_COMPONENT(ContextAdvicesController)

using configuration::ContextAdviceActionName;
using configuration::ContextAdviceConfig;
using scene::SceneObjectTagName;

namespace {

/// False while the soldiers take their places at the beginning of a battle.
bool CanAdvise() { return !(IsAt("MainBattleMenu") && IsAt("BattleSoldiersArrangement")); }

/// The advice with the highest priority whose condition holds. Null if there is none, or while a lesson is shown.
const ContextAdviceConfig* FindAdvice() {
    const TutorialScreen& lesson = *TutorialScreen::Instance();
    if (!scene::IsMainTutorialCompleted() || lesson.IsMessageVisible() || lesson.Hand->DueGesture())
        return nullptr;
    const ContextAdviceConfig* best = nullptr;
    for (const ContextAdviceConfig& each : GameConfigProvider().GetContextAdvices())
        if ((!best || each.Priority > best->Priority) && IsMet(each.ShowCondition)) best = &each;
    return best;
}

std::vector<Handle<ui::SkillView>> FindShownCards() {
    std::vector<Handle<ui::SkillView>> cards;
    const auto grid = FindTagged<soldier_ui::SkillsGridView>(SceneObjectTagName::SkillsGridView);
    if (!grid) return cards;
    for (const auto& slot : grid->Slots())
        if (slot->Card) cards.push_back(slot->Card);
    return cards;
}

/// The skill that occurs most often among the cards. Empty if all cards are different.
std::optional<SkillName> FindCommonSkill(const std::vector<Handle<ui::SkillView>>& cards) {
    std::optional<SkillName> common;
    std::ptrdiff_t most = 1;
    for (const auto& card : cards) {
        const SkillName name = card->Skill()->Name();
        const auto count = std::ranges::count_if(
            cards, [name](const auto& other) { return other->Skill()->Name() == name; });
        if (count > most) common = name, most = count;
    }
    return common;
}

}  // namespace

void ContextAdvicesController::Created() {
    Listen(SingleFingerGestures::Released, &ContextAdvicesController::Finger_Released);
    Listen(GameContext::GameChanged, [this] {
        waiting_.Stop();
        Hide();
    });
    Logger::Log("Create context advices.", DebugGroup::TUTORIAL);
}

void ContextAdvicesController::Finger_Released() {
    waiting_.Stop();
    Hide();
    const auto* const player = GameContext::Find<model::Player>();
    if (player && player->IsLoggedIn() && CanAdvise()) waiting_ = StartRoutine(Advise());
}

Routine ContextAdvicesController::Advise() {
    do {
        const int battles = model::ThePlayer().Profile().AttacksCount;
        co_await Seconds(GameConfigProvider().GetScheduledTimeForContextAdvice(battles).TotalSeconds());
        const ContextAdviceConfig* const found = FindAdvice();
        if (!found) co_return;  // the player's next touch restarts this routine
        const ContextAdviceConfig advice = *found;
        const double end = GameClock().Now + std::floor(advice.Duration.TotalSeconds());
        Show(advice.Action);
        co_await Until([&] { return GameClock().Now >= end || !IsMet(advice.ShowCondition); });
        Hide();
        co_await Until([&] { return GameClock().Now >= end; });
    } while (CanAdvise());
}

void ContextAdvicesController::Show(const configuration::ContextAdviceAction& action) {
    shown_ = std::string(EnumName(action.ActionName)) + "Action";
    Logger::Log(Format("{0} Execute", shown_), DebugGroup::TUTORIAL);
    if (action.ActionName == ContextAdviceActionName::HighlightSameTypeInventoryItems) {
        const auto cards = FindShownCards();
        const std::optional<SkillName> common = FindCommonSkill(cards);
        for (const auto& card : cards) card->SetHighlighted(common == card->Skill()->Name());
        return;
    }
    const auto tag =
        SceneObjectTagName(action.GetIntegerParameter(configuration::TutorialParameterName::ButtonTag));
    if (const Handle<SceneObject> button = scene::SceneObjectTag::GetObject(tag))
        TutorialScreen::Instance()->Hand->ShowFlashing(*button);
    else
        Logger::LogError(Format("Cannot find button with tag value {0}.", EnumName(tag)),
                         DebugGroup::TUTORIAL);
}

void ContextAdvicesController::Hide() {
    if (shown_.empty()) return;
    Logger::Log(Format("{0} Finished", std::exchange(shown_, "")), DebugGroup::TUTORIAL);
    TutorialScreen::Instance()->Hand->Hide();
    for (const auto& card : FindShownCards()) card->SetHighlighted(false);
}

}  // namespace kestrova::tutorial
