#pragma once

#include "foundation/json/json.h"
#include "platform/files.h"

#include <deque>

namespace kestrova::platform {

/// First in, first out, and still there after a crash. Where the file cannot be used, it lives in memory only.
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
    /// Writes the whole queue, so not at every change.
    void Save() {
        if (!canAccessFile_) return;
        try {
            files_.WriteSoon(fileName_, ToJson(std::vector<T>(queue_.begin(), queue_.end())));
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
            // Said by the reader; the next save replaces the file.
        }
    }

    const Files& files_;
    std::string fileName_;
    std::deque<T> queue_;
    bool canAccessFile_ = true;
};

}  // namespace kestrova::platform
