#include "engine/data/settings_store.h"

#include <sqlite3.h>

#include <cmath>
#include <filesystem>
#include <limits>
#include <map>
#include <memory>
#include <set>
#include <variant>

#include "engine/core/error.h"
#include "engine/core/log.h"
#include "engine/data/user_files.h"

// One SQLite table, read whole into memory at the start. A flush writes the entries that changed since the
// last one in one transaction. With the write-ahead log that costs one wait for the disk, a third of the time
// that the other ways take. The file stays locked, so that two copies of the game never mix their progress.
namespace engine {

namespace {

using Entry = std::variant<int, float, std::string>;

class DatabaseError : public Error {
public:
    DatabaseError(int code, const std::string& what) : Error(what), code(code) {}
    const int code;
};

class Database {
public:
    explicit Database(const std::string& path) {
        const int code =
            sqlite3_open_v2(path.c_str(), &handle, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, nullptr);
        try {
            Check(code);
            sqlite3_busy_timeout(handle, 1000);  // a copy of the game that is just ending
            Run("pragma locking_mode = exclusive");
            Run("pragma journal_mode = wal");
            Run("pragma synchronous = full");
            Run("create table if not exists settings (name text primary key, value) without rowid");
        } catch (...) {
            sqlite3_close(handle);
            throw;
        }
    }
    ~Database() { sqlite3_close(handle); }
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;

    void Check(int code) const {
        if (code == SQLITE_OK || code == SQLITE_ROW || code == SQLITE_DONE) return;
        throw DatabaseError(code & 0xFF, handle ? sqlite3_errmsg(handle) : sqlite3_errstr(code));
    }
    void Run(const char* command) { Check(sqlite3_exec(handle, command, nullptr, nullptr, nullptr)); }

    sqlite3* handle = nullptr;
};

class Statement {
public:
    Statement(Database& database, const char* command) : database(database) {
        database.Check(sqlite3_prepare_v2(database.handle, command, -1, &handle, nullptr));
    }
    ~Statement() { sqlite3_finalize(handle); }
    Statement(const Statement&) = delete;
    Statement& operator=(const Statement&) = delete;

    bool Step() {
        const int code = sqlite3_step(handle);
        database.Check(code);
        if (code == SQLITE_DONE) sqlite3_reset(handle);
        return code == SQLITE_ROW;
    }
    void BindText(int place, std::string_view text) {
        sqlite3_bind_text(handle, place, text.data(), static_cast<int>(text.size()), SQLITE_STATIC);
    }
    void BindEntry(int place, const Entry& entry) {
        if (const int* whole = std::get_if<int>(&entry)) sqlite3_bind_int(handle, place, *whole);
        if (const float* real = std::get_if<float>(&entry)) sqlite3_bind_double(handle, place, *real);
        if (const auto* text = std::get_if<std::string>(&entry)) BindText(place, *text);
    }
    std::string Text(int column) const {
        const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(handle, column));
        return {text ? text : "", static_cast<std::size_t>(sqlite3_column_bytes(handle, column))};
    }
    Entry Value(int column) const {
        switch (sqlite3_column_type(handle, column)) {
            case SQLITE_INTEGER:
                return sqlite3_column_int(handle, column);
            case SQLITE_FLOAT:
                return static_cast<float>(sqlite3_column_double(handle, column));
            case SQLITE_NULL:
                return std::numeric_limits<float>::quiet_NaN();  // as SQLite keeps it
            default:
                return Text(column);
        }
    }

private:
    Database& database;
    sqlite3_stmt* handle = nullptr;
};

struct Store {
    explicit Store(const std::string& path) : database(path) {
        Statement check(database, "pragma quick_check(1)");
        if (!check.Step() || check.Text(0) != "ok") throw DatabaseError(SQLITE_CORRUPT, check.Text(0));
        Statement all(database, "select name, value from settings");
        while (all.Step()) entries.emplace(all.Text(0), all.Value(1));
    }

    void Put(std::string_view name, Entry value) {
        const auto place = entries.find(name);
        if (place != entries.end() && place->second == value) return;
        if (place != entries.end())
            place->second = std::move(value);
        else
            entries.emplace(name, std::move(value));
        changed.emplace(name);
    }

