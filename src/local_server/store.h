#pragma once

#include "foundation/date_time.h"
#include "foundation/errors.h"

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

struct sqlite3;

namespace kestrova::local_server {

/// Thrown if the disk is full, or if the database file cannot be read or written at the moment.
struct StorageError : InputOutputError {
    using InputOutputError::InputOutputError;
};

/// Thrown if another program has locked the database file for seconds. The same request can succeed later.
struct LockedStore : InputOutputError {
    using InputOutputError::InputOutputError;
};

/// Players, their sessions, receipts and battles, in an SQLite file or in memory.
class Store {
public:
    /// Opens the database file, or a database in memory if the path is empty. A damaged file is renamed and replaced by
    /// an empty database. With `keepsDamaged` it stays as it is, and this throws InputOutputError. If the disk fails to
    /// read the file, this throws UnreadableFile, and the file stays as it is, too.
    explicit Store(const std::filesystem::path& file, bool keepsDamaged = false);
    ~Store();
    Store(const Store&) = delete;
    Store& operator=(const Store&) = delete;

    /// A database transaction. The destructor undoes its changes unless they were committed.
    class Transaction {
    public:
        explicit Transaction(Store& store);
        ~Transaction();
        Transaction(const Transaction&) = delete;
        Transaction& operator=(const Transaction&) = delete;
        void Commit();

    private:
        Store& store_;
        bool isOpen_ = true;
    };

    std::optional<std::string> ReadProfile(const std::string& player);
    void WriteProfile(const std::string& player, const std::string& document);
    /// Long parts of a profile that are stored apart from it, by name. ReadList returns "" for a missing one.
    std::string ReadList(const std::string& player, const std::string& name);
    void WriteList(const std::string& player, const std::string& name, const std::string& document);
    /// An id for a new player. No player had it before, not even one who was deleted, or whom a restored backup lacks.
    std::string MakePlayerId(DateTime now);
    bool IsJson(const std::string& text);
    /// Renames a damaged profile and deletes its accounts and sessions, so that the player can register again.
    void RetireDamagedProfile(const std::string& player);

    /// The player to whom the account belongs. An account is a device or a user of a social network: "Device:…",
    /// "Facebook:…".
    std::optional<std::string> FindPlayer(const std::string& account);
    void Link(const std::string& account, const std::string& player);
    int CountAccounts(const std::string& player);

    /// Starts a session for one day and returns its token, which begins with the version of the game's rules. The
    /// database stores only the token's hash.
    std::string OpenSession(const std::string& player, const std::string& rules, DateTime now);
    std::optional<std::string> FindPlayerOfSession(const std::string& token, DateTime now);
    DateTime LastLogin();  // or registration, of any player; not set if there was none

    /// The stored answer to a request with this id. Recent answers are kept, since the client repeats a request if its
    /// answer was lost.
    std::optional<std::string> FindAnswer(const std::string& player, const std::string& request);
    void KeepAnswer(const std::string& player, const std::string& request, const std::string& token,
                    const std::string& content, DateTime now);

    bool MarkReceiptUsed(const std::string& transactionId);  // false: the receipt was used before
    /// Stores a battle for replays. Its id begins with the player's id: "7-120".
    void KeepBattle(const std::string& id, const std::string& document);
    void DeleteOtherBattles(const std::string& player, const std::vector<std::string>& ids);
    std::optional<std::string> ReadBattle(const std::string& id);

private:
    class Statement;

    Store() = default;  // called by the other constructor: if that one throws, the destructor still runs
    void Open(const std::filesystem::path& file);
    void Close();
    bool IsDamaged();
    void SetFileAside(const std::filesystem::path& file);

    sqlite3* database_ = nullptr;
};

}  // namespace kestrova::local_server
