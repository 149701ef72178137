#pragma once

#include "foundation/event.h"
#include "foundation/game/scene_name.h"
#include "model/game_context.h"

#include <memory>

namespace kestrova::model {

class IGame;

/// A state of the game with its scene: the start screen, the base or a battle.
class Location {
public:
    explicit Location(IGame& game) : Game(game) {}
    Location(const Location&) = delete;
    Location& operator=(const Location&) = delete;
    virtual ~Location() = default;

    IGame& Game;

    virtual void OnEntering() = 0;  // called before the scene is loaded
    virtual void OnEntered() {}     // called after the scene was loaded
    virtual void OnExit() {}
};

struct LocationChange {
    /// Whether to load the scene even if the player is already at this kind of location
    bool IsForced = false;
};

/// The running game, available as GameContext::Get<IGame>(). It changes locations and logs in again.
class IGame {
public:
    virtual ~IGame() = default;

    Event<> LocationWillChanged;  // raised before each loading of a scene, so that popups and screens close

    virtual int SessionNumber() const = 0;  // number of the player's sessions, counted from 1
    virtual Location* CurrentLocation() const = 0;
    virtual void ChangeLocation(std::unique_ptr<Location> newLocation) = 0;
    /// Changes the location and loads `scene`.
    virtual void ChangeLocation(std::unique_ptr<Location> newLocation, SceneName scene,
                                LocationChange how = {}) = 0;
    virtual void LoadScene(SceneName scene) = 0;
    virtual void ReturnToStart() = 0;  // opens the start screen, as at the start of the program

    /// Ends the session and logs in again, which loads the player's whole state.
    virtual void RefreshState() = 0;
};

}  // namespace kestrova::model
