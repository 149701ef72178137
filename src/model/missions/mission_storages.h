#pragma once

#include "configuration/configuration_storage.h"
#include "records/missions_data.h"
#include "networking/dto/mission_dto.h"

namespace kestrova::networking {
struct LadderComponent;
struct PlayerDTO;
}  // namespace kestrova::networking

namespace kestrova::model {

class BossOpponent;
class LadderOpponent;

/// Stores a list of missions and its version in a file, so that the server only sends lists that have changed.
template <class Source, class Entity>
class MissionStorage : public configuration::ConfigurationStorage<Ref<Source>, Entity, std::int64_t> {
    using Base = configuration::ConfigurationStorage<Ref<Source>, Entity, std::int64_t>;

public:
    static constexpr std::int64_t INVALID_CONFIG_VERSION = -1;
    using Make = std::function<Entity(const Source&)>;
    MissionStorage(std::string name, std::string file, Make make)
        : Base(std::move(name), std::move(file), INVALID_CONFIG_VERSION), make_(std::move(make)) {}

    /// Stores the list from a server's answer. `hasMissions` is false if the answer has no list, because the stored
    /// list is up to date.
    void Receive(const Ref<Source>& source, bool hasMissions) {
        if (hasMissions) this->TakeConfiguration(source);
        else this->SetAsReadyToUse();
    }

private:
    void Check(const Ref<Source>& source) const override { make_(*source); }
    Entity InitializeEntity(const Ref<Source>* source) override {
        return source && *source ? make_(**source) : Entity();
    }
    std::int64_t GetSourceVersion(const Ref<Source>& source) const override {
        return source ? source->MissionsVersion : INVALID_CONFIG_VERSION;
    }

    Make make_;
};

using BossOpponents = std::vector<std::shared_ptr<BossOpponent>>;  // entries may be null
struct LadderSummary {
    bool IsInitialized = false;
    std::vector<std::shared_ptr<LadderOpponent>> LadderOpponents;  // entries may be null
};

using CampaignSummaryStorage = MissionStorage<networking::CampaignProgressDTO, Missions>;
using FarmSummaryStorage = MissionStorage<networking::FarmProgressDTO, Missions>;
using BossesSummaryStorage = MissionStorage<networking::BossProgressDTO, BossOpponents>;
using LadderSummaryStorage = MissionStorage<networking::LadderProgressDTO, LadderSummary>;
using VipCampaignSummaryStorage = MissionStorage<networking::VipCampaignMissionsInfoDTO, Missions>;
using DailyBossSummaryStorage = MissionStorage<networking::DailyBossProgressDTO, Missions>;

/// The storages for the lists of all kinds of missions.
struct MissionStorageContainer {
    explicit MissionStorageContainer(networking::LadderComponent& ladderComponent);

    model::CampaignSummaryStorage CampaignSummaryStorage;
    model::FarmSummaryStorage FarmSummaryStorage;
    model::BossesSummaryStorage BossesSummaryStorage;
    model::LadderSummaryStorage LadderSummaryStorage;
    model::VipCampaignSummaryStorage VipCampaignSummaryStorage;
    model::DailyBossSummaryStorage DailyBossSummaryStorage;

    void LoadConfiguration();
    void Receive(const networking::PlayerDTO& player);
};

// Replace a finished mission by null. If the version of the stored list is no longer `missionsVersion`, they do
// nothing.
void DeleteMission(FarmSummaryStorage& storage, std::int64_t missionsVersion, const std::string& missionId);
void DeleteMission(BossesSummaryStorage& storage, std::int64_t missionsVersion, const std::string& missionId);

/// The first mission with this id, or null.
std::shared_ptr<const MissionSummary> FindMissionSummary(const Missions& missions, const std::string& id);

}  // namespace kestrova::model
