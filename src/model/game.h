#pragma once

#include "foundation/event.h"
#include "foundation/game/scene_name.h"
#include "model/game_context.h"

#include <memory>

namespace kestrova::model {

class IGame;

/// Where the player is: before his login, in his base, in a battle.
class Location {
public:
    explicit Location(IGame& game) : Game(game) {}
    Location(const Location&) = delete;
    Location& operator=(const Location&) = delete;
    virtual ~Location() = default;

    IGame& Game;

    virtual void OnEntering() = 0;  // before its scene is loaded
    virtual void OnEntered() {}     // its scene is there
    virtual void OnExit() {}
};

struct LocationChange {
    bool IsForced = false;  // also where the player is at such a place already
};

/// The game as a whole, for everybody: GameContext::Get<IGame>(). Its parts are found there as well.
class IGame {
public:
    virtual ~IGame() = default;

    Event<> LocationWillChanged;  // and each time before a scene is loaded: popups and screens close

    virtual int SessionNumber() const = 0;  // how often this player has come, from 1 on
    virtual Location* CurrentLocation() const = 0;
    virtual void ChangeLocation(std::unique_ptr<Location> newLocation) = 0;
    /// Loads the scene, too.
    virtual void ChangeLocation(std::unique_ptr<Location> newLocation, SceneName scene,
                                LocationChange how = {}) = 0;
    virtual void LoadScene(SceneName scene) = 0;
    virtual void ReturnToStart() = 0;  // as if the game had just been opened

    /// Throws the session away and logs in again; the server then says how everything stands.
    virtual void RefreshState() = 0;
};

}  // namespace kestrova::model
