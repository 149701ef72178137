#include "shop/rewards/collect_fx_system.h"

#include "base/military_base_room_presenter.h"
#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "foundation/game/conversions.h"
#include "foundation/random.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "shop/products/product_pictures.h"
#include "ui/controls/price_view.h"
#include "ui/rewards/chest.h"
#include "ui/show/rewards.h"
#include "ui/skills/skill_icon.h"
#include "ui/sounds/audio_controller.h"
#include "ui/top_panel/top_panel_presenter.h"

namespace kestrova::shop {

REGISTER_COMPONENT(CollectFXSystem)

namespace AudioController = ui::AudioController;

int LimitValue(int amount) {
    constexpr int one = 5, most = 15;  // up to five, each unit adds a sprite
    return amount <= 0 ? 0 : std::min(std::min(amount, one) + int(std::log(double(amount))), most);
}

/// A larger reward is heard for longer, but one sound for each icon would ring like a telephone.
static void PlaySounds(ui::AudioKeys::UISfx sound, int icons) {
    constexpr std::array<AudioController::SoundChange, 3> rising{
        {{.Pitch = 1},
         {.Delay = 0.15f, .Pitch = 1.12f, .Volume = 0.8f},
         {.Delay = 0.3f, .Pitch = 1.26f, .Volume = 0.8f}}};
    for (const auto& each : rising | std::views::take(icons)) AudioController::PlayUISfx(sound, each);
}

void CollectFXSystem::Play(const Flight& flight) {
    if (flight.After > 0) {
        Flight later = flight;
        later.After = 0;
        CallAfter(flight.After, [this, later] { Play(later); });
        return;
    }
    constexpr float small = 0.5f, large = 1.3f;
    static Random random;
    const glm::vec3 middle = Object().World().Position;
    const float size = flight.Size * (1 - float(flight.Count) / 50);
    if (flight.Sound) PlaySounds(*flight.Sound, flight.Count);
    for (int i = 0; i < flight.Count; ++i) {
        SceneObject& item = *Item.Create(Object());
        item.Get<Sprite>()->Image = flight.Picture;
        item.SetPosition(flight.From);
        item.SetLocalScale(glm::vec3(small * size));
        const auto aside = [&](float from, float center, float offset) {
            return from + (from <= center ? offset : -offset) + random.Range(-Dispersion, Dispersion);
        };
        const glm::vec3 swing(aside(flight.From.x, middle.x, Offset.x),
                              aside(flight.From.y, middle.y, Offset.y), flight.From.z);
        const float time = glm::distance(flight.From, swing) / SwingSpeed * flight.Duration;
        ScaleTo(item, large * size, {.Time = time, .Ease = Ease::OutExpo});
        Tweens::Move(item, swing,
                     {.Name = "Collect", .Time = time, .Ease = Ease::OutExpo, .Done = [this, &item, flight] {
                          FlyToTarget(item, flight);
                      }});
    }
}

void CollectFXSystem::FlyToTarget(SceneObject& item, const Flight& flight) const {
    const float time = glm::distance(item.World().Position, flight.To) / DiveSpeed * flight.Duration;
    ScaleTo(item, item.Local().Scale.x * 0.4f, {.Time = time, .Delay = Delay, .Ease = Ease::InCubic});
    Tweens::Move(item, flight.To,
                 {.Name = "Store",
                  .Time = time,
                  .Delay = Delay,
                  .Ease = Ease::InCubic,
                  .Done = [&item, arrived = flight.Arrived] {
                      if (arrived) arrived();
                      item.Destroy();
                  }});
}

/// The button of the base that opens the arsenal. On other screens it is hidden, but keeps its place. Null if the
/// button was not shown in this scene yet.
static Handle<SceneObject> FindArsenalButton() {
    const auto menu = Engine::Get().Find<base::MilitaryBaseRoomPresenter>(Inactive::Included);
    if (!menu || !menu->ArsenalButton) return {};
    SceneObject& button = menu->ArsenalButton->Object();
    const bool isPlaced = button.IsActiveSelf() && button.Local().Position != glm::vec3(0);
    return isPlaced ? Handle(button) : nullptr;
}

Handle<SceneObject> CollectFXSystem::TargetForCards() const {
    if (const auto* const player = GameContext::Find<model::Player>()) {
        const model::Army& army = player->Army;
        const bool isFull = army.Arsenal.IsLocked() || !army.Arsenal.HasEmptySlots();
        // The arsenal may be full because this card has taken the last slot. Then the temporary storage is empty.
        if (isFull && !army.SkillTemporaryStorage.Skills().empty()) return ReserveTarget;
    }
    const Handle<SceneObject> button = FindArsenalButton();
    return button ? button : SkillTarget;
}

void CollectFXSystem::PlayResource(glm::vec3 from, ResourceType type, int amount, float duration) {
    const auto panel = ui::TopPanelPresenter::Instance();
    if (!panel || amount <= 0) return;
    const auto& counter = type == ResourceType::Gold          ? panel->Gold
                          : type == ResourceType::Cash        ? panel->Cash
                          : type == ResourceType::SkillPoints ? panel->Stars
                                                              : panel->Experience;
    const int count = LimitValue(amount);
    counter->Await(count);
    Play({.From = from,
          .To = counter->Icon->Object().World().Position,
          .Picture = ui::GetSpriteName(type),
          .Count = count,
          .Duration = duration,
          .Sound = ui::AudioKeys::GetCollectResourceSFXKey(type),
          .Arrived = [counter] { counter->Arrive(); }});
}

}  // namespace kestrova::shop

