#include "model/ask_again.h"

#include "model/player/player.h"

namespace kestrova::model {

Connection AskAgain::AtLogin(std::function<void()> ask, std::function<void()> giveUp) {
    isAskedAgain_ = false;
    return ThePlayer().Authorization.LoginSucceeded.Connect(
        [this, ask = std::move(ask), giveUp = std::move(giveUp)] {
            if (std::exchange(isAskedAgain_, true)) giveUp();
            else ask();
        });
}

}  // namespace kestrova::model
