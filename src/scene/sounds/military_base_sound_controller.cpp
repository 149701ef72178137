#include "scene/sounds/military_base_sound_controller.h"

#include "configuration/feature_configuration.h"

namespace kestrova::scene {

using AudioKeys::Bus;
using AudioKeys::MusicClipKey;

void MilitaryBaseSoundController::PlayMusicClip(MilitaryBaseCameraAnchorId anchor) {
    const bool isChristmas = FeatureConfiguration::Instance().IsChristmasAssetsEnabled;
    const MusicClipKey indoor = AudioKeys::GetIndoorMusic();
    const MusicClipKey outdoor =
        isChristmas ? MusicClipKey::MilitaryBaseOutdoorXmass : MusicClipKey::MilitaryBaseOutdoor;
    using enum MilitaryBaseCameraAnchorId;
    switch (anchor) {
        case CommandCenter:
        case Workbench:
        case Map:
        case SoldiersShowcase: return UpdateAudio(indoor, Bus::CommandCenter);
        case Gym: return UpdateAudio(indoor, Bus::Gym);
        case Hospital: return UpdateAudio(indoor, Bus::Hospital);
        case Warehouse: return UpdateAudio(indoor, Bus::Lounge);
        case HeadquartersOverview: return UpdateAudio(indoor, Bus::None);
        case RecruitmentField: return UpdateAudio(outdoor, Bus::TrainingField);
    }
    throw ArgumentError("There is no military base camera anchor.");
}

void MilitaryBaseSoundController::UpdateAudio(MusicClipKey clip, Bus bus) {
    if (clip != currentMusicClip_) AudioController::PlayMusicClip(clip, AudioController::Channels::Channel1);
    currentMusicClip_ = clip;
    for (const Bus room : AudioController::RoomsOfTheBase) AudioController::FadeBus(room, room != bus);
    AudioController::SetBusVolume(Bus::FocusTrooper, bus == Bus::TrainingField ? 1 : INDOOR_TROOPERS_VOLUME);
}

}  // namespace kestrova::scene
