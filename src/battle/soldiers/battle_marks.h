#pragma once

#include "engine/singleton.h"
#include "engine/templates/templates.h"
#include "engine/ui/widgets.h"
#include "foundation/battle/damage_log.h"

namespace kestrova::battle {

class AnimatedSoldier;
class BattleSoldierView;

/// How much of a soldier's health is left, above his head.
class HealthBar : public Component {
    COMPONENT(HealthBar, Component)
    FIELD(Handle<Sprite>, Fill)

    void Follow(BattleSoldierView& soldier);
    void LateFrame() override;

private:
    Handle<BattleSoldierView> soldier_;
    bool isFollowing_ = false;
};

/// What floats over the battlefield: health, damage and short words. A scene without it stays silent.
class BattleMarks : public Singleton<BattleMarks> {
    COMPONENT(BattleMarks, Component)
    FIELD(Template, AttackerBar)
    FIELD(Template, DefenderBar)

    struct HintStyle {
        kestrova::Color Color{1.f};
        float Scale = 1;
        float Seconds = 0.825f;
        std::string Icon{};
    };
    static void ShowHint(const AnimatedSoldier& over, const std::string& text, const HintStyle& style);
    static void ShowHint(const AnimatedSoldier& over, const std::string& text) { ShowHint(over, text, {}); }
    static void ShowDamageHint(const AnimatedSoldier& over, const DamageLogItem& damage);
    static void ShowMissHint(const AnimatedSoldier& over);
    static void AddHealthBar(BattleSoldierView& soldier);
};

}  // namespace kestrova::battle
