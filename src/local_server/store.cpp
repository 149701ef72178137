#include "local_server/store.h"

#include "foundation/damaged_file.h"
#include "foundation/errors.h"
#include "foundation/format.h"
#include "foundation/json/json.h"
#include "foundation/read_file.h"
#include "foundation/utf8.h"

#include <openssl/evp.h>
#include <openssl/rand.h>
#include <fcntl.h>
#include <sqlite3.h>
#include <sys/stat.h>
#include <unistd.h>

#include <array>
#include <cstdio>

namespace kestrova::local_server {

namespace {

constexpr TimeSpan sessionLength = TimeSpan::Days(1);
constexpr int lockTimeout = 5'000;  // ms to wait for a lock: a second game may use the same file
// synchronous = FULL: changes are on the disk before the client gets its answer. An app store would not deliver a lost
// purchase again.
constexpr const char* tables = R"(
    PRAGMA journal_mode = WAL;
    PRAGMA synchronous = FULL;
    CREATE TABLE IF NOT EXISTS profiles(player TEXT PRIMARY KEY, document TEXT NOT NULL);
    CREATE TABLE IF NOT EXISTS lists(player TEXT, name TEXT, document TEXT NOT NULL, PRIMARY KEY(player, name));
    CREATE TABLE IF NOT EXISTS accounts(account TEXT PRIMARY KEY, player TEXT NOT NULL);
    CREATE TABLE IF NOT EXISTS sessions(token TEXT PRIMARY KEY, player TEXT NOT NULL, opened INTEGER NOT NULL);
    CREATE INDEX IF NOT EXISTS oldest_sessions ON sessions(opened);  -- each login deletes them
    DROP TABLE IF EXISTS answers;  -- of older servers
    CREATE TABLE IF NOT EXISTS replies(player TEXT, request TEXT, session TEXT NOT NULL, given INTEGER NOT NULL,
                                       content TEXT NOT NULL, PRIMARY KEY(player, request));
    CREATE TABLE IF NOT EXISTS receipts(transaction_id TEXT PRIMARY KEY);
    CREATE TABLE IF NOT EXISTS battles(id TEXT PRIMARY KEY, document TEXT NOT NULL);
)";

std::string ToHex(const unsigned char* bytes, std::size_t count) {
    std::string text;
    for (std::size_t i = 0; i < count; ++i) text += fmt::format("{:02x}", bytes[i]);
    return text;
}

std::string HashOf(const std::string& token) {
    std::array<unsigned char, EVP_MAX_MD_SIZE> hash{};
    unsigned int length = 0;
    EVP_Digest(token.data(), token.size(), hash.data(), &length, EVP_sha256(), nullptr);
    return ToHex(hash.data(), length);
}

std::string NameOf(sqlite3* database) {
    const char* const file = sqlite3_db_filename(database, "main");
    return file ? file : "";
}

[[noreturn]] void Fail(sqlite3* database) {
    const std::string problem =
        Format("The store {0} refuses: {1}", NameOf(database), sqlite3_errmsg(database));
    switch (sqlite3_errcode(database) & 0xff) {  // the primary error code
        case SQLITE_FULL:
        case SQLITE_IOERR:
        case SQLITE_READONLY:
        case SQLITE_CANTOPEN: throw StorageError(problem);
        case SQLITE_BUSY: throw LockedStore(problem);
        default: throw InputOutputError(problem);
    }
}

void Execute(sqlite3* database, const char* sql) {
    if (sqlite3_exec(database, sql, nullptr, nullptr, nullptr) != SQLITE_OK) Fail(database);
}

/// Creates the file so that only its owner can read it. SQLite would let all users of this machine read it. SQLite's
/// additional files get the same permissions.
void MakePrivate(const std::filesystem::path& file) {
    const int number = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (number < 0) return;  // sqlite3_open reports the reason
    fchmod(number, 0600);
    close(number);
}

[[noreturn]] void ThrowUnreadable(const std::string& name) {
    throw UnreadableFile(name + " cannot be read. It stays as it is.");
}

[[noreturn]] void ThrowDamaged(const std::string& name) {
    throw InputOutputError(
        Format("{0} is damaged. It stays as it is. To continue with a backup, rename it, and {0}-wal if\n"
               "that exists, then call: sqlite3 {0} \".restore BACKUP\"",
               name));
}

/// Whether the last call failed because the disk could not read. A full disk causes other errors of SQLITE_IOERR.
bool HasReadError(sqlite3* database) {
    const int error = sqlite3_extended_errcode(database);
    return error == SQLITE_IOERR_READ || error == SQLITE_IOERR_SHORT_READ || error == SQLITE_IOERR_CORRUPTFS;
}

/// Reads the whole database file or its write-ahead log. Throws UnreadableFile if the disk fails, since SQLite reports
/// unreadable pages as damaged ones.
void ReadThrough(sqlite3* database, int which) {
    sqlite3_file* file = nullptr;
    sqlite3_file_control(database, "main", which, &file);
    if (!file || !file->pMethods) return;
    sqlite3_int64 size = 0;
    int result = file->pMethods->xFileSize(file, &size);
    std::vector<char> piece(1 << 16);
    for (sqlite3_int64 place = 0; place < size && result == SQLITE_OK; place += sqlite3_int64(piece.size()))
        result = file->pMethods->xRead(file, piece.data(),
                                       int(std::min(sqlite3_int64(piece.size()), size - place)), place);
    if (result != SQLITE_OK) ThrowUnreadable(NameOf(database));
}

}  // namespace

