#pragma once

#include "records/timed_processes.h"
#include "ui/controls/price_view.h"
#include "ui/controls/timer_view.h"
#include "ui/controls/video_ads_button.h"

namespace kestrova::ui {

struct CompletableProgressControlSettings {
    std::shared_ptr<const model::CompletableTimer> CompletableTimer;
    TimerDrawInfo TimerDrawInfo;
    Color ProgressColor;
    std::string InstantCompleteDescriptionText;
    /// No video is offered if the timer has fewer seconds left than this
    float VideoAdButtonDontShowInterval = 0;
    float VideoAdButtonTimeReduction = 0;  // seconds by which a video shortens the timer
    AdPlacement Placement = AdPlacement::TrainingSpeedUp;
};

/// The progress of a soldier's healing, training or grade evolution. One button ends it at once for a price, another
/// one shortens it by a video. Clicks only raise events: the owner must handle them.
class UICompletableProgressControl : public Component {
    COMPONENT(UICompletableProgressControl, Component)
    FIELD(Handle<Button>, BuyoutButton)
    FIELD(Handle<Label>, BuyoutDescription)
    FIELD(Handle<PriceView>, BuyoutPrice)
    FIELD(Handle<VideoAdsButton>, VideoAdButton)
    FIELD(Handle<Label>, VideoAdDescription)
    FIELD(Handle<Slider>, ProgressBar)
    FIELD(Handle<TimerView>, ProgressBarTimer)
    FIELD(Handle<Button>, AboutButton)

    Event<> BuyoutButtonClick, VideoAdButtonClick, AboutButtonClick;

    void Created() override;
    void Setup(CompletableProgressControlSettings settings);
    void LateFrame() override;
    void Enabled() override;
    void Disabled() override { hasOfferedVideo_ = false; }

private:
    void ShowProgress();
    void ShowVideoOffer();
    void ShowVideoReward();
    void PlaceButtons(bool isVideoOffered);
    double SecondsLeft() const { return settings_.CompletableTimer->TimeRemaining().TotalSeconds(); }

    CompletableProgressControlSettings settings_;
    /// Whether a video was offered since the control was enabled
    bool hasOfferedVideo_ = false;
    Rect::Anchor buttonsLeft_, descriptionsLeft_;  // left edges for the place beside the video button
};

}  // namespace kestrova::ui
