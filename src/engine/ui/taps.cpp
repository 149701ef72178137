#include "engine/ui/taps.h"

#include "engine/ui/ui.h"

namespace kestrova {

static Handle<Hitbox> BoxOf(Handle<SceneObject> thing) { return thing ? thing->Get<Hitbox>() : nullptr; }

bool Taps::CheckTap(Handle<SceneObject> thing, glm::vec2 place) {
    // Taps within this distance, in units, are at the same place. Quick taps of a thumb vary by 60 units, and cells of
    // a grid are 88 units apart.
    constexpr float onePlace = 80;
    // The player moves his finger farther than this to answer a question: he aims at the middle of its price.
    constexpr float onePoint = 30;
    constexpr double doubleTap = 0.25, aiming = 0.5, reading = 0.6, readingWhileTapping = 3;  // seconds
    const bool comesFromElsewhere = !place_ || glm::distance(*place_, place) > onePlace;
    const bool isSameBelow = thing_ && place_ && Ui::Get().Pick(*place_) == thing_;
    place_ = place;
    if (comesFromElsewhere) paidAt_.reset();
    const double now = GameClock().SeenNow;
    if (comesFromElsewhere || now - triedAt_ >= reading) quickSince_.reset();
    else if (!quickSince_) quickSince_ = now;
    triedAt_ = now;

    const Handle<Hitbox> box = BoxOf(thing);
    const bool isPriced = box && box->IsPriced();
    if (isPriced && !Ui::Get().IsInView(*thing)) return false;
    const double since = box ? box->Since() : longAgo;
    const bool isAsItWas = thing == thing_ && since < (isPriced ? paidAt_.value_or(longAgo) : tappedAt_);
    if (isAsItWas) return true;
    if (comesFromElsewhere) return !isPriced || now - since >= aiming;
    if (!isPriced) return (isSameBelow && since < tappedAt_) || now - tappedAt_ >= doubleTap;
    // Where no tap has been answered yet, the player aims at what he has seen since it appeared, also if something has
    // covered it for a moment.
    const bool isAnsweredHere = answered_ && glm::distance(answered_->Place, place) <= onePlace;
    const double metAt = isAnsweredHere ? std::max(since, metAt_) : since;
    const bool isUnderQuickTaps = quickSince_ && metAt > *quickSince_;
    const bool isUnderSlowTaps = thing != thing_ && answered_ && since >= answered_->At &&
                                 glm::distance(answered_->Place, place) < onePoint;
    const bool isUnderTaps = isUnderQuickTaps || isUnderSlowTaps;
    if (!paidAt_) return now - metAt >= (isUnderTaps ? readingWhileTapping : reading);
    // A different object that appeared at the moment of the last tap is a question or an offer: the player has not paid
    // yet, so the shorter time is enough. If the object with the price is gone, an object that lay behind it counts as
    // new.
    const bool wasBelow = since < *paidAt_ && !(priced_ && priced_->IsActive());
    const bool isForMore = thing == thing_ || since > *paidAt_ || wasBelow || isUnderTaps;
    return now - (wasBelow ? std::max(metAt, *paidAt_) : metAt) >=
           (isForMore ? readingWhileTapping : reading);
}

void Taps::RememberTap(Handle<SceneObject> thing, glm::vec2 place) {
    place_ = place;
    tappedAt_ = GameClock().SeenNow;
    // If nothing reacts, e.g. because a cover blocks taps during a server request, thing_ stays the object tapped
    // before.
    if (!thing) return;
    thing_ = thing;
    answered_ = {place, tappedAt_};
    if (const Handle<Hitbox> box = BoxOf(thing); !box || !box->IsPriced()) return;
    priced_ = thing;
    paidAt_ = tappedAt_;
}

/// The object under the resting finger has appeared since the last frame.
void Taps::NoteNewObject() {
    const Clock& clock = GameClock();
    metAt_ = clock.SeenNow - std::min(clock.RealDelta, clock.LongestFrame);
}

}  // namespace kestrova
