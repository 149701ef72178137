#pragma once

#include "foundation/date_time.h"
#include "foundation/errors.h"

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

struct sqlite3;

namespace kestrova::local_server {

/// The disk is full, or the file cannot be read or written just now.
struct StorageError : InputOutputError {
    using InputOutputError::InputOutputError;
};

/// Players, their sessions, receipts and battles, in an SQLite file or in memory.
class Store {
public:
    /// Empty: in memory. A damaged file is set aside, and everything begins anew. One that the disk cannot read stays as it
    /// is: UnreadableFile.
    explicit Store(const std::filesystem::path& file);
    ~Store();
    Store(const Store&) = delete;
    Store& operator=(const Store&) = delete;

    /// What is not committed has never happened.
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
    /// What belongs to a profile, but stands apart. None: empty.
    std::string ReadList(const std::string& player, const std::string& name);
    void WriteList(const std::string& player, const std::string& name, const std::string& document);
    int CountProfiles();
    /// A profile that nobody can read stays here, but belongs to nobody any more: its player may begin anew.
    void SetProfileAside(const std::string& player);

    /// Accounts are devices and those of social networks: "Device:…", "Facebook:…". Each belongs to one player.
    std::optional<std::string> FindPlayer(const std::string& account);
    void Link(const std::string& account, const std::string& player);
    int CountAccounts(const std::string& player);

    /// The token of a new session. Only its hash is kept, for a day.
    std::string OpenSession(const std::string& player, DateTime now);
    std::optional<std::string> FindSession(const std::string& token, DateTime now);

    /// What a player was told, by the request's id, for a day, and last. He may not have heard it and ask again.
    std::optional<std::string> FindAnswer(const std::string& player, const std::string& request);
    void KeepAnswer(const std::string& player, const std::string& request, const std::string& token,
                    const std::string& content, DateTime now);

    bool TakeReceipt(const std::string& transactionId);  // false: it was taken before
    /// Ids begin with the player's: "7-120".
    void KeepBattle(const std::string& id, const std::string& document);
    void ForgetOtherBattles(const std::string& player, const std::vector<std::string>& ids);
    std::optional<std::string> ReadBattle(const std::string& id);

private:
    class Statement;

    Store() = default;  // the destructor also runs if a constructor that begins with this one fails
    void Open(const std::filesystem::path& file);
    void Close();
    bool IsDamaged();
    void SetFileAside(const std::filesystem::path& file);

    sqlite3* database_ = nullptr;
};

}  // namespace kestrova::local_server
