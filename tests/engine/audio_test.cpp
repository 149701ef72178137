#include "engine/audio/sound_maker.h"
#include "foundation/assets.h"
#include "tests/engine/recording_audio_output.h"
#include "tests/temp_folder.h"

#include <complex>
#include <numbers>
#include <thread>

namespace kestrova {

namespace {

class AudioTest : public CoreTest {
protected:
    void Frames(int count, double seconds = 0.05) {
        while (count-- > 0) Step(seconds);
    }
    Audio Speaker{LoadAudio()};
};

TEST_F(AudioTest, SoundPlaysUntilItsLengthIsOver) {
    Speaker.Play("ButtonClick");
    EXPECT_TRUE(Speaker.IsPlaying("ButtonClick"));
    Frames(4);
    EXPECT_FALSE(Speaker.IsPlaying("ButtonClick"));
}

TEST_F(AudioTest, UnknownNamesAreSilentAndLoggedOnce) {
    for (int i = 0; i < 3; ++i) Speaker.Play("NoSuchSound");
    Speaker.Play("");
    Speaker.Stop("NoSuchSound");
    Speaker.Mute("NoSuchSound", true);
    Speaker.FadeBus("NoSuchBus", 0, 1);
    Speaker.PlayPlaylist(0, "NoSuchList");
    Speaker.PlayClip(1, "NoSuchClip");
    Frames(2);
    EXPECT_EQ(Log, (Lines{"There is no sound \"NoSuchSound\".", "There is no sound \"NoSuchList\".",
                          "There is no sound \"NoSuchClip\"."}));
}

TEST_F(AudioTest, ADelayCountsGameTimeAndADestroyedObjectPlaysNothing) {
    Game.Clock.Scale = 2;
    Frames(1);
    const auto gate = CreateObject("Gate"), gone = CreateObject("Gone");
    Speaker.Play("GatesOpen", {.At = gate, .Delay = 1});
    Speaker.Play("CollectGold", {.At = gone, .Delay = 0.5f});
    gone->Destroy();
    Frames(9);
    EXPECT_FALSE(Speaker.IsPlaying("GatesOpen"));
    Frames(2);
    EXPECT_TRUE(Speaker.IsPlaying("GatesOpen"));
    EXPECT_FALSE(Speaker.IsPlaying("CollectGold"));
}

TEST_F(AudioTest, LoopEndsWithItsObjectOrItsScene) {
    Game.SceneSource = [](const std::string&) { return std::make_shared<ObjectTemplate>(); };
    const auto pad = CreateObject("HelicopterPad");
    Speaker.Play("Helicopter", {.At = pad});
    Frames(100);
    EXPECT_TRUE(Speaker.IsPlaying("Helicopter"));
    pad->SetActive(false);
    Frames(1);
    EXPECT_FALSE(Speaker.IsPlaying("Helicopter")) << "it is not there";
    pad->SetActive(true);
    Speaker.Play("Helicopter", {.At = pad});
    pad->Destroy();
    Frames(1);
    EXPECT_FALSE(Speaker.IsPlaying("Helicopter"));
    Speaker.Play("Helicopter");
    Frames(100);
    EXPECT_TRUE(Speaker.IsPlaying("Helicopter"));
    Game.LoadScene("Start");
    Frames(2);
    EXPECT_FALSE(Speaker.IsPlaying("Helicopter"));
}

/// For example a pet that changes its pose.
TEST_F(AudioTest, ALoopThatIsStoppedAndStartedInOneFrameContinues) {
    Speaker.Play("HamsterIdle");
    Frames(10);
    Speaker.Stop("HamsterIdle");
    Speaker.Play("HamsterIdle");
    Frames(10);
    EXPECT_TRUE(Speaker.IsPlaying("HamsterIdle"));
}

TEST_F(AudioTest, APlaylistMovesOnAndASingleClipRepeats) {
    Speaker.PreparePlaylist("InGame");
    EXPECT_EQ(Speaker.CurrentClip(0), "");
    Speaker.PlayPlaylist(1, "InGame");
    Speaker.PlayClip(0, "MilitaryBaseIndoor");
    EXPECT_EQ(Speaker.CurrentClip(1), "MilitaryBaseIndoor");
    Frames(120, 1);
    EXPECT_EQ(Speaker.CurrentClip(0), "MilitaryBaseIndoor");
    EXPECT_EQ(Speaker.CurrentClip(1), "MilitaryBaseOutdoor");
    Speaker.StopMusic(0);
    EXPECT_EQ(Speaker.CurrentClip(0), "");
    EXPECT_FALSE(Speaker.IsPlaying("MilitaryBaseIndoor"));
}

TEST_F(AudioTest, GreetingMusicPlaysOnce) {
    Speaker.PlayPlaylist(1, "Paris");
    Frames(1, 1);
    EXPECT_EQ(Speaker.CurrentClip(1), "Paris");
    Frames(20, 1);
    EXPECT_EQ(Speaker.CurrentClip(1), "");
}

/// Otherwise each battle in the desert would begin with the same greeting.
TEST_F(AudioTest, APlaylistThatStartsAgainGoesOnWithItsNextClip) {
    std::set<std::string> greetings;
    for (int i = 0; i < 4; ++i) {
        Speaker.PlayPlaylist(1, "Desert");
        greetings.insert(Speaker.CurrentClip(1));
    }
    EXPECT_EQ(greetings.size(), 4u);
}

constexpr const char* Two = R"({"Sounds": {
 "Bark": {"Bus": "UI", "Volume": 0.5, "Voices": 1, "Layers": [{"Wave": "Saw", "Decay": 0.5}]},
 "Growl": {"Like": "Bark", "Pitch": 0.5, "Steals": true}}})";

