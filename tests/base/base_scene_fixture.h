#pragma once

#include "engine/animation/animation.h"
#include "engine/input/input.h"
#include "engine/render/rendering.h"
#include "engine/templates/templates.h"
#include "engine/tween/tween.h"
#include "foundation/game/soldier_classes.h"
#include "model/game.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "tests/base/wire_rooms.h"
#include "tests/model/player_fixture.h"
#include "ui/hints/ui_hint.h"
#include "ui/screens/menu_screens_controller.h"

namespace kestrova::base {

/// A game session that ignores all requests to change the place.
struct RestingGame : model::IGame {
    int SessionNumber() const override { return 1; }
    model::Location* CurrentLocation() const override { return nullptr; }
    void ChangeLocation(std::unique_ptr<model::Location>) override {}
    void ChangeLocation(std::unique_ptr<model::Location>, SceneName, model::LocationChange) override {}
    void LoadScene(SceneName) override {}
    void ReturnToStart() override {}
    void RefreshState() override {}
};

/// The whole authored scene of the base, with three recruits. Soldier 1 is the first in the army.
class BaseSceneTest : public model::PlayerTest {
protected:
    void Open(int fighters, int others = 0, std::function<void(networking::PlayerDTO&)> change = {}) {
        const auto dto = networking::WirePlayer();
        for (int id = 1; id <= fighters + others; ++id) {
            const auto& soldier = dto->Army->Soldiers.emplace_back(networking::WireSoldier(id));
            soldier->IsFighter = id <= fighters;
            soldier->FightingSquadIndex = id - 1;
        }
        for (int i = 0; i < 3; ++i) {
            const auto& rookie = dto->RecruitingField->Rookies.emplace_back(New<configuration::Rookie>());
            rookie->Index = i + 10;
            rookie->InitialProfile.Class = SoldierClass::Trooper;
        }
        AddRooms(*dto);
        if (change) change(*dto);
        Receive(dto);
        Game.LoadScene("MilitaryBase");
        Settle();
    }
    static std::string Screen() {
        const auto screen = ui::MenuScreensController::CurrentScreen();
        return screen ? screen->Object().Name : "none";
    }
    static bool IsCameraUnderWay() {
        return scene::MilitaryBaseCameraManager::Instance()->IsCameraInTransition();
    }
    bool IsHintShown(const std::string& text) {
        return std::ranges::any_of(Game.FindAll<ui::UIHint>(),
                                   [&](const auto& hint) { return hint->Words().Text == text; });
    }
    void Wait(double seconds) {
        for (double time = 0; time < seconds; time += 0.05) Step(0.05);
    }

    Templates All;
    Input Keys;
    Ui Widgets;
    TweenStep Tweens;
    Animation Figures;
    Physics World;
    Rendering Picture;
    RestingGame Session;
    GameContext::Entry<model::IGame> SessionEntry{Session};
    GameContext::Entry<model::Player> Entry{*Player};
};

}  // namespace kestrova::base
