#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/per_run.h"
#include "engine/data/value.h"

namespace engine {

// Named entries that outlive the run, kept in the player's data folder: whole numbers, floats and texts.
// Reads come from memory and a write can be read at once; it lasts from the next flush on. A crash at any
// moment leaves the last flush, whole.
class SettingsStore {
public:
    // The default for a missing entry, and for one of another kind.
    static int GetInt(std::string_view name, int missing = 0);
    static float GetFloat(std::string_view name, float missing = 0);
    static std::string GetText(std::string_view name, std::string_view missing = {});
    static bool Has(std::string_view name);
    static Value Find(std::string_view name);  // of whatever kind; null when it is missing

    static void SetInt(std::string_view name, int value);
    static void SetFloat(std::string_view name, float value);
    static void SetText(std::string_view name, std::string_view value);
    static void Delete(std::string_view name);
    static void DeleteAll();  // ends a freeze

    // The file stays as the last flush left it. Writes can still be read, and go with the run.
    static void Freeze();
    static bool IsFrozen();

    // Both files were there at the start, without a byte: the disk has lost what they held.
    static bool WasEmptied();

    // False when the disk refused it: that is logged, and the next flush tries again.
    static bool Flush();
    static inline PerRun<Event<>> Refused;  // by the disk; raised once until a flush succeeds

    // While one of these lives, flushes wait. They become one when the outermost ends, so that what is
    // written meanwhile lasts together or not at all. Never keep one across a frame.
    class OneFlush {
    public:
        OneFlush();
        ~OneFlush();
        OneFlush(const OneFlush&) = delete;
        OneFlush& operator=(const OneFlush&) = delete;
    };

    // For tests and profiles: all entries as one object, and a call after each flush that wrote something.
    static Value Entries();
    static void SetEntries(const Value& entries);  // over those that are there
    static void WatchFlushes(void (*watcher)());

    // Hosts open the store before the game starts, so that a store that can't be used stops them with an
    // error (another copy of the game has it, say). A damaged one is put aside under another name, and
    // logged. Opens by itself otherwise.
    static void Open();
    static void Close();  // with a last flush, as at the end of a run; opens again when next used
};

}  // namespace engine
