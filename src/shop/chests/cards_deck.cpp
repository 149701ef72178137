#include "shop/chests/cards_deck.h"

#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::shop {

REGISTER_COMPONENT(CardsDeck)

constexpr int visibleCards = 17;  // enough for the widest screens, even while the cards are blurred
constexpr int cardsBetween = 14, cardsToLast = 20;
constexpr float restAfterLast = 2;  // seconds
constexpr float leastRest = 0.45f;  // seconds; if shorter, quick taps make the cards flash too often
constexpr float nearLast = 0.05f;   // the arrows flash when this share of the way to the last card remains

void CardsDeck::Created() {
    for (int i = 0; i < visibleCards; ++i) cards_.push_back(Card.Create<ChestRewardCard>(Strip));
    ClearCards();
}

void CardsDeck::ClearCards() {
    run_.Stop();
    Dealt->DestroyChildren();
    Last->DestroyChildren();
    Dusk->Object().SetActive(false);
    ArrowGlow->Alpha = 0;
    Object().SetActive(false);
}

void CardsDeck::RevealCards(ChestSequenceData data) {
    data_ = std::move(data);
    dropPlaces_.clear();
    places_.assign(visibleCards, -1);
    position_ = float(visibleCards);
    isHurried_ = false;
    Object().SetActive(true);
    MoveStripTo(position_);
    run_ = StartRoutine(Run());
}

const PlayerReward& CardsDeck::RewardAt(int place) const {
    const auto drop = dropPlaces_.find(place);
    const int index = drop == dropPlaces_.end() ? place % int(data_.PossibleRewards.size()) : drop->second;
    return data_.PossibleRewards[std::size_t(index)];
}

/// Puts a won card on the strip, between its neighbours in PossibleRewards. So the player sees which cards he has just
/// missed.
void CardsDeck::PutOnStrip(int target, int card) {
    const int count = int(data_.PossibleRewards.size());
    for (const int side : {-1, 0, 1}) dropPlaces_[target + side] = (card + side + count) % count;
}

/// Moves the strip so that `position` is at the pointer. Cards that leave the screen on one side are reused on the
/// other. While they run past quickly, they are blurred as in a film: wide and faint, before a band of their mean
/// colour with a card's title bar and lines. Sharp cards flashed up to 14 times a second, which can cause seizures.
void CardsDeck::MoveStripTo(float position, float speed) {
    if (std::floor(position) != std::floor(position_))
        AudioController::PlayEnvironmentSfx(AudioKeys::EnvironmentSfx::ChestRoulette);
    position_ = position;
    constexpr float calm = 1.5f, widest = 6;
    constexpr float paleness = 0.4f;  // of the band, since saturated red is the most dangerous
    const float width = std::clamp(speed / calm, 1.f, widest), opacity = std::max(1 / (width * width), 0.07f);
    glm::vec4 mean{0};
    const int first = int(std::floor(position)) - visibleCards / 2;
    for (int place = first; place < first + visibleCards; ++place) {
        const auto slot = std::size_t(place % visibleCards);
        if (std::exchange(places_[slot], place) != place) cards_[slot]->Show(RewardAt(place));
        cards_[slot]->Object().SetLocalPosition({(float(place) + 0.5f - position) * CardWidth, 0, 0});
        cards_[slot]->Object().SetLocalScale({width, 1, 1});
        mean += glm::vec4(cards_[slot]->Light->Color) / float(visibleCards);
    }
    Strip->Get<Rect>()->Alpha = opacity;
    Blur->Alpha = 1 - opacity;
    Blur->Color = glm::mix(mean, glm::vec4(Color::Named("cream")), paleness);
}

