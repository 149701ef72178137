#pragma once

#include "ui/popups/popup_list.h"

namespace kestrova::social {

/// The groups that the player may join. It goes with the last of them.
class PopupSocialNetworkGroups : public ui::PopupList {
    COMPONENT(PopupSocialNetworkGroups, PopupList)

    void ShowExample() override;

protected:
    std::vector<ui::ListLine> Lines() override;
    void Begin() override;
};

}  // namespace kestrova::social