class AudioFileTest : public CoreTest {};

TEST_F(AudioFileTest, SoundsAreGeneratedInTheBackgroundAndKeepToTheirVoiceLimit) {
    Lines heard;
    auto ears = std::make_unique<RecordingAudioOutput>(heard);
    const RecordingAudioOutput& output = *ears;
    Audio speaker(ReadAudio("two.json", Two), OpenedOutput(std::move(ears)));
    while (heard.empty()) {
        speaker.Play("Bark");
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Step(0.01);
    }
    speaker.Play("Bark");  // the limit is one voice, and Bark does not replace a playing sound
    speaker.Play("Growl");
    speaker.Play("Growl");  // the same sound twice in one frame plays once
    Step(0.05);
    speaker.Play("Growl");
    EXPECT_EQ(heard, (Lines{"load Bark 0", "start Bark 0", "start Bark 0", "stop", "start Bark 0"}));
    speaker.FadeBus("UI", 0, 0.1f);
    for (int i = 0; i < 5; ++i) Step(0.01);
    EXPECT_NEAR(output.Gain, 0.25f, 0.01f);
    speaker.Mute("Growl", true);
    Step(0.01);
    EXPECT_EQ(output.Gain, 0);
}

/// Otherwise all rooms of the base are heard for a moment when a battle begins.
TEST_F(AudioFileTest, AMutedSoundEndsWithItsObjectBeforeTheNextSceneOpensItsBus) {
    Lines heard;
    Audio speaker(ReadAudio("room.json", R"({"Sounds": {
"Hum": {"Bus": "ROOM", "Loop": 1, "Layers": [{"Wave": "Saw", "Decay": 9}]},
"Yawn": {"Bus": "ROOM", "Voices": 1, "Layers": [{"Wave": "Saw", "Decay": 9}]}}})"),
                  OpenedOutput(std::make_unique<RecordingAudioOutput>(heard)));
    speaker.FadeBus("ROOM", 0, 0);
    const auto room = CreateObject("Room");
    speaker.Play("Hum", {.At = room});
    while (heard.size() < 4) {  // both are loaded and started
        speaker.Play("Yawn", {.At = room});
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Step(0.01);
    }
    heard.clear();
    room->Destroy();
    speaker.FadeBus("ROOM", 1, 0);
    Step(0.01);
    EXPECT_EQ(heard, (Lines{"stop", "stop"}));
}

TEST_F(AudioFileTest, SoundPausesWhileTheWindowHasNoFocus) {
    Lines heard;
    Audio speaker(ReadAudio("two.json", Two), OpenedOutput(std::make_unique<RecordingAudioOutput>(heard)));
    Game.FocusChanged.Raise(false);
    speaker.Play("Bark");
    EXPECT_FALSE(speaker.IsPlaying("Bark")) << "all that was missed would be heard at once";
    Game.FocusChanged.Raise(true);
    EXPECT_EQ(heard, (Lines{"pause", "go on"}));
    speaker.Play("Bark");
    EXPECT_TRUE(speaker.IsPlaying("Bark"));
}

