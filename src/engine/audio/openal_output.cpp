#include "engine/audio/audio_output.h"

#define AL_ALEXT_PROTOTYPES  // declares the functions of OpenAL Soft's extensions
#include <al.h>
#include <alc.h>
#include <alext.h>

#include <atomic>
#include <thread>

namespace kestrova {

namespace {

/// Pauses and resumes the device whenever `isPaused` changes.
[[noreturn]] void ObeyPauses(ALCdevice* device, const std::atomic<bool>& isPaused) {
    for (bool isSilent = false;; isSilent = !isSilent) {
        isPaused.wait(isSilent);  // returns when it differs from isSilent
        if (isSilent) alcDeviceResumeSOFT(device);
        else alcDevicePauseSOFT(device);
    }
}

/// Sets `isLost` when the device is gone. Runs in a thread of its own, because some versions of OpenAL Soft don't answer
/// while they wait for the sound server.
void WatchDevice(ALCdevice* device, std::atomic<bool>& isLost) {
    for (ALCint isConnected = ALC_TRUE; isConnected; alcGetIntegerv(device, ALC_CONNECTED, 1, &isConnected))
        std::this_thread::sleep_for(std::chrono::seconds(1));
    isLost = true;
}

/// Pausing and closing the device wait for the sound server, which may never answer. So a thread of its own pauses it,
/// and the device stays open until the program ends.
class OpenAlOutput final : public AudioOutput {
public:
    explicit OpenAlOutput(ALCdevice* device) {
        alGenSources(Voices, sources_.data());
        alDistanceModel(AL_INVERSE_DISTANCE_CLAMPED);
        std::thread([device, isPaused = isPaused_] { ObeyPauses(device, *isPaused); }).detach();
        std::thread([device, isLost = isLost_] { WatchDevice(device, *isLost); }).detach();
    }
    ~OpenAlOutput() override {
        Pause(true);
        if (!IsLost()) return;
        // The game goes on with another device, and needs the memory.
        alDeleteSources(Voices, sources_.data());
        for (const auto& [name, buffer] : buffers_) alDeleteBuffers(1, &buffer);
    }

    void Load(const std::string& name, const Sound& sound) override {
        ALuint& buffer = buffers_[name];
        // A changed sound needs a new buffer: a source that has played the old one still holds it.
        alGenBuffers(1, &buffer);
        alBufferData(buffer, sound.Channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16,
                     sound.Samples.data(), static_cast<ALsizei>(sound.Samples.size() * sizeof(std::int16_t)),
                     Sound::Rate);
    }
    void Start(int voice, const std::string& sound, const Voice& how) override {
        const ALuint source = sources_.at(voice);
        const std::vector<ALuint> rounds(std::max(how.Times, 1), buffers_.at(sound));
        Stop(voice);
        alSourceQueueBuffers(source, static_cast<ALsizei>(rounds.size()), rounds.data());
        alSourcei(source, AL_LOOPING, how.Loops && how.Times == 0);
        alSourcei(source, AL_SOURCE_RELATIVE, !how.Place);
        alSourcef(source, AL_PITCH, how.Pitch);
        alSourcef(source, AL_REFERENCE_DISTANCE, how.Near);
        alSourcef(source, AL_SEC_OFFSET, how.From);
        Change(voice, how);
        alSourcePlay(source);
    }
    void Change(int voice, const Voice& how) override {
        const glm::vec3 place = how.Place.value_or(glm::vec3(0));
        alSource3f(sources_.at(voice), AL_POSITION, place.x, place.y, -place.z);
        alSourcef(sources_.at(voice), AL_GAIN, how.Gain);
    }
    void Stop(int voice) override {
        alSourceStop(sources_.at(voice));
        alSourcei(sources_.at(voice), AL_BUFFER, 0);
    }
    void SetListener(const Transform& from) override {
        const glm::vec3 ahead = from.Forward(), up = from.Up();
        const ALfloat axes[] = {ahead.x, ahead.y, -ahead.z, up.x, up.y, -up.z};
        alListener3f(AL_POSITION, from.Position.x, from.Position.y, -from.Position.z);
        alListenerfv(AL_ORIENTATION, axes);
    }

    void Pause(bool isPaused) override {
        *isPaused_ = isPaused;
        isPaused_->notify_one();
    }
    bool IsLost() const override { return *isLost_; }

private:
    std::shared_ptr<std::atomic<bool>> isPaused_ = std::make_shared<std::atomic<bool>>(false);
    std::shared_ptr<std::atomic<bool>> isLost_ = std::make_shared<std::atomic<bool>>(false);
    std::array<ALuint, Voices> sources_{};
    std::map<std::string, ALuint> buffers_;
};

}  // namespace

static std::unique_ptr<AudioOutput> Open() {
    // Several explosions together are louder than the loudspeaker's limit, and distort without a limiter. By default,
    // newer versions of OpenAL Soft have none if the output is floating-point.
    constexpr ALCint settings[] = {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};
    ALCdevice* const device = alcOpenDevice(nullptr);
    ALCcontext* const context = device ? alcCreateContext(device, settings) : nullptr;
    if (!context) {
        alcCloseDevice(device);  // otherwise the next attempt might find it busy
        return nullptr;
    }
    alcMakeContextCurrent(context);
    return std::make_unique<OpenAlOutput>(device);
}

/// The thread is detached, so that the game can end even if the sound server never answers.
static std::future<std::unique_ptr<AudioOutput>> RunInThread(std::unique_ptr<AudioOutput> (*open)()) {
    std::packaged_task<std::unique_ptr<AudioOutput>()> task(open);
    auto opened = task.get_future();
    std::thread(std::move(task)).detach();
    return opened;
}

std::future<std::unique_ptr<AudioOutput>> OpenLoudspeakers() {
    // Excludes JACK: if a program is killed, the JACK library leaves a lock, for which later programs wait for ever.
    // Prefers PulseAudio, because it moves the sound when the player switches to another device; newer sound servers
    // don't.
    setenv("ALSOFT_DRIVERS", "-jack,pulse,", false);
    return RunInThread(&Open);
}

std::future<std::unique_ptr<AudioOutput>> ReopenLoudspeakers() {
    return RunInThread([] {
        std::unique_ptr<AudioOutput> output;
        while (!(output = Open())) std::this_thread::sleep_for(std::chrono::seconds(2));
        return output;
    });
}

}  // namespace kestrova
