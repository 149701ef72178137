#include "battle/taunt/taunt_camera_controller.h"

#include "engine/templates/register_component.h"
#include "foundation/logger.h"

namespace kestrova::battle {

REGISTER_COMPONENT(CameraSpot)
REGISTER_COMPONENT(TauntCameraController)

void TauntCameraController::Created() {
    Listen(Object().Called("NextCameraSpot"), &TauntCameraController::NextCameraSpot);
}

void TauntCameraController::Play() {
    LookFrom(currentSpot_);
    Clips()->Play();
    isFilming_ = true;
}

void TauntCameraController::Stop() {
    Clips()->Stop();
    currentSpot_ = 0;
    isFilming_ = false;
}

void TauntCameraController::NextCameraSpot() {
    if (currentSpot_ + 1 < CameraSpots.size()) LookFrom(currentSpot_ + 1);
}

void TauntCameraController::LookFrom(std::size_t spot) {
    currentSpot_ = spot;
    TauntCamera->Object().SetParent(CameraSpots.at(spot)->Object(), Keep::Nothing);
    TauntCamera->FieldOfView = CameraSpots[spot]->FieldOfView;
    NextCameraShot.Raise(int(spot));
}

void TauntCameraController::LateFrame() {
    if (!isFilming_ || Clips()->IsPlaying()) return;
    isFilming_ = false;
    Logger::Log("Taunt animation finished");
    CameraAnimationFinished.Raise();
}

}  // namespace kestrova::battle