TEST_F(AudioFileTest, MusicRequestedBeforeTheAudioDeviceOpensStartsFromItsBeginning) {
    Lines heard;
    std::promise<std::unique_ptr<AudioOutput>> opening;
    Audio speaker(ReadAudio("march.json", R"({
"Instruments": {"Horn": {"Program": 60}},
"Music": {"March": {"Tracks": [{"Instrument": "Horn", "Notes": "D2 - - -"}]}}})"),
                  opening.get_future());
    speaker.PlayClip(0, "March");
    for (int i = 0; i < 10; ++i) Step(1);
    EXPECT_EQ(speaker.CurrentClip(0), "March");
    auto ears = std::make_unique<RecordingAudioOutput>(heard);
    const RecordingAudioOutput& output = *ears;
    opening.set_value(std::move(ears));
    while (heard.size() < 2) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Step(0.01);
    }
    EXPECT_EQ(heard, (Lines{"load March", "start March"}));
    speaker.SoundVolume = 0;
    Step(0.01);
    EXPECT_GT(output.Gain, 0) << "only the sounds were switched off";
}

TEST_F(AudioFileTest, StoppedMusicGoesOnWithThePhraseThatWasCutOff) {
    Lines heard;
    auto ears = std::make_unique<RecordingAudioOutput>(heard);
    const RecordingAudioOutput& output = *ears;
    Audio speaker(ReadAudio("march.json", R"({
"Instruments": {"Horn": {"Program": 60}},
"Music": {"March": {"Tempo": 60, "Beats": 8, "Phrase": 2, "Tracks": [{"Instrument": "Horn", "Notes": "D2"}]}}})"),
                  OpenedOutput(std::move(ears)));
    const float fadeIn = 0.05f;
    for (const float phrase : {8, 4, 8, 4}) {  // the music begins again after 8 seconds
        heard.clear();
        speaker.PlayClip(0, "March");
        while (heard.empty() || heard.back() != "start March") {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Step(0.01);
        }
        EXPECT_NEAR(output.From, phrase - fadeIn, 1e-3);
        Step(5);
        speaker.StopMusic(0);
        Step(1);
    }
}

TEST_F(AudioFileTest, APieceEndsBeforeTheNextBeginsEvenAfterAPause) {
    Lines heard;
    Audio speaker(ReadAudio("pair.json", R"({
"Music": {"March": {"Beats": 4}, "Waltz": {"Beats": 4}}, "Playlists": {"Pair": ["March", "Waltz"]}})"),
                  OpenedOutput(std::make_unique<RecordingAudioOutput>(heard)));
    speaker.PlayPlaylist(0, "Pair");
    while (heard.size() < 2) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Step(0);  // otherwise the piece may end on a busy computer before it is composed
    }
    Game.FocusChanged.Raise(false);
    Step(10);
    EXPECT_EQ(speaker.CurrentClip(0), "Waltz");
    EXPECT_EQ(heard, (Lines{"load March", "start March", "pause", "stop"}));
}

TEST_F(AudioFileTest, MusicOfAFilmStaysInStepWithItAndIsSwitchedOffWithTheMusic) {
    Lines heard;
    auto ears = std::make_unique<RecordingAudioOutput>(heard);
    const RecordingAudioOutput& output = *ears;
    Audio speaker(ReadAudio("film.json", R"({
"Sounds": {"Film": {"Music": "March", "Times": 2}},
"Instruments": {"Horn": {"Program": 60}},
"Music": {"March": {"Tracks": [{"Instrument": "Horn", "Notes": "D2 - - -"}]}}})"),
                  OpenedOutput(std::move(ears)));
    speaker.Play("Film");
    double passed = 0;
    for (; heard.size() < 2; passed += 0.001) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Step(0.001);
    }
    EXPECT_EQ(heard, (Lines{"load March", "start March"}));
    EXPECT_NEAR(output.From, passed, 1e-4);
    EXPECT_EQ(output.Times, 2);
    Game.FocusChanged.Raise(false);
    Step(0.5);
    Game.FocusChanged.Raise(true);
    Step(0.01);
    EXPECT_NEAR(output.From, passed + 0.51, 1e-4) << "the film has gone on without its music";
    speaker.SoundVolume = 0;
    Step(1);
    EXPECT_EQ(output.Gain, 1);
    speaker.MusicVolume = 0;
    Step(1);
    EXPECT_EQ(output.Gain, 0);
    speaker.MusicVolume = 1;
    Step(35.4);  // half a second before the end
    Step(0.1);
    EXPECT_NEAR(output.Gain, 0.8, 1e-4) << "the music doesn't fade at its end";
    heard.clear();
    Step(0.41);
    EXPECT_EQ(output.Gain, 0);
    EXPECT_EQ(heard, Lines{}) << "it is stopped before it is silent, which clicks";
    Step(0.1);
    EXPECT_EQ(heard, Lines{"stop"});
}

