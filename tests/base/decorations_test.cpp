#include "tests/base/base_scene_fixture.h"

#include "base/decorations/base_pet.h"
#include "base/decorations/object_interaction.h"
#include "base/decorations/tutorial_dog.h"
#include "base/decorations/zarmoth_animation_controller.h"
#include "engine/animation/clip_player.h"
#include "engine/audio/audio.h"
#include "foundation/json/register_record.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "scene/sounds/sfx_triggers.h"
#include "scene/touch/hold_interactive_object.h"
#include "scene/touch/tap_interactive_object.h"
#include "ui/screens/menu_screens_controller.h"

namespace kestrova::base {
namespace {

using scene::MilitaryBaseCameraAnchorId;

using NamedSounds = std::set<AudioKeys::EnvironmentSfx>;

/// Collects all sounds that a record names.
void Collect(NamedSounds& sounds, const void* record, const RecordInfo& type) {
    for (const Field& field : type.Fields) {
        const void* const value = field.AddressIn(record);
        if (field.ValueCodec == &CodecOf<AudioKeys::EnvironmentSfx>)
            sounds.insert(*static_cast<const AudioKeys::EnvironmentSfx*>(value));
        if (field.ValueCodec == &CodecOf<std::vector<PetPose>>)
            for (const PetPose& each : *static_cast<const std::vector<PetPose>*>(value))
                Collect(sounds, &each, PetPose::Info());
    }
}

class Decorations : public BaseSceneTest {
protected:
    Decorations() : Sounds(LoadAudio()) {}

    template <class T>
    Handle<T> Called(std::string_view name) const {
        for (const Handle<T>& each : Game.FindAll<T>(Inactive::Included))
            if (each->Object().Name == name) return each;
        return {};
    }
    static void Tap(SceneObject& object) {
        scene::TapInteractiveObject& touch = *object.Get<scene::TapInteractiveObject>();
        if (touch.IsInteractive()) touch.Tap.Raise({touch, {}});
    }
    void Travel(MilitaryBaseCameraAnchorId id) {
        scene::MilitaryBaseCameraManager::Instance()->NavigateTo(id);
        Wait(0.6);
    }

