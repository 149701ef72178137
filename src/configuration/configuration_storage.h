#pragma once

#include "configuration/authored_file.h"
#include "foundation/engine_log.h"
#include "foundation/errors.h"
#include "foundation/event.h"
#include "foundation/format.h"
#include "foundation/json/json.h"
#include "foundation/json/register_record.h"

namespace kestrova::configuration {

/// The content of a storage's file: the value and the version of the game that has written it.
template <class SourceType>
struct SourceContainer {
    GENERIC_RECORD(SourceContainer)
    FIELD(std::string, AppVersion)
    FIELD(std::optional<SourceType>, Source)
};

/// Whether storing a value waits until it is safe on the disk. IsAwaited: it waits. Follows: it does not wait. Use this
/// for values that the server would send again at the next login if they were lost.
enum class DiskWrite { IsAwaited, Follows };

/// The file of a storage in the game's data folder. Used by ConfigurationStorageSimple.
class StorageFile {
public:
    StorageFile(std::string storage, std::string file)
        : storage_(std::move(storage)), file_(std::move(file)) {}

    /// Passes the file's text to `read`. If the file is missing or `read` throws, logs that and returns false.
    bool Load(const std::function<void(const std::string& text)>& read) const;
    /// Calls `read` with the name of the default file in assets/configuration/. Throws FileNotFoundError if there is no
    /// such file. Logs other errors and returns false.
    bool LoadEmbedded(const std::function<void(const std::string& name)>& read) const;
    /// Replaces the file. Throws InvalidOperationError if the text can't be created or written. The old file is then
    /// kept.
    void Store(const std::function<std::string()>& makeText, DiskWrite disk) const;
    void LogState(std::string_view what, const std::string& version) const;

private:
    std::string storage_, file_;
};

/// Stores a value from the server in a file, so that it is available at the next start. As long as there is no stored
/// value, a default from assets/configuration/ can be used.
template <class SourceType>
class ConfigurationStorageSimple {
public:
    ConfigurationStorageSimple(const ConfigurationStorageSimple&) = delete;
    ConfigurationStorageSimple& operator=(const ConfigurationStorageSimple&) = delete;
    virtual ~ConfigurationStorageSimple() = default;

    Event<> DataChanged;  // raised by SetAsReadyToUse

    bool IsReadyToUse() const { return isReadyToUse_; }
    const SourceType* Source() const {
        return container_ && container_->Source ? &*container_->Source : nullptr;
    }

    void LoadConfiguration();
    void UseEmbeddedConfiguration();
    void StoreConfiguration(SourceType data);
    /// Like StoreConfiguration, but if the value can't be stored, for example on a full disk, it is used nevertheless.
    void TakeConfiguration(SourceType data, DiskWrite disk = DiskWrite::Follows);
    void SetAsReadyToUse();

protected:
    ConfigurationStorageSimple(std::string storage, std::string file)
        : file_(std::move(storage), std::move(file)) {}

    virtual SourceType ReadEmbedded(const std::string& name) { return ReadAuthored<SourceType>(name); }
    /// Throws an error if the game can't use the value. Such a value is neither used nor stored, because otherwise each
    /// start of the game would fail.
    virtual void Check(const SourceType&) const {}
    virtual void Prepare() {}                           // called before IsReadyToUse becomes true
    virtual std::string Version() const { return {}; }  // for the log
    bool IsInitialized() const { return isInitialized_; }
    bool IsValidAppVersion() const { return container_ && container_->AppVersion == AppVersion(); }

private:
    static std::string AppVersion();
    void Keep(SourceType data, DiskWrite disk);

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
    if (isLoaded) file_.LogState("was loaded successfully.", Version());
}

template <class SourceType>
void ConfigurationStorageSimple<SourceType>::UseEmbeddedConfiguration() {
    isInitialized_ = true;
    std::optional<SourceType> embedded;
    if (!file_.LoadEmbedded([&](const std::string& name) { embedded = ReadEmbedded(name); })) return;
    TakeConfiguration(std::move(*embedded));
    file_.LogState("was loaded successfully.", Version());
}

template <class SourceType>
void ConfigurationStorageSimple<SourceType>::StoreConfiguration(SourceType data) {
    if constexpr (std::is_base_of_v<RecordRef, SourceType>)
        if (!data) throw ArgumentNullError("Argument 'data' can't be null.", "data");
    Check(data);
    Keep(std::move(data), DiskWrite::IsAwaited);
}

template <class SourceType>
void ConfigurationStorageSimple<SourceType>::Keep(SourceType data, DiskWrite disk) {
    isInitialized_ = true;
    container_ = SourceContainer<SourceType>{AppVersion(), std::move(data)};
    file_.Store([&] { return ToJson(*container_) + "\n"; }, disk);
    SetAsReadyToUse();
}

template <class SourceType>
void ConfigurationStorageSimple<SourceType>::TakeConfiguration(SourceType data, DiskWrite disk) {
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
    file_.LogState("is set as ready to use.", version.empty() ? version : version + ".");
}

/// A storage whose value has a version. The login request contains this version, and the server only sends the value if
/// it has another version. A file written by another version of the game is ignored.
template <class SourceType, class EntityType, class VersionType>
class ConfigurationStorage : public ConfigurationStorageSimple<SourceType> {
public:
    bool IsValidSourceLoaded() const { return this->Source() && this->IsValidAppVersion(); }
    /// The value that InitializeEntity has created. Throws InvalidOperationError before SetAsReadyToUse.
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
    /// Called at the start of the game. Loads the stored value, or else the default.
    void UseStoredOrEmbedded() {
        this->LoadConfiguration();
        if (IsValidSourceLoaded()) this->SetAsReadyToUse();
        else this->UseEmbeddedConfiguration();
    }

protected:
    ConfigurationStorage(std::string storage, std::string file, VersionType invalidConfigVersion)
        : ConfigurationStorageSimple<SourceType>(std::move(storage), std::move(file)),
          invalidConfigVersion_(std::move(invalidConfigVersion)) {}

    /// Converts the stored value to the entity and returns it. `source` is null if no value was loaded.
    virtual EntityType InitializeEntity(const SourceType* source) = 0;
    virtual VersionType GetSourceVersion(const SourceType& source) const = 0;

private:
    void Prepare() override { entity_ = InitializeEntity(this->Source()); }
    std::string Version() const override { return Format("{0}", ConfigVersion()); }

    VersionType invalidConfigVersion_;
    EntityType entity_{};
};

}  // namespace kestrova::configuration
