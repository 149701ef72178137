#pragma once

#include "ui/popups/popup_list.h"

namespace kestrova::social {

/// The groups in social networks that the player can join. The popup closes when none is left.
class PopupSocialNetworkGroups : public ui::PopupList {
    COMPONENT(PopupSocialNetworkGroups, PopupList)

    void ShowExample() override;

protected:
    std::vector<ui::ListLine> Lines() override;
    void Begin() override;
};

}  // namespace kestrova::social
