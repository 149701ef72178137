#include "battle/taunt/taunt_screen.h"

#include "analytics/analytic_events.h"
#include "battle/camera/battle_camera_manager.h"
#include "battle/field/battle_visualizer.h"
#include "battle/soldiers/battle_marks.h"
#include "engine/templates/register_component.h"
#include "foundation/game/taunt_names.h"
#include "foundation/known_value.h"
#include "scene/cameras/cameras_fade_controller.h"

namespace kestrova::battle {

REGISTER_COMPONENT(TauntScreen)

void TauntScreen::Created() {
    MenuScreen::Created();
    Listen(SkipControl->Skipped, [this] { isSkipped_ = true; });
}

void TauntScreen::Show() {
    MenuScreen::Show();
    isSkipped_ = false;
    SkipControl->Object().SetActive(true);
    StartRoutine(ShowTaunt());
}

static TauntName NameOf(const Battle& battle) {
    return KnownOr(battle.Settings().Taunt.value_or(TauntName::Campfire), TauntName::Campfire);
}

Handle<Taunt> TauntScreen::BeginTaunt() {
    const Battle& battle = *BattleVisualizer::Instance()->CurrentBattle();
    const bool isWon = battle.Result.PlayerBattleResult == BattleResult::Win;
    const Handle<Taunt> taunt =
        Taunt::Load(battle.PlayerSquad(), battle.OpponentSquad(), isWon, NameOf(battle));
    constexpr glm::vec3 aside(0, 0, -60);  // beyond the range of the battlefield's lights
    taunt->PlaceAt(BattleGrid::Instance()->Object().World().Position + aside);
    taunt->Play();
    AnalyticLogger::LogTauntPlay(EnumName(NameOf(battle)));
    return taunt;
}

Routine TauntScreen::ShowTaunt() {
    const auto curtain = scene::CamerasFadeController::Instance();
    const auto isDark = [curtain] { return !curtain->IsFading(); };
    const std::vector<Handle<SceneObject>> battle = [] {
        std::vector<Handle<SceneObject>> shown;
        if (const auto camera = BattleCameraManager::Instance()) shown.push_back(camera->Object());
        if (const auto marks = BattleMarks::Instance()) shown.push_back(marks->Object());
        return shown;
    }();
    const auto show = [&battle](bool isShown) {
        for (const Handle<SceneObject>& each : battle) each->SetActive(isShown);
    };
    curtain->FadeTime = FadeDuration;
    curtain->FadeOut();
    co_await Until(isDark);

    show(false);
    BattleVisualizer::Instance()->EndFight();
    const Handle<Taunt> taunt = BeginTaunt();
    bool isOver = false;
    const Connection end = taunt->Finished.Connect([&isOver] { isOver = true; });
    curtain->FadeIn();
    co_await Until([&] { return isOver || isSkipped_; });

    if (!isOver) {
        AnalyticLogger::LogTauntSkip(EnumName(NameOf(*BattleVisualizer::Instance()->CurrentBattle())));
        curtain->FadeTime = SkipFadeDuration;
    }
    curtain->FadeOut();
    co_await Until(isDark);
    taunt->Stop();
    show(true);
    Root->SetActive(false);
    curtain->FadeIn();
    Finished.Raise();
}

}  // namespace kestrova::battle