TEST_F(AudioFileTest, PreparedMusicIsHeardInTheFrameInWhichItsFilmBegins) {
    Lines heard;
    Audio speaker(ReadAudio("film.json", R"({
"Sounds": {"Film": {"Music": "March", "Times": 1}},
"Music": {"March": {"Beats": 4}}})"),
                  OpenedOutput(std::make_unique<RecordingAudioOutput>(heard)));
    EXPECT_FALSE(speaker.IsPreparing());
    speaker.PrepareMusicOf("Film");
    speaker.MusicVolume = 0;
    EXPECT_FALSE(speaker.IsPreparing()) << "nobody will hear it";
    speaker.MusicVolume = 1;
    while (speaker.IsPreparing()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    speaker.Play("Film");
    EXPECT_EQ(heard, (Lines{"load March", "start March"}));
}

/// Waiting for unfinished sounds would freeze the window when the game closes.
TEST(SoundMakerTest, DestroyingTheSoundMakerCancelsRunningAndWaitingOrders) {
    std::promise<void> begun;
    bool isNextMade = false;
    {
        SoundMaker maker;
        maker.EnqueueTask("Theme", [&](const std::stop_token& stop) {
            begun.set_value();
            while (!stop.stop_requested()) std::this_thread::yield();
            return Sound();
        });
        maker.EnqueueTask("Next", [&](const std::stop_token&) {
            isNextMade = true;
            return Sound();
        });
        begun.get_future().wait();
    }
    EXPECT_FALSE(isNextMade);
}

TEST(RecipeTest, OnlyUnevenRepeatsComeAtDifferentIntervals) {
    SoundRecipe drops;
    drops.Layers.push_back({});
    SoundLayer& drop = drops.Layers[0];
    drop.Decay = 0.01f;
    drop.Repeats = 12;
    drop.Every = 0.1f;
    const auto intervals = [&](float uneven) {
        drop.Uneven = uneven;
        const Sound sound = Synthesise(drops);
        std::set<std::size_t> found;
        std::size_t last = 0;
        for (std::size_t i = 0; i < sound.Samples.size(); ++i) {
            if (std::abs(sound.Samples[i]) < 1000) continue;
            if (i - last > Sound::Rate / 50) found.insert((i - last) / 100);
            last = i;
        }
        return found.size();
    };
    EXPECT_EQ(intervals(0), 1u);
    EXPECT_GT(intervals(1), 5u);
}

TEST(RecipeTest, GeneratingMusicStopsWhenCancelled) {
    const AudioLibrary library = LoadAudio();
    std::stop_source stop;
    stop.request_stop();
    EXPECT_TRUE(
        Synthesise(library.Music.at("Desert"), library.Instruments, stop.get_token()).Samples.empty());
}

TEST_F(AudioFileTest, EveryInstrumentIsInTheSoundFont) {
    const AudioLibrary library = LoadAudio();
    for (const auto& [name, instrument] : library.Instruments) {
        MusicTrack track;
        track.Instrument = name;
        track.Notes = Notes::Parse("A4");
        MusicRecipe music;
        music.Beats = 1;
        music.Tracks = {track};
        const Sound sound = Synthesise(music, library.Instruments, {});
        EXPECT_TRUE(std::ranges::any_of(sound.Samples, [](int each) { return std::abs(each) > 10000; }))
            << name;
    }
    EXPECT_EQ(Log, Lines());
}

TEST_F(AudioFileTest, ASavedSoundFileIsReloadedWhileTheGameRuns) {
    const AssetsFolder folder;
    folder.Write("audio/sounds.json", Two);
    Lines heard;
    Audio speaker(LoadAudio(), OpenedOutput(std::make_unique<RecordingAudioOutput>(heard)));
    folder.Write("audio/sounds.json", R"({"Sounds": {"Miaow": {"Layers": [{}]}}})");
    last_write_time(folder.Path / "audio/sounds.json",
                    std::filesystem::file_time_type::clock::now() + std::chrono::hours(1));
    speaker.Play("Miaow");
    speaker.Reload();
    speaker.Play("Miaow");
    EXPECT_TRUE(speaker.IsPlaying("Miaow"));
    folder.Write("audio/sounds.json", "{");
    speaker.Reload();
    speaker.Play("Miaow");
    EXPECT_TRUE(speaker.IsPlaying("Miaow")) << "a damaged file leaves what was there";
}

