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
    float VideoAdButtonDontShowInterval = 0;  // seconds before the end from which no video is offered
    float VideoAdButtonTimeReduction = 0;     // seconds that a video takes off
    AdPlacement Placement = AdPlacement::TrainingSpeedUp;
};

/// A soldier heals, trains or rises a grade: how long it will take, what it costs to end it now, and a video that makes
/// it shorter. The view that holds it does what a click asks for.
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
    void ShowVideoGain();
    void Lay(bool isVideoOffered);
    double SecondsLeft() const { return settings_.CompletableTimer->TimeRemaining().TotalSeconds(); }

    CompletableProgressControlSettings settings_;
    bool hasOfferedVideo_ = false;                 // since it was opened
    Rect::Anchor buttonsLeft_, descriptionsLeft_;  // beside a video
};

}  // namespace kestrova::ui
