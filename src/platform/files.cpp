#include "platform/files.h"

#include "foundation/damaged_file.h"
#include "foundation/errors.h"
#include "foundation/read_file.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>

namespace kestrova::platform {

namespace {

[[noreturn]] void Fail(const std::filesystem::path& file, std::string_view deed) {
    const int reason = errno;
    throw InputOutputError(file.string() + " cannot be " + std::string(deed) + ": " + std::strerror(reason) +
                           ".");
}

class OpenFile {
public:
    OpenFile(const std::filesystem::path& path, int flags)
        : path_(path), number_(open(path.c_str(), flags, 0600)) {
        if (number_ < 0) Fail(path_, "written");
    }
    OpenFile(const OpenFile&) = delete;
    OpenFile& operator=(const OpenFile&) = delete;
    ~OpenFile() { close(number_); }

    void Write(std::string_view text) const {
        while (!text.empty()) {
            const ssize_t written = write(number_, text.data(), text.size());
            if (written < 0 && errno == EINTR) continue;
            if (written <= 0) Fail(path_, "written");
            text.remove_prefix(std::size_t(written));
        }
    }
    void Flush() const {
        if (fdatasync(number_) != 0) Fail(path_, "written");
    }

private:
    const std::filesystem::path& path_;
    int number_;
};

}  // namespace

Files::Files(std::filesystem::path folder) : folder_(std::move(folder)) {
    std::error_code error;
    const bool isNew = std::filesystem::create_directories(folder_, error);
    if (error) throw InputOutputError(folder_.string() + " cannot be made: " + error.message() + ".");
    if (isNew) std::filesystem::permissions(folder_, std::filesystem::perms::owner_all);
}

std::optional<std::string> Files::Read(const std::string& name) const { return TryReadFile(folder_ / name); }

void Files::Write(const std::string& name, std::string_view text) const {
    Replace(name, text, Wait::ForDisk);
}
void Files::WriteWithoutSync(const std::string& name, std::string_view text) const {
    Replace(name, text, Wait::Never);
}

void Files::Replace(const std::string& name, std::string_view text, Wait wait) const {
    const std::filesystem::path path = folder_ / name, fresh = path.string() + ".new";
    try {
        const OpenFile file(fresh, O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC);
        file.Write(text);
        // Otherwise the file could be renamed on the disk before its text is written
        if (wait == Wait::ForDisk) file.Flush();
    } catch (...) {
        unlink(fresh.c_str());
        throw;
    }
    if (std::rename(fresh.c_str(), path.c_str()) != 0) Fail(path, "replaced");
}

void Files::Append(const std::string& name, std::string_view text) const {
    const std::filesystem::path path = folder_ / name;
    OpenFile(path, O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC).Write(text);
}

void Files::Delete(const std::string& name) const {
    const std::filesystem::path path = folder_ / name;
    if (unlink(path.c_str()) != 0 && errno != ENOENT) Fail(path, "deleted");
}

void Files::RenameDamaged(const std::string& name) const { kestrova::RenameDamagedFile(folder_ / name); }

std::shared_ptr<const void> Files::Lock() const {
    const int folder = open(folder_.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    flock(folder, LOCK_EX);  // without effect on file systems that can't lock
    return {nullptr, [folder](const void*) { close(folder); }};
}

}  // namespace kestrova::platform
