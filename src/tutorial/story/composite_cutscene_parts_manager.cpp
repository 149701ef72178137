#include "tutorial/story/composite_cutscene_parts_manager.h"

#include "engine/audio/audio.h"
#include "engine/templates/register_component.h"
#include "model/game.h"
#include "model/player/player.h"
#include "tutorial/story/cutscene_avatars_builder.h"
#include "tutorial/story/cutscene_sound_trigger.h"
#include "ui/text/loc.h"

namespace kestrova::tutorial {

REGISTER_COMPONENT(CompositeCutscenePartsManager)

void CompositeCutscenePartsManager::Created() {
    steps_ = Cutscene::Of(Engine::Get().SceneName()).Steps;
    for (const auto& part : CutsceneParts) {
        part->Object().SetActive(false);
        // Prepares the music while the loading screen is shown: otherwise the film begins in silence.
        if (const Handle<CutsceneSoundTrigger> music = part->Object().Get<CutsceneSoundTrigger>())
            Audio::Get().PrepareMusicOf(EnumName(music->SoundToTrigger));
        Listen(part->CutsceneFinished, &CompositeCutscenePartsManager::PartFinished);
        Listen(part->InitiateFadeIn, [this](float time) { Presenter->FadeOutCamera(time); });
        Listen(part->InitiateFadeOut, [this](float time) { Presenter->FadeInCamera(time); });
    }
    Listen(Presenter->Skipped, [this] { isOver_ = true; });
    Presenter->FadeOutCamera(0);
}

/// Without a game, a developer has opened this scene alone: nothing will call Initialize, so begin now.
void CompositeCutscenePartsManager::FirstFrame() {
    if (!GameContext::Find<model::IGame>()) Begin();
}

void CompositeCutscenePartsManager::Initialize(const ui::StorySquad& soldiers,
                                               const std::vector<SoldierClass>& bannedClasses) {
    std::size_t count = 0;
    const auto builders = Engine::Get().FindAll<CutsceneAvatarsBuilder>(Inactive::Included);
    for (const auto& each : builders) count = std::max(count, each->SoldiersAvatars.size());
    const CutsceneSquad squad(soldiers, model::ThePlayer().Army.Soldiers(), count, bannedClasses, Random);
    for (const auto& each : builders) each->BuildAvatars(squad.Soldiers());
    for (const auto& each : squad.Soldiers()) speakers_.push_back(ToText(each.FullName));
    Begin();
}

void CompositeCutscenePartsManager::Begin() {
    ActivateNext();
    StartRoutine(SpeakLines());
}

void CompositeCutscenePartsManager::ActivateNext() {
    if (current_ < CutsceneParts.size()) CutsceneParts[current_]->Object().SetActive(true);
    else Presenter->FadeOutCamera(0);
}

void CompositeCutscenePartsManager::PartFinished() {
    CameraPivotsManger& part = *CutsceneParts[current_++];
    finishedParts_ += part.Time();
    ActivateNext();
    part.Object().SetActive(false);
}

float CompositeCutscenePartsManager::Time() const {
    return finishedParts_ + (current_ < CutsceneParts.size() ? CutsceneParts[current_]->Time() : 0);
}

Routine CompositeCutscenePartsManager::SpeakLines() {
    double end = GameClock().Now;
    for (const CutsceneStep& step : steps_) {
        Presenter->Message->Text = TextOf(step);
        end += step.Seconds;
        co_await Wait{.Time = end};
    }
    Presenter->Message->Text.clear();
    isOver_ = true;
}

std::string CompositeCutscenePartsManager::TextOf(const CutsceneStep& step) const {
    if (step.Line.empty()) return {};
    const std::string text = ui::Loc::GetTranslation("Tutorial", step.Line);
    const bool isKnown = step.Speaker >= 0 && std::size_t(step.Speaker) < speakers_.size();
    if (!isKnown) return text;
    return ui::Loc::GetFormattedTranslation("Common", "NameAndText", speakers_[std::size_t(step.Speaker)],
                                            text);
}

}  // namespace kestrova::tutorial
