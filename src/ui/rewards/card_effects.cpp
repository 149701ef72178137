#include "ui/rewards/card_effects.h"

#include "configuration/game_config_provider.h"
#include "engine/templates/templates.h"
#include "engine/ui/widgets.h"
#include "foundation/constants.h"
#include "foundation/game/reward_utils.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::ui {

using Size = CardEffects::Size;

static CardEffects InRed(CardEffects effects) {
    effects.Light = Color::Named("#FF2F3A");
    effects.Sparks = Color::Named("#FF8A70");
    return effects;
}

CardEffects EffectsOf(SkillGrade grade) {
    switch (grade) {
        case SkillGrade::Common: return {};
        case SkillGrade::Uncommon:
        case SkillGrade::Rare: return {.Glow = Size::Ordinary};
        case SkillGrade::Epic:
            return {.Glow = Size::Epic,
                    .Flash = Size::Ordinary,
                    .IsBleached = true,
                    .Light = Color::Named("#A845FF"),
                    .Sparks = Color::Named("#D09AFF")};
        case SkillGrade::Legendary:
            return InRed({.Glow = Size::Epic, .Flash = Size::Epic, .IsBleached = true, .HasTwist = true});
    }
    return {};
}

static CardEffects EffectsOfSubscription(const std::string& id) {
    using Constants::Workbench::VIP_REWARD_DURATION_FOR_DISAPOINTNESS;
    if (GameConfigProvider().GetVipSudscriptionDuration(id) <= VIP_REWARD_DURATION_FOR_DISAPOINTNESS)
        return InRed({.Glow = Size::Epic});
    return InRed({.Glow = Size::Ordinary, .Flash = Size::Ordinary, .IsBleached = true});
}

CardEffects EffectsOf(const PlayerReward& reward) {
    using namespace Constants::Workbench;
    const auto ifMuch = [](int amount, int much) -> CardEffects {
        if (amount < much) return {};
        return {.Glow = Size::Ordinary, .Light = Color::Named("#7CFF5A"), .Sparks = Color::Named("#C8FFB0")};
    };
    const auto components = GetComponents(reward);
    if (components.size() != 1) return {};
    switch (components[0]) {
        case PlayerRewardComponent::Gold:
            if (reward.Money.Real < GOLD_REWARD_AMOUNT_FOR_AWESOMENESS) return {.Glow = Size::Ordinary};
            return {.Glow = Size::Epic, .Flash = Size::Ordinary, .IsBleached = true};
        case PlayerRewardComponent::Cash:
            return ifMuch(reward.Money.Virtual, CASH_REWARD_AMOUNT_FOR_AWESOMENESS);
        case PlayerRewardComponent::SkillPoints:
            return ifMuch(reward.SkillPoints, SKILL_POINTS_REWARD_AMOUNT_FOR_AWESOMENESS);
        case PlayerRewardComponent::SoldierExperience:
            return ifMuch(reward.SoldierXP, SOLDIER_EXPERIENCE_REWARD_AMOUNT_FOR_AWESOMENESS);
        case PlayerRewardComponent::VipSubscripton: return EffectsOfSubscription(*reward.VipSubscriptionId);
        case PlayerRewardComponent::Skills: return EffectsOf(reward.Skills[0][0].Grade);
        default: return {};
    }
}

static Handle<SceneObject> Create(const char* name, SceneObject& parent, const CardEffects& effects,
                                  float scale) {
    const Handle<SceneObject> effect = Template{name}.Create(parent);
    effect->SetLocalScale(glm::vec3(scale));
    for (const auto& each : effect->GetAllBelow<Sprite>(Inactive::Included)) {
        const std::string& part = each->Object().Name;
        const float alpha = each->Color.a;
        if (part == "Sparks") each->Color = effects.Sparks;
        if (part == "Rays" || part == "Halo" || part == "Ring") each->Color = effects.Light;
        each->Color.a = alpha;
    }
    return effect;
}

void ShowGlow(SceneObject& behind, const CardEffects& effects, float scale) {
    if (effects.Glow != Size::None)
        Create(effects.Glow == Size::Epic ? "glow_epic" : "glow_ordinary", behind, effects, scale);
}

/// Plays the effects once, and then destroys them, because their animations would repeat.
void PlayBurst(SceneObject& inFront, const CardEffects& effects, float scale) {
    const auto play = [&](const char* name, float seconds) {
        Create(name, inFront, effects, scale)->DestroyAfter(seconds);
    };
    if (effects.Flash == Size::Ordinary) play("flash_ordinary", 0.8f);
    if (effects.Flash == Size::Epic) play("flash_epic", 0.8f);
    if (effects.IsBleached) play("bleach", 1);
    if (effects.HasTwist) play("twist", 1.2f);
}

void PlaySoundOf(const CardEffects& effects) {
    using enum AudioKeys::UISfx;
    if (effects.Flash == Size::Ordinary) AudioController::PlayUISfx(ChestCardSmallLights);
    if (effects.Flash == Size::Epic) AudioController::PlayUISfx(ChestCardBigLights);
    if (effects.HasTwist) AudioController::PlayUISfx(ChestCardEpicIn);
}

}  // namespace kestrova::ui