Routine CardsDeck::Run() {
    const int count = int(data_.DropRewards.size());
    for (int i = 0; i < count; ++i) {
        const bool isLast = i == count - 1;
        const int target = int(position_) + (isLast ? cardsToLast : cardsBetween);
        PutOnStrip(target, data_.DropRewards[std::size_t(i)]);
        // The pointer rests on the card itself, not in the gap beside it.
        const float cardsShare = cards_.front()->Object().Get<Rect>()->LocalBox().Size().x / CardWidth;
        const float aside = isLast ? (0.5f - data_.LastCardPointerValue) * cardsShare : 0;
        const float from = position_, to = float(target) + 0.5f + aside;
        const double start = GameClock().Now, time = isLast ? LastCardTime : CardTime;
        bool isNear = !isLast;
        for (double passed = 0; passed < time && !isHurried_; passed = GameClock().Now - start) {
            const float rest = 1 - float(passed / time);
            const float way = rest * rest * rest * rest;
            if (way < nearLast && !std::exchange(isNear, true)) FlashArrows();
            MoveStripTo(glm::mix(from, to, 1 - way), 4 * rest * rest * rest * (to - from) / float(time));
            co_await NextFrame();
        }
        MoveStripTo(to);
        isHurried_ = false;
        const Handle<ChestRewardCard> card = Deal(i);
        if (!isLast) {
            co_await Seconds(leastRest);
            continue;
        }
        const ui::CardEffects effects =
            ui::EffectsOf(data_.PossibleRewards[std::size_t(data_.DropRewards.back())]);
        StartRoutine(PresentLastCard(card, effects));
        const double end = GameClock().Now + restAfterLast;
        // A tap doesn't cut off a legendary card's light. With the rewards' light right after it, it flashed too often.
        const bool canHurry = !effects.HasTwist;
        co_await Seconds(leastRest);
        co_await Until([this, end, canHurry] { return (canHurry && isHurried_) || GameClock().Now >= end; });
    }
    CardsRevealed.Raise();
}

void CardsDeck::FlashArrows() const {
    constexpr float flares = 0.35f, fades = 0.65f;
    FadeTo(*ArrowGlow, 1,
           {.Time = flares, .Done = [glow = ArrowGlow] { FadeTo(*glow, 0, {.Time = fades}); }});
}

void CardsDeck::ShowNextCard() { isHurried_ = true; }

/// Creates the won card at the strip and moves it beside the cards that were won before. If there are many, the cards
/// are smaller.
Handle<ChestRewardCard> CardsDeck::Deal(int drop) {
    constexpr float seconds = 0.35f, width = 172, room = 1200;
    const float step = std::min(width, room / float(data_.DropRewards.size()));
    const PlayerReward& reward = data_.PossibleRewards[std::size_t(data_.DropRewards[std::size_t(drop)])];
    const Handle<ChestRewardCard> card = Card.Create<ChestRewardCard>(Dealt);
    card->Show(reward);
    SceneObject& object = card->Object();
    object.SetPosition(Strip->World().Position);
    const float middle = float(data_.DropRewards.size() - 1) / 2;
    SlideTo(object, {(float(drop) - middle) * step, 0}, {.Time = seconds, .Ease = Ease::OutCubic});
    object.SetLocalScale(glm::vec3(0.7f));
    ScaleTo(object, step / width, {.Time = seconds, .Ease = Ease::OutCubic});
    AudioController::PlayUISfx(AudioKeys::UISfx::ChestCardNext);
    return card;
}

/// Presents the last and best card: it grows in the middle of the screen, shows its back for a moment, and turns round
/// again in a light that depends on its rarity.
Routine CardsDeck::PresentLastCard(Handle<ChestRewardCard> card, ui::CardEffects effects) {
    constexpr float grows = 0.3f, settles = 0.15f, largest = 1.75f, rests = 1.55f, middle = 20, breath = 0.2f;
    SceneObject& object = card->Object();
    Dusk->Object().SetActive(true);
    Dusk->Alpha = 0;
    FadeTo(*Dusk, 1, {.Time = grows});
    const Handle<SceneObject> behind = CreateObject("Light", Last);
    behind->SetPosition({0, middle, 0});
    object.SetParent(Last, Keep::World);
    // This movement has the name of SlideTo's tween, so that it replaces the movement that Deal has started.
    Tweens::Move(object, {0, middle, 0}, {.Name = "Ui.Slide", .Time = grows, .Ease = Ease::OutCubic});
    ScaleTo(object, largest, {.Time = grows, .Ease = Ease::OutCubic});
    card->TurnOver();
    co_await Seconds(grows + breath);
    if (!card) co_return;
    card->TurnOver();
    co_await Seconds(ChestRewardCard::TurningTime / 2);
    if (!card) co_return;
    ScaleTo(object, rests, {.Time = settles});
    ui::ShowGlow(*behind, effects, rests);
    ui::PlayBurst(object, effects);
    ui::PlaySoundOf(effects);
}

}  // namespace kestrova::shop