/// A prepared SQL statement. Values are bound to it, never written into the SQL text.
class Store::Statement {
public:
    template <class... Values>
    Statement(sqlite3* database, std::string_view sql, const Values&... values) : database_(database) {
        Check(sqlite3_prepare_v2(database, sql.data(), int(sql.size()), &statement_, nullptr));
        int place = 0;
        (Bind(++place, values), ...);
    }
    Statement(const Statement&) = delete;
    Statement& operator=(const Statement&) = delete;
    ~Statement() { sqlite3_finalize(statement_); }

    /// Runs the statement up to its next row. False: there is none.
    bool Step() {
        const int result = sqlite3_step(statement_);
        if (result != SQLITE_ROW && result != SQLITE_DONE) Check(result);
        return result == SQLITE_ROW;
    }
    std::optional<std::string> Text() {
        if (!Step()) return {};
        return std::string(reinterpret_cast<const char*>(sqlite3_column_text(statement_, 0)),
                           std::size_t(sqlite3_column_bytes(statement_, 0)));
    }
    std::int64_t Number() { return Step() ? sqlite3_column_int64(statement_, 0) : 0; }

private:
    void Bind(int place, const std::string& value) {
        Check(sqlite3_bind_text(statement_, place, value.data(), int(value.size()), SQLITE_STATIC));
    }
    void Bind(int place, std::int64_t value) { Check(sqlite3_bind_int64(statement_, place, value)); }
    void Check(int result) const {
        if (result != SQLITE_OK) Fail(database_);
    }

    sqlite3* database_;
    sqlite3_stmt* statement_ = nullptr;
};

Store::Store(const std::filesystem::path& file, bool keepsDamaged) : Store() {
    Open(file);
    if (IsDamaged()) {
        ReadThrough(database_, SQLITE_FCNTL_FILE_POINTER);
        ReadThrough(database_, SQLITE_FCNTL_JOURNAL_POINTER);
        Close();
        Open(file);  // check again: the pages are in the system's cache now, so a failing disk cannot disturb
        if (IsDamaged()) {
            if (keepsDamaged) ThrowDamaged(file.string());
            SetFileAside(file);
        }
    }
    Execute(database_, tables);
    // The file is whole: closing the database may write to it again.
    sqlite3_db_config(database_, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 0, nullptr);
}

Store::~Store() { Close(); }

