#include "engine/audio/audio.h"

#include "engine/audio/sound_maker.h"

namespace kestrova {

// Changes of the level per second
constexpr float withoutClick = -20;  // fades out in 50 ms
constexpr float halfASecond = -2;    // fades out in half a second

Audio::Audio() : library_(std::make_shared<AudioLibrary>(AudioLibrary{.IsDamaged = true})) {}

Audio::Audio(AudioLibrary library, std::future<std::unique_ptr<AudioOutput>> output)
    : library_(std::make_shared<AudioLibrary>(std::move(library))),
      awaited_(std::move(output)),
      step_(Engine::Get().Draw.Connect(this, &Audio::Step)),
      focus_(Engine::Get().FocusChanged.Connect(this, &Audio::Engine_FocusChanged)) {
    current_ = this;
    ReceiveOutput();
    if (!HasOutput()) return;
    std::error_code none;
    readAt_ = last_write_time(library_->File, none);
    PrepareButtonSounds();
}

Audio::~Audio() {
    if (current_ == this) current_ = nullptr;
}

Audio& Audio::Get() {
    static Audio silence;
    return current_ ? *current_ : silence;
}

void Audio::ReceiveOutput() {
    if (output_ && output_->IsLost()) ReopenOutput();
    if (!awaited_.valid() || awaited_.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
    output_ = awaited_.get();
    if (!output_) EngineLog::Write(LogKind::Warning, "No loudspeakers: the game plays in silence.");
    else if (isAway_) output_->Pause(true);
}

/// Music and loops begin again when the loudspeakers are open again.
void Audio::ReopenOutput() {
    output_.reset();
    awaited_ = ReopenLoudspeakers();
    MakeAnew(library_);
}

/// Pauses all sound while the game has no focus. Short sounds that would begin meanwhile are never played.
void Audio::Engine_FocusChanged(bool hasFocus) {
    isAway_ = !hasFocus;
    if (output_) output_->Pause(isAway_);
    if (isAway_) return;
    // The game has gone on meanwhile. Loops begin again, because the music of a film would lag behind the pictures.
    for (int i = 0; i < AudioOutput::Voices; ++i) {
        if (!voices_[i] || !voices_[i]->IsHeard || !voices_[i]->IsLoop()) continue;
        output_->Stop(i);
        voices_[i]->IsHeard = false;
        voices_[i]->Level = 0;
    }
}

static std::string SamplesOf(const SoundGroup& group, int variant) {
    return group.Music.empty() ? group.MadeAs + ' ' + std::to_string(variant) : group.Music;
}

// Makes the sounds of buttons in advance, because they are needed first. All others are made on demand: most are never
// played in a session.
void Audio::PrepareButtonSounds() {
    maker_ = std::make_unique<SoundMaker>();
    composer_ = std::make_unique<SoundMaker>();
    for (const auto& [name, group] : library_->Sounds)
        for (int i = 0; i < group.Variants; ++i)
            if (group.MadeAs == name && group.Bus == "UI") RequestSynthesis(group, i);
}

void Audio::RequestSynthesis(const SoundGroup& group, int variant) {
    if (ordered_.insert(SamplesOf(group, variant)).second)
        maker_->EnqueueTask(SamplesOf(group, variant),
                            [all = library_, &group, variant](const std::stop_token&) {
                                return Synthesise(group, static_cast<std::uint32_t>(variant + 1));
                            });
}

void Audio::RequestMusic(const std::string& clip) {
    if (composer_ && ordered_.insert(clip).second)
        composer_->EnqueueTask(clip, [all = library_, clip](const std::stop_token& stop) {
            return Synthesise(all->Music.at(clip), all->Instruments, stop);
        });
}

void Audio::Reload() {
    if (!HasOutput()) return;
    std::error_code none;
    const auto changed = last_write_time(library_->File, none);
    if (std::exchange(readAt_, changed) == changed) return;
    AudioLibrary library = LoadAudio();
    if (!library.IsDamaged) MakeAnew(std::make_shared<AudioLibrary>(std::move(library)));
}

/// Makes all sounds anew. Loops and music begin again.
void Audio::MakeAnew(std::shared_ptr<const AudioLibrary> library) {
    const auto before = voices_;
    const auto music = std::exchange(channels_, {});
    for (int i = 0; i < AudioOutput::Voices; ++i)
        if (voices_[i]) StopVoice(i);
    library_ = std::move(library);
    loaded_.clear();
    ordered_.clear();
    PrepareButtonSounds();
    for (int i = 0; i < static_cast<int>(channels_.size()); ++i) {
        channels_[i].Playlist = music[i].Playlist;
        if (music[i].Voice >= 0) StartClip(i, music[i].Clip, before[music[i].Voice]->How.Loops);
    }
    for (const std::optional<Playing>& each : before) {
        // If its object or scene has just disappeared, the loop would otherwise go on in the next scene.
        if (!each || !each->IsLoop() || each->Fade < 0 || !each->At) continue;
        Play(each->Name, {.At = each->How.Place ? each->At : nullptr});
        for (std::optional<Playing>& again : voices_)  // the music of a film stays in step with its pictures
            if (again && again->Name == each->Name) again->BeganInGame = each->BeganInGame;
    }
}

void Audio::LogMissing(std::string_view name) {
    if (!name.empty() && !library_->IsDamaged && missed_.emplace(name).second)
        EngineLog::Write(LogKind::Warning, fmt::format("There is no sound \"{}\".", name));
}

void Audio::Play(std::string_view sound, const PlaySettings& settings) {
    const auto found = library_->Sounds.find(sound);
    if (found == library_->Sounds.end()) return LogMissing(sound);
    if (settings.Delay > 0) {
        waiting_.push_back(
            {GameClock().Now + settings.Delay, std::string(sound), settings, bool(settings.At)});
        waiting_.back().Settings.Delay = 0;
        return;
    }
    const auto& [name, group] = *found;
    const bool loops = group.Loop > 0;
    const float pitch = settings.Pitch > 0 ? settings.Pitch : Random.Range(group.Pitch.From, group.Pitch.To);
    if (group.Length() <= 0 || (isAway_ && !loops) || !MakeRoom(name, group)) return;
    const int voice = FreeVoice();
    if (voice < 0) return;
    if (loops && !settings.At && !scene_) scene_ = CreateObject("SoundsOfTheScene");
    const int variant = Random.Range(0, group.Variants);
    if (HasOutput() && group.Music.empty()) RequestSynthesis(library_->Sounds.at(group.MadeAs), variant);
    Playing playing{.Name = name,
                    .Samples = SamplesOf(group, variant),
                    .Bus = group.Bus,
                    .How = {.Pitch = pitch, .Near = group.Near, .Loops = loops, .Times = group.Times},
                    .At = settings.At ? settings.At : scene_,
                    .Volume = group.Volume * settings.Volume,
                    .Length = group.Length() / pitch * static_cast<float>(std::max(group.Times, 1))};
    if (settings.At) playing.How.Place = settings.At->World().Position;
    StartVoice(voice, std::move(playing));
}

/// Whether one more voice of this sound may play. If the sound's voices are all in use, cuts the oldest if Steals is
/// set. A short sound is refused if the same sound has just begun, because two at the same time would only be louder.
bool Audio::MakeRoom(const std::string& sound, const SoundGroup& group) {
    constexpr double together = 0.04;
    int count = 0, oldest = -1;
    for (int i = 0; i < AudioOutput::Voices; ++i) {
        if (!voices_[i] || voices_[i]->Name != sound || voices_[i]->Fade < 0) continue;
        if (group.Loop <= 0 && GameClock().RealNow - voices_[i]->Began < together) return false;
        ++count;
        if (oldest < 0 || voices_[i]->Began < voices_[oldest]->Began) oldest = i;
    }
    if (count < group.Voices) return true;
    if (group.Steals) StopVoice(oldest);
    return group.Steals;
}

/// The voice that has been free for longest, so that echoes can end. If none is free, it cuts the oldest short sound.
/// -1 if there is only music and loops.
int Audio::FreeVoice() {
    int best = -1, oldest = -1;
    for (int i = 0; i < AudioOutput::Voices; ++i) {
        if (!voices_[i]) {
            if (best < 0 || freeSince_[i] < freeSince_[best]) best = i;
        } else if (!voices_[i]->IsMusic && !voices_[i]->How.Loops) {
            if (oldest < 0 || voices_[i]->Began < voices_[oldest]->Began) oldest = i;
        }
    }
    if (best < 0 && oldest >= 0) StopVoice(oldest);
    return best < 0 ? oldest : best;
}

void Audio::StartVoice(int voice, Playing playing) {
    playing.Began = GameClock().RealNow;
    playing.BeganInGame = GameClock().Now;
    // Fades in, because a loop may begin in the middle of a wave, which clicks.
    if (playing.How.Loops) {
        playing.Level = 0;
        playing.Fade = -withoutClick;
    }
    voices_[voice] = std::move(playing);
    Refresh(*voices_[voice], voice);
}

void Audio::StopVoice(int voice) {
    if (output_ && voices_[voice]->IsHeard) output_->Stop(voice);
    voices_[voice].reset();
}

void Audio::Refresh(Playing& playing, int voice) {
    if (!output_) return;
    playing.How.Gain = GainOf(playing);
    if (playing.IsHeard) return output_->Change(voice, playing.How);
    // If the samples are not made yet, music and loops begin later. A short sound is dropped after `latest` seconds.
    constexpr double latest = 0.1;
    const double now = GameClock().RealNow;
    const bool lasts = playing.IsMusic || playing.How.Loops;
    if ((!lasts && now > playing.Began + latest) || !TryLoadSamples(playing.Samples)) return;
    playing.IsHeard = true;
    // The music of a film stays in step with its pictures.
    if (playing.IsLoop())
        playing.How.From =
            std::fmod(static_cast<float>(GameClock().Now - playing.BeganInGame), playing.Length);
    playing.Began = now;
    output_->Start(voice, playing.Samples, playing.How);
}

bool Audio::TryLoadSamples(const std::string& samples) {
    if (loaded_.contains(samples)) return true;
    const bool isComposed = library_->Music.contains(samples);
    if (isComposed) RequestMusic(samples);
    const std::optional<Sound> made = (isComposed ? composer_ : maker_)->Take(samples);
    if (!made) return false;
    output_->Load(samples, *made);
    loaded_.insert(samples);
    return true;
}

float Audio::GainOf(const Playing& playing) const {
    const float own = playing.Volume * std::max(playing.Level, 0.f);
    if (playing.IsMusic) return own * MusicVolume;
    if (muted_.contains(playing.Name)) return 0;
    const auto bus = buses_.find(playing.Bus);
    const bool isMusicOfAFilm = library_->Music.contains(playing.Samples);
    return own * (isMusicOfAFilm ? MusicVolume : SoundVolume) *
           (bus == buses_.end() ? 1 : bus->second.Volume);
}

void Audio::Stop(std::string_view sound) {
    std::erase_if(waiting_, [&](const Waiting& each) { return each.Sound == sound; });
    for (auto& playing : voices_)
        if (playing && !playing->IsMusic && playing->Name == sound) playing->Fade = withoutClick;
}

void Audio::Mute(std::string_view sound, bool isMuted) {
    if (isMuted) muted_.emplace(sound);
    else if (const auto known = muted_.find(sound); known != muted_.end()) muted_.erase(known);
}

bool Audio::IsPlaying(std::string_view sound) const {
    return std::ranges::any_of(voices_, [&](const auto& playing) {
        return playing && playing->Name == sound && playing->Fade >= 0;
    });
}

void Audio::FadeBus(std::string_view name, float volume, float seconds) {
    Bus& bus = buses_[std::string(name)];
    bus.Target = volume;
    if (seconds <= 0) bus.Volume = volume;
    else bus.Speed = std::abs(volume - bus.Volume) / seconds;
}

void Audio::Step() {
    const float seconds = GameClock().RealDelta;
    StepBuses(seconds);
    ReceiveOutput();
    if (output_) {
        if (!Listener)
            if (const auto cameras = Engine::Get().FindByTag("MainCamera"); !cameras.empty())
                Listener = cameras[0];
        if (Listener) output_->SetListener(Listener->World());
    }
    for (int i = 0; i < AudioOutput::Voices; ++i)
        if (voices_[i]) StepVoice(i, seconds);
    StepMusic();
    PlayDelayed();
}

void Audio::StepBuses(float seconds) {
    for (auto& [name, bus] : buses_) {
        const float change = bus.Speed * seconds, rest = bus.Target - bus.Volume;
        bus.Volume = std::abs(rest) <= change ? bus.Target : bus.Volume + std::copysign(change, rest);
    }
}

void Audio::StepVoice(int voice, float seconds) {
    Playing& playing = *voices_[voice];
    const bool isInTheMaking = HasOutput() && !playing.IsHeard;
    // A new voice doesn't fade in its first step: `seconds` passed before it began.
    const bool isNew = playing.Began == GameClock().RealNow;
    if (!isNew && (playing.Fade < 0 || !isInTheMaking))
        playing.Level = std::min(playing.Level + playing.Fade * seconds, 1.f);
    const bool isLeft = playing.IsLoop() && !(playing.At && playing.At->IsActive());
    // The music of a film is a loop that would break off in the middle of a note.
    constexpr float ending = 0.8f;  // seconds; most films end shortly before their music
    const double position = playing.How.From + GameClock().RealNow - playing.Began;
    const bool isEnding = playing.How.Times > 0 && position >= playing.Length - ending;
    if ((isLeft || isEnding) && playing.IsHeard) playing.Fade = std::min(playing.Fade, halfASecond);
    // What was muted when its object disappeared stays silent: the next scene may open its bus.
    const bool staysSilent =
        (isLeft || (playing.How.Place && !playing.At)) && playing.How.Gain <= 0 && playing.Level > 0;
    // A voice clicks if it is stopped before the output has followed its gain to 0.
    const float delay = playing.IsHeard ? 0.05f : 0;  // seconds
    const bool hasFaded = playing.Fade < 0 && playing.Level <= playing.Fade * delay;
    if ((isLeft && !playing.IsHeard) || staysSilent || hasFaded) return StopVoice(voice);
    if (!playing.How.Loops && GameClock().RealNow >= playing.Began + playing.Length) {
        // Music that was paused while the game had no focus would otherwise play on under the next piece.
        if (playing.IsMusic) return StopVoice(voice);
        voices_[voice].reset();  // without stopping the output, so that the echo can end
        freeSince_[voice] = GameClock().RealNow;
        return;
    }
    if (playing.At && playing.How.Place) playing.How.Place = playing.At->World().Position;
    Refresh(playing, voice);
}

void Audio::PlayDelayed() {
    const double now = GameClock().Now;
    std::vector<Waiting> due;
    for (Waiting& each : waiting_)
        if (each.Time <= now) due.push_back(std::move(each));
    std::erase_if(waiting_, [&](const Waiting& each) { return each.Time <= now; });
    for (const Waiting& each : due)
        if (!each.IsPlaced || each.Settings.At) Play(each.Sound, each.Settings);
}

void Audio::PrepareMusicOf(std::string_view sound) {
    const auto found = library_->Sounds.find(sound);
    if (found == library_->Sounds.end() || found->second.Music.empty()) return;
    prepared_ = found->second.Music;
    RequestMusic(prepared_);
}

bool Audio::IsPreparing() {
    if (output_ && !prepared_.empty() && TryLoadSamples(prepared_)) prepared_.clear();
    return output_ && MusicVolume > 0 && !prepared_.empty();
}

void Audio::PreparePlaylist(std::string_view playlist) {
    const auto found = library_->Playlists.find(playlist);
    if (found == library_->Playlists.end()) return LogMissing(playlist);
    const auto& [name, clips] = *found;
    if (clips.empty()) return;
    // Of greetings, which play once, only the next one: the music that follows must not wait for the others.
    const std::string& next = clips[nextClips_[name] % clips.size()];
    if (library_->Music.at(next).Once) return RequestMusic(next);
    for (const std::string& clip : clips) RequestMusic(clip);
}

void Audio::PlayPlaylist(int channel, std::string_view playlist) {
    if (!library_->Playlists.contains(playlist)) LogMissing(playlist);
    channels_.at(channel).Playlist = playlist;
    PlayNextClip(channel);
}

void Audio::PlayNextClip(int channel) {
    const auto found = library_->Playlists.find(channels_.at(channel).Playlist);
    if (found == library_->Playlists.end() || found->second.empty()) return;
    const auto& [playlist, clips] = *found;
    const std::string& clip = clips[nextClips_[playlist]++ % clips.size()];
    StartClip(channel, clip, clips.size() == 1);  // a single clip loops without a gap
}

void Audio::PlayClip(int channel, std::string_view clip) {
    const int voice = channels_.at(channel).Voice;
    const bool isPlaying = channels_[channel].Clip == clip && voice >= 0 && voices_[voice];
    if (!isPlaying || !voices_[voice]->How.Loops) StartClip(channel, std::string(clip), true);
}

void Audio::StartClip(int channel, const std::string& clip, bool loops) {
    StopMusic(channel);
    const auto found = library_->Music.find(clip);
    if (found == library_->Music.end()) return LogMissing(clip);
    const int voice = FreeVoice();
    if (voice < 0) return;
    channels_[channel].Clip = clip;
    channels_[channel].Voice = voice;
    const MusicRecipe& music = found->second;
    AudioOutput::Voice how{.Loops = loops && !music.Once};
    // Starts before the phrase, so that the fade-in ends with its first beat
    if (how.Loops) how.From = std::fmod(phrases_[clip] + music.Length() + 1 / withoutClick, music.Length());
    StartVoice(voice, {.Name = clip,
                       .Samples = clip,
                       .How = how,
                       .IsMusic = true,
                       .Volume = music.Volume,
                       .Length = music.Length()});
}

void Audio::StopMusic(int channel) {
    Channel& music = channels_.at(channel);
    music.Clip.clear();
    const int voice = std::exchange(music.Voice, -1);
    if (voice < 0 || !voices_[voice]) return;
    Playing& playing = *voices_[voice];
    const auto heard = static_cast<float>(GameClock().RealNow - playing.Began);
    if (heard == 0) return StopVoice(voice);
    playing.Fade = halfASecond;
    if (playing.IsHeard)
        phrases_[playing.Name] = library_->Music.at(playing.Name).StartOfPhrase(playing.How.From + heard);
}

void Audio::StepMusic() {
    for (int i = 0; i < static_cast<int>(channels_.size()); ++i)
        if (channels_[i].Voice >= 0 && !voices_[channels_[i].Voice]) {
            channels_[i].Voice = -1;
            if (library_->Music.at(std::exchange(channels_[i].Clip, {})).Once) continue;
            PlayNextClip(i);
        }
}

}  // namespace kestrova
