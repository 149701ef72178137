#include "shop/promotions/promotions_presenter.h"

#include "base/room_screen.h"
#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "model/player/player.h"
#include "shop/promotions/chest_advertisement.h"
#include "shop/shop.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/overlays/loading_screen.h"
#include "ui/popups/open_popups.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/chests.h"
#include "ui/show/friends.h"
#include "ui/show/offers.h"
#include "ui/show/rewards.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"

namespace kestrova::shop {

REGISTER_COMPONENT(PromotionsPresenter)
REGISTER_COMPONENT(BattleVipSubscriptionListener)

void PromotionsPresenter::FirstFrame() {
    if (GameContext::Find<Shop>()) StartRoutine(PresentInTurn());
}

/// Not in a lesson either: it locks whatever it does not need.
bool PromotionsPresenter::IsPlayerAtRest() const {
    const auto loading = ui::LoadingScreen::Instance();
    return ui::MenuScreensController::IsCurrent<base::RoomScreen>() && !ui::IsAnyPopupOpen() &&
           !(loading && loading->IsVisible()) && Ui::Get().IsOpen(Object());
}

Routine PromotionsPresenter::PresentInTurn() {
    constexpr double look = 0.25, rest = 1.5, peace = 90;  // seconds
    double restedFor = 0, quietUntil = 0;
    for (;;) {
        co_await Seconds(look);
        restedFor = IsPlayerAtRest() ? restedFor + look : 0;
        if (restedFor < rest || GameClock().RealNow < quietUntil || !PresentNext()) continue;
        restedFor = 0;
        quietUntil = GameClock().RealNow + peace;
    }
}

/// The popup opens before the subscription begins: nobody notices a badge that comes by itself.
static void CongratulateOnVip(SceneObject& from) {
    ui::ShowVipCongratulation([from = Handle<SceneObject>(from)] {
        auto& player = GameContext::Get<model::Player>();
        player.BattleVipReward.Apply();
        if (!from) return;
        PlayerReward reward;
        reward.VipSubscriptionId = player.VipSubscription().SubscriptionID();
        ui::VisualizeCollect(reward, {{.RewardComponent = PlayerRewardComponent::VipSubscripton,
                                       .FxStartPosition = from->World().Position}});
    });
}

/// False: there is nothing to present.
bool PromotionsPresenter::PresentNext() {
    const auto& player = GameContext::Get<model::Player>();
    if (player.BattleVipReward.HasVipSubscriptionReward()) {
        CongratulateOnVip(Object());
        return true;
    }
    // Nobody sells to a beginner. The lesson of trainings that take their time may come much later.
    if (player.IsTutorialPartLeft("16_Conclusion")) return false;
    if (ui::IsNeedOfferVip()) {
        ui::UpdateLastOfferDate();
        ui::ShowVipOffer();
        return true;
    }
    if (ui::ShowGroupsOnce()) return true;
    if (!GameContext::Get<Shop>().Purchases.ArePurchasesSupported()) return false;  // or not yet
    if (GameContext::Get<Shop>().GoldIncome.TryAdvertise()) return true;
    const bool isVisitOver = std::exchange(hasPresentedWares_, true);
    if (dueOffers_.empty()) dueOffers_ = ChooseOffers(isVisitOver);
    if (!dueOffers_.empty()) {  // the others wait until he rests again: he may have bought this one
        ui::ShowOfferAdvertisement(dueOffers_.front());
        dueOffers_.erase(dueOffers_.begin());
        return true;
    }
    return !isVisitOver && ui::IsWorkbenchUnlocked() && ShowSecondChestAdvertisement();
}

std::vector<OfferType> PromotionsPresenter::ChooseOffers(bool isVisitOver) {
    OfferAdvertisementScheduler& scheduler = GameContext::Get<Shop>().OfferAdvertisements;
    const model::OffersCollection& offers = GameContext::Get<model::Player>().Offers;
    const double now = GameClock().RealNow;
    return isVisitOver ? scheduler.ChooseFirst(offers, now) : scheduler.ChooseForArrival(offers, now);
}

void BattleVipSubscriptionListener::Enabled() {
    auto* const player = GameContext::Find<model::Player>();
    if (!player) return;
    ListenWhileEnabled(
        player->VipSubscriptionChanged, [player](const model::VipSubscriptionChangedEventArgs& change) {
            if (!player->VipSubscription().IsActive() || !change.NotifyWithHint) return;
            const DateTime::Parts end = player->VipSubscription().ExpirationDate().ToLocal().Split();
            ui::UIHintController::ShowHint(ui::Loc::GetFormattedTranslation(
                "Hints", "VIPSubscriptionHint", Format("{0:00}.{1:00}.{2}", end.Day, end.Month, end.Year)));
            AudioController::PlayUISfx(ui::AudioKeys::UISfx::Upgrade);
        });
}

}  // namespace kestrova::shop
