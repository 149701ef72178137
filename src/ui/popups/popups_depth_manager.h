#pragma once

#include "ui/popups/popup.h"

namespace kestrova::ui {

/// What popups need of the top panel, which shows the player's resources.
class ITopPanel {
public:
    virtual ~ITopPanel() = default;
    virtual Panel& ViewPanel() = 0;
    virtual bool IsVisible() const = 0;
    virtual void SetVisible(bool isVisible) = 0;  // without animation
};

/// Stacks popups: each new one lies above the others, and everything below the topmost is dimmed.
class PopupsDepthManager {
public:
    static constexpr int DEPTH_BETWEEN_POPUPS = 10;
    static constexpr int MINIMUM_DEPTH = 10;

    /// `fadePanel` dims the screen. Its transparent button receives taps outside the popup.
    explicit PopupsDepthManager(Panel& fadePanel);
    void SetTopPanel(Handle<ITopPanel> topPanel) { topPanel_ = topPanel; }

    /// Puts the popup on top and returns the depth to add to its panels.
    int RegisterForShowing(Popup& popup);
    void Unregister(const Popup& popup);
    Handle<Popup> TopPopup() const { return shown_.empty() ? Handle<Popup>() : shown_.back(); }

private:
    int TopDepth() const { return int(shown_.size()) * DEPTH_BETWEEN_POPUPS + MINIMUM_DEPTH; }
    void UpdateEnvironment(bool enableHud, int popupDepth);
    void RestoreEnvironment();

    Handle<Panel> fadePanel_;
    Handle<ITopPanel> topPanel_;
    bool wasHudVisible_ = false;  // before the first popup
    double onTopSince_ = 0;       // since when the topmost popup is the topmost, in GameClock().SeenNow
    // The topmost last. Empty: a popup that was closed or shown again while others lay above it.
    std::vector<Handle<Popup>> shown_;
    Connection tap_;
};

}  // namespace kestrova::ui
