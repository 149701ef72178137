#include "engine/audio/audio.h"
#include "tests/engine/core_fixture.h"
#include "tests/environment.h"
#include "tests/temp_folder.h"

#include <al.h>
#include <alc.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>

namespace {

std::atomic<int> pauses = 0, answers = 0, resumes = 0;
std::atomic<bool> isConnected = true;

void WaitFor(const std::atomic<int>& count, int least) {
    for (int now = count; now < least; now = count) count.wait(now);
}
void Increase(std::atomic<int>& count) {
    ++count;
    count.notify_all();
}

}  // namespace

// These replace OpenAL's functions. A pause lasts until the test lets the sound server answer.
extern "C" void alcDevicePauseSOFT(ALCdevice*) {
    Increase(pauses);
    WaitFor(answers, pauses);
}
extern "C" void alcDeviceResumeSOFT(ALCdevice*) { Increase(resumes); }
extern "C" void alcGetIntegerv(ALCdevice*, ALCenum, ALCsizei, ALCint* value) { *value = isConnected; }

namespace kestrova {
namespace {

TEST(Loudspeakers, ASoundServerThatDoesNotAnswerStopsNeitherTheGameNorItsEnd) {
    const pid_t child = fork();
    if (child == 0) {  // a process of its own, because the device stays open until the end
        alarm(60);     // ends it if it hangs
        const Environment device({{"ALSOFT_DRIVERS", "null"}});
        std::unique_ptr<AudioOutput> output = OpenLoudspeakers().get();
        output->Pause(true);
        WaitFor(pauses, 1);
        output->Pause(false);
        output->Pause(true);
        output->Pause(false);
        Increase(answers);
        WaitFor(resumes, 1);
        output->Pause(true);
        WaitFor(pauses, 2);
        output.reset();
        _exit(resumes);
    }
    int result = 0;
    waitpid(child, &result, 0);
    EXPECT_EQ(result, W_EXITCODE(1, 0));
}

/// Whether a sound plays on the device that was opened last.
bool IsAnyVoicePlaying() {
    ALint state = 0;
    for (ALuint source = 1; source <= AudioOutput::Voices && state != AL_PLAYING; ++source)
        alGetSourcei(source, AL_SOURCE_STATE, &state);
    return state == AL_PLAYING;
}

class LostLoudspeakers : public CoreTest {};

TEST_F(LostLoudspeakers, LoopsGoOnWhenAnotherDeviceIsOpen) {
    const pid_t child = fork();
    if (child == 0) {  // a process of its own, because the devices stay open until the end
        alarm(60);
        const Environment device({{"ALSOFT_DRIVERS", "null"}});
        Audio speaker(ReadAudio("hum.json", R"({"Sounds": {"Hum": {"Loop": 1, "Layers": [{}]}}})"),
                      OpenLoudspeakers());
        speaker.Play("Hum");
        const auto playUntil = [&](const std::function<bool()>& isReached) {
            for (; !isReached(); usleep(1000)) Step(0.001);
        };
        playUntil(&IsAnyVoicePlaying);
        const ALCcontext* const lost = alcGetCurrentContext();
        isConnected = false;
        playUntil([&] { return alcGetCurrentContext() != lost; });
        playUntil(&IsAnyVoicePlaying);
        _exit(0);
    }
    int result = -1;
    waitpid(child, &result, 0);
    EXPECT_EQ(result, 0);
}

/// Records the second after `play` and returns for how many seconds the loudspeaker has been loud.
double LoudSeconds(const std::function<void(AudioOutput&)>& play) {
    const TempFolder folder;
    const std::filesystem::path heard = folder.Path / "heard.wav";
    folder.Write("wave.conf",
                 "[general]\nchannels = mono\nsample-type = int16\nfrequency = 44100\n[wave]\nfile = " +
                     heard.string() + "\n");
    const pid_t child = fork();
    if (child == 0) {  // a process of its own, because the device stays open until the end
        alarm(60);
        const Environment device(
            {{"ALSOFT_DRIVERS", "wave"}, {"ALSOFT_CONF", (folder.Path / "wave.conf").string()}});
        const std::unique_ptr<AudioOutput> output = OpenLoudspeakers().get();
        play(*output);
        const auto end = file_size(heard) + 2 * Sound::Rate;
        while (file_size(heard) < end) usleep(10'000);
        _exit(0);
    }
    waitpid(child, nullptr, 0);
    std::ifstream file(heard, std::ios::binary);
    const std::string bytes{std::istreambuf_iterator(file), {}};
    std::size_t loud = 0;
    for (std::size_t i = 45; i < bytes.size(); i += 2)
        loud += std::abs(bytes[i]) > 10;  // the samples' high bytes
    return double(loud) / Sound::Rate;
}

Sound ToneOf(double seconds) {
    return {1, std::vector<std::int16_t>(std::size_t(seconds * Sound::Rate), 10000)};
}

/// The music of a film must not begin again when the pictures are late.
TEST(Loudspeakers, ALoopThatPlaysTwiceEndsAfterTheSecondTime) {
    const double loud = LoudSeconds([](AudioOutput& output) {
        output.Load("Tone", ToneOf(0.1));
        output.Start(0, "Tone", {.Loops = true, .Times = 2});
    });
    EXPECT_NEAR(loud, 0.2, 0.01);
}

TEST(Loudspeakers, AChangedSoundIsHeardAlsoIfItHasPlayedBefore) {
    const double loud = LoudSeconds([](AudioOutput& output) {
        output.Load("Tone", ToneOf(0.1));
        output.Start(0, "Tone", {});
        usleep(300'000);  // the tone has ended
        output.Load("Tone", ToneOf(0.2));
        output.Start(1, "Tone", {});
    });
    EXPECT_NEAR(loud, 0.3, 0.01);
}

}  // namespace
}  // namespace kestrova
