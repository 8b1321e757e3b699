#include "engine/data/settings_store.h"

#include <sqlite3.h>

#include <cmath>
#include <filesystem>
#include <limits>
#include <map>
#include <memory>
#include <set>
#include <utility>
#include <variant>

#include "engine/core/error.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/data/user_files.h"

// One SQLite table, read whole into memory at the start. A flush writes the entries that changed since the
// last one in one transaction. With the write-ahead log that costs one wait for the disk, a third of the time
// that the other ways take. The file stays locked, so that two copies of the game never mix their progress.
namespace engine {

namespace {

using Setting = std::variant<int, float, std::string>;

class SettingsError : public Error {
public:
    SettingsError(int code, const std::string& what) : Error(what), code(code) {}
    const int code;
};

class SettingsDatabase {
public:
    explicit SettingsDatabase(const std::string& path) {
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
    ~SettingsDatabase() { sqlite3_close(handle); }
    SettingsDatabase(const SettingsDatabase&) = delete;
    SettingsDatabase& operator=(const SettingsDatabase&) = delete;

    void Check(int code) const {
        if (code == SQLITE_OK || code == SQLITE_ROW || code == SQLITE_DONE) return;
        throw SettingsError(code & 0xFF, handle ? sqlite3_errmsg(handle) : sqlite3_errstr(code));
    }
    void Run(const char* command) { Check(sqlite3_exec(handle, command, nullptr, nullptr, nullptr)); }

    sqlite3* handle = nullptr;
};

class SqlStatement {
public:
    SqlStatement(SettingsDatabase& database, const char* command) : database(database) {
        database.Check(sqlite3_prepare_v2(database.handle, command, -1, &handle, nullptr));
    }
    ~SqlStatement() { sqlite3_finalize(handle); }
    SqlStatement(const SqlStatement&) = delete;
    SqlStatement& operator=(const SqlStatement&) = delete;

    bool Step() {
        const int code = sqlite3_step(handle);
        database.Check(code);
        if (code == SQLITE_DONE) sqlite3_reset(handle);
        return code == SQLITE_ROW;
    }
    void BindText(int place, std::string_view text) {
        sqlite3_bind_text(handle, place, text.data(), static_cast<int>(text.size()), SQLITE_STATIC);
    }
    void BindSetting(int place, const Setting& entry) {
        if (const int* whole = std::get_if<int>(&entry)) sqlite3_bind_int(handle, place, *whole);
        if (const float* real = std::get_if<float>(&entry)) sqlite3_bind_double(handle, place, *real);
        if (const auto* text = std::get_if<std::string>(&entry)) BindText(place, *text);
    }
    std::string Text(int column) const {
        const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(handle, column));
        return {text ? text : "", static_cast<std::size_t>(sqlite3_column_bytes(handle, column))};
    }
    Setting Value(int column) const {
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
    SettingsDatabase& database;
    sqlite3_stmt* handle = nullptr;
};

struct SettingsTable {
    explicit SettingsTable(const std::string& path) : database(path) {
        SqlStatement check(database, "pragma quick_check(1)");
        if (!check.Step() || check.Text(0) != "ok") throw SettingsError(SQLITE_CORRUPT, check.Text(0));
        SqlStatement all(database, "select name, value from settings");
        while (all.Step()) entries.emplace(all.Text(0), all.Value(1));
    }
    ~SettingsTable() { Flush(); }

    void Put(std::string_view name, Setting value) {
        const auto place = entries.find(name);
        if (place != entries.end() && place->second == value) return;
        if (place != entries.end())
            place->second = std::move(value);
        else
            entries.emplace(name, std::move(value));
        changed.emplace(name);
    }

    bool Flush() {
        try {
            Save();
            return true;
        } catch (const SettingsError& error) {
            log::Error(std::string("cannot save the settings: ") + error.what());
            return false;
        }
    }

    bool HasChanges() const { return !isFrozen && (!changed.empty() || isCleared); }

