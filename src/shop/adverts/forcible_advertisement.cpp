#include "shop/adverts/forcible_advertisement.h"

#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "foundation/random.h"
#include "model/features/feature_state_receiver.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "shop/adverts/rewarded_video_controller.h"
#include "shop/products/advertisement_product.h"
#include "shop/products/product_pictures.h"
#include "shop/products/resource_products.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/videos.h"
#include "ui/text/loc.h"

namespace kestrova::shop {

REGISTER_COMPONENT(ForcibleAdvertisementRewardScreen)

/// A reward for a video that the player has already watched. So neither text nor picture of its card asks for another
/// one, and no text says that no video is available.
class WatchedAdvertisementProduct : public ResourceAdvertisementProduct {
public:
    explicit WatchedAdvertisementProduct(ResourceType resource)
        : ResourceAdvertisementProduct(resource, AdPlacement::ForcedAdAfterBattle) {}
    std::string Name() const override {
        return ui::Loc::GetTranslation("MilitaryBase", Format("ChestCard{0}Title", Resource));
    }
    ProductLook Look() const override {
        ProductLook look = ResourceAdvertisementProduct::Look();
        look.Picture = GetFlooredProductPicture(Resource, ResourceAmount(), DayIncomeCash());
        look.Obstacle.clear();
        return look;
    }
};

void ForcibleAdvertisementRewardScreen::Created() {
    MenuScreen::Created();
    for (const Handle<ProductCard>& card : Cards) {
        card->DisableInfoButton();
        Listen(card->Tapped, [this](const std::shared_ptr<ShopProduct>& product) { Choose(*product); });
    }
}

void ForcibleAdvertisementRewardScreen::Show() {
    MenuScreen::Show();
    constexpr std::array offered{ResourceType::Cash, ResourceType::Gold, ResourceType::SkillPoints};
    for (std::size_t i = 0; i < std::min(Cards.size(), offered.size()); ++i)
        Cards[i]->Show(std::make_shared<WatchedAdvertisementProduct>(offered[i]));
}

/// Claims the chosen reward and continues with the battle's results, without waiting for the server's answer.
void ForcibleAdvertisementRewardScreen::Choose(const ShopProduct& product) {
    const auto& chosen = dynamic_cast<const ResourceAdvertisementProduct&>(product);
    if (onOver_)
        model::ThePlayer().AdRewards.RequestResourceReward(chosen.Resource, chosen.ResourceAmount(),
                                                           RewardedVideoController::ProviderType);
    GoOn();
}

void ForcibleAdvertisementRewardScreen::GoOn() {
    if (const auto onOver = std::exchange(onOver_, {})) onOver();
}

}  // namespace kestrova::shop

namespace kestrova::ui {

bool IsAdvertisementForced(BattleResult result, Random& random) {
    const auto* const player = GameContext::Find<model::Player>();
    const configuration::GameConfigProvider rules;
    if (!player || !player->IsLoggedIn() || !rules.IsForceAdsCountry(player->Profile().Country)) return false;
    const bool isExperienced =
        player->Profile().AttacksCount >= rules.GetForcedAdDisabledAfterFightCount() &&
        player->Army.GetMaxSoldierLevel() >= rules.GetForcedAdDisabledAfterMaxTrooperLevel();
    const int chance = result == BattleResult::Win ? rules.GetForcedAdOnFightWinShowChance()
                                                   : rules.GetForcedAdOnFightFailShowChance();
    return !isExperienced && random.CheckChanceInPercents(chance) &&
           CanShowVideoAd(AdPlacement::ForcedAdAfterBattle) && model::IsMainTutorialCompleted(*player) &&
           player->Profile().IAPCount < rules.GetForcedAdDisabledAfterTransactionCount();
}

void ShowForcibleAdvertisement(std::function<void()> onOver) {
    using shop::ForcibleAdvertisementRewardScreen;
    // Without a ticket the player could claim no reward. The last ticket may have been spent on the battle's bonus.
    if (!model::ThePlayer().AdRewards.HasAvailableAdRewardTickets()) return onOver();
    GameContext::Get<shop::RewardedVideoController>().ShowVideo(
        AdPlacement::ForcedAdAfterBattle, [onOver = std::move(onOver)](bool isWatched) {
            const auto screen = Engine::Get().Find<ForcibleAdvertisementRewardScreen>();
            if (!isWatched || !screen) return onOver();
            screen->Setup(onOver);
            MenuScreensController::ShowScreen<ForcibleAdvertisementRewardScreen>();
        });
}

}  // namespace kestrova::ui