void Store::Open(const std::filesystem::path& file) {
    if (!file.empty()) MakePrivate(file);
    const std::string name = file.empty() ? ":memory:" : file.string();
    if (sqlite3_open(name.c_str(), &database_) != SQLITE_OK) {
        if (HasReadError(database_)) ThrowUnreadable(name);
        const std::string problem = sqlite3_errmsg(database_);
        Close();
        throw InputOutputError(name + " cannot be opened: " + problem);
    }
    sqlite3_busy_timeout(database_, lockTimeout);
    // Until the file is checked, closing the database must not write to it.
    sqlite3_db_config(database_, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
}

void Store::Close() { sqlite3_close(std::exchange(database_, nullptr)); }

void Store::SetFileAside(const std::filesystem::path& file) {
    Close();
    const std::filesystem::path aside = RenameDamagedFile(file);
    for (const char* const part : {"-wal", "-shm"})
        std::rename((file.string() + part).c_str(), (aside.string() + part).c_str());
    std::fprintf(stderr, "server: %s is damaged. It is called %s now, and all players begin anew.\n",
                 file.c_str(), aside.c_str());
    Open(file);
}

/// Whether a page of the database is damaged. Without this check, the damage could later end the game or keep a player
/// from logging in.
bool Store::IsDamaged() {
    bool isWhole = true;
    const auto take = [](void* result, int, char** values, char**) {
        *static_cast<bool*>(result) = std::string_view(values[0]) == "ok";
        return 0;
    };
    const int end = sqlite3_exec(database_, "PRAGMA quick_check(1)", take, &isWhole, nullptr);
    if (end == SQLITE_IOERR) {
        if (HasReadError(database_)) ThrowUnreadable(NameOf(database_));
        Fail(database_);
    }
    return !isWhole || end == SQLITE_NOTADB || end == SQLITE_CORRUPT;
}

// IMMEDIATE locks the database now and waits for another game's lock. A lock at the first change could not wait.
Store::Transaction::Transaction(Store& store) : store_(store) {
    Execute(store_.database_, "BEGIN IMMEDIATE");
}

Store::Transaction::~Transaction() {
    if (isOpen_) sqlite3_exec(store_.database_, "ROLLBACK", nullptr, nullptr, nullptr);
}

void Store::Transaction::Commit() {
    Execute(store_.database_, "COMMIT");
    isOpen_ = false;
}

std::optional<std::string> Store::ReadProfile(const std::string& player) {
    return Statement(database_, "SELECT document FROM profiles WHERE player = ?", player).Text();
}

void Store::WriteProfile(const std::string& player, const std::string& document) {
    Statement(database_, "REPLACE INTO profiles VALUES(?, ?)", player, document).Step();
}

std::string Store::ReadList(const std::string& player, const std::string& name) {
    return Statement(database_, "SELECT document FROM lists WHERE player = ? AND name = ?", player, name)
        .Text()
        .value_or("");
}

void Store::WriteList(const std::string& player, const std::string& name, const std::string& document) {
    Statement(database_, "REPLACE INTO lists VALUES(?, ?, ?)", player, name, document).Step();
}

std::string Store::MakePlayerId(DateTime now) {
    // The first player has the id 1, like the only player of a server inside the game. The ids of others are the time in
    // ms: the rows can't tell which numbers were used before.
    const bool isFirst = Statement(database_, "PRAGMA user_version").Number() == 0 &&
                         Statement(database_, "SELECT COUNT(*) FROM profiles").Number() == 0;
    Execute(database_, "PRAGMA user_version = 1");  // there was a first player
    std::int64_t id = isFirst ? 1 : (now.Ticks - DateTime::UnixEpoch) / TimeSpan::TicksPerMillisecond;
    while (ReadProfile(std::to_string(id))) ++id;
    return std::to_string(id);
}

bool Store::IsJson(const std::string& text) {
    const bool isUtf8 = EncodeUtf8(DecodeUtf8(text)) == text;  // json_valid doesn't check it
    return isUtf8 && Statement(database_, "SELECT json_valid(?)", text).Number() != 0;
}

void Store::RetireDamagedProfile(const std::string& player) {
    Transaction change(*this);  // all at once: an account without a profile could neither log in nor register
    Statement(database_, "UPDATE profiles SET player = player || ' (damaged)' WHERE player = ?", player)
        .Step();
    Statement(database_, "UPDATE lists SET player = player || ' (damaged)' WHERE player = ?", player).Step();
    Statement(database_, "DELETE FROM accounts WHERE player = ?", player).Step();
    Statement(database_, "DELETE FROM sessions WHERE player = ?", player).Step();
    change.Commit();
}

std::optional<std::string> Store::FindPlayer(const std::string& account) {
    return Statement(database_, "SELECT player FROM accounts WHERE account = ?", account).Text();
}

void Store::Link(const std::string& account, const std::string& player) {
    Statement(database_, "REPLACE INTO accounts VALUES(?, ?)", account, player).Step();
}

int Store::CountAccounts(const std::string& player) {
    return int(Statement(database_, "SELECT COUNT(*) FROM accounts WHERE player = ?", player).Number());
}

std::string Store::OpenSession(const std::string& player, const std::string& rules, DateTime now) {
    std::array<unsigned char, 24> bytes{};
    if (RAND_bytes(bytes.data(), int(bytes.size())) != 1)
        throw InvalidOperationError("There is no randomness for a token.");
    const std::string token = rules + ToHex(bytes.data(), bytes.size());
    Statement(database_, "DELETE FROM sessions WHERE opened < ?", (now - sessionLength).Ticks).Step();
    // Delete the player's answers older than a session, but not his last ones: a game that was left open for days may
    // still repeat its last request. Those of other players are deleted at their own logins: there may be many.
    Statement(database_,
              "DELETE FROM replies WHERE player = ? AND given < ? AND rowid <= (SELECT rowid FROM replies "
              "WHERE player = ? ORDER BY rowid DESC LIMIT 1 OFFSET 8)",
              player, (now - sessionLength).Ticks, player)
        .Step();
    // A client that logs in again and again must not fill the disk.
    Statement(database_,
              "DELETE FROM replies WHERE player = ? AND rowid <= (SELECT rowid FROM replies WHERE player = ? "
              "ORDER BY rowid DESC LIMIT 1 OFFSET 100)",
              player, player)
        .Step();
    Statement(database_, "INSERT INTO sessions VALUES(?, ?, ?)", HashOf(token), player, now.Ticks).Step();
    return token;
}

std::optional<std::string> Store::FindPlayerOfSession(const std::string& token, DateTime now) {
    return Statement(database_, "SELECT player FROM sessions WHERE token = ? AND opened >= ?", HashOf(token),
                     (now - sessionLength).Ticks)
        .Text();
}

DateTime Store::LastLogin() {
    return {Statement(database_, "SELECT opened FROM sessions ORDER BY rowid DESC LIMIT 1").Number()};
}

std::optional<std::string> Store::FindAnswer(const std::string& player, const std::string& request) {
    return Statement(database_, "SELECT content FROM replies WHERE player = ? AND request = ?", player,
                     request)
        .Text();
}

void Store::KeepAnswer(const std::string& player, const std::string& request, const std::string& token,
                       const std::string& content, DateTime now) {
    const std::string session = HashOf(token);
    // Keep only the last answers of the session: a device sends its requests one by one and repeats only the last ones.
    Statement(database_,
              "DELETE FROM replies WHERE player = ? AND session = ? AND rowid <= (SELECT rowid FROM replies "
              "WHERE player = ? AND session = ? ORDER BY rowid DESC LIMIT 1 OFFSET 7)",
              player, session, player, session)
        .Step();
    Statement(database_, "INSERT INTO replies VALUES(?, ?, ?, ?, ?)", player, request, session, now.Ticks,
              content)
        .Step();
}

bool Store::MarkReceiptUsed(const std::string& transactionId) {
    Statement(database_, "INSERT OR IGNORE INTO receipts VALUES(?)", transactionId).Step();
    return sqlite3_changes(database_) > 0;
}

void Store::KeepBattle(const std::string& id, const std::string& document) {
    Statement(database_, "REPLACE INTO battles VALUES(?, ?)", id, document).Step();
}

void Store::DeleteOtherBattles(const std::string& player, const std::vector<std::string>& ids) {
    // The ids that begin with the player's and "-": a pattern would search the battles of all players.
    Statement(database_,
              "DELETE FROM battles WHERE id > ? || '-' AND id < ? || '.' "
              "AND id NOT IN (SELECT value FROM json_each(?))",
              player, player, ToJson(ids))
        .Step();
}

std::optional<std::string> Store::ReadBattle(const std::string& id) {
    return Statement(database_, "SELECT document FROM battles WHERE id = ?", id).Text();
}

}  // namespace kestrova::local_server
