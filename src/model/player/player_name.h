#pragma once

#include "foundation/event.h"
#include "foundation/game/player_records.h"

namespace kestrova::networking {
class PlayerComponent;
}

namespace kestrova::model {

class PlayerResources;
struct PlayerNameChangedEventArgs;

/// The name of the player's army. The server decides which names are valid.
class PlayerName {
public:
    PlayerName(PlayerResources& resources, networking::PlayerComponent& component)
        : resources_(resources), component_(component) {}

    Event<const ValidateNameResult&> Validated;
    Event<> Changed;

    const std::string& Value() const { return value_; }
    Money NameChangePrice() const;

    void Update(const std::string& name, int renamesCount);
    void Validate(const std::string& name);
    void Change(const std::string& name);

private:
    void Change_Succeeded(const PlayerNameChangedEventArgs& answer, int renamesCount);

    PlayerResources& resources_;
    networking::PlayerComponent& component_;
    std::string value_;
    int renamesCount_ = 0;
    Connection answers_;
};

}  // namespace kestrova::model
