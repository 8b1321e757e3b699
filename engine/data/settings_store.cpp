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

// The entries are a table in an SQLite file, which is read into memory at the start. A flush writes the
// changed entries in one transaction. With SQLite's write-ahead log this waits for the disk only once, and
// takes a third of the time that its other modes need. The file stays locked, so that two copies of the game
// never mix their progress.
//
// Each flush also writes a checksum of all entries, by which the next start notices damage. Then it writes
// the same changes into a second file, the copy, without waiting for the disk. The start uses the newer of
// the two files that is undamaged.
//
// A file may also be changed by hand or by an older version of the game. Then a trigger deletes its checksum,
// and the next start accepts the file as it is.
namespace engine {

namespace {

using Setting = std::variant<int, float, std::string>;

// How a database handles flushes.
constexpr auto kWaitForDisk = "pragma synchronous = full";
constexpr auto kDontWaitForDisk = "pragma synchronous = off";

class SettingsError : public Error {
public:
    SettingsError(int code, const std::string& what) : Error(what), code(code) {}
    const int code;  // SQLite's error code
};

class SettingsDatabase {
public:
    // `flushMode` is one of the two constants above.
    SettingsDatabase(const std::string& path, const char* flushMode) {
        constexpr int kLongestWait = 1000;  // ms; another copy of the game may be about to end
        const int code = sqlite3_open_v2(path.c_str(), &handle, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE,
                                         /*vfs=*/nullptr);
        try {
            Check(code);
            sqlite3_busy_timeout(handle, kLongestWait);
            Run("pragma locking_mode = exclusive");
            Run("pragma journal_mode = wal");
            Run(flushMode);
            // The table `sum` has a single row: the number of the last flush, and the checksum.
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

    // Raises an error unless the code means success.
    void Check(int code) const {
        if (code == SQLITE_OK || code == SQLITE_ROW || code == SQLITE_DONE) return;
        const int kindOfError = code & 0xFF;  // the higher bits have details
        throw SettingsError(kindOfError, handle ? sqlite3_errmsg(handle) : sqlite3_errstr(code));
    }
    void Run(const char* command) { Check(sqlite3_exec(handle, command, nullptr, nullptr, nullptr)); }

    sqlite3* handle = nullptr;
};

// A command for the database. SQLite counts the places of the question marks in it from 1, and the columns of
// a result from 0.
class SqlStatement {
public:
    SqlStatement(SettingsDatabase& database, const char* command) : database(database) {
        constexpr int kWholeText = -1;
        database.Check(sqlite3_prepare_v2(database.handle, command, kWholeText, &handle, nullptr));
    }
    ~SqlStatement() { sqlite3_finalize(handle); }
    SqlStatement(const SqlStatement&) = delete;
    SqlStatement& operator=(const SqlStatement&) = delete;

    // Runs the command, or goes on to its next result. Returns false when there are no more results.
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
                return std::numeric_limits<float>::quiet_NaN();  // SQLite stores "not a number" as null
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

// The bits of a float for the checksum. SQLite keeps neither the sign of a zero nor the kind of a "not a
// number", so they must not change the checksum.
std::uint32_t StoredBitsOf(float value) {
    if (std::isnan(value)) return 1;
    if (value == 0) return 0;
    return std::bit_cast<std::uint32_t>(value);
}

std::uint64_t ChecksumOf(const Settings& entries) {
    std::uint64_t sum = 1;
    const auto add = [&](std::uint64_t word) {  // mixes the word into all bits of the sum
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
        if (const float* real = std::get_if<float>(&setting)) add(StoredBitsOf(*real));
        if (const auto* text = std::get_if<std::string>(&setting)) addText(*text);
    }
    return sum;
}

// One of the two files, with what it held when it was opened.
struct SettingsFile {
    // Reads the file, or creates it. Raises a SettingsError when it can't be read.
    SettingsFile(const std::string& path, const char* flushMode) : database(path, flushMode) {
        SqlStatement check(database, "pragma quick_check(1)");  // 1: ends at the first problem
        const bool isSound = check.Step() && check.Text(0) == "ok";
        if (!isSound) throw SettingsError(SQLITE_CORRUPT, check.Text(0));
        SqlStatement rows(database, "select name, value from settings");
        while (rows.Step()) entries.emplace(rows.Text(0), rows.Value(1));
        SqlStatement sum(database, "select flushes, value from sum");
        const bool hasChecksum = sum.Step();
        if (!hasChecksum) return;
        flushes = sum.Whole(0);
        isAltered = sum.Whole(1) != static_cast<std::int64_t>(ChecksumOf(entries));
    }

    // Writes the entries whose names are in `changed`. `now` has all current entries. Names without an entry
    // there are deleted from the file. `clearsFirst` deletes all entries before that. `flush` is the number
    // of this flush.
    void Write(const Settings& now, const SettingNames& changed, bool clearsFirst, std::int64_t flush) {
        database.Run("begin immediate");
        try {
            if (clearsFirst) database.Run("delete from settings");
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
            sum.BindWhole(2, static_cast<std::int64_t>(ChecksumOf(now)));
            sum.Step();
            database.Run("commit");
        } catch (...) {
            sqlite3_exec(database.handle, "rollback", nullptr, nullptr, nullptr);
            throw;
        }
    }

    SettingsDatabase database;
    Settings entries;
    std::int64_t flushes = 0;  // the number of the flush that wrote the file; 0 for a file without a checksum
    bool isAltered = false;    // whether the entries don't match the checksum
};
using SettingsFilePtr = std::unique_ptr<SettingsFile>;

// All entries in memory, and the two files into which they are saved.
class SettingsTable {
public:
    // `copyFile` may be absent. `isInMain` is false when the entries come from the copy, so that the next
    // flush has to write all of them into the main file.
    SettingsTable(SettingsFilePtr mainFile, SettingsFilePtr copyFile, Settings all, bool isInMain)
        : entries(std::move(all)), file(std::move(mainFile)), copy(std::move(copyFile)) {
        flushes = std::max(file->flushes, copy ? copy->flushes : 0);
        // A main file without a checksum (0 flushes) is new or was changed by hand, so the copy may differ.
        isCopyBehind = copy && (copy->isAltered || copy->flushes != file->flushes || file->flushes == 0);
        if (!isInMain) {
            isCleared = true;
            for (const auto& [name, value] : entries) changed.insert(name);
        }
        // The entries are only needed once in memory.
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
    SettingNames changed;    // names that were set or deleted since the last flush
    bool isFrozen = false;   // see SettingsStore::Freeze
    bool wasLost = false;    // see SettingsStore::WasLost
    bool isRefused = false;  // whether the last flush has failed
    bool isCleared = false;  // whether the next flush has to delete all entries before it writes `changed`

private:
    void Save() {
        if (!HasChanges()) return;
        file->Write(entries, changed, isCleared, flushes + 1);
        ++flushes;  // only now, because a flush that raises an error doesn't count
        if (copy) SaveCopy();
        changed.clear();
        isCleared = false;
    }

    // The game goes on when the copy can't be written. The next flush then writes it anew.
    void SaveCopy() {
        try {
            if (isCopyBehind)
                copy->Write(entries, AllNames(), /*clearsFirst=*/true, flushes);
            else
                copy->Write(entries, changed, isCleared, flushes);
            isCopyBehind = false;
        } catch (const SettingsError& error) {
            const bool isKnown = isCopyBehind;  // there is no warning if the copy was behind before
            isCopyBehind = true;
            if (!isKnown) log::Warning(std::string("cannot save the copy of the settings: ") + error.what());
        }
    }

    SettingNames AllNames() const {
        SettingNames names;
        for (const auto& [name, value] : entries) names.insert(names.end(), name);
        return names;
    }

    SettingsFilePtr file, copy;
    std::int64_t flushes = 0;   // how often the entries have been saved, since the files were first created
    bool isCopyBehind = false;  // whether the copy lacks more than the changes since the last flush
};

// Renames a damaged database, and returns the new path. Its write-ahead log must go with it, because SQLite
// would otherwise apply the log to the next database at this path.
std::string PutAside(const std::string& path) {
    namespace fs = std::filesystem;
    std::string aside;
    for (int i = 1; aside.empty() || fs::exists(aside); ++i) aside = path + ".damaged-" + std::to_string(i);
    if (fs::exists(path + "-wal")) fs::rename(path + "-wal", aside + "-wal");
    fs::rename(path, aside);
    return aside;
}

// If the file is damaged, `damage` tells how. Returns nullptr when the damage makes it unreadable.
SettingsFilePtr ReadSettings(const std::string& path, const char* flushMode, std::string& damage) {
    try {
        auto file = std::make_unique<SettingsFile>(path, flushMode);
        if (file->isAltered) damage = "its checksum is wrong";
        return file;
    } catch (const SettingsError& error) {
        if (error.code == SQLITE_BUSY)
            throw Error("the settings in " + path + " are in use: is the game running already?");
        // SQLITE_ERROR comes, for example, when the tables in the file have other columns.
        const bool isDamaged =
            error.code == SQLITE_CORRUPT || error.code == SQLITE_NOTADB || error.code == SQLITE_ERROR;
        if (!isDamaged) throw Error("cannot open the settings in " + path + ": " + error.what());
        damage = error.what();
        return nullptr;
    }
}

// Returns nullptr when the copy can't be opened. The game then goes on without a copy.
SettingsFilePtr OpenCopy(const std::string& path) {
    std::string damage;
    try {
        if (auto copy = ReadSettings(path, kDontWaitForDisk, damage)) return copy;
        PutAside(path);
        return std::make_unique<SettingsFile>(path, kDontWaitForDisk);
    } catch (const std::exception& error) {
        log::Warning(std::string("the settings have no backup copy: ") + error.what());
        return nullptr;
    }
}

// Whether the disk has lost the main file or its content. SQLite writes a header into each file as soon as it
// creates one, and the copy is only created after that. So without a copy, an empty main file is what a first
// start on a full disk has left.
bool IsMainFileLost(const std::string& path, const std::string& copyPath) {
    std::error_code missing;
    const auto size = std::filesystem::file_size(path, missing);
    return (missing || size == 0) && std::filesystem::exists(copyPath);
}

struct FileChoice {
    bool usesCopy;
    // Whether the main file is older than the copy. This happens when its write-ahead log was damaged, or
    // when the player has put back a backup of the main file alone.
    bool isMainOlder;
};

// Both files may be absent.
FileChoice ChooseFile(const SettingsFile* file, const SettingsFile* copy) {
    const bool isCopySound = copy && copy->flushes > 0 && !copy->isAltered;
    const bool isMainEmpty = file && file->flushes == 0 && file->entries.empty();
    const bool isMainLost = !file || file->isAltered || isMainEmpty;
    const bool isMainOlder = file && file->flushes > 0 && isCopySound && copy->flushes > file->flushes;
    // If the main file has nothing that can be read, a damaged copy is better than none.
    const bool isCopyAllThatIsLeft = (!file || isMainEmpty) && copy && !copy->entries.empty();
    return {.usesCopy = isCopyAllThatIsLeft || (isCopySound && (isMainLost || isMainOlder)),
            .isMainOlder = isMainOlder};
}

std::unique_ptr<SettingsTable> OpenSettings() {
    const std::string path = UserFiles::Path("settings.db"), copyPath = UserFiles::Path("settings-copy.db");
    UserFiles::MakeFolder();
    const bool isMainFileLost = IsMainFileLost(path, copyPath);
    std::string damage;
    SettingsFilePtr file = ReadSettings(path, kWaitForDisk, damage);
    SettingsFilePtr copy = OpenCopy(copyPath);
    const auto [usesCopy, isMainOlder] = ChooseFile(file.get(), copy.get());
    const bool wasLost = (isMainFileLost || !file) && !usesCopy;
    if (!damage.empty()) {
        // A damaged file that can still be read is better than none. So it is used if the copy is no help.
        const bool isPutAside = usesCopy || !file;
        if (isPutAside) file.reset();
        log::Error("the settings in " + path + " are damaged (" + damage + "); " +
                   (isPutAside ? "they are kept as " + PutAside(path) : "they are used anyway") +
                   (usesCopy ? ", and the copy is used" : ""));
    } else if (isMainOlder) {
        file.reset();
        log::Warning("the settings in " + path +
                     " are older than their copy, which is used; they are kept as " + PutAside(path));
    }
    if (!file) file = std::make_unique<SettingsFile>(path, kWaitForDisk);
    Settings entries = usesCopy ? copy->entries : file->entries;
    const bool isInMain = !usesCopy;
    auto table =
        std::make_unique<SettingsTable>(std::move(file), std::move(copy), std::move(entries), isInMain);
    table->wasLost = wasLost;
    return table;
}

PerRun<std::unique_ptr<SettingsTable>> openedSettings;
PerRun<void (*)()> flushWatcher(nullptr);

struct WaitingFlushes {
    int scopes = 0;         // the number of OneFlush objects that live now
    bool isWanted = false;  // whether Flush was called while they lived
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
bool SettingsStore::WasLost() { return CurrentSettings().wasLost; }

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
    --waitingFlushes->scopes;
    if (waitingFlushes->scopes > 0 || !waitingFlushes->isWanted) return;
    waitingFlushes->isWanted = false;
    Flush();
}

bool SettingsStore::Flush() {
    if (waitingFlushes->scopes > 0) {
        waitingFlushes->isWanted = true;
        return true;
    }
    SettingsTable& table = CurrentSettings();
    const bool hasChanges = table.HasChanges();
    const bool wasRefused = table.isRefused;
    table.isRefused = !table.Flush();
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
