#include "configuration/configuration_storage.h"

#include "configuration/app_configuration.h"
#include "foundation/logger.h"

namespace kestrova::configuration {

namespace {

void Log(const std::string& message) { Logger::Log(message, DebugGroup::CONFIGURATION); }

std::string StoragePath(const std::string& file) { return (Platform::Get().Files->Folder() / file).string(); }

}  // namespace

bool StorageFile::Load(const std::function<void(const std::string&)>& read) const {
    Log("Try to load data file from the path: " + StoragePath(file_));
    try {
        if (const std::optional<std::string> text = Platform::Get().Files->Read(file_)) {
            read(*text);
            return true;
        }
        Log("No stored configuration file found in path: " + StoragePath(file_));
    } catch (const Error& error) {
        Logger::LogWarning(Format("Couldn't deserialize stored configuration file: {0}", error.what()),
                           DebugGroup::CONFIGURATION);
    }
    return false;
}

bool StorageFile::LoadEmbedded(const std::function<void(const std::string&)>& read) const {
    Log("Try to load data file from the resources: Configuration/" + file_);
    try {
        read(file_);
        return true;
    } catch (const FileNotFoundError&) { throw; } catch (const Error& error) {
        Logger::LogWarning(
            Format("Couldn't deserialize configuration file stored in the resources: {0}", error.what()),
            DebugGroup::CONFIGURATION);
        return false;
    }
}

void StorageFile::Store(const std::function<std::string()>& makeText, DiskWrite disk) const {
    Log("Save configuration file to the path: " + StoragePath(file_));
    try {
        const platform::Files& files = *Platform::Get().Files;
        if (disk == DiskWrite::IsAwaited) files.Write(file_, makeText());
        else files.WriteWithoutSync(file_, makeText());
    } catch (const InputOutputError& error) {
        throw InvalidOperationError(
            Format("An error has occurred while storing configuration. Error Message: {0}", error.what()));
    } catch (const SerializationError& error) {
        throw InvalidOperationError(Format(
            "An error has occurred while serializing configuration. Error Message: {0}", error.what()));
    }
}

void StorageFile::LogState(std::string_view what, const std::string& version) const {
    Log(storage_ + " " + std::string(what) + (version.empty() ? "" : " Version: " + version));
}

std::string CurrentAppVersion() { return AppConfiguration::Get().Version; }

}  // namespace kestrova::configuration
