#pragma once

#include "model/army/army.h"
#include "scene/soldiers/soldier_showcase.h"
#include "ui/popups/popup.h"

namespace kestrova::missions {

/// Opens when the player has won the whole campaign. His squad cheers until he closes the popup.
class PopupCampaignWon : public ui::Popup {
    COMPONENT(PopupCampaignWon, Popup)
    FIELD(Handle<scene::SoldierShowcase>, Squad)
    FIELD(Handle<SceneObject>, Banner)
    FIELD(Handle<Label>, CampaignName)
    FIELD(Handle<Button>, ContinueButton)

    void Created() override;
    void Show() override;
    void Hide() override;

private:
    void LineUp(const model::Army::SoldierPointers& squad) const;
};

/// Opens PopupCampaignWon when the player sees a map for the first time after he has won the campaign. Not if he had
/// already won it when he first saw a map on this device: he has then seen the popup on another device.
void CelebrateWonCampaign();

}  // namespace kestrova::missions
