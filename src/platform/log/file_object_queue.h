#pragma once

#include "foundation/json/json.h"
#include "platform/files.h"

#include <deque>

namespace kestrova::platform {

/// A FIFO queue stored in a file, so that it survives a crash. If the file can't be used, it is kept in memory only.
template <class T>
class FileObjectQueue {
public:
    FileObjectQueue(const Files& files, std::string fileName)
        : files_(files), fileName_(std::move(fileName)) {
        Load();
    }

    std::size_t Count() const { return queue_.size(); }
    const T* Last() const { return queue_.empty() ? nullptr : &queue_.back(); }
    void Enqueue(T item) { queue_.push_back(std::move(item)); }
    T Dequeue() {
        if (queue_.empty()) throw InvalidOperationError("Queue empty.");
        T first = std::move(queue_.front());
        queue_.pop_front();
        return first;
    }
    /// Writes the whole queue. Slow, so don't call it for every change.
    void Save() {
        if (!canAccessFile_) return;
        try {
            files_.WriteWithoutSync(fileName_, ToJson(std::vector<T>(queue_.begin(), queue_.end())));
        } catch (const InputOutputError&) { canAccessFile_ = false; }
    }

private:
    void Load() {
        try {
            const std::optional<std::string> text = files_.Read(fileName_);
            if (!text) return Save();
            const auto items = FromJson<std::vector<T>>(*text);
            queue_.assign(items.begin(), items.end());
        } catch (const InputOutputError&) { canAccessFile_ = false; } catch (const SerializationError&) {
            // The JSON reader has logged the error. The next Save replaces the damaged file.
        }
    }

    const Files& files_;
    std::string fileName_;
    std::deque<T> queue_;
    bool canAccessFile_ = true;
};

}  // namespace kestrova::platform
