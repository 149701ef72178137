#include "shop/promotions/promotions_presenter.h"

#include "base/room_screen.h"
#include "engine/input/gestures.h"
#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "missions/map/opponent_selection_screen.h"
#include "model/player/player.h"
#include "scene/cameras/gesture_navigation.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "scene/military_base_location_settings.h"
#include "shop/promotions/chest_advertisement.h"
#include "shop/shop.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/popups/open_popups.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/attention.h"
#include "ui/show/chests.h"
#include "ui/show/friends.h"
#include "ui/show/inbox.h"
#include "ui/show/offers.h"
#include "ui/show/rewards.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"
#include "ui/text/time_format.h"

namespace kestrova::shop {

using scene::MilitaryBaseLocationSettings;

REGISTER_COMPONENT(PromotionsPresenter)
REGISTER_COMPONENT(BattleVipSubscriptionListener)

// Popups wait until the player hasn't touched the screen for this time in seconds, since he may tap repeatedly.
constexpr double breath = 0.5;

void PromotionsPresenter::FirstFrame() {
    if (!GameContext::Find<Shop>()) return;
    std::optional<bool>& isBuyer = TheShop().MayAdvertise;
    if (!isBuyer) isBuyer = scene::IsMainTutorialCompleted();
    isArriving_ = !MilitaryBaseLocationSettings::Current().HasNoOffers;
    touchedAt_ = GameClock().RealNow;
    Listen(Gestures::FingerDown, [this] {
        // A tap ends the arrival, unless a popup is open, the player is busy, or his previous tap was less than
        // `breath` ago.
        isArriving_ &= ui::IsAnyPopupOpen() || ui::IsPlayerBusy() || !IsUntouchedFor(breath);
    });
    Listen(Input::Back, [this] { touchedAt_ = GameClock().RealNow; });
    StartRoutine(PresentInTurn());
}

void PromotionsPresenter::Frame() {
    if (!Input::Touches().empty()) touchedAt_ = GameClock().RealNow;
}

bool PromotionsPresenter::IsUntouchedFor(double seconds) const {
    return GameClock().RealNow >= touchedAt_ + seconds;
}

/// Whether there are delivered purchases or a won VIP subscription that the player doesn't know of yet.
static bool HasNews() {
    return TheShop().PurchaseNews.HasAny() || model::ThePlayer().BattleVipReward.HasVipSubscriptionReward();
}

/// Whether a popup may open now: the player is in a room, or on the map if there are news, since he may fight on from
/// there. No popup is open, and neither a lesson, a camera movement nor a running purchase would be disturbed.
bool PromotionsPresenter::CanOpenPopup() const {
    using Screens = ui::MenuScreensController;
    const bool isFree = Screens::IsCurrent<base::RoomScreen>() ||
                        (HasNews() && Screens::IsCurrent<missions::OpponentSelectionScreen>());
    return isFree && !TheShop().PurchaseDelivery.IsUnderWay() && !ui::IsAnyPopupOpen() &&
           !scene::MilitaryBaseCameraManager::Instance()->IsCameraInTransition() && !ui::IsPlayerBusy() &&
           !ui::IsTutorialMessageShown() && Ui::Get().IsUnlocked(Object());
}

/// Presents the popups one after the other. Waits one frame before it begins, so that other features can react first to
/// a popup that was closed.
Routine PromotionsPresenter::PresentInTurn() {
    constexpr double peace = 15, look = 0.25;  // seconds
    const auto isMoment = [this] {
        return (isArriving_ || HasNews() || IsUntouchedFor(peace)) && CanOpenPopup();
    };
    for (;; co_await Seconds(look)) {
        co_await Until(isMoment);
        co_await NextFrame();
        co_await Until([this] { return IsUntouchedFor(breath); });
        if (!isMoment()) continue;
        isArriving_ &= HasNews();  // after news, the other popups follow without the 15 seconds
        while (PresentNext()) {
            co_await NextFrame();  // queued popups open in the next frame
            Darkness->SetActive(false);
            ui::ShieldUnexpectedPopup();
            const Handle<ui::Popup> shown = ui::PopupManager::TopVisiblePopup();
            co_await Until([shown] { return !shown || !shown->IsActive(); });
            Darkness->SetActive(!dueOffers_.empty() && CanOpenPopup());
            co_await NextFrame();
            // Stops if no offer is left, or if the player isn't idle, e.g. because he has bought one.
            if (dueOffers_.empty() || !CanOpenPopup()) break;
        }
        Darkness->SetActive(false);
    }
}

/// The subscription begins when the player has closed the popup. So he notices the VIP badge that appears.
static void CongratulateOnVip(SceneObject& from) {
    ui::ShowVipCongratulation([from = Handle<SceneObject>(from)] {
        auto& player = model::ThePlayer();
        player.BattleVipReward.Apply();
        if (!from) return;
        PlayerReward reward;
        reward.VipSubscriptionId = player.VipSubscription().SubscriptionID();
        ui::VisualizeCollect(reward, {{.RewardComponent = PlayerRewardComponent::VipSubscripton,
                                       .FxStartPosition = from->World().Position}});
    });
}

/// Opens the next popup that is due. False if there is none.
bool PromotionsPresenter::PresentNext() {
    if (TheShop().PurchaseNews.ShowNews()) return true;
    if (model::ThePlayer().BattleVipReward.HasVipSubscriptionReward()) {
        CongratulateOnVip(Object());
        return true;
    }
    const bool mayOffer = *TheShop().MayAdvertise && !MilitaryBaseLocationSettings::Current().HasNoOffers;
    return (mayOffer && PresentOffers()) || ui::QueueInboxIfNew();
}

bool PromotionsPresenter::PresentOffers() {
    if (ui::IsNeedOfferVip()) {
        ui::UpdateLastOfferDate();
        ui::ShowVipOffer();
        return true;
    }
    if (ui::ShowGroupsOnce()) return true;
    if (!TheShop().Purchases.ArePurchasesSupported()) return false;  // no store, or it hasn't answered yet
    if (TheShop().GoldIncome.TryAdvertise()) return true;
    const bool isVisitOver = std::exchange(hasPresentedWares_, true);
    if (dueOffers_.empty()) dueOffers_ = ChooseOffers(isVisitOver);
    if (!dueOffers_.empty()) {
        ui::ShowOfferAdvertisement(dueOffers_.front());
        dueOffers_.erase(dueOffers_.begin());
        return true;
    }
    return !isVisitOver && ui::IsWorkbenchUnlocked() && ShowSecondChestAdvertisement();
}

std::vector<OfferType> PromotionsPresenter::ChooseOffers(bool isVisitOver) {
    OfferAdvertisementScheduler& scheduler = TheShop().OfferAdvertisements;
    const model::OffersCollection& offers = model::ThePlayer().Offers;
    const double now = GameClock().RealNow;
    return isVisitOver ? scheduler.ChooseFirst(offers, now) : scheduler.ChooseForArrival(offers, now);
}

void BattleVipSubscriptionListener::Enabled() {
    auto* const player = GameContext::Find<model::Player>();
    if (!player) return;
    ListenWhileEnabled(
        player->VipSubscriptionChanged, [player](const model::VipSubscriptionChangedEventArgs& change) {
            if (!player->VipSubscription().IsActive() || !change.NotifyWithHint) return;
            ui::UIHintController::ShowHint(ui::Loc::GetFormattedTranslation(
                "Hints", "VIPSubscriptionHint", ui::ToDateText(player->VipSubscription().ExpirationDate())));
            AudioController::PlayUISfx(ui::AudioKeys::UISfx::Upgrade);
        });
}

}  // namespace kestrova::shop
