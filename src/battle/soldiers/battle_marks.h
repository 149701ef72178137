#pragma once

#include "engine/singleton.h"
#include "engine/templates/templates.h"
#include "engine/ui/widgets.h"
#include "foundation/battle/damage_log.h"

namespace kestrova::battle {

class AnimatedSoldier;
class BattleSoldierView;

/// The health bar above a soldier's head. It is visible only after Show, e.g. when his health changes.
class HealthBar : public Component {
    COMPONENT(HealthBar, Component)
    FIELD(Handle<SceneObject>, Bar)
    FIELD(Handle<Sprite>, Fill)

    enum class Time { Brief, Unlimited };
    void Follow(BattleSoldierView& soldier);
    void Show(Time time);
    void Hide();
    void LateFrame() override;

private:
    void StandAbove(const BattleSoldierView& soldier);

    Handle<BattleSoldierView> soldier_;
    float showingTimeLeft_ = 0;
};

/// Shows health bars, damage numbers and short texts above soldiers.
class BattleMarks : public Singleton<BattleMarks> {
    COMPONENT(BattleMarks, Component)
    FIELD(Template, Bar)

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
    /// Null if the scene has no BattleMarks.
    static Handle<HealthBar> AddHealthBar(BattleSoldierView& soldier);
};

}  // namespace kestrova::battle
