#include "tutorial/story/story_manager.h"

#include "analytics/analytic_events.h"
#include "base/military_base_location.h"
#include "foundation/game/soldier_classes.h"
#include "foundation/logger.h"
#include "platform/platform.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "scene/scene_loading_controller.h"
#include "tutorial/story/composite_cutscene_parts_manager.h"
#include "ui/screens/menu_screens_controller.h"

namespace kestrova::tutorial {

using enum SceneName;

static scene::MilitaryBaseLocationSettings PlaceAfterwards() {
    using enum scene::MilitaryBaseCameraAnchorId;
    auto place = scene::MilitaryBaseLocationSettings::Default();
    place.HasNoOffers = true;
    const auto cameras = scene::MilitaryBaseCameraManager::Instance();
    const Handle<ui::MenuScreen> screen = ui::MenuScreensController::CurrentScreen();
    if (!cameras || !cameras->IsAt(Map) || !screen) return place;
    const ui::MenuScreen& shown = *screen;
    place.MilitaryBaseCameraAnchorId = Map;
    place.InitialMenuScreenType = &typeid(shown);
    return place;
}

void StoryManager::Show(const Chapter& chapter, const ui::StorySquad& soldiers) {
    StopCurrentStoryChapter();
    Platform::Get().KeepScreenOn(true);
    telling_ = StartRoutine(PlayChapter(chapter, soldiers, PlaceAfterwards()));
}

void StoryManager::ShowGameOpening(std::function<void()> onOver) {
    StopCurrentStoryChapter();
    telling_ = StartRoutine([this, onOver]() -> Routine {
        try {
            co_await opening_.Play();
        } catch (const std::exception&) { EngineLog::WriteCurrentError("the game's opening"); }
        onOver();
    });
}

/// Reports the opening and the second cutscene to analytics. Other cutscenes are not reported.
static void ReportCutscene(SceneName cutscene) {
    if (cutscene == CutsceneOpening) AnalyticLogger::LogCutScenePlayed(1);
    if (cutscene == Cutscene2) AnalyticLogger::LogCutScenePlayed(2);
}

Routine StoryManager::PlayChapter(Chapter chapter, ui::StorySquad soldiers,
                                  scene::MilitaryBaseLocationSettings afterwards) {
    auto& game = GameContext::Get<model::IGame>();
    for (const SceneName cutscene : chapter.Cutscenes) {
        Raised shown(scene::SceneLoadingController::Instance()->SceneLoaded);
        game.LoadScene(cutscene);
        co_await shown;
        const Handle<CompositeCutscenePartsManager> parts = CompositeCutscenePartsManager::Instance();
        if (!parts) co_return;  // another scene has been loaded meanwhile
        AnalyticLogger::LogTutorialStep(EnumName(cutscene), 0);
        parts->Initialize(soldiers, chapter.BannedClasses);
        co_await Until([parts] { return !parts || parts->IsOver(); });
        if (!parts) co_return;
        ReportCutscene(cutscene);
    }
    game.ChangeLocation(std::make_unique<base::MilitaryBaseLocation>(game, afterwards), MilitaryBase,
                        {.IsForced = true});
}

}  // namespace kestrova::tutorial

namespace kestrova::ui {

using tutorial::StoryManager;

void ShowCampaignCutscene(const std::string& cutsceneId, const StorySquad& soldiers) {
    static const std::map<std::string, std::vector<SceneName>, std::less<>> chapters{
        {"CutsceneSpyResque", {SceneName::CutsceneSpyResque}},
        {"CutsceneCommandoReturn", {SceneName::CutsceneCommandoReturn}},
        {"CutsceneHypnosysPt1", {SceneName::CutsceneHypnosysPt1, SceneName::CutsceneHypnosysPt2}},
        {"CutsceneFinal", {SceneName::CutsceneFinal}}};
    const auto chapter = chapters.find(cutsceneId);
    if (chapter == chapters.end())
        return Logger::LogError(Format("Can't find cut scene with id {0}", cutsceneId));
    StoryManager::Instance()->Show({chapter->second}, soldiers);
}

void ShowRavoltRevealCutscene(const StorySquad& soldiers) {
    StoryManager::Instance()->Show({{SceneName::CutsceneRavoltReveal}, {SoldierClass::Ravolt}}, soldiers);
}

void ReplayOpeningCutscene() { StoryManager::Instance()->Show({{SceneName::CutsceneOpening}}); }

void StopCurrentStoryChapter() { StoryManager::Instance()->StopCurrentStoryChapter(); }

}  // namespace kestrova::ui
