#pragma once

#include "battle/battle.h"
#include "battle/developer/torture_log.h"
#include "battle/playback/battle_actions_flow.h"
#include "model/game_context.h"
#include "ui/controls/game_objects_switcher.h"

namespace kestrova::battle {

/// A developer's scene for testing how attacks look. The developer chooses class, weapon and skill of two soldiers,
/// then one attacks the other, and a timer shows how long each action took.
class TortureRoom : public Component {
    COMPONENT(TortureRoom, Component)
    static constexpr int Order = -20;  // creates the battle before other components need it
    FIELD(std::vector<Handle<ui::StringSwitcher>>, ExecutorLists)  // classes, weapons, skills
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
    void ListenTo(const Lists& lists, TortureAssembleData& choice, bool isExecutor);
    static void Fill(const Lists& lists, TortureAssembleData& choice, bool isExecutor);

    static inline Torture torture_;  // static: survives reloading the scene
    std::shared_ptr<Battle> battle_;
    std::optional<GameContext::Entry<std::shared_ptr<Battle>>> entry_;
    bool isTiming_ = false;
    float timePassed_ = 0, lastBreakpoint_ = 0;
};

}  // namespace kestrova::battle