TEST_F(AudioFileTest, MusicAndLoopsBeginAgainWhenTheSoundFileIsSaved) {
    const AssetsFolder folder;
    const std::string content =
        R"({"Sounds": {"Hum": {"Loop": 1}, "Purr": {"Loop": 1}}, "Music": {"March": {}, "Waltz": {}}})";
    folder.Write("audio/sounds.json", content);
    Lines heard;
    Audio speaker(LoadAudio(), OpenedOutput(std::make_unique<RecordingAudioOutput>(heard)));
    const auto waitForAll = [&] {
        while (std::ranges::count(heard, "start Hum 0") + std::ranges::count(heard, "start March") +
                   std::ranges::count(heard, "start Waltz") <
               3) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Step(0.01);
        }
    };
    speaker.Play("Hum");
    speaker.PlayClip(0, "March");
    speaker.PlayClip(1, "Waltz");
    waitForAll();
    heard.clear();
    const auto cat = CreateObject("Cat");
    speaker.Play("Purr", {.At = cat});
    cat->Destroy();
    last_write_time(folder.Path / "audio/sounds.json",
                    std::filesystem::file_time_type::clock::now() + std::chrono::hours(1));
    speaker.Reload();
    waitForAll();
    EXPECT_EQ(speaker.CurrentClip(0), "March");
    EXPECT_EQ(speaker.CurrentClip(1), "Waltz");
    EXPECT_FALSE(speaker.IsPlaying("Purr")) << "the cat is gone";
}

TEST_F(AudioFileTest, ADamagedSoundIsLoggedWithItsLineAndTheOthersStillWork) {
    const AudioLibrary library = ReadAudio("odd.json", R"({
"Sounds": {"Bang": {"Layers": [{"Wave": "Nois"}]},
           "Click": {"Layers": [{}]},
           "Clack": {"Like": "Klick"}},
"Instruments": {"Horn": {"Program": 60}},
"Music": {"March": {"Tracks": [{"Instrument": "Horn", "Notes": "D2 . H4"}]},
          "Waltz": {"Tracks": [{"Instrument": "Hron", "Notes": "D2"}]}},
"Playlists": {"Party": ["Polka"]}})");
    EXPECT_EQ(Log, (Lines{"odd.json: There is no note \"H4\". At Music.March.Tracks[0].Notes (line 6).",
                          "odd.json: There is no instrument \"Hron\". At Music.Waltz (line 7).",
                          "odd.json: There is no Wave \"Nois\". At Sounds.Bang.Layers[0].Wave (line 2).",
                          "odd.json: There is no sound \"Klick\" above. At Sounds.Clack (line 4).",
                          "odd.json: There is no music \"Polka\". At Playlists.Party[0] (line 8)."}));
    EXPECT_TRUE(library.Sounds.at("Bang").Layers.empty());
    EXPECT_EQ(library.Sounds.at("Click").Layers.size(), 1u);
    Log.clear();
    EXPECT_TRUE(ReadAudio("odd.json", "{\"Sounds\": ").IsDamaged);
    EXPECT_EQ(Log.size(), 1u);
}

TEST_F(AudioFileTest, NumbersThatWouldCrashTheGameOrHurtAreLoggedInstead) {
    const AudioLibrary library = ReadAudio("odd.json", R"({
"Sounds": {"Siren": {"Layers": [{"Tone": [0, 900]}]},
           "Growl": {"Layers": [{"Rough": 5}]},
           "Wind": {"Layers": [{"Hold": 2000}]},
           "Click": {"Layers": [{}], "Volume": 47}},
"Instruments": {"Snare": {"Drum": 200}, "Horn": {"Program": 60, "Gain": -6}}})");
    EXPECT_EQ(Log, (Lines{"odd.json: The number must be at most 127. At Instruments.Snare.Drum (line 6).",
                          "odd.json: The number must be at least 0. At Instruments.Horn.Gain (line 6).",
                          "odd.json: This value must be above 0. At Sounds.Siren.Layers[0].Tone[0] (line 2).",
                          "odd.json: The number must be at most 1. At Sounds.Growl.Layers[0].Rough (line 3).",
                          "odd.json: A sound lasts up to a minute. At Sounds.Wind (line 4).",
                          "odd.json: The number must be at most 2. At Sounds.Click.Volume (line 5)."}));
    EXPECT_EQ(library.Sounds.at("Click").Volume, 1);
}

