#pragma once

#include <sqlite3.h>

#include <map>

namespace kestrova::local_server {

/// While it lives, SQLite keeps its files on a disk that fails when a test wants it. Waiting for a lock takes no time.
class FaultyDisk {
public:
    FaultyDisk() : system_(*sqlite3_vfs_find(nullptr)) {
        open_ = system_.xOpen;
        system_.zName = "faulty";
        system_.xOpen = Open;
        system_.xSleep = [](sqlite3_vfs*, int microseconds) { return microseconds; };
        sqlite3_vfs_register(&system_, 1);
    }
    FaultyDisk(const FaultyDisk&) = delete;
    FaultyDisk& operator=(const FaultyDisk&) = delete;
    ~FaultyDisk() {
        sqlite3_vfs_unregister(&system_);
        UnreadableTimes = 0;
        FirstUnreadable = 1;
        IsFull = false;
    }

    inline static int UnreadableTimes = 0;  // how many reads fail
    inline static int FirstUnreadable = 1;  // reads before this byte of the file never fail
    inline static bool IsFull = false;

private:
    static int Open(sqlite3_vfs* system, const char* name, sqlite3_file* file, int flags, int* given) {
        const int result = open_(system, name, file, flags, given);
        if (result != SQLITE_OK || !file->pMethods) return result;
        read_ = file->pMethods->xRead;  // the same for all kinds of files
        write_ = file->pMethods->xWrite;
        if (file->pMethods->xShmMap) map_ = file->pMethods->xShmMap;
        sqlite3_io_methods& methods = methods_.try_emplace(file->pMethods, *file->pMethods).first->second;
        methods.xRead = Read;
        methods.xWrite = Write;
        if (methods.xShmMap) methods.xShmMap = Map;
        file->pMethods = &methods;
        return result;
    }
    static int Read(sqlite3_file* file, void* bytes, int count, sqlite3_int64 place) {
        if (place >= FirstUnreadable && UnreadableTimes > 0) {
            --UnreadableTimes;
            return SQLITE_IOERR_READ;
        }
        return read_(file, bytes, count, place);
    }
    static int Write(sqlite3_file* file, const void* bytes, int count, sqlite3_int64 place) {
        return IsFull ? SQLITE_FULL : write_(file, bytes, count, place);
    }
    static int Map(sqlite3_file* file, int page, int size, int isExtended, void volatile** memory) {
        return IsFull ? SQLITE_IOERR_SHMSIZE : map_(file, page, size, isExtended, memory);
    }

    inline static int (*open_)(sqlite3_vfs*, const char*, sqlite3_file*, int, int*) = nullptr;
    inline static int (*read_)(sqlite3_file*, void*, int, sqlite3_int64) = nullptr;
    inline static int (*write_)(sqlite3_file*, const void*, int, sqlite3_int64) = nullptr;
    inline static int (*map_)(sqlite3_file*, int, int, int, void volatile**) = nullptr;
    inline static std::map<const sqlite3_io_methods*, sqlite3_io_methods> methods_;  // each kind's own
    sqlite3_vfs system_;
};

}  // namespace kestrova::local_server
