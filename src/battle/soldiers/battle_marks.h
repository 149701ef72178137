#pragma once

#include "engine/singleton.h"
#include "engine/templates/templates.h"
#include "engine/ui/widgets.h"
#include "foundation/battle/damage_log.h"

namespace kestrova::battle {

class AnimatedSoldier;
class BattleSoldierView;

/// How much of a soldier's health is left, above his head. It comes when that changes, or when it is asked for.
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

/// What floats over the battlefield: health, damage and short words. A scene without it stays silent.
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
    static Handle<HealthBar> AddHealthBar(BattleSoldierView& soldier);  // none: the scene has no widgets
};

}  // namespace kestrova::battle