    Audio Sounds;
};

TEST_F(Decorations, TheCalendarTurnsToTheNextMonth) {
    Open(1);
    const auto month = Called<Label>("Month");
    const std::string before = month->Text;
    const ManualClock later(UtcNow() + TimeSpan::Days(31));
    Wait(1.1);
    EXPECT_NE(month->Text, before);
}

TEST_F(Decorations, AScaredCatComesBackWhenThePlayerVisitsItsRoom) {
    Open(1);
    const auto cat = Called<BasePet>("Cat");
    EXPECT_TRUE(Sounds.IsPlaying("CatSleep01"));
    Tap(*cat->Body);
    EXPECT_FALSE(Sounds.IsPlaying("CatSleep01"));
    Wait(1.2);
    EXPECT_TRUE(cat->IsHidden());
    Travel(MilitaryBaseCameraAnchorId::Gym);
    EXPECT_TRUE(cat->IsHidden());
    Travel(MilitaryBaseCameraAnchorId::Hospital);
    EXPECT_FALSE(cat->IsHidden());
}

/// Each room has an audio bus of its own, which is heard only in that room.
TEST_F(Decorations, EachDecorationIsHeardInTheRoomWhereItStands) {
    using enum MilitaryBaseCameraAnchorId;
    const std::map<std::string, MilitaryBaseCameraAnchorId> rooms = {
        {"CommandCenter", CommandCenter}, {"Gym", Gym}, {"Hospital", Hospital}, {"Lounge", Warehouse}};
    const AudioLibrary library = LoadAudio();
    Open(1);
    int heard = 0;
    for (const auto& thing : Game.FindAll<Component>(Inactive::Included)) {
        const Component& each = *thing;
        NamedSounds sounds;
        if (const RecordInfo* const type = RecordInfo::Find(ClassName(typeid(each))))
            Collect(sounds, &each, *type);
        for (const auto sound : sounds) {
            if (sound == AudioKeys::EnvironmentSfx::None) continue;
            ++heard;
            if (dynamic_cast<const scene::EnvironmentPeriodicalSfxTrigger*>(&each))
                EXPECT_EQ(library.Sounds.at(EnumName(sound)).Loop, 0) << EnumName(sound) << " never pauses";
            const auto room = rooms.find(library.Sounds.at(EnumName(sound)).Bus);
            if (room == rooms.end()) continue;  // the sound is heard in all rooms
            constexpr float halfRoom = 1.158f;
            const auto& anchor = scene::MilitaryBaseCameraManager::Instance()->GetAnchor(room->second);
            EXPECT_NEAR(thing->Object().World().Position.x, anchor.Object().World().Position.x, halfRoom)
                << EnumName(sound) << " of " << thing->Object().Name << " in the room " << room->first;
        }
    }
    EXPECT_GT(heard, 40);
}

TEST_F(Decorations, DecorationsThatAreNotBuiltYetMakeNoSound) {
    Open(1);
    Wait(25);
    for (const char* const each : {"Clock", "Meadow"}) EXPECT_TRUE(Sounds.IsPlaying(each)) << each;
    for (const char* const each : {"Aquarium", "TV", "PowerStation", "Fridge", "Pulse"})
        EXPECT_FALSE(Sounds.IsPlaying(each)) << each;
}

TEST_F(Decorations, ARustlingBushWakesTheSleepingMascot) {
    Open(1);
    const auto mascot = Called<ZarmothAnimationController>("Mascot");
    mascot->AppearanceChance = 0;
    const ClipPlayer& beast = *mascot->Zarmoth->Get<ClipPlayer>();
    Travel(MilitaryBaseCameraAnchorId::RecruitmentField);
    Wait(mascot->MaxDelay);
    EXPECT_TRUE(mascot->Vexton->IsActive());
    EXPECT_TRUE(beast.IsPlaying("Sleep"));
    for (int second = 0; second < 20 && !beast.IsPlaying("Scare"); ++second) Wait(1);
    EXPECT_TRUE(beast.IsPlaying("Scare"));
    Wait(4);
    EXPECT_TRUE(beast.IsPlaying("Sleep"));
}

TEST_F(Decorations, TheDogBarksOnEachTapAndThenPantsAgain) {
    Open(1);
    const auto dog = Called<TutorialDog>("Tarvik");
    const ClipPlayer& clips = *dog->Object().Get<ClipPlayer>();
    for (int tap = 0; tap < 2; ++tap) {
        EXPECT_FALSE(Sounds.IsPlaying("DogWrraf"));
        Tap(dog->Object());
        Wait(0.2);
        Tap(dog->Object());  // too early: the bark goes on
        EXPECT_TRUE(Sounds.IsPlaying("DogWrraf"));
        EXPECT_TRUE(clips.IsPlaying("Action"));
        Wait(1);
        EXPECT_FALSE(clips.IsPlaying("Action"));
        EXPECT_TRUE(clips.IsPlaying());
    }
}

TEST_F(Decorations, TheTowerFallsOnce) {
    Open(1);
    const auto tower = Called<ObjectInteraction>("BlockTower");
    Tap(tower->Object());
    Wait(2);
    const glm::quat lying = tower->Object().Child(0).Local().Rotation;
    EXPECT_LT(std::abs(lying.w), 0.9f);
    Tap(tower->Object());
    Wait(0.2);
    EXPECT_EQ(tower->Object().Child(0).Local().Rotation, lying);
}

TEST_F(Decorations, ThePopcornDisappearsASecondAfterTheHoldEnds) {
    Open(1);
    const auto machine = Called<PopCornMachineInteraction>("PopCornMachine");
    auto& touch = *machine->Object().Get<scene::HoldInteractiveObject>();
    touch.HoldStarted.Raise();
    touch.HoldFinished.Raise();
    Wait(0.8);
    touch.HoldStarted.Raise();  // the machine keeps running if the player holds it again within a second
    Wait(2);
    EXPECT_TRUE(machine->PopCorn->IsActive());
    touch.HoldFinished.Raise();
    Wait(1.2);
    EXPECT_FALSE(machine->PopCorn->IsActive());
}

TEST_F(Decorations, TheIdolStopsShakingTheCameraWhenThePlayerLeavesTheRoom) {
    Open(1);
    const auto eye = scene::MilitaryBaseCameraManager::Instance()->Eye;
    Tap(Called<ObjectInteraction>("Idol")->Object());
    Wait(0.2);
    EXPECT_TRUE(eye->IsShaking());
    ui::MenuScreensController::HideCurrentScreen();
    Wait(0.2);
    EXPECT_FALSE(eye->IsShaking());
}

}  // namespace
}  // namespace kestrova::base