TEST(NotesTest, AreSofterBetweenTheBeatsExceptDrums) {
    MusicTrack track;
    track.Step = 2;
    track.Notes = Notes::Parse("A4 A4 x x");
    const auto strength = [&](int note) { return track.StrengthOf(track.Notes.All[note], 0); };
    EXPECT_LT(strength(1), strength(0));
    EXPECT_EQ(strength(3), strength(2));
}

TEST(NotesTest, ParsesNotesLengthsRestsAndChords) {
    const Notes notes = Notes::Parse("A4 - . | C5+A3 - - x o");
    ASSERT_EQ(notes.All.size(), 5u);
    EXPECT_EQ(notes.Steps, 8);
    EXPECT_EQ(notes.All[0].Key, 69);
    EXPECT_EQ(notes.All[0].Steps, 2);
    EXPECT_EQ(notes.All[1].Step, 3);
    EXPECT_EQ(notes.All[1].Steps, 3);
    EXPECT_EQ(notes.All[2].Steps, 3);
    EXPECT_EQ(notes.All[1].Key, 72);
    EXPECT_LT(notes.All[4].Strength, notes.All[3].Strength);
    const Notes bars = Notes::Parse("A4 . | % | - x | %");
    EXPECT_EQ(bars.Steps, 8);
    ASSERT_EQ(bars.All.size(), 4u);
    EXPECT_EQ(bars.All[1].Step, 2);
    EXPECT_EQ(bars.All[3].Step, 7);
    for (const char* wrong : {"H4", "C", "Cb3", "C10", "+C4", "xx"})
        EXPECT_THROW(Notes::Parse(wrong), FormatError) << wrong;
}

TEST(RecipeTest, ResonancesMakeAVowelThatChanges) {
    const AudioLibrary library = ReadAudio("voices.json", R"({"Sounds": {"Why": {"Layers": [
{"Wave": "Saw", "Tone": 100, "Hold": 0.6, "Decay": 0.05, "Resonances": [
{"Tone": [300, 700, 300]}, {"Tone": [800, 1200, 2300]}]}]}}})");
    const Sound sound = Synthesise(library.Sounds.at("Why"));
    const auto heard = [&](double hertz, double seconds) {
        std::complex<double> sum;
        const auto start = static_cast<std::size_t>(seconds * Sound::Rate);
        for (std::size_t i = start; i < start + Sound::Rate / 25; ++i)
            sum += std::polar(1., 2 * std::numbers::pi * hertz * static_cast<double>(i) / Sound::Rate) *
                   static_cast<double>(sound.Samples[i]);
        return std::abs(sum);
    };
    EXPECT_GT(heard(300, 0), 2 * heard(700, 0)) << "u";
    EXPECT_GT(heard(700, 0.3), 2 * heard(300, 0.3)) << "a";
    EXPECT_GT(heard(1200, 0.3), 2 * heard(2100, 0.3));
    EXPECT_GT(heard(2100, 0.58), 2 * heard(1200, 0.58)) << "i";
    EXPECT_GT(heard(900, 0.3), 0.15 * heard(700, 0.3)) << "two resonances don't cancel each other";
}

TEST(RecipeTest, EverySoundOfTheGameIsEquallyLoudAndEndsWithoutAClick) {
    for (const auto& [name, group] : LoadAudio().Sounds) {
        if (group.MadeAs != name) continue;
        const Sound sound = Synthesise(group);
        int peak = 0, step = 0;
        for (std::size_t i = 0; i < sound.Samples.size(); ++i) {
            peak = std::max(peak, std::abs(sound.Samples[i]));
            if (i > 0) step = std::max(step, std::abs(sound.Samples[i] - sound.Samples[i - 1]));
        }
        EXPECT_NEAR(peak, 29200, 1) << name;
        if (group.Loop > 0) {
            EXPECT_NEAR(sound.Length(), group.Loop, 1e-4) << name;
            EXPECT_LE(std::abs(sound.Samples.front() - sound.Samples.back()), step) << name;
        } else EXPECT_LT(std::abs(sound.Samples.back()), 100) << name;
    }
}

}  // namespace

}  // namespace kestrova
