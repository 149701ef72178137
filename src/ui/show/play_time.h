#pragma once

namespace kestrova::ui {

/// What the player gets for having played so long today.
void ShowIngameTimeRewardsPopup();

}  // namespace kestrova::ui
