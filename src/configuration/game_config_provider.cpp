#include "configuration/game_config_provider.h"

#include "configuration/document/client_config.h"

namespace kestrova::configuration {

// The other member functions are in rules/, one file for each area.

GameConfigProvider::GameConfigProvider() : GameConfigProvider(ClientConfig::Current()) {}
GameConfigProvider::GameConfigProvider(Ref<ClientConfig> config) : config_(std::move(config)) {}

const GameConfig& GameConfigProvider::GameConfig() const { return *config_->GameConfig; }
const GenomeConfig& GameConfigProvider::GenomeConfig() const { return *config_->GenomeConfig; }
const LinksConfig& GameConfigProvider::LinksConfig() const { return *config_->Links; }
const BasicPricesConfig& GameConfigProvider::BasicPricesConfig() const { return *config_->BasicPricesConfig; }
const RecruitingFieldConfig& GameConfigProvider::RecruitingFieldConfig() const {
    return *config_->RecruitingFieldConfig;
}
const ShopProductsPresentationConfig& GameConfigProvider::ShopProductsPresentationConfig() const {
    return *config_->ShopProductsPresentationConfig;
}
const std::vector<CampaignConfig>& GameConfigProvider::CampaignsConfig() const {
    return config_->CampaignsConfig;
}

}  // namespace kestrova::configuration