namespace kestrova::ui {

using enum PlayerRewardComponent;

static int AmountOf(const PlayerReward& reward, PlayerRewardComponent resource) {
    switch (resource) {
        case Gold: return reward.Money.Real;
        case Cash: return reward.Money.Virtual;
        case SkillPoints: return reward.SkillPoints;
        default: return reward.SoldierXP;
    }
}

/// The start position for a skill: the icon that shows it, else an icon without a skill, else the first position for
/// skills.
static const RewardComponentFxVisualizationSettings* StartOf(SkillName skill,
                                                             const RewardCollectVisualizationSettings& from) {
    const auto fits = [skill](const RewardComponentFxVisualizationSettings& each) {
        if (!each.SkillIcon) return 0;
        const model::SkillPointer& shown = each.SkillIcon->Skill();
        return !shown ? 1 : shown->Name() == skill ? 2 : 0;
    };
    const RewardComponentFxVisualizationSettings* best = nullptr;
    for (const auto& each : from)
        if (each.RewardComponent == Skills && (!best || fits(each) > fits(*best))) best = &each;
    return best;
}

constexpr const char* vipBadge = "VIPBadge";

/// The delay for chests, in seconds. With a new VIP subscription and other rewards they fly last, since the base
/// changes to its VIP look meanwhile.
static double ChestsWait(const PlayerReward& reward) {
    constexpr double beforeVipLook = 1.3;
    const bool isVipAlone = reward.Money == Money() && reward.SkillPoints <= 0 && reward.Skills.empty();
    return HasVipSubscription(reward) && !isVipAlone ? beforeVipLook : 0;
}

bool IsRewardFlying() {
    const auto system = shop::CollectFXSystem::Instance();
    return system && std::ranges::any_of(system->Object().GetAllBelow<Sprite>(),
                                         [](const auto& item) { return item->Image != vipBadge; });
}

void VisualizeCollect(const PlayerReward& reward, const RewardCollectVisualizationSettings& from) {
    using AudioKeys::UISfx;
    const auto system = shop::CollectFXSystem::Instance();
    if (!system) return;
    for (const RewardComponentFxVisualizationSettings& each : from) {
        const auto fly = [&](std::string picture, const SceneObject& target, UISfx sound, float size = 1,
                             double after = 0, std::function<void()> arrived = {}) {
            system->Play({.From = each.FxStartPosition,
                          .To = target.World().Position,
                          .Picture = std::move(picture),
                          .Size = size,
                          .Duration = each.FxNormalizedDuration,
                          .After = after,
                          .Sound = sound,
                          .Arrived = std::move(arrived)});
        };
        const auto panel = TopPanelPresenter::Instance();
        switch (each.RewardComponent) {
            case Skills:
                for (const auto& group : reward.Skills)
                    if (!group.empty() && StartOf(group[0].Name, from) == &each)
                        fly(GetSpriteName(group[0].Name), *system->TargetForCards(), UISfx::CollectSkill);
                break;
            case VipSubscripton:
                if (panel && HasVipSubscription(reward))
                    fly(vipBadge, *panel->VipPlayerBadge, UISfx::GatesOpen, 2);
                break;
            case Chests:
                for (const ChestQuality chest : reward.Chests)
                    fly(Chest::Of(chest).Picture, *system->ChestTarget, UISfx::CollectChestStart, 1,
                        ChestsWait(reward), [] { AudioController::PlayUISfx(UISfx::CollectChestStop); });
                break;
            default:
                system->PlayResource(each.FxStartPosition, ToResourceType(each.RewardComponent),
                                     AmountOf(reward, each.RewardComponent), each.FxNormalizedDuration);
        }
    }
}

}  // namespace kestrova::ui
