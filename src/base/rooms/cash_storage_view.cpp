#include "base/rooms/cash_storage_view.h"

#include "base/room_screen.h"
#include "engine/animation/clip_player.h"
#include "engine/render/camera.h"
#include "engine/render/particles.h"
#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "engine/ui/world_mark.h"
#include "foundation/asset_names.h"
#include "foundation/text_utils.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "scene/touch/tap_interactive_object.h"
#include "ui/hints/hint_controller.h"
#include "ui/show/hints.h"
#include "ui/show/rewards.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"

namespace kestrova::base {

REGISTER_COMPONENT(CashStorageView)

std::vector<float> StackLevels(double fill, std::size_t count) {
    const float share = 1.f / float(count);
    std::vector<float> levels;
    for (auto left = float(fill); levels.size() < count; left = std::max(left - share, 0.f))
        levels.push_back(std::min(left, share) / share);
    return levels;
}

std::size_t StackHeightIndex(float level, std::size_t steps) {
    return std::size_t(std::ceil(std::clamp(level, 0.f, 1.f) * float(steps)));
}

static void ShowStep(const SceneObject& stack, float level) {
    std::vector<SceneObject*> steps = stack.Children();
    std::ranges::sort(steps, {}, &SceneObject::Name);
    const std::size_t shown = StackHeightIndex(level, steps.size());
    for (std::size_t i = 0; i < steps.size(); ++i) steps[i]->SetActive(i + 1 == shown);
}

void CashStorageView::Created() {
    auto* const player = GameContext::Find<model::Player>();
    if (!player) return;
    strongBox_ = &player->StrongBox;
    Listen(Object().Get<scene::TapInteractiveObject>()->Tap, &CashStorageView::Collect);
}

void CashStorageView::Enabled() {
    if (!strongBox_) return;
    ListenWhileEnabled(strongBox_->Collected, &CashStorageView::Setup);
    ListenWhileEnabled(model::ThePlayer().Updated, &CashStorageView::Setup);
    if (const auto cameras = scene::MilitaryBaseCameraManager::Instance())
        ListenWhileEnabled(cameras->CameraAnchored, &CashStorageView::Setup);
}

void CashStorageView::FirstFrame() {
    const auto screen = strongBox_ ? Engine::Get().Find<RoomScreen>(Inactive::Included) : nullptr;
    if (screen) {
        constexpr float height = 1.25f;  // units; above the squad, which stands in front of the machine
        mark_ = Mark.Create(screen->Marks);
        mark_->Get<WorldMark>()->Place = Object().World().Position + glm::vec3(0, height, 0);
        Listen(mark_->GetBelow<Button>(Inactive::Included)->Click, &CashStorageView::Collect);
    }
    Setup();
}

void CashStorageView::Frame() {
    if (GameClock().Now - lastUpdateTime_ <= CheckInterval) return;
    lastUpdateTime_ = GameClock().Now;
    Setup();
}

/// The sound of the machine. It changes with every second level.
static AudioKeys::EnvironmentSfx SoundOf(int level) {
    using enum AudioKeys::EnvironmentSfx;
    constexpr std::array sounds = {CashPrinterLevel1, CashPrinterLevel2, CashPrinterLevel3, CashPrinterLevel4,
                                   CashPrinterLevel5};
    return sounds[std::size_t(std::clamp((level - 1) / 2, 0, int(sounds.size()) - 1))];
}

void CashStorageView::UpdateSound(bool isPrinting) {
    const model::Room& room = model::ThePlayer().MilitaryBase.GetRoom(RoomName::Headquarters);
    const int level = room.GetImprovement(RoomImprovementName::StrongBox).Level;
    const auto sound = isPrinting ? SoundOf(level) : AudioKeys::EnvironmentSfx::None;
    if (sound == heard_) return;
    AudioController::StopEnvironmentSfx(heard_);
    AudioController::PlayEnvironmentSfx(sound, Object());
    heard_ = sound;
}

void CashStorageView::Disabled() { AudioController::StopEnvironmentSfx(std::exchange(heard_, {})); }

void CashStorageView::Setup() {
    if (!strongBox_) return;
    const double fill = std::floor(strongBox_->CurrentCashAmount()) / strongBox_->Capacity();
    const bool isFull = fill >= 1;
    ClipPlayer& printing = *Object().Get<ClipPlayer>();
    if (!isFull) printing.Play();
    else if (printing.IsPlaying()) {
        printing.Stop();
        // The clip's first pose: no banknote sticks out of the machine.
        printing.Sample(printing.DefaultClip, 0);
    }
    UpdateSound(!isFull);
    Alarm->SetActive(isFull);
    const auto cameras = scene::MilitaryBaseCameraManager::Instance();
    const bool isWatched = cameras && cameras->IsAt(scene::MilitaryBaseCameraAnchorId::CommandCenter);
    if (mark_) mark_->SetActive(isWatched && strongBox_->HasMoney() && fill >= MarkedFrom);
    const std::vector<float> levels = StackLevels(fill, Stacks->Children().size());
    for (std::size_t i = 0; i < levels.size(); ++i) ShowStep(Stacks->Child(int(i)), levels[i]);
}

void CashStorageView::Collect() {
    constexpr float hintSeconds = 0.825f;
    if (!strongBox_->HasMoney()) return ui::ShowHint("Hint16");
    const int cash = int(strongBox_->CurrentCashAmount());
    ui::HintController::ShowHint(*HintPoint,
                                 ui::Loc::GetFormattedTranslation("Hints", "Hint15", InGroupsOfThree(cash)),
                                 {}, hintSeconds, Constants::Sprites::CASH_ICON);
    FlyToCounter(cash);
    strongBox_->Collect();
    if (CollectEffect) CollectEffect->Play();
    AudioController::PlayUISfx(AudioKeys::UISfx::Money);
}

void CashStorageView::FlyToCounter(int cash) const {
    const Handle<Camera> eye = Camera::Main();
    if (!eye) return;
    PlayerReward reward;
    reward.Money.Virtual = cash;
    const glm::vec2 from = Ui::Get().ToUnits(eye->WorldToScreen(Stacks->World().Position));
    ui::VisualizeCollect(reward,
                         {{.RewardComponent = PlayerRewardComponent::Cash, .FxStartPosition = {from, 0}}});
}

}  // namespace kestrova::base