    void Save() {
        if (changed.empty() && !isCleared) return;
        database.Run("begin immediate");
        try {
            if (isCleared) database.Run("delete from settings");
            Statement put(database, "replace into settings values (?, ?)");
            Statement remove(database, "delete from settings where name = ?");
            for (const std::string& name : changed) {
                const auto entry = entries.find(name);
                Statement& statement = entry == entries.end() ? remove : put;
                statement.BindText(1, name);
                if (entry != entries.end()) put.BindEntry(2, entry->second);
                statement.Step();
            }
            database.Run("commit");
        } catch (...) {
            sqlite3_exec(database.handle, "rollback", nullptr, nullptr, nullptr);
            throw;
        }
        changed.clear();
        isCleared = false;
    }

    Database database;
    std::map<std::string, Entry, std::less<>> entries;
    std::set<std::string, std::less<>> changed;  // since the last flush; those without an entry are deleted
    bool isCleared = false;                      // everything was deleted before these changes
};

// Moves a database with its log; a log that stayed would be read into the next one.
std::string PutAside(const std::string& path) {
    namespace fs = std::filesystem;
    std::string aside;
    for (int i = 1; aside.empty() || fs::exists(aside); ++i) aside = path + ".damaged-" + std::to_string(i);
    if (fs::exists(path + "-wal")) fs::rename(path + "-wal", aside + "-wal");
    fs::rename(path, aside);
    return aside;
}

std::unique_ptr<Store> OpenStore() {
    const std::string path = UserFiles::Path("settings.db");
    std::filesystem::create_directories(UserFiles::Folder());
    try {
        return std::make_unique<Store>(path);
    } catch (const DatabaseError& error) {
        if (error.code == SQLITE_BUSY)
            throw Error("the settings in " + path + " are in use: is the game running already?");
        const bool damaged =
            error.code == SQLITE_CORRUPT || error.code == SQLITE_NOTADB || error.code == SQLITE_ERROR;
        if (!damaged) throw Error("cannot open the settings in " + path + ": " + error.what());
        log::Error("the settings in " + path + " are damaged (" + error.what() + "); they are kept as " +
                   PutAside(path));
        return std::make_unique<Store>(path);
    }
}

std::unique_ptr<Store>& OpenedStore() {
    static std::unique_ptr<Store> store;
    return store;
}

Store& Settings() {
    if (!OpenedStore()) OpenedStore() = OpenStore();
    return *OpenedStore();
}

template <class Kind>
const Kind* FindSetting(std::string_view name) {
    const auto& entries = Settings().entries;
    const auto entry = entries.find(name);
    return entry == entries.end() ? nullptr : std::get_if<Kind>(&entry->second);
}

}  // namespace

int SettingsStore::GetInt(std::string_view name, int missing) {
    const int* value = FindSetting<int>(name);
    return value ? *value : missing;
}

float SettingsStore::GetFloat(std::string_view name, float missing) {
    const float* value = FindSetting<float>(name);
    return value ? *value : missing;
}

std::string SettingsStore::GetText(std::string_view name, std::string_view missing) {
    const std::string* value = FindSetting<std::string>(name);
    return value ? *value : std::string(missing);
}

bool SettingsStore::Has(std::string_view name) { return Settings().entries.contains(name); }

void SettingsStore::SetInt(std::string_view name, int value) { Settings().Put(name, value); }
void SettingsStore::SetFloat(std::string_view name, float value) { Settings().Put(name, value); }
void SettingsStore::SetText(std::string_view name, std::string_view value) {
    Settings().Put(name, std::string(value));
}

void SettingsStore::Delete(std::string_view name) {
    auto& entries = Settings().entries;
    const auto entry = entries.find(name);
    if (entry == entries.end()) return;
    Settings().changed.emplace(name);
    entries.erase(entry);
}

void SettingsStore::DeleteAll() {
    Settings().entries.clear();
    Settings().changed.clear();
    Settings().isCleared = true;
}

bool SettingsStore::Flush() {
    try {
        Settings().Save();
        return true;
    } catch (const DatabaseError& error) {
        log::Error(std::string("cannot save the settings: ") + error.what());
        return false;
    }
}

void SettingsStore::Open() { Settings(); }

void SettingsStore::Close() {
    if (!OpenedStore()) return;
    Flush();
    OpenedStore().reset();
}

}  // namespace engine
