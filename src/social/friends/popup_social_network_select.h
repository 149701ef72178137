#pragma once

#include "ui/popups/popup_list.h"
#include "ui/show/progress.h"

namespace kestrova::social {

/// The player chooses a social network: to log in, or to invite his friends there.
class PopupSocialNetworkSelect : public ui::PopupList {
    COMPONENT(PopupSocialNetworkSelect, PopupList)
    FIELD(Handle<Label>, Description)

    /// `onClose` is called once, when the popup closes.
    void Setup(bool isInvite, std::function<void(bool isConnected)> onClose = {});
    void Hide() override;

protected:
    std::vector<ui::ListLine> Lines() override;
    void Begin() override;

private:
    void End(bool isConnected);

    bool isInvite_ = false, isConnected_ = false;
    std::function<void(bool)> onClose_;
};

}  // namespace kestrova::social
