#include "ui/rewards/reward_view.h"

#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "foundation/format.h"
#include "foundation/game/conversions.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/show/soldiers.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"

namespace kestrova::ui {

REGISTER_COMPONENT(RewardView)

constexpr float appearanceTime = 0.5f;
constexpr std::array countingOrder{NumericRewardItemViewType::GameRating, NumericRewardItemViewType::Gold,
                                   NumericRewardItemViewType::Cash, NumericRewardItemViewType::SkillPoints,
                                   NumericRewardItemViewType::SoldierExperience};

static IconsView::Icon IconOf(MissionType type, bool isAfterBattle) {
    return {EnumName(type), [=] {
                UIHintController::ShowHint(Loc::GetFormattedTranslation(
                    "Hints", isAfterBattle ? "NewMissionTypeRewardWin" : "NewMissionTypeRewardBriefing",
                    Loc::GetTranslation("OpponentSelectionScreen", EnumName(type))));
            }};
}

static IconsView::Icon IconOf(SoldierClass type, bool isAfterBattle) {
    return {GetIconName(type), [=] {
                if (isAfterBattle) ShowSoldierClassDescription(type);
                else
                    UIHintController::ShowHint(Loc::GetFormattedTranslation(
                        "Hints", "NewSoldierClassRewardBriefing", GetSoldierClassName(type)));
            }};
}

template <class T>
static void ShowIcons(IconsView& view, const std::vector<T>& types, bool isAfterBattle) {
    std::vector<IconsView::Icon> icons;
    for (const T type : types) icons.push_back(IconOf(type, isAfterBattle));
    view.Show(std::move(icons));
}

void RewardView::Created() {
    for (const Handle<NumericRewardItemView>& each : NumericRewards)
        Listen(each->ValueAnimationFinished, &RewardView::AnimateNextRewardValue);
}

void RewardView::LateFrame() {
    const float room = Object().Get<Widget>()->Width;
    const float scale = std::min(1.f, room / std::max(Items->Width, 1.f));
    Items->Object().SetLocalScale({scale, scale, 1});
}

void RewardView::Show(const PlayerReward& reward, RewardShowing how) {
    reward_ = reward;
    how_ = std::move(how);
    viewsToAnimate_.clear();
    SetReward(how_.IsAnimated);
    if (!how_.IsAnimated || IsEmpty(reward)) return;
    isShowAnimationFinished_ = false;
    viewsToAnimate_.assign(countingOrder.begin(), countingOrder.end());
    AnimateNextRewardValue();
}

void RewardView::SetReward(bool isAnimated) {
    Items->Object().SetActive(!IsEmpty(*reward_));
    if (IsEmpty(*reward_)) return;
    for (const NumericRewardItemViewType type : countingOrder) {
        NumericRewardItemView& view = GetNumericRewardItemView(type);
        view.SetRewardValue(ValueOf(type), false);
        if (isAnimated) view.SetVisible(false);  // until it is counted
    }
    Items->Alpha = isAnimated ? 0.f : 1.f;
    if (Items->Object().IsActive()) FadeTo(*Items, 1, {.Time = isAnimated ? appearanceTime : 0});
    Skills->Show(reward_->Skills);
    VipSubscription->SetVipSubscriptionReward(reward_->VipSubscriptionId);
    if (NewMissionTypes) ShowIcons(*NewMissionTypes, how_.NewAvailableMissionTypes, IsAfterBattle);
    ShowIcons(*NewSoldierClasses, how_.NewAvailableSoldierClasses, IsAfterBattle);
    for (const Handle<Rect>& each : PartsWithoutNumber()) each->Alpha = isAnimated ? 0.f : 1.f;
}

std::vector<Handle<Rect>> RewardView::PartsWithoutNumber() const {
    std::vector<Handle<Rect>> parts{RectOf(VipSubscription->Object()), RectOf(Skills->Object()),
                                    RectOf(NewSoldierClasses->Object())};
    if (NewMissionTypes) parts.push_back(RectOf(NewMissionTypes->Object()));
    return parts;
}

void RewardView::AnimateNextRewardValue() {
    if (viewsToAnimate_.empty()) return Finish();
    const NumericRewardItemViewType next = viewsToAnimate_.front();
    viewsToAnimate_.pop_front();
    GetNumericRewardItemView(next).SetRewardValue(ValueOf(next), true);
}

void RewardView::FinishShowing() {
    if (!reward_) return;
    viewsToAnimate_.clear();
    SetReward(false);
    Finish();
}

void RewardView::Finish() {
    for (const Handle<Rect>& each : PartsWithoutNumber())
        if (each->Object().IsActive()) FadeTo(*each, 1, {.Time = appearanceTime});
    isShowAnimationFinished_ = true;
    ShowingFinished.Raise();
}

NumericRewardItemView& RewardView::GetNumericRewardItemView(NumericRewardItemViewType type) const {
    const auto found =
        std::ranges::find_if(NumericRewards, [&](const auto& each) { return each->Type == type; });
    if (found == NumericRewards.end())
        throw ArgumentError(Format("There is no reward item view with type {0}", type));
    return **found;
}

int RewardView::ValueOf(NumericRewardItemViewType type) const {
    switch (type) {
        case NumericRewardItemViewType::Gold: return reward_->Money.Real;
        case NumericRewardItemViewType::Cash: return reward_->Money.Virtual;
        case NumericRewardItemViewType::SkillPoints: return reward_->SkillPoints;
        case NumericRewardItemViewType::GameRating: return reward_->GameRating;
        case NumericRewardItemViewType::SoldierExperience: return reward_->SoldierXP;
    }
    return 0;
}

RewardCollectVisualizationSettings RewardView::GetRewardCollectVisualizationSettings() const {
    RewardCollectVisualizationSettings settings;
    if (!reward_) return settings;
    const auto add = [&](PlayerRewardComponent component, const Component& view) {
        if (HasComponent(*reward_, component))
            settings.push_back(
                {.RewardComponent = component, .FxStartPosition = view.Object().World().Position});
    };
    add(PlayerRewardComponent::Gold, GetNumericRewardItemView(NumericRewardItemViewType::Gold));
    add(PlayerRewardComponent::Cash, GetNumericRewardItemView(NumericRewardItemViewType::Cash));
    add(PlayerRewardComponent::SkillPoints, GetNumericRewardItemView(NumericRewardItemViewType::SkillPoints));
    add(PlayerRewardComponent::VipSubscripton, *VipSubscription);
    add(PlayerRewardComponent::SoldierExperience,
        GetNumericRewardItemView(NumericRewardItemViewType::SoldierExperience));
    for (const Handle<SkillView>& card : Skills->GetSkillsViews())
        settings.push_back({.RewardComponent = PlayerRewardComponent::Skills,
                            .FxStartPosition = card->Object().World().Position,
                            .SkillIcon = card});
    return settings;
}

}  // namespace kestrova::ui
