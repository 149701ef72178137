#pragma once

#include "engine/ui/controls.h"
#include "ui/popups/popup.h"

namespace kestrova::shop {

/// Advertises another game of this studio, until the player has opened its store page.
class PopupSarnethAdvert : public ui::Popup {
    COMPONENT(PopupSarnethAdvert, Popup)
    FIELD(Handle<Button>, DownloadButton)

    void Created() override;
    void Setup(std::function<void()> dialogFinished) { dialogFinished_ = std::move(dialogFinished); }
    void Hide() override;

private:
    std::function<void()> dialogFinished_;
};

}  // namespace kestrova::shop
