#include "foundation/game/battle_sfx_names.h"
#include "foundation/game/soldier_classes.h"
#include "foundation/game/weapon_names.h"
#include "platform/platform.h"
#include "tests/engine/recording_audio_output.h"
#include "tests/temp_folder.h"
#include "ui/sounds/audio_controller.h"

#include <thread>

namespace kestrova::ui {
namespace {

using namespace AudioKeys;

template <class Key>
void ExpectAll(const auto& known) {
    for (const Key key : EnumValues<Key>())
        if (key != Key::None)
            EXPECT_TRUE(known.contains(EnumName(key))) << "sounds.json lacks " << EnumName(key);
}

TEST(AudioKeys, EachKeyHasASoundOrMusicOfItsName) {
    const AudioLibrary library = LoadAudio();
    ExpectAll<UISfx>(library.Sounds);
    ExpectAll<BattleSfx>(library.Sounds);
    ExpectAll<EnvironmentSfx>(library.Sounds);
    ExpectAll<Cutscenes>(library.Sounds);
    ExpectAll<MusicKey>(library.Playlists);
    ExpectAll<MusicClipKey>(library.Music);
}

/// A misspelt bus would be heard in all rooms of the base.
TEST(AudioKeys, EverySoundHasAKnownBus) {
    for (const auto& [name, sound] : LoadAudio().Sounds)
        EXPECT_TRUE(sound.Bus.empty() || FindEnum<AudioKeys::Bus>(sound.Bus))
            << "sounds.json: " << name << " has the unknown bus " << sound.Bus;
}

TEST(AudioKeys, WeaponsHaveSoundsByAttackTypeAndNumberOfShots) {
    const auto sound = [](WeaponName weapon, int shots, WeaponAttackType type = WeaponAttackType::Primary) {
        return EnumName(GetWeaponAttackSFXByWeapon({weapon, type}, shots));
    };
    using enum WeaponName;
    EXPECT_EQ(sound(None, 0), "FacePunch");
    EXPECT_EQ(sound(AssaultRifle4, 5), "AssaultRifle4Short");
    EXPECT_EQ(sound(AssaultRifle4, 6), "AssaultRifle4Long");
    EXPECT_EQ(sound(Minigun4, 8), "Minigun4Short");
    EXPECT_EQ(sound(Minigun4, 9), "Minigun4Long");
    EXPECT_EQ(sound(HookShotgun, 1, WeaponAttackType::Secondary), "HookShotgunHook");
    EXPECT_EQ(sound(Wakizashi, 0), "Wakizashi");
    EXPECT_EQ(sound(Katana, 0), "None");
    EXPECT_EQ(sound(BlindnessGrenade2, 1), "None");
}

TEST(AudioKeys, SoldiersAnswerInTheVoiceOfTheirClass) {
    EXPECT_EQ(GetSoldierVoiceKey(SoldierClass::Sniper), UISfx::FocusSniper);
    EXPECT_EQ(GetSoldierVoiceKey(SoldierClass::ScoutGirl), UISfx::FocusFemaleScout);
    EXPECT_EQ(GetSoldierVoiceKey(SoldierClass::Doctor), UISfx::None);
    EXPECT_EQ(GetSoldierVoiceKey(SoldierClass::BossMain), UISfx::None);
}

class AudioControllerTest : public CoreTest {
protected:
    TempFolder Folder;
    platform::Platform Platform{Folder.Path};
    Audio Sounds{LoadAudio()};
};

TEST_F(AudioControllerTest, DisabledMusicAndSoundsStayDisabledAfterARestart) {
    AudioController::ApplySavedSettings();
    EXPECT_TRUE(AudioController::MusicEnabled() && AudioController::SoundEnabled());
    AudioController::SetMusicEnabled(false);
    Sounds.MusicVolume = 1;  // as in a new run of the game
    AudioController::ApplySavedSettings();
    EXPECT_FALSE(AudioController::MusicEnabled());
    EXPECT_TRUE(AudioController::SoundEnabled());
    AudioController::SetMusicEnabled(true);
    AudioController::SetSoundEnabled(false);
    EXPECT_TRUE(AudioController::MusicEnabled()) << "only the sounds were switched off";
    EXPECT_FALSE(AudioController::SoundEnabled());
}

TEST_F(AudioControllerTest, TheMusicEndsWhenTheSceneChangesBetweenBaseAndBattle) {
    AudioController::UpdateMusicAfterSceneLoaded(SceneName::Registration);
    EXPECT_EQ(Sounds.CurrentClip(0), "MilitaryBaseIndoor");
    AudioController::UpdateMusicAfterSceneLoaded(SceneName::MilitaryBase);
    EXPECT_EQ(Sounds.CurrentClip(0), "MilitaryBaseIndoor") << "the camera decides what comes next";
    AudioController::UpdateMusicBeforeSceneLoad(SceneName::MilitaryBase, SceneName::London);
    EXPECT_EQ(Sounds.CurrentClip(0), "");
    AudioController::PlayMusic(MusicKey::Battle, AudioController::Channels::Channel1);
    AudioController::PlayMusic(MusicKey::London, AudioController::Channels::Channel2);
    AudioController::UpdateMusicBeforeSceneLoad(SceneName::London, SceneName::MilitaryBase);
    EXPECT_EQ(Sounds.CurrentClip(0) + Sounds.CurrentClip(1), "");
}

TEST_F(AudioControllerTest, MusicOfTheBaseThatPlaysAfterABattleGoesOnInTheBase) {
    for (const SceneName next : {SceneName::MilitaryBase, SceneName::Registration}) {
        AudioController::PlayMusicClip(MusicClipKey::MilitaryBaseIndoor, AudioController::Channels::Channel1);
        Step(1);
        AudioController::UpdateMusicBeforeSceneLoad(SceneName::London, next);
        EXPECT_EQ(Sounds.CurrentClip(0), "MilitaryBaseIndoor");
        AudioController::UpdateMusicAfterSceneLoaded(next);
        EXPECT_EQ(Sounds.CurrentClip(0), "MilitaryBaseIndoor");
    }
    AudioController::UpdateMusicBeforeSceneLoad(SceneName::London, SceneName::CutsceneFinal);
    EXPECT_EQ(Sounds.CurrentClip(0), "") << "a film has music of its own";
}

TEST_F(AudioControllerTest, SoundsOfClosedRoomsAreAudibleInBattles) {
    Lines heard;
    auto ears = std::make_unique<RecordingAudioOutput>(heard);
    const RecordingAudioOutput& output = *ears;
    const Audio loud(LoadAudio(), OpenedOutput(std::move(ears)));
    AudioController::FadeBus(Bus::CommandCenter, true);
    Step(1);
    AudioController::UpdateMusicAfterSceneLoaded(SceneName::MultiwaveJungle);
    while (heard.empty() || !heard.back().starts_with("start")) {
        AudioController::PlayEnvironmentSfx(EnvironmentSfx::Toltarra);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Step(0.01);
    }
    EXPECT_GT(output.Gain, 0);
}

}  // namespace
}  // namespace kestrova::ui
