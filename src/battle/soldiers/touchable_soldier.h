#pragma once

#include "engine/ui/pointer.h"

namespace kestrova::battle {

/// A soldier or the ring under him, which the player can touch to choose the soldier. Soldiers and rings overlap on the
/// screen: of all under the finger, those of the first Kind count, and among these the one whose middle is nearest.
class TouchableSoldier : public PointerEvents {
public:
    void Pressed(Pointer& pointer, bool isDown) final;
    void Clicked(Pointer& pointer) final;

protected:
    enum class Kind { FallenRing, Soldier, OtherRing };

private:
    TouchableSoldier& FindMeant(const Pointer& pointer);

    virtual Kind TouchedKind() const = 0;
    virtual void OnTouched() = 0;  // a finger has come down
    virtual void OnTapped() = 0;
};

}  // namespace kestrova::battle
