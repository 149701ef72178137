#include "ui/controls/completable_progress_control.h"

#include "engine/templates/register_component.h"
#include "model/player/player.h"
#include "ui/show/videos.h"
#include "ui/text/loc.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UICompletableProgressControl)

void UICompletableProgressControl::Created() {
    Listen(BuyoutButton->Click, [this] { BuyoutButtonClick.Raise(); });
    Listen(VideoAdButton->Click, [this] { VideoAdButtonClick.Raise(); });
    Listen(AboutButton->Click, [this] { AboutButtonClick.Raise(); });
}

/// Starts to check once a second whether a video is available. Disabling the component stops the check.
void UICompletableProgressControl::Enabled() {
    CallEvery(1, [this] {  // a video may have become available since the last check
        if (settings_.CompletableTimer) ShowVideoOffer();
    });
}

void UICompletableProgressControl::Setup(CompletableProgressControlSettings settings) {
    settings_ = std::move(settings);
    ProgressBarTimer->Show(settings_.TimerDrawInfo);
    ProgressBar->Foreground->Color = settings_.ProgressColor;
    BuyoutDescription->Text = settings_.InstantCompleteDescriptionText;
    ShowProgress();
    BuyoutPrice->Show(settings_.CompletableTimer->PriceToComplete());
    ShowVideoOffer();
}

/// Hides the buyout when the timer has ended: then only the server's answer is missing.
void UICompletableProgressControl::LateFrame() {
    if (!settings_.CompletableTimer) return;
    const bool isUnderWay = settings_.CompletableTimer->IsInProgress();
    BuyoutButton->Object().SetActive(isUnderWay);
    BuyoutDescription->Object().SetActive(isUnderWay);
    if (!isUnderWay) return;
    ShowProgress();
    BuyoutPrice->UpdatePrice(settings_.CompletableTimer->PriceToComplete());
}

void UICompletableProgressControl::ShowProgress() {
    ProgressBar->Set(1 - settings_.CompletableTimer->Progress());
}

void UICompletableProgressControl::ShowVideoOffer() {
    const bool isOffered =
        SecondsLeft() > settings_.VideoAdButtonDontShowInterval && CanShowVideoAd(settings_.Placement);
    VideoAdButton->Object().SetActive(isOffered);
    if (isOffered) ShowVideoReward();
    PlaceButtons(isOffered);
}

void UICompletableProgressControl::ShowVideoReward() {
    const model::AdRewards& rewards = model::ThePlayer().AdRewards;
    if (!rewards.HasAvailableAdRewardTickets()) {
        VideoAdButton->ShowDisabled();
        VideoAdDescription->Text =
            Loc::GetFormattedTranslation("AdvertisementRewards", "RequiredBattlesCountText",
                                         rewards.RequiredBattlesCountForReceiptVideo());
    } else if (SecondsLeft() <= settings_.VideoAdButtonTimeReduction) {
        VideoAdButton->ShowContent();
        VideoAdDescription->Text = settings_.InstantCompleteDescriptionText;
    } else {
        const TimeSpan reduction = TimeSpan::FromSeconds(settings_.VideoAdButtonTimeReduction);
        VideoAdButton->ShowContent(
            '-' + ToFormattedString(reduction, TimeSpanStringFormat::LongSingleTimeComponent));
        VideoAdDescription->Text = Loc::GetTranslation("AdvertisementRewards", "SpeedUpText");
    }
}

/// Without a video offer, the buyout also fills the video button's place. But not if a video has been offered before: a
/// tap meant for the next video would cost gold. If both buttons have the same caption, it is shown once.
void UICompletableProgressControl::PlaceButtons(bool isVideoOffered) {
    hasOfferedVideo_ |= isVideoOffered;
    const bool isSameCaption = isVideoOffered && VideoAdDescription->Text == BuyoutDescription->Text;
    VideoAdDescription->Object().SetActive(isVideoOffered && !isSameCaption);
    Rect& button = *RectOf(BuyoutButton->Object());
    if (!buttonsLeft_.IsSet) {  // not in Created, which runs after Setup in a new popup
        buttonsLeft_ = button.Left;
        descriptionsLeft_ = BuyoutDescription->Left;
    }
    const auto reach = [](Rect& offer, bool isBesideVideo, const Rect::Anchor& own, const Rect& video) {
        // Without a video, the buyout also fills the video's place
        offer.Left = isBesideVideo ? own : video.Left;
        offer.PlaceAgain();
    };
    reach(button, hasOfferedVideo_, buttonsLeft_, *RectOf(VideoAdButton->Object()));
    reach(*BuyoutDescription, hasOfferedVideo_ && !isSameCaption, descriptionsLeft_, *VideoAdDescription);
}

}  // namespace kestrova::ui
