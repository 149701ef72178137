#pragma once

#include "engine/animation/clip_player.h"
#include "engine/render/camera.h"

namespace kestrova::battle {

/// One of the camera positions of a taunt.
class CameraSpot : public Component {
    COMPONENT(CameraSpot, Component)
    FIELD(float, FieldOfView, 35)
};

/// Films a taunt. The ClipPlayer on the same object moves the camera spots, and calls "NextCameraSpot" to switch the
/// camera to the next spot.
class TauntCameraController : public Component {
    COMPONENT(TauntCameraController, Component)
    FIELD(std::vector<Handle<CameraSpot>>, CameraSpots)
    FIELD(Handle<Camera>, TauntCamera)

    Event<> CameraAnimationFinished;
    Event<int> NextCameraShot;

    void Created() override;
    void LateFrame() override;

    void Play();
    void Stop();
    float Time() const { return Clips()->State({}).Time; }  // seconds since Play

private:
    Handle<ClipPlayer> Clips() const { return Object().Get<ClipPlayer>(); }
    void NextCameraSpot();
    void LookFrom(std::size_t spot);

    std::size_t currentSpot_ = 0;
    bool isFilming_ = false;
};

}  // namespace kestrova::battle
