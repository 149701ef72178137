#include "engine/ui/taps.h"

#include "engine/ui/ui.h"

namespace kestrova {

static Handle<Hitbox> BoxOf(Handle<SceneObject> thing) { return thing ? thing->Get<Hitbox>() : nullptr; }

// Taps within this distance, in units, are at the same place. Quick taps of a thumb vary by 60 units, and cells of a
// grid are 88 units apart.
constexpr float onePlace = 80;
// The player moves his finger farther than this to answer a question: he aims at the middle of its price.
constexpr float onePoint = 30;
constexpr double doubleTap = 0.25, aiming = 0.5, reading = 0.6, readingWhileTapping = 3;  // seconds

bool Taps::CheckTap(Handle<SceneObject> thing, glm::vec2 place) {
    const double now = GameClock().SeenNow;
    const std::optional<glm::vec2> lastPlace = std::exchange(place_, place);
    const bool isElsewhere = !lastPlace || glm::distance(*lastPlace, place) > onePlace;
    NoteTry(isElsewhere, now);

    const Target target = Describe(thing, place);
    if (target.IsPriced && !Ui::Get().IsInView(*thing)) return false;
    if (IsUnchanged(target)) return true;
    if (target.IsPriced) return isElsewhere ? now - target.Since >= aiming : IsRead(target, now);
    return isElsewhere || IsBesideUnchanged(target, lastPlace) || now - tappedAt_ >= doubleTap;
}

void Taps::NoteTry(bool isElsewhere, double now) {
    if (isElsewhere) paidAt_.reset();
    if (isElsewhere || now - triedAt_ >= reading) quickSince_.reset();
    else if (!quickSince_) quickSince_ = now;
    triedAt_ = now;
}

Taps::Target Taps::Describe(Handle<SceneObject> thing, glm::vec2 place) const {
    const Handle<Hitbox> box = BoxOf(thing);
    const double since = box ? box->Since() : longAgo;
    // Where no tap has been answered yet, the player aims at what he has seen since it appeared, also if something has
    // covered it for a moment.
    const bool isAnsweredHere = answered_ && glm::distance(answered_->Place, place) <= onePlace;
    return {thing, place, box && box->IsPriced(), since, isAnsweredHere ? std::max(since, metAt_) : since};
}

bool Taps::IsUnchanged(const Target& target) const {
    const double lastTap = target.IsPriced ? paidAt_.value_or(longAgo) : tappedAt_;
    return target.Thing == thing_ && target.Since < lastTap;
}

bool Taps::IsBesideUnchanged(const Target& target, std::optional<glm::vec2> lastPlace) const {
    return target.Since < tappedAt_ && thing_ && lastPlace && Ui::Get().Pick(*lastPlace) == thing_;
}

bool Taps::IsRead(const Target& target, double now) const {
    const bool isAmongTaps = IsAfterPurchase(target) || IsUnderQuickTaps(target) || IsUnderSlowTaps(target);
    const double metAt = WasBehindPrice(target) ? std::max(target.MetAt, *paidAt_) : target.MetAt;
    return now - metAt >= (isAmongTaps ? readingWhileTapping : reading);
}

/// Not for a different object that appeared at the moment of the last tap: it is a question or an offer, and the player
/// has not paid yet.
bool Taps::IsAfterPurchase(const Target& target) const {
    return paidAt_ && (target.Thing == thing_ || target.Since > *paidAt_ || WasBehindPrice(target));
}

/// If the object with the price is gone, an object that lay behind it counts as new.
bool Taps::WasBehindPrice(const Target& target) const {
    return paidAt_ && target.Since < *paidAt_ && !(priced_ && priced_->IsActive());
}

bool Taps::IsUnderQuickTaps(const Target& target) const { return quickSince_ && target.MetAt > *quickSince_; }

bool Taps::IsUnderSlowTaps(const Target& target) const {
    return target.Thing != thing_ && answered_ && target.Since >= answered_->At &&
           glm::distance(answered_->Place, target.Place) < onePoint;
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
