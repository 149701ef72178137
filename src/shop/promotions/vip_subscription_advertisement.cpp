#include "shop/promotions/vip_subscription_advertisement.h"

#include "foundation/constants.h"
#include "foundation/server_time.h"
#include "model/features/feature_state_receiver.h"
#include "model/player/authorized_player_prefs.h"
#include "model/player/player.h"
#include "platform/platform.h"

namespace kestrova::shop {

constexpr int MIN_RATING_FOR_OFFER = 20;
constexpr TimeSpan IntervalBetweenVipOffers = TimeSpan::Days(1);

static std::string DateKey() {
    return model::AuthorizedPlayerPrefs::Key(Constants::PlayerPrefsKeys::LAST_VIP_OFFER_DATE);
}

VipSubscriptionAdvertisement::VipSubscriptionAdvertisement(
    const model::Player& player, const std::vector<model::IBattleLauncher*>& battlesOfPlayers)
    : player_(player) {
    for (model::IBattleLauncher* battles : battlesOfPlayers)
        if (battles)
            battles_ +=
                battles->BattleLogReceived.Connect([this](const model::BattleLogReceivedEventArgs& wave) {
                    isJustBattleWon_ = wave.BattleData && wave.BattleData->BattleResult == BattleResult::Win;
                });
}

bool VipSubscriptionAdvertisement::IsNeedOfferVip() const {
    const platform::Preferences& preferences = *Platform::Get().Preferences;
    const auto wasOfferedLately = [&] {
        return preferences.HasKey(DateKey()) &&
               ServerTime::UtcNow() - preferences.GetDateTime(DateKey(), {}) < IntervalBetweenVipOffers;
    };
    return isJustBattleWon_ && player_.GameRating() >= MIN_RATING_FOR_OFFER &&
           !player_.VipSubscription().IsActive() && !wasOfferedLately() &&
           model::FeatureStateReceiver().GetVipSubscriptionState() == model::FeatureState::Available;
}

void VipSubscriptionAdvertisement::UpdateLastOfferDate() const {
    Platform::Get().Preferences->SetDateTime(DateKey(), ServerTime::UtcNow());
}

}  // namespace kestrova::shop
