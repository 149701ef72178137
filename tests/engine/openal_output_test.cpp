#include "engine/audio/audio_output.h"
#include "tests/environment.h"

#include <alc.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>

namespace {

std::atomic<int> pauses = 0, answers = 0, resumes = 0;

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

}  // namespace
}  // namespace kestrova
