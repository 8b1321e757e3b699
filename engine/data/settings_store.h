#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/per_run.h"
#include "engine/data/value.h"

namespace engine {

// Named values that are kept from run to run in the player's data folder: integers, floats and texts. All of
// them are in memory, so a changed value can be read at once. Only Flush writes the changes to the disk. A
// crash never leaves a flush half written.
class SettingsStore {
public:
    // These give `missing` when there is no such entry, or when it has another type.
    static int GetInt(std::string_view name, int missing = 0);
    static float GetFloat(std::string_view name, float missing = 0);
    static std::string GetText(std::string_view name, std::string_view missing = {});
    static bool Has(std::string_view name);
    static Value Find(std::string_view name);  // an entry of any type, or null when it is missing

    static void SetInt(std::string_view name, int value);
    static void SetFloat(std::string_view name, float value);
    static void SetText(std::string_view name, std::string_view value);
    static void Delete(std::string_view name);
    static void DeleteAll();  // also ends what Freeze has begun

    // From now on, flushes write nothing. The game goes on with its changes in memory until the run ends.
    // This protects a save on the disk that the game could not read. It also protects a save that has just
    // replaced the player's old one, because the game still has values of the old save in memory.
    static void Freeze();
    static bool IsFrozen();

    // Whether the start found the store's files, but nothing in them that it could read. Then the disk has
    // lost the entries.
    static bool WasLost();

    // Returns false when the changes could not be written. This is logged, and the next flush tries again.
    static bool Flush();
    // Raised when a flush fails. After that it isn't raised again until a flush has succeeded.
    static inline PerRun<Event<>> Refused;

    // While an object of this class lives, flushes wait. A single flush follows when the last such
    // object ends. So changes that belong together are saved together or not at all. Never keep such an
    // object across a frame.
    class OneFlush {
    public:
        OneFlush();
        ~OneFlush();
        OneFlush(const OneFlush&) = delete;
        OneFlush& operator=(const OneFlush&) = delete;
    };

    static Value Entries();                        // all entries as one object
    static void SetEntries(const Value& entries);  // the store's other entries stay as they are
    // For tests. `watcher` is called after each flush that wrote something.
    static void WatchFlushes(void (*watcher)());

    // The store opens when it is first used. Hosts call Open before the game starts, so that the game doesn't
    // begin with a store that raises an error, for example because another copy of the game uses it. A
    // damaged file is logged and renamed, and doesn't stop the game.
    static void Open();
    static void Close();  // flushes the last changes. The next use opens the store again
};

}  // namespace engine
