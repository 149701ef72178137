#include "startup/battle_entrances.h"

#include "base/military_base_location.h"
#include "battle/battle_location.h"
#include "configuration/feature_configuration.h"
#include "foundation/game/conversions.h"
#include "foundation/known_value.h"
#include "model/player/player.h"
#include "startup/pending_battle.h"
#include "startup/unauthorized_location.h"

namespace kestrova::startup {

using battle::BattleLocation;

/// Leads the player from a battle to his base. Without an account, he returns to the scene from which the battle began.
static void GoToBase(model::IGame& game, const model::Player& player,
                     scene::MilitaryBaseCameraAnchorId anchor) {
    if (!player.IsLoggedIn()) {
        const bool isPreview = DebugConfiguration::IsEnableBattleScenesDebugPreview;
        return game.ChangeLocation(std::make_unique<UnauthorizedLocation>(game),
                                   isPreview ? SceneName::DebugStart : SceneName::Start);
    }
    const auto* const battle = GameContext::Find<BattleLocation>();
    const bool isWon = battle && battle->CurrentBattle().Result.PlayerBattleResult == BattleResult::Win;
    game.ChangeLocation(std::make_unique<base::MilitaryBaseLocation>(
                            game, scene::MilitaryBaseLocationSettings{.MilitaryBaseCameraAnchorId = anchor,
                                                                      .HasNoOffers = !isWon}),
                        SceneName::MilitaryBase);
}

void SetUpBattleEntrances(model::IGame& game, model::Player& player,
                          networking::IBattlePreparationComponent& preparation) {
    const battle::BattleSurroundings surroundings{
        game,
        player,
        preparation,
        [&game, &player] {
            GoToBase(game, player, scene::MilitaryBaseLocationSettings::Default().MilitaryBaseCameraAnchorId);
        },
        [&game, &player] { GoToBase(game, player, scene::MilitaryBaseCameraAnchorId::Map); },
        [&player](Connection& lost) { EnterPendingBattle(player, lost); }};
    player.Battles.Prepare = [=, &game](const model::BattlePreparingState& state,
                                        model::IBattleLauncher& launcher, BattleLocationName location) {
        game.ChangeLocation(std::make_unique<BattleLocation>(surroundings, state, launcher),
                            // Forced, because a battle can directly follow another battle
                            ToScene(KnownOr(location, BattleLocationName::MultiwaveDesert)),
                            {.IsForced = true});
    };
    player.Battles.Show = [=, &game](const std::shared_ptr<const model::BattleData>& data,
                                     model::BattlePlaybackType playbackType) {
        game.ChangeLocation(std::make_unique<BattleLocation>(surroundings, data, playbackType),
                            ToScene(KnownOr(data->BattleLocationName, BattleLocationName::London)),
                            {.IsForced = true});
    };
}

}  // namespace kestrova::startup
