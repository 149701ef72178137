#pragma once

#include "battle/battle.h"
#include "battle/developer/torture_log.h"
#include "battle/playback/battle_actions_flow.h"
#include "model/game_context.h"
#include "ui/controls/game_objects_switcher.h"

namespace kestrova::battle {

/// For whoever works on the looks of attacks: two soldiers, what they hold and one card each are chosen, then one strikes
/// the other, and a clock says how long each action took.
class TortureRoom : public Component {
    COMPONENT(TortureRoom, Component)
    static constexpr int Order = -20;  // the battle is there before anybody asks for it
    FIELD(std::vector<Handle<ui::StringSwitcher>>, ExecutorLists)  // classes, weapons, cards
    FIELD(std::vector<Handle<ui::StringSwitcher>>, VictimLists)
    FIELD(Handle<Toggle>, IsMortal)
    FIELD(Handle<Toggle>, IsCritical)
    FIELD(Handle<Button>, ExecuteButton)
    FIELD(Handle<Label>, TimeLabel)
    FIELD(Handle<Label>, BreakpointsLog)

    void Created() override;
    void FirstFrame() override;
    void Frame() override;

private:
    using Lists = std::vector<Handle<ui::StringSwitcher>>;
    void Follow(const Lists& lists, TortureChoice& choice, bool isExecutor);
    static void Fill(const Lists& lists, TortureChoice& choice, bool isExecutor);

    static inline Torture torture_;  // stays while the room is entered anew
    std::shared_ptr<Battle> battle_;
    std::optional<GameContext::Entry<std::shared_ptr<Battle>>> entry_;
    bool isTiming_ = false;
    float timePassed_ = 0, lastBreakpoint_ = 0;
};

}  // namespace kestrova::battle
