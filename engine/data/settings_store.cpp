#include "engine/data/settings_store.h"

#include <sqlite3.h>

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstdint>
#include <cstring>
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
//
// Each flush also writes a sum over all entries, by which the next start notices a damaged byte, and the same
// entries into a second file, without waiting for the disk. The start takes the newer one that is whole. Any
// other write, by hand or by an older version, deletes the sum through a trigger: such a file is taken as it
// is.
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
    SettingsDatabase(const std::string& path, const char* waitForDisk) {
        const int code =
            sqlite3_open_v2(path.c_str(), &handle, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, nullptr);
        try {
            Check(code);
            sqlite3_busy_timeout(handle, 1000);  // a copy of the game that is just ending
            Run("pragma locking_mode = exclusive");
            Run("pragma journal_mode = wal");
            Run(waitForDisk);
            Run("create table if not exists settings (name text primary key, value) without rowid;"
                "create table if not exists sum (flushes integer, value integer);"
                "create trigger if not exists added after insert on settings begin delete from sum; end;"
                "create trigger if not exists changed after update on settings begin delete from sum; end;"
                "create trigger if not exists deleted after delete on settings begin delete from sum; end");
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
    void BindWhole(int place, std::int64_t value) { sqlite3_bind_int64(handle, place, value); }
    std::int64_t Whole(int column) const { return sqlite3_column_int64(handle, column); }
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

using Settings = std::map<std::string, Setting, std::less<>>;
using SettingNames = std::set<std::string, std::less<>>;

std::uint64_t SumOf(const Settings& entries) {
    std::uint64_t sum = 1;
    const auto add = [&](std::uint64_t word) {
        sum = (sum ^ word) * 0x9E3779B97F4A7C15;
        sum ^= sum >> 32;
    };
    const auto addText = [&](std::string_view text) {
        add(text.size());
        while (!text.empty()) {
            std::uint64_t word = 0;
            const std::size_t size = std::min(text.size(), sizeof word);
            std::memcpy(&word, text.data(), size);
            add(word);
            text.remove_prefix(size);
        }
    };
    for (const auto& [name, setting] : entries) {
        addText(name);
        add(setting.index());
        if (const int* whole = std::get_if<int>(&setting)) add(static_cast<std::uint32_t>(*whole));
        // SQLite keeps neither the sign of a zero nor which kind of "not a number" it was.
        if (const float* real = std::get_if<float>(&setting))
            add(std::isnan(*real) ? 1 : *real == 0 ? 0 : std::bit_cast<std::uint32_t>(*real));
        if (const auto* text = std::get_if<std::string>(&setting)) addText(*text);
    }
    return sum;
}

// One of the two files, and what it held when it was opened.
struct SettingsFile {
    SettingsFile(const std::string& path, const char* waitForDisk) : database(path, waitForDisk) {
        SqlStatement check(database, "pragma quick_check(1)");
        if (!check.Step() || check.Text(0) != "ok") throw SettingsError(SQLITE_CORRUPT, check.Text(0));
        SqlStatement all(database, "select name, value from settings");
        while (all.Step()) entries.emplace(all.Text(0), all.Value(1));
        SqlStatement sum(database, "select flushes, value from sum");
        if (!sum.Step()) return;
        flushes = sum.Whole(0);
        isAltered = sum.Whole(1) != static_cast<std::int64_t>(SumOf(entries));
    }

    // Names without an entry are deleted.
    void Write(const Settings& now, const SettingNames& changed, bool isCleared, std::int64_t flush) {
        database.Run("begin immediate");
        try {
            if (isCleared) database.Run("delete from settings");
            SqlStatement put(database, "replace into settings values (?, ?)");
            SqlStatement remove(database, "delete from settings where name = ?");
            for (const std::string& name : changed) {
                const auto entry = now.find(name);
                SqlStatement& statement = entry == now.end() ? remove : put;
                statement.BindText(1, name);
                if (entry != now.end()) put.BindSetting(2, entry->second);
                statement.Step();
            }
            database.Run("delete from sum");
            SqlStatement sum(database, "insert into sum values (?, ?)");
            sum.BindWhole(1, flush);
            sum.BindWhole(2, static_cast<std::int64_t>(SumOf(now)));
            sum.Step();
            database.Run("commit");
        } catch (...) {
            sqlite3_exec(database.handle, "rollback", nullptr, nullptr, nullptr);
            throw;
        }
    }

    SettingsDatabase database;
    Settings entries;
    std::int64_t flushes = 0;  // when it was written; 0 without a sum
    bool isAltered = false;    // not what was written
};
using SettingsFilePtr = std::unique_ptr<SettingsFile>;

class SettingsTable {
public:
    SettingsTable(SettingsFilePtr mainFile, SettingsFilePtr copyFile, Settings all, bool isInMain)
        : entries(std::move(all)), file(std::move(mainFile)), copy(std::move(copyFile)) {
        flushes = std::max(file->flushes, copy ? copy->flushes : 0);
        isCopyBehind = copy && (copy->isAltered || copy->flushes != file->flushes || file->flushes == 0);
        if (!isInMain) {
            isCleared = true;
            for (const auto& [name, value] : entries) changed.insert(name);
        }
        file->entries.clear();
        if (copy) copy->entries.clear();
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

    Settings entries;
    SettingNames changed;  // since the last flush; those without an entry are deleted
    bool isFrozen = false;
    bool wasEmptied = false;
    bool isRefused = false;  // the last flush was
    bool isCleared = false;  // everything was deleted before these changes

private:
    void Save() {
        if (!HasChanges()) return;
        file->Write(entries, changed, isCleared, flushes + 1);
        ++flushes;
        if (copy) SaveCopy();
        changed.clear();
        isCleared = false;
    }

    void SaveCopy() {
        try {
            SettingNames all;
            if (isCopyBehind)
                for (const auto& [name, value] : entries) all.insert(all.end(), name);
            copy->Write(entries, isCopyBehind ? all : changed, isCopyBehind || isCleared, flushes);
            isCopyBehind = false;
        } catch (const SettingsError& error) {
            if (!std::exchange(isCopyBehind, true))
                log::Warning(std::string("cannot save the copy of the settings: ") + error.what());
        }
    }

    SettingsFilePtr file, copy;
    std::int64_t flushes = 0;
    bool isCopyBehind = false;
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

// None when it is damaged.
SettingsFilePtr ReadSettings(const std::string& path, const char* waitForDisk, std::string& damage) {
    try {
        auto file = std::make_unique<SettingsFile>(path, waitForDisk);
        if (file->isAltered) damage = "its checksum is wrong";
        return file;
    } catch (const SettingsError& error) {
        if (error.code == SQLITE_BUSY)
            throw Error("the settings in " + path + " are in use: is the game running already?");
        if (error.code != SQLITE_CORRUPT && error.code != SQLITE_NOTADB && error.code != SQLITE_ERROR)
            throw Error("cannot open the settings in " + path + ": " + error.what());
        damage = error.what();
        return nullptr;
    }
}

// None when it can't be written: the game goes on without it.
SettingsFilePtr OpenCopy(const std::string& path) {
    constexpr auto kGoesOn = "pragma synchronous = off";
    std::string damage;
    try {
        if (auto copy = ReadSettings(path, kGoesOn, damage)) return copy;
        PutAside(path);
        return std::make_unique<SettingsFile>(path, kGoesOn);
    } catch (const std::exception& error) {
        log::Warning(std::string("the settings have no backup copy: ") + error.what());
        return nullptr;
    }
}

// Even a game that ended in its first moments has written the beginning of its files. One without any bytes
// has lost what was in it.
bool IsEmptied(const std::string& path) {
    std::error_code missing;
    return std::filesystem::file_size(path, missing) == 0 && !missing;
}

struct FileChoice {
    bool takesCopy;
    bool isOlder;  // the file itself, than its copy: by a damaged log, or because the player has put it back
};

FileChoice ChooseFile(const SettingsFile* file, const SettingsFile* copy) {
    const bool hasWholeCopy = copy && copy->flushes > 0 && !copy->isAltered;
    const bool isLost = !file || file->isAltered || (file->flushes == 0 && file->entries.empty());
    const bool isOlder = file && file->flushes > 0 && hasWholeCopy && copy->flushes > file->flushes;
    return {hasWholeCopy && (isLost || isOlder), isOlder};
}

std::unique_ptr<SettingsTable> OpenSettings() {
    constexpr auto kWaits = "pragma synchronous = full";
    const std::string path = UserFiles::Path("settings.db"), copyPath = UserFiles::Path("settings-copy.db");
    UserFiles::MakeFolder();
    const bool wasEmptied = IsEmptied(path) && IsEmptied(copyPath);
    std::string damage;
    SettingsFilePtr file = ReadSettings(path, kWaits, damage);
    SettingsFilePtr copy = OpenCopy(copyPath);
    const auto [takesCopy, isOlder] = ChooseFile(file.get(), copy.get());
    if (!damage.empty()) {
        const bool staysAway = takesCopy || !file;  // else what can be read of it is the best there is
        if (staysAway) file.reset();
        log::Error("the settings in " + path + " are damaged (" + damage + "); " +
                   (staysAway ? "they are kept as " + PutAside(path) : "they are used anyway") +
                   (takesCopy ? ", and the copy is used" : ""));
    } else if (isOlder) {
        file.reset();
        log::Warning("the settings in " + path +
                     " are older than their copy, which is used; they are kept as " + PutAside(path));
    }
    if (!file) file = std::make_unique<SettingsFile>(path, kWaits);
    Settings entries = takesCopy ? copy->entries : file->entries;
    auto table =
        std::make_unique<SettingsTable>(std::move(file), std::move(copy), std::move(entries), !takesCopy);
    table->wasEmptied = wasEmptied;
    return table;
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
bool SettingsStore::IsFrozen() { return CurrentSettings().isFrozen; }
bool SettingsStore::WasEmptied() { return CurrentSettings().wasEmptied; }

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
