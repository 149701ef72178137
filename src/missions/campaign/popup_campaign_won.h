#pragma once

#include "engine/animation/animator.h"
#include "model/army/army.h"
#include "scene/soldiers/soldier_showcase.h"
#include "ui/popups/popup.h"

namespace kestrova::missions {

/// Opens when the player has won the whole campaign. His squad cheers until he closes the popup, and Drovask has tea.
class PopupCampaignWon : public ui::Popup {
    COMPONENT(PopupCampaignWon, Popup)
    FIELD(Handle<scene::SoldierShowcase>, Squad)
    FIELD(Handle<Animator>, Drovask)
    FIELD(Handle<SceneObject>, Banner)
    FIELD(Handle<Label>, CampaignName)
    FIELD(Handle<Button>, ContinueButton)

    void Created() override;
    void Show() override;
    void Hide() override;
    void HideWithoutCancelling() override;  // the popup comes again on the next map
    bool IsMandatory() const override { return !ContinueButton->Object().IsActive(); }

private:
    void LineUp(const model::Army::SoldierPointers& squad) const;
};

/// Opens PopupCampaignWon on each map until the player has closed it, once he has won the campaign's last mission. Not
/// if he had already won it when he first saw a map on this device: he has then seen the popup on another device.
void CelebrateWonCampaign();

}  // namespace kestrova::missions
