#include "startup/developer_overlay.h"

#include "battle/battle_location.h"
#include "configuration/app_configuration.h"
#include "engine/input/input.h"
#include "engine/render/rendering.h"
#include "engine/templates/register_component.h"
#include "startup/game.h"
#include "startup/game_services.h"
#include "startup/options.h"
#include "ui/controls/caption.h"
#include "ui/show/story.h"
#include "ui/text/loc.h"

#include <fmt/format.h>

namespace kestrova::startup {

REGISTER_COMPONENT(DeveloperOverlay)

constexpr double refreshSeconds = 0.5;
constexpr std::array speeds = {0.1f, 0.5f, 1.f, 2.f, 3.f, 5.f, 10.f};
constexpr std::array cutscenes = {"CutsceneFinal", "CutsceneSpyResque", "CutsceneHypnosysPt1",
                                  "CutsceneCommandoReturn", "CutsceneRavoltReveal"};
constexpr int treeLines = 29;
constexpr int treeDepth = 4;

void DeveloperOverlay::Add() {
    const Handle<SceneObject> overlay = Template{"developer_overlay"}.Create();
    overlay->KeepAcrossScenes();
}

/// Plays a cutscene. During a battle, the soldiers of the player's squad act in it.
static void ShowCutscene(const std::string& name) {
    const auto* const location = GameContext::Find<battle::BattleLocation>();
    const ui::StorySquad squad =
        location ? location->CurrentBattle().PlayerSquad().AllSoldiers() : ui::StorySquad();
    if (name == "CutsceneRavoltReveal") ui::ShowRavoltRevealCutscene(squad);
    else ui::ShowCampaignCutscene(name, squad);
}

void DeveloperOverlay::Created() {
    Listen(Input::KeyPressed, [this](Key key) {
        if (IsDevelopmentBuild && key == Key::F1) Window->SetActive(!Window->IsActiveSelf());
    });
    Listen(Relogin->Click, [] { GameContext::Get<Game>().RefreshState(); });
    Listen(DeleteToken->Click, [] { GameServices::Get().Server.AuthToken.clear(); });
    for (std::size_t i = 0; i < Cutscenes.size(); ++i) {
        const std::string name = cutscenes.at(i);
        ui::CaptionOf(*Cutscenes[i]).Text = name.substr(std::string_view("Cutscene").size());
        Listen(Cutscenes[i]->Click, [name] { ShowCutscene(name); });
    }
    for (std::size_t i = 0; i < Speeds.size(); ++i) {
        const float speed = speeds.at(i);
        ui::CaptionOf(*Speeds[i]).Text = fmt::format("{}x", speed);
        Listen(Speeds[i]->Click, [speed] { GameClock().Scale = speed; });
    }
}

void DeveloperOverlay::Frame() {
    ++frames_;
    const double now = GameClock().RealNow;
    if (now - since_ < refreshSeconds) return;
    if (Window->IsActive()) {
        const AppConfiguration& app = AppConfiguration::Get();
        Build->Text = Format("Language code: {2}. Server: {0}. Version: {1}. Base Url: {3}",
                             app.WebApiConnections.ActiveConnectionName, app.Version, ui::Loc::Language(),
                             GameServices::Get().Server.ServerUrl);
        ShowNumbers();
        ShowTree();
        ShowLog();
    }
    since_ = now;
    frames_ = 0;
}

void DeveloperOverlay::ShowNumbers() {
    const double seconds = (GameClock().RealNow - since_) / frames_;
    const double rate = 1 / seconds;
    const char* const color = rate >= 30 ? "80E060" : rate > 23 ? "FFD040" : "FF5040";
    const Rendering::Counts& counts = Rendering::Get().LastCounts();
    Numbers->Text = fmt::format(
        "{:.1f} ms   [{}]{:.0f} FPS[-]   {} draw calls   {} things seen, {} hidden   {} widgets",
        seconds * 1000, color, rate, counts.DrawCalls, counts.Seen, counts.Hidden, Ui::Get().NodeCount());
}

static void AddBranch(const SceneObject& object, int depth, std::string& text, int& lines) {
    if (++lines > treeLines) return;
    const char* const color = object.IsActive() ? "F4EFE2" : "8FA3B0";
    const int below = depth == treeDepth ? object.ChildCount() : 0;
    text += fmt::format("{:{}}[{}]{}[-]{}\n", "", depth * 4, color, object.Name,
                        below ? fmt::format("  +{}", below) : "");
    if (depth < treeDepth)
        for (const SceneObject* child : object.Children()) AddBranch(*child, depth + 1, text, lines);
}

void DeveloperOverlay::ShowTree() {
    std::string text;
    int lines = 0;
    for (const Handle<SceneObject>& root : Engine::Get().RootObjects()) AddBranch(*root, 0, text, lines);
    if (lines > treeLines) text += fmt::format("… {} more", lines - treeLines);
    Tree->Text = text;
}

void DeveloperOverlay::ShowLog() {
    std::string text;
    for (std::size_t i = 0; i < EngineLog::RecentCount; ++i)
        text += EngineLog::GetRecentLine(i) + std::string("\n");
    Log->Text = text;
}

}  // namespace kestrova::startup
