#pragma once

namespace kestrova::ui {

/// Opens the popup with the rewards for playing time.
void ShowIngameTimeRewardsPopup();

}  // namespace kestrova::ui
