#include "networking/dto/player_dto.h"

#include "foundation/json/register_record.h"
#include "networking/record_space.h"

#include <tuple>

namespace kestrova::networking {

REGISTER_RECORD(BattlesStatsDTO)
REGISTER_RECORD(BattlePreparingStateDTO)
REGISTER_RECORD(DailyBossBattlePreparingStateDTO)
REGISTER_RECORD(PlayerDTO)
REGISTER_RECORD(PlayerBattleDTO)
REGISTER_RECORD(ContinueBattleRequestDTO)

template <class Player>
static auto PartsOf(Player& player) {
    return std::tie(player.Money, player.Army, player.Arsenal, player.StrongBox, player.RecruitingField,
                    player.MilitaryBase, player.CampaignProgress, player.FarmProgress, player.BossProgress,
                    player.DailyBossProgress, player.LadderProgress, player.VipCampaignProgress,
                    player.RaidProgress, player.BattlesStats, player.SocialConnections, player.AdRewards,
                    player.Inventory, player.ChestProgress, player.SupplyPackProgress, player.OfferProgress,
                    player.PromotedPacks, player.IngameTimeProgress);
}

Ref<PlayerDTO> MakePlayerWithAllParts() {
    const Ref<PlayerDTO> player = New<PlayerDTO>();
    const auto create = []<class Part>(Ref<Part>& part) { part = New<Part>(); };
    std::apply([&](auto&... parts) { (create(parts), ...); }, PartsOf(*player));
    return player;
}

bool HasAllParts(const PlayerDTO& player) {
    return std::apply([](const auto&... parts) { return (bool(parts) && ...); }, PartsOf(player));
}

}  // namespace kestrova::networking