    void Save() {
        if (!HasChanges()) return;
        database.Run("begin immediate");
        try {
            if (isCleared) database.Run("delete from settings");
            SqlStatement put(database, "replace into settings values (?, ?)");
            SqlStatement remove(database, "delete from settings where name = ?");
            for (const std::string& name : changed) {
                const auto entry = entries.find(name);
                SqlStatement& statement = entry == entries.end() ? remove : put;
                statement.BindText(1, name);
                if (entry != entries.end()) put.BindSetting(2, entry->second);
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

    SettingsDatabase database;
    std::map<std::string, Setting, std::less<>> entries;
    std::set<std::string, std::less<>> changed;  // since the last flush; those without an entry are deleted
    bool isFrozen = false;
    bool isRefused = false;  // the last flush was
    bool isCleared = false;  // everything was deleted before these changes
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

std::unique_ptr<SettingsTable> OpenSettings() {
    const std::string path = UserFiles::Path("settings.db");
    std::filesystem::create_directories(UserFiles::Folder());
    try {
        return std::make_unique<SettingsTable>(path);
    } catch (const SettingsError& error) {
        if (error.code == SQLITE_BUSY)
            throw Error("the settings in " + path + " are in use: is the game running already?");
        const bool damaged =
            error.code == SQLITE_CORRUPT || error.code == SQLITE_NOTADB || error.code == SQLITE_ERROR;
        if (!damaged) throw Error("cannot open the settings in " + path + ": " + error.what());
        log::Error("the settings in " + path + " are damaged (" + error.what() + "); they are kept as " +
                   PutAside(path));
        return std::make_unique<SettingsTable>(path);
    }
}

PerRun<std::unique_ptr<SettingsTable>> openedSettings;
PerRun<void (*)()> flushWatcher(nullptr);

struct WaitingFlushes {
    int scopes = 0;
    bool isWanted = false;
};
PerRun<WaitingFlushes> waitingFlushes;

SettingsTable& CurrentSettings() {
    if (!*openedSettings) *openedSettings = OpenSettings();
    return **openedSettings;
}

template <class Kind>
const Kind* FindSetting(std::string_view name) {
    const auto& entries = CurrentSettings().entries;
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

bool SettingsStore::Has(std::string_view name) { return CurrentSettings().entries.contains(name); }

Value SettingsStore::Find(std::string_view name) {
    const auto entry = CurrentSettings().entries.find(name);
    if (entry == CurrentSettings().entries.end()) return {};
    return std::visit([](const auto& value) { return Value(value); }, entry->second);
}

void SettingsStore::Freeze() { CurrentSettings().isFrozen = true; }

void SettingsStore::SetInt(std::string_view name, int value) { CurrentSettings().Put(name, value); }
void SettingsStore::SetFloat(std::string_view name, float value) { CurrentSettings().Put(name, value); }
void SettingsStore::SetText(std::string_view name, std::string_view value) {
    CurrentSettings().Put(name, std::string(value));
}

void SettingsStore::Delete(std::string_view name) {
    auto& entries = CurrentSettings().entries;
    const auto entry = entries.find(name);
    if (entry == entries.end()) return;
    CurrentSettings().changed.emplace(name);
    entries.erase(entry);
}

void SettingsStore::DeleteAll() {
    CurrentSettings().entries.clear();
    CurrentSettings().changed.clear();
    CurrentSettings().isFrozen = false;
    CurrentSettings().isCleared = true;
}

Value SettingsStore::Entries() {
    Value::Members all;
    for (const auto& [name, value] : CurrentSettings().entries) all.emplace_back(name, Find(name));
    return all;
}

void SettingsStore::SetEntries(const Value& entries) {
    for (const auto& [name, value] : entries.AsObject()) {
        if (value.IsInteger())
            SetInt(name, static_cast<int>(value.AsInteger()));
        else if (value.IsNumber())
            SetFloat(name, static_cast<float>(value.AsNumber()));
        else
            SetText(name, value.AsText());
    }
}

void SettingsStore::WatchFlushes(void (*watcher)()) { flushWatcher = watcher; }

SettingsStore::OneFlush::OneFlush() { ++waitingFlushes->scopes; }

SettingsStore::OneFlush::~OneFlush() {
    if (--waitingFlushes->scopes == 0 && std::exchange(waitingFlushes->isWanted, false)) Flush();
}

bool SettingsStore::Flush() {
    if (waitingFlushes->scopes > 0) return waitingFlushes->isWanted = true;
    SettingsTable& table = CurrentSettings();
    const bool hasChanges = table.HasChanges();
    const bool wasRefused = std::exchange(table.isRefused, !table.Flush());
    if (table.isRefused) {
        if (!wasRefused) Refused->Raise();
        return false;
    }
    if (hasChanges && *flushWatcher) (*flushWatcher)();
    return true;
}

void SettingsStore::Open() { CurrentSettings(); }

void SettingsStore::Close() { openedSettings->reset(); }

}  // namespace engine
