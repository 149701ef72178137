#pragma once

#include "engine/scene_object.h"

namespace kestrova {

/// Which taps of a finger count. Whoever taps on at one place means what he has seen there:
///
/// | under his finger lies                       | it counts                                                    |
/// |---------------------------------------------|--------------------------------------------------------------|
/// | what he has tapped last, as it was          | at once; a button may take it for a slip, and says so        |
/// | what lies free beside that, as it was       | at once: he has two thumbs                                   |
/// | anything else that is free                  | 0.25 s after his last tap                                    |
/// | another price                               | when it has lain there for 0.6 s                             |
/// | another price, come since he has paid there | when it has lain there for 3 s: he taps on for more of the same |
///
/// Where his finger comes from elsewhere or has dragged something he has looked, and the tap counts. Nobody means a price
/// that a list cuts off.
class Taps {
public:
    bool IsFor(Handle<SceneObject> thing, glm::vec2 place);
    void Heard(Handle<SceneObject> thing, glm::vec2 place);  // it is about to answer the tap
    void MeetNewThing();                                     // under a finger that rests

private:
    static constexpr double longAgo = -1;

    std::optional<glm::vec2> place_;  // of his last tap, whether it has counted or not
    Handle<SceneObject> thing_;       // has heard the last one that counted
    Handle<SceneObject> priced_;      // the last of them that costs something
    double tappedAt_ = longAgo, metAt_ = longAgo;
    std::optional<double> paidAt_;  // at this place
};

}  // namespace kestrova
