#pragma once

#include "configuration/authored_file.h"
#include "foundation/engine_log.h"
#include "foundation/errors.h"
#include "foundation/event.h"
#include "foundation/format.h"
#include "foundation/json/json.h"
#include "foundation/json/register_record.h"

namespace kestrova::configuration {

/// What stands in the file: the value, and which version of the game wrote it.
template <class SourceType>
struct SourceContainer {
    GENERIC_RECORD(SourceContainer)
    FIELD(std::string, AppVersion)
    FIELD(std::optional<SourceType>, Source)
};

/// Whether a value counts only once it outlives the machine's end, too, or the next login would bring it again anyway.
enum class Disk { IsAwaited, Follows };

/// One file in the game's data folder. All storages are alike but for their values.
class StorageFile {
public:
    StorageFile(std::string storage, std::string file)
        : storage_(std::move(storage)), file_(std::move(file)) {}

    /// Hands the file's text to `read`. Whatever is wrong with it is said in the log, and the file counts as missing.
    bool Load(const std::function<void(const std::string& text)>& read) const;
    /// The same for the copy that comes with the game; without one: FileNotFoundError.
    bool LoadEmbedded(const std::function<void(const std::string& name)>& read) const;
    /// InvalidOperationError when the text cannot be made or written; then the old file is still there.
    void Store(const std::function<std::string()>& makeText, Disk disk) const;
    void Say(std::string_view what, const std::string& version) const;

private:
    std::string storage_, file_;
};

/// A value from the server that survives the end of the game: stored, or in place of that the copy that comes with it.
template <class SourceType>
class ConfigurationStorageSimple {
public:
    ConfigurationStorageSimple(const ConfigurationStorageSimple&) = delete;
    ConfigurationStorageSimple& operator=(const ConfigurationStorageSimple&) = delete;
    virtual ~ConfigurationStorageSimple() = default;

    Event<> DataChanged;  // at each SetAsReadyToUse

    bool IsReadyToUse() const { return isReadyToUse_; }
    const SourceType* Source() const {
        return container_ && container_->Source ? &*container_->Source : nullptr;
    }

    void LoadConfiguration();
    void UseEmbeddedConfiguration();
    void StoreConfiguration(SourceType data);
    /// The same, but a full disk keeps nobody out: then the value is used until the game ends.
    void TakeConfiguration(SourceType data, Disk disk = Disk::Follows);
    void SetAsReadyToUse();

protected:
    ConfigurationStorageSimple(std::string storage, std::string file)
        : file_(std::move(storage), std::move(file)) {}

    virtual SourceType ReadEmbedded(const std::string& name) { return ReadAuthored<SourceType>(name); }
    /// What the game could not work with is an error here. It is neither used nor stored, where it would fail for ever.
    virtual void Check(const SourceType&) const {}
    virtual void Prepare() {}                           // before it is ready
    virtual std::string Version() const { return {}; }  // for the log
    bool IsInitialized() const { return isInitialized_; }
    bool IsValidAppVersion() const { return container_ && container_->AppVersion == AppVersion(); }

private:
    static std::string AppVersion();
    void Keep(SourceType data, Disk disk);

    StorageFile file_;
    bool isInitialized_ = false;
    bool isReadyToUse_ = false;
    std::optional<SourceContainer<SourceType>> container_;
};

std::string CurrentAppVersion();

template <class SourceType>
std::string ConfigurationStorageSimple<SourceType>::AppVersion() {
    return CurrentAppVersion();
}

template <class SourceType>
void ConfigurationStorageSimple<SourceType>::LoadConfiguration() {
    isInitialized_ = true;
    container_.reset();
    const bool isLoaded = file_.Load([&](const std::string& text) {
        auto container = FromJson<SourceContainer<SourceType>>(text);
        if (container.Source) Check(*container.Source);
        container_ = std::move(container);
    });
    if (isLoaded) file_.Say("was loaded successfully.", Version());
}

template <class SourceType>
void ConfigurationStorageSimple<SourceType>::UseEmbeddedConfiguration() {
    isInitialized_ = true;
    std::optional<SourceType> embedded;
    if (!file_.LoadEmbedded([&](const std::string& name) { embedded = ReadEmbedded(name); })) return;
    TakeConfiguration(std::move(*embedded));
    file_.Say("was loaded successfully.", Version());
}

template <class SourceType>
void ConfigurationStorageSimple<SourceType>::StoreConfiguration(SourceType data) {
    if constexpr (std::is_base_of_v<RecordRef, SourceType>)
        if (!data) throw ArgumentNullError("Argument 'data' can't be null.", "data");
    Check(data);
    Keep(std::move(data), Disk::IsAwaited);
}

template <class SourceType>
void ConfigurationStorageSimple<SourceType>::Keep(SourceType data, Disk disk) {
    isInitialized_ = true;
    container_ = SourceContainer<SourceType>{AppVersion(), std::move(data)};
    file_.Store([&] { return ToJson(*container_) + "\n"; }, disk);
    SetAsReadyToUse();
}

template <class SourceType>
void ConfigurationStorageSimple<SourceType>::TakeConfiguration(SourceType data, Disk disk) {
    Check(data);
    if (!RunGuarded([&] { Keep(std::move(data), disk); }, [] { return "TakeConfiguration"; }))
        SetAsReadyToUse();
}

template <class SourceType>
void ConfigurationStorageSimple<SourceType>::SetAsReadyToUse() {
    Prepare();
    isReadyToUse_ = true;
    DataChanged.Raise();
    const std::string version = Version();
    file_.Say("is set as ready to use.", version.empty() ? version : version + ".");
}

/// A storage whose value has a version, which the server is told at login: it then sends what is missing or old. What
/// another version of the game has stored counts as missing.
template <class SourceType, class EntityType, class VersionType>
class ConfigurationStorage : public ConfigurationStorageSimple<SourceType> {
public:
    bool IsValidSourceLoaded() const { return this->Source() && this->IsValidAppVersion(); }
    /// What the game works with. Before it is ready: InvalidOperationError.
    const EntityType& Entity() const {
        if (!this->IsReadyToUse())
            throw InvalidOperationError(
                "Data is not up to date. Using entity before login or registration is not permitted.");
        return entity_;
    }
    VersionType ConfigVersion() const {
        if (!this->IsInitialized()) throw InvalidOperationError("Data is not initialized.");
        return IsValidSourceLoaded() ? GetSourceVersion(*this->Source()) : invalidConfigVersion_;
    }
    /// At the start of the game.
    void UseStoredOrEmbedded() {
        this->LoadConfiguration();
        if (IsValidSourceLoaded()) this->SetAsReadyToUse();
        else this->UseEmbeddedConfiguration();
    }

protected:
    ConfigurationStorage(std::string storage, std::string file, VersionType invalidConfigVersion)
        : ConfigurationStorageSimple<SourceType>(std::move(storage), std::move(file)),
          invalidConfigVersion_(std::move(invalidConfigVersion)) {}

    virtual EntityType InitializeEntity(const SourceType* source) = 0;  // null: there is none
    virtual VersionType GetSourceVersion(const SourceType& source) const = 0;

private:
    void Prepare() override { entity_ = InitializeEntity(this->Source()); }
    std::string Version() const override { return Format("{0}", ConfigVersion()); }

    VersionType invalidConfigVersion_;
    EntityType entity_{};
};

}  // namespace kestrova::configuration
