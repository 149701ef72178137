#pragma once

#include "foundation/timers/scheduler.h"
#include "model/game.h"
#include "model/missions/battles_history.h"
#include "model/player/player.h"
#include "model/social/leaderboards_storage.h"
#include "networking/component_container.h"
#include "networking/dto/server_url.h"
#include "shop/shop.h"
#include "social/google_play/google_play_reports.h"
#include "startup/authorization/authorization_controller.h"
#include "startup/authorization/social_accounts.h"

namespace kestrova::startup {

class GameServices;

/// The mission lists that are stored on this device. Loads them on construction.
struct StoredMissions : model::MissionStorageContainer {
    explicit StoredMissions(networking::LadderComponent& ladder) : MissionStorageContainer(ladder) {
        LoadConfiguration();
    }
};

/// Owns the player's model, his session with the server and his current location. Other classes find them through
/// GameContext.
class Game : public model::IGame, private IHasRunnables {
public:
    explicit Game(GameServices& services);
    Game(const Game&) = delete;
    Game& operator=(const Game&) = delete;
    ~Game() override;

    Event<> CommunicationInitialized;  // raised when the address of the game server is known

    /// Asks the discovery service for the address of the game server.
    void InitializeCommunicationWithServer();
    /// The last answer of the discovery service
    const networking::ServerUrlData& ServerFacts() const { return serverFacts_; }
    int SessionNumber() const override;

    model::Location* CurrentLocation() const override { return location_.get(); }
    void ChangeLocation(std::unique_ptr<model::Location> newLocation) override;
    void ChangeLocation(std::unique_ptr<model::Location> newLocation, SceneName scene,
                        model::LocationChange how) override;
    void LoadScene(SceneName scene) override;
    void ReturnToStart() override;
    void RefreshState() override;

private:
    Runnables GetRunnables() const override;
    void FillLoginRequestDTO(networking::LoginRequestDTO& login) const;
    Connection ListenToAuthorization();
    void ReturnToStartIfNeeded();
    void ListenToPlayer();
    void AskForServer(const networking::Request<networking::ServerUrlData>& question);
    void ServerUrl_Received(const networking::Request<networking::ServerUrlData>& question,
                            const networking::ServerUrlData& answer);
    bool CanChangeTo(const model::Location& newLocation, bool isForced) const;
    void Enter(std::unique_ptr<model::Location> newLocation);
    void CountSession();

    GameServices& services_;
    networking::ServerUrlData serverFacts_;
    Connection serverLink_;
    bool isNewSession_ = false;
    std::unique_ptr<model::Location> location_;

    // The order matters: these members are created from top to bottom, and destroyed in reverse.
    networking::ComponentContainer components_;
    StoredMissions missionStorages_;
    AuthorizationController authorization_;
    /// Connected before player_ connects, so that the game handles a login first
    Connection authorizationLinks_;
    model::Player player_;
    SocialAccounts socialAccounts_{authorization_, player_};
    GameContext::Entry<model::Player> playerEntry_{player_};
    model::BattlesHistory battlesHistory_;
    GameContext::Entry<model::BattlesHistory> battlesHistoryEntry_{battlesHistory_};
    model::LeaderboardsStorage leaderboards_;
    GameContext::Entry<model::LeaderboardsStorage> leaderboardsEntry_{leaderboards_};
    shop::Shop shop_;
    social::AchievementsController achievements_;
    GameContext::Entry<social::AchievementsController> achievementsEntry_{achievements_};
    social::LeaderboardsController googleLeaderboards_{player_};
    GameContext::Entry<social::LeaderboardsController> googleLeaderboardsEntry_{googleLeaderboards_};
    Scheduler scheduler_;

    GameContext::Entry<Game> self_{*this};
    GameContext::Entry<model::IGame> game_{*this};
    GameContext::Entry<AuthorizationController> authorizationEntry_{authorization_};
    GameContext::Entry<model::AuthorizationEvents> authorizationEvents_{authorization_};
    GameContext::Entry<networking::ComponentContainer> componentsEntry_{components_};
    Connection links_;
};

}  // namespace kestrova::startup
