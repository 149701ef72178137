#include "local_server/new_player.h"

#include "configuration/document/client_config.h"
#include "foundation/constants.h"
#include "foundation/game/opening_reward.h"
#include "foundation/utf8.h"
#include "local_server/army.h"
#include "local_server/growth.h"
#include "local_server/missions.h"
#include "local_server/settle.h"
#include "local_server/start_presets.h"

namespace kestrova::local_server {

using namespace networking;

namespace {

Ref<MilitaryBaseDTO> MakeBase(const ClientConfig& document) {
    const Ref<MilitaryBaseDTO> base = New<MilitaryBaseDTO>();
    for (const auto& room : document.MilitaryBaseConfig->Rooms) {
        RoomDTO& made = base->Rooms.emplace_back(RoomDTO{.Name = room.Name});
        for (const auto& each : room.ImprovementsConfig)
            made.Improvements.push_back({.Name = each.Name, .Level = each.InitialLevel});
    }
    return base;
}

Ref<CampaignProgressDTO> MakeCampaign(const GameConfigProvider& rules) {
    const auto& campaign = rules.CampaignsConfig().at(0);
    const Ref<CampaignProgressDTO> progress = New<CampaignProgressDTO>();
    progress->Name = campaign.Name;
    progress->MissionId = campaign.StagesConfig.at(0).Missions.at(0);
    return progress;
}

Ref<PlayerDTO> MakeEmptyPlayer(const Realm& realm, DateTime now) {
    const ClientConfig& document = *realm.Document;
    const Ref<PlayerDTO> player = MakePlayerWithAllParts();
    player->TutorialProgress.emplace();
    player->RegistrationDate = now;
    *player->Money = {50, 5'000};
    player->SkillPoints = 30;
    player->Army->FreeTrainingResetsCount = document.ArmyConfig->FreeTrainingResetsCount;
    player->Army->Evolution = New<EvolutionDTO>();
    player->Army->Evolution->Timer = New<QuickTimer>();
    player->StrongBox->LastCollect = now;
    player->MilitaryBase = MakeBase(document);
    player->CampaignProgress = MakeCampaign(realm.Rules);
    player->FarmProgress->Missions.emplace();
    player->BossProgress->Missions.emplace();
    player->DailyBossProgress->Missions.emplace();
    player->LadderProgress->Missions.emplace();
    player->VipCampaignProgress->MissionsInfo = New<VipCampaignMissionsInfoDTO>();
    player->AdRewards = MakeAdRewards(*document.AdConfig);
    return player;
}

}  // namespace

Ref<AdRewardsDTO> MakeAdRewards(const configuration::AdConfig& config) {
    const Ref<AdRewardsDTO> rewards = New<AdRewardsDTO>();
    rewards->AvailableAdTickets = config.AdTicketsDayLimit;
    for (const auto& each : config.AdRewardsConfig) {
        Ref<AdRewardDTO> reward;
        if (const auto consumables = each.As<configuration::BattleConsumableAdRewardConfig>()) {
            const Ref<BattleConsumableAdRewardDTO> made = New<BattleConsumableAdRewardDTO>();
            for (const BattleConsumableName name : EnumValues<BattleConsumableName>())
                made->AvailableRewards.Add(name, consumables->BattleLimit);
            reward = made;
        } else if (each->Name == configuration::AdRewardName::BattleBonus)
            reward = New<BattleBonusAdRewardDTO>();
        else reward = New<AdRewardDTO>();
        reward->Name = each->Name;
        reward->Advance = each->InitAdvance;
        rewards->Rewards.push_back(reward);
    }
    return rewards;
}

bool IsValidArmyName(const std::string& name) {
    const std::u32string characters = DecodeUtf8(name);
    const auto isAllowed = [](char32_t each) {
        return IsLetterOrDigit(each) ||
               std::u32string_view(U"_-.[] ").find(each) != std::u32string_view::npos;
    };
    return !characters.empty() && characters.size() <= Constants::Common::NAME_LENGTH_LIMIT &&
           std::ranges::all_of(characters, isAllowed) && characters.front() != U' ' &&
           characters.back() != U' ' && characters.find(U"  ") == std::u32string::npos;
}

ServerProfile MakePlayer(Visit& visit, const std::string& id, const std::string& name,
                         const std::string& country) {
    ServerProfile profile;
    profile.Player = MakeEmptyPlayer(visit.Realm, visit.Now);
    profile.SettledAt = profile.TrackedAt = visit.Now;
    profile.Player->Id = id;
    profile.Player->Name = name;
    profile.Player->Country = country;
    Call call(visit, profile);
    StoreClassGrowth(call);
    call.Player.Arsenal->FreeSlotsCount =
        int(call.Improvement(RoomImprovementName::Arsenal, RoomImprovementParameterName::Count));
    if (visit.Realm.Options.Start == StartPreset::Fresh) call.Reward(OpeningReward());
    if (visit.Realm.Options.Start == StartPreset::Army) GiveArmy(call);
    if (visit.Realm.Options.Start == StartPreset::Late) GiveEverything(call);
    call.Player.RecruitingField->Rookies = PickRookies(call, RookiesGenerationType::Initial);
    Settle(call);
    return profile;
}

}  // namespace kestrova::local_server
