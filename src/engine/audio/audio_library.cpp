#include "engine/audio/audio_library.h"

#include "engine/templates/authored_value.h"
#include "foundation/assets.h"
#include "foundation/engine_log.h"
#include "foundation/json/authored_values.h"
#include "foundation/json/register_record.h"

namespace kestrova {

REGISTER_RECORD(SoundGroup)

namespace {

/// All other numbers are at least 0.
constexpr NumberLimits limits[] = {
    {".Volume", 0, 2}, {".Side", -1, 1},  {".Room", 0, 1},      {".Rough", 0, 1}, {".Uneven", 0, 1},
    {".Pitch", 0.1},   {".Near", 0.1},    {".Decay", 0.0001},   {".Width", 1},    {".Variants", 1},
    {".Voices", 1},    {".Repeats", 1},   {".Step", 1},         {".Tempo", 1},    {".Beats", 1},
    {".Ring", 0.1},    {".Drum", 0, 127}, {".Program", 0, 127},
};

/// Reads the sound file. Each entry is read separately, so that a mistake silences only that entry.
class LibraryReader {
public:
    LibraryReader(const std::string& file, std::string json)
        : source_(std::make_shared<const AuthoredText>(AuthoredText{file, std::move(json)})) {}

    AudioLibrary Read() {
        const AuthoredValue whole{"", source_, source_->Json};
        library_.IsDamaged = !Try([&] { whole.Read([&](JsonReader& reader) { Split(reader); }); });
        if (library_.IsDamaged) return std::move(library_);
        ReadAll(instruments_, library_.Instruments, [](const Instrument&, const AuthoredValue&) {});
        ReadAll(music_, library_.Music,
                [&](MusicRecipe& music, const AuthoredValue& from) { Check(music, from); });
        for (const AuthoredValue& each : sounds_) Try([&] { ReadSound(each, library_.Sounds[each.Name]); });
        for (const AuthoredValue& each : playlists_)
            Try([&] { ReadPlaylist(each, library_.Playlists[each.Name]); });
        return std::move(library_);
    }

private:
    void Split(JsonReader& reader) {
        reader.Object([&](std::string_view section) {
            AuthoredValues* entries = section == "Sounds"        ? &sounds_
                                      : section == "Instruments" ? &instruments_
                                      : section == "Music"       ? &music_
                                      : section == "Playlists"   ? &playlists_
                                                                 : nullptr;
            if (!entries) reader.Fail("There are only Sounds, Instruments, Music and Playlists.");
            reader.Object([&](std::string_view name) {
                const std::string key(name);
                entries->push_back({key, source_, reader.Raw()});
            });
        });
    }

    template <class F>
    static bool Try(F read) {
        try {
            read();
            return true;
        } catch (const std::exception& error) {
            EngineLog::Write(LogKind::Error, error.what());
            return false;
        }
    }

    template <class T>
    static void ReadRecord(const AuthoredValue& from, T& record) {
        from.Read([&](JsonReader& reader) { reader.Record(&record, T::Info()); });
        from.Read([](JsonReader& reader) {
            std::string path;
            ForEachAuthoredValue(reader, path, [&] { CheckNumber(reader, path, limits); });
        });
    }

    /// An entry with a mistake is replaced by an empty one, which is silent.
    template <class T, class F>
    void ReadAll(const AuthoredValues& values, std::map<std::string, T, std::less<>>& entries, F check) {
        for (const AuthoredValue& each : values) {
            T record;
            const bool isFine = Try([&] {
                ReadRecord(each, record);
                check(record, each);
            });
            entries[each.Name] = isFine ? std::move(record) : T();
        }
    }

    void ReadSound(const AuthoredValue& from, SoundGroup& sound) {
        SoundGroup read;
        bool isOfItsOwn = true;
        from.Read([&](JsonReader& reader) {
            isOfItsOwn = false;
            reader.Object([&](std::string_view member) {
                if (member == "Like") TakeOver(read, std::string(reader.Text()), from);
                isOfItsOwn |= member == "Layers" || member == "Drive" || member == "Room" || member == "Loop";
            });
        });
        ReadRecord(from, read);
        if (!read.Music.empty()) {
            const auto music = library_.Music.find(read.Music);
            if (music == library_.Music.end()) from.Fail("There is no music \"" + read.Music + "\".");
            read.Loop = music->second.Length();
        }
        Check(read, from);
        if (isOfItsOwn) read.MadeAs = from.Name;
        sound = std::move(read);
    }

    void TakeOver(SoundGroup& sound, const std::string& like, const AuthoredValue& from) const {
        const auto known = library_.Sounds.find(like);
        if (known == library_.Sounds.end()) from.Fail("There is no sound \"" + like + "\" above.");
        sound = known->second;
    }

    static void Check(const SoundRecipe& sound, const AuthoredValue& from) {
        constexpr float shortest = 0.001f, longest = 60;
        if (!sound.Layers.empty() && (sound.Length() < shortest || sound.Length() > longest))
            from.Fail("A sound lasts up to a minute.");
    }

    void Check(const MusicRecipe& music, const AuthoredValue& from) const {
        if (music.Length() > 600) from.Fail("Music lasts up to ten minutes.");
        for (const MusicTrack& track : music.Tracks)
            if (!library_.Instruments.contains(track.Instrument))
                from.Fail("There is no instrument \"" + track.Instrument + "\".");
    }

    void ReadPlaylist(const AuthoredValue& from, std::vector<std::string>& playlist) const {
        from.Read([&](JsonReader& reader) {
            reader.List([&] {
                const std::string clip(reader.Text());
                if (!library_.Music.contains(clip)) reader.Fail("There is no music \"" + clip + "\".");
                playlist.push_back(clip);
            });
        });
    }

    std::shared_ptr<const AuthoredText> source_;
    AuthoredValues sounds_, instruments_, music_, playlists_;
    AudioLibrary library_;
};

}  // namespace

AudioLibrary ReadAudio(const std::string& file, std::string json) {
    return LibraryReader(file, std::move(json)).Read();
}

AudioLibrary LoadAudio() {
    try {
        const std::filesystem::path file = Assets::File("audio/sounds.json");
        AudioLibrary library = ReadAudio(file.filename().string(), ReadTextFile(file));
        library.File = file;
        return library;
    } catch (const FileNotFoundError& error) {
        EngineLog::Write(LogKind::Error, error.what());
        return {.IsDamaged = true};
    }
}

}  // namespace kestrova
