#pragma once

#include "engine/scene_object.h"

namespace kestrova {

/// Decides which taps of a finger count. A player who taps repeatedly at one place must not press what has just
/// appeared there, least of all if it costs something:
///
/// | under the finger is                            | the tap counts                                           |
/// |------------------------------------------------|----------------------------------------------------------|
/// | the object of the last tap, unchanged          | at once; a button may still ignore a double click        |
/// | an unchanged object without a price beside it  | at once, so that two thumbs can tap in turns             |
/// | another object without a price                 | 0.25 s after the last tap                                |
/// | another object with a price                    | 0.6 s after it has appeared                              |
/// | another one with a price after a purchase here | 3 s after it has appeared: he may be tapping to buy more |
/// | one with a price that appears under quick taps | after a pause of 0.6 s, or 3 s after it has appeared     |
/// | one with a price exactly where a tap opened it | 3 s after it has appeared: he may be tapping slowly      |
///
/// After a drag, a swipe or a pinch, and more than 80 units from the last tap, a tap counts at once. But a price must
/// have been there for 0.5 s: the player may have aimed at what was there before. A tap on an object with a price
/// never counts while the object's middle is clipped by a list or outside the screen.
class Taps {
public:
    bool CheckTap(Handle<SceneObject> thing, glm::vec2 place);
    /// Call it before the tapped object gets Clicked. `thing` is this object, or null if it doesn't react.
    void RememberTap(Handle<SceneObject> thing, glm::vec2 place);
    /// Call it when another object appears under a resting finger.
    void NoteNewObject();

private:
    static constexpr double longAgo = -1;

    struct Target {  // the object under the finger
        Handle<SceneObject> Thing;
        glm::vec2 Place;
        bool IsPriced;
        double Since;  // when it appeared
        double MetAt;  // when the player could first aim at it
    };
    Target Describe(Handle<SceneObject> thing, glm::vec2 place) const;
    void NoteTry(bool isElsewhere, double now);

    // The rows of the table above, without their times
    bool IsUnchanged(const Target& target) const;
    bool IsBesideUnchanged(const Target& target, std::optional<glm::vec2> lastPlace) const;
    bool IsAfterPurchase(const Target& target) const;
    bool IsUnderQuickTaps(const Target& target) const;
    bool IsUnderSlowTaps(const Target& target) const;
    /// Whether the player has had the time to read the price at the place of his last tap.
    bool IsRead(const Target& target, double now) const;
    bool WasBehindPrice(const Target& target) const;

    std::optional<glm::vec2> place_;  // of the last tap, whether it counted or not
    Handle<SceneObject> thing_;       // the object of the last tap that counted
    struct Tap {
        glm::vec2 Place;
        double At;
    };
    std::optional<Tap> answered_;  // the last tap to which an object reacted: thing_
    Handle<SceneObject> priced_;   // the last tapped object with a price
    double tappedAt_ = longAgo, metAt_ = longAgo;
    double triedAt_ = longAgo;  // when the last tap began, whether it counted or not
    /// Since when the player taps quickly near place_: the second of the taps that follow each other within 0.6 s.
    std::optional<double> quickSince_;
    /// When the player last tapped an object with a price near place_. Reset by a tap elsewhere.
    std::optional<double> paidAt_;
};

}  // namespace kestrova
